#include "Blockers/Enrol.h"

void enrolBaskets() {}
