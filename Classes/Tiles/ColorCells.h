#pragma once

#include "Board/Cells.h"

#include <vector>

class MatchPattern;

// The cells that a storm of that colour clears, column by column; 0 clears none. Left out are `own`, when
// something immune to its own storm stands there, and the cells of the match that sets the storm off.
std::vector<Vec2> findColorCells(int color, Vec2 own = NoCell, const MatchPattern *match = nullptr);
