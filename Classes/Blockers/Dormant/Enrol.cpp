#include "Blockers/Enrol.h"

void enrolDormant() {}
