#include "Blockers/Enrol.h"

void enrolEmitters() {}
