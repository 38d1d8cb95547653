#include "Blockers/Enrol.h"

void enrolCovers() {}
