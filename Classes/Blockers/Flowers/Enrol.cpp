#include "Blockers/Enrol.h"

void enrolFlowers() {}
