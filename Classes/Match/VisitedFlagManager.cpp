/*
 * Keeps a separate grid of chosen cells for each kind of emitter.
 */
#include "Match/VisitedFlagManager.h"

#include "Board/Cells.h"

void VisitedFlagManager::clearVistedPoint() {
    for (Matrix<int> *flags : {&general_, &popcorn_, &snack_, &cloud_}) flags->resize(WindowSize, WindowSize);
}

void VisitedFlagManager::mark(Matrix<int> &flags, Vec2 cell) {
    // The grid gets its size here if nothing has cleared it before the first mark.
    if (flags.empty()) flags.resize(WindowSize, WindowSize);
    flags.set(int(cell.x), int(cell.y), 1);
}
