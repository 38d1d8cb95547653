#pragma once

void enrolTiles(); // the makers of cells
