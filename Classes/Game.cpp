/*
 * Calls the packages' enrol functions in a fixed order, once per process.
 */
#include "Game.h"

#include "Blockers/Enrol.h"
#include "Board/Enrol.h"
#include "Boosters/Enrol.h"
#include "Engine/Enrol.h"
#include "Items/Enrol.h"
#include "Level/Enrol.h"
#include "Match/Enrol.h"
#include "Progress/Enrol.h"
#include "Scene/Enrol.h"
#include "Store/Enrol.h"
#include "Tiles/Enrol.h"
#include "WorldMap/Enrol.h"

#include <utility>

void enrolGame() {
    static bool done = false;
    // The flag is set before the first package enrols, so a call made from within one of them
    // returns at once too.
    if (std::exchange(done, true)) return;
    enrolEngine();
    enrolLevel();
    enrolMatch();
    enrolBoard();
    enrolItems();
    enrolTiles();
    enrolBlockers();
    enrolScene();
    enrolBoosters();
    enrolWorldMap();
    enrolProgress();
    enrolStore();
}
