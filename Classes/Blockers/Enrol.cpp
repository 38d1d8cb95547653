#include "Blockers/Enrol.h"

void enrolBlockers() {
    enrolLayers();
    enrolBubbles();
    enrolCovers();
    enrolFlowers();
    enrolEmitters();
    enrolBaskets();
    enrolBuried();
    enrolDormant();
}
