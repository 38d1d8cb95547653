/*
 * Clears what lies on a found rectangle in two passes. The walk over its cells tells uncovered
 * tiles they are traversed, notes the ordinary pieces and shocks the inner walls. After it the
 * pieces' neighbours are broken and the noted tiles cleared, and the longest of these times is
 * returned.
 */
#include "Blockers/Buried/Uncover.h"

#include "App/ItemTypes.h"
#include "Board/Board.h"
#include "Items/DisposeNearItem.h"
#include "Tiles/BaseTile.h"
#include "Tiles/GridEdge.h"

#include <algorithm>

float clearAboveFind(Vec2 start, int width, int height,
                     const std::function<bool(const Board &, int x, int y)> &isCovered,
                     const std::function<bool(const BaseTile &)> &isCleared) {
    Board *board = Board::instance();
    if (!board) return 0;
    std::vector<RefPtr<BaseTile>> free;
    std::vector<Vec2> pieces;
    for (int column = 0; column < width; ++column)
        for (int row = 0; row < height; ++row) {
            const Vec2 cell = board->mapToWindow(start + Vec2(float(column), float(row)));
            if (!inWindow(cell)) continue;
            BaseTile *tile = board->getTile(cell);
            if (tile && !isCovered(*board, int(cell.x), int(cell.y))) {
                tile->onTraverse(nullptr);
                free.emplace_back(tile);
            }
            if (const BaseItem *item = board->getItem(cell); item && item->getType() == PieceType)
                pieces.push_back(cell);
            // Looking just left and above meets an inner wall once and leaves the outer border
            // alone: a 2 by 1 find asks for one wall, left of column 1.
            for (Vec2 side : {ToLeft, Above})
                if (side == ToLeft ? column > 0 : row > 0)
                    if (const RefPtr<GridEdge> wall = board->getEdgeBeside(cell, side)) wall->onShocked(nullptr);
        }
    float time = DisposeNearItem::tryToBreakNearItem(pieces, NearDisposeType::Near);
    // The references keep the tiles alive through the breaking above.
    for (const auto &tile : free)
        if (isCleared(*tile)) time = std::max(time, tile->onSpecialDisposed(nullptr));
    return time;
}
