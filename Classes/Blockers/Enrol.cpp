#include "Blockers/Enrol.h"

void enrolBlockers() {
    enrolLayers();
    enrolCovers(); // before the chains of the next: chains lie over covers
    enrolBubbles();
    enrolFlowers();
    enrolEmitters();
    enrolBaskets();
    enrolBuried();
    enrolDormant();
}
