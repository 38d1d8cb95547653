/*
 * Converts window cells to points inside the board node or in the world; without a board, the
 * world point is the board-local one.
 */
#include "Board/Cells.h"

#include "App/Utils.h"
#include "Board/Board.h"

Vec2 cellCorner(Vec2 windowCell) { return tile2OrdinaryPos(windowCell, WindowSize, getTileEdgePixel()); }

Vec2 cellCentre(Vec2 windowCell) { return cellCorner(windowCell) + Vec2(CellSize / 2, CellSize / 2); }

Vec2 cellCentreInWorld(Vec2 windowCell) {
    const Board *board = Board::instance();
    return board ? board->convertToWorldSpace(cellCentre(windowCell)) : cellCentre(windowCell);
}
