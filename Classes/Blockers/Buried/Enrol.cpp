#include "Blockers/Enrol.h"

void enrolBuried() {}
