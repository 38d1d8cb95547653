#include "Blockers/Enrol.h"

void enrolLayers() {}
