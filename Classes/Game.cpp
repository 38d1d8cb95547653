#include "Game.h"

#include "Progress/Enrol.h"

void enrolGame() { enrolProgress(); }
