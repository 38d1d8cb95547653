#include "Game.h"

#include "Board/Flights.h"
#include "Engine/Enrol.h"
#include "Items/Enrol.h"
#include "Progress/Enrol.h"
#include "Tiles/Enrol.h"

void enrolGame() {
    enrolEngine();
    enrolFlights();
    enrolItems();
    enrolTiles();
    enrolProgress();
}
