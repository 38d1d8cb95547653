#pragma once

void enrolTiles();  // the makers of cells, and all below
void enrolBoosts(); // their items, and their part in a turn
