#include "Game.h"

#include "Items/Enrol.h"
#include "Progress/Enrol.h"
#include "Tiles/Enrol.h"

void enrolGame() {
    enrolItems();
    enrolTiles();
    enrolProgress();
}
