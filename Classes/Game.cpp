#include "Game.h"

#include "Board/Enrol.h"
#include "Board/Flights.h"
#include "Engine/Enrol.h"
#include "Items/Enrol.h"
#include "Level/LevelEnrolment.h"
#include "Match/Enrol.h"
#include "Progress/Enrol.h"
#include "Scene/SceneEnrolment.h"
#include "Store/Enrol.h"
#include "Tiles/Enrol.h"

void enrolGame() {
    enrolEngine();
    enrolLevel();
    enrolMatch();
    enrolBoard();
    enrolFlights();
    enrolItems();
    enrolTiles();
    enrolScene();
    enrolProgress();
    enrolStore();
}
