#include "Blockers/Enrol.h"

void enrolBubbles() {}
