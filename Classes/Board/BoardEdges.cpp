/*
 * Keeps the walls between cells in two pairs of matrices, one pair for the visible window and one
 * for the whole map, each split into horizontal and vertical edges. Writes go through setGridEdge,
 * which updates window and map together, and lookups filter by edge code. An edge is stored under
 * the cell on its higher side: the wall between (2, 5) and (3, 5) is the vertical edge at (3, 5).
 */
#include "Board/Board.h"
#include "Tiles/GridEdge.h"

#include <algorithm>

namespace {

// A missing edge never matches, not even AnyCode, so callers get null for both "no edge" and
// "wrong code".
bool isOfCode(const GridEdge *edge, int code) {
    return edge && (code == GridEdge::AnyCode || edge->getGridEdgeCode() == code);
}

} // namespace

GridEdge *Board::getGridEdge(int x, int y, int edgeType, int edgeCode) const {
    GridEdge *edge = (edgeType == GridEdge::Horizontal ? horizontalGridEdges_ : verticalGridEdges_).at(x, y);
    return isOfCode(edge, edgeCode) ? edge : nullptr;
}

GridEdge *Board::getGridEdge(Vec2 slot, int edgeType, int edgeCode) const {
    return getGridEdge(int(slot.x), int(slot.y), edgeType, edgeCode);
}

GridEdge *Board::getMapGridEdge(int mapX, int mapY, int edgeType, int edgeCode) const {
    GridEdge *edge =
        (edgeType == GridEdge::Horizontal ? mapHorizontalGridEdges_ : mapVerticalGridEdges_).at(mapX, mapY);
    return isOfCode(edge, edgeCode) ? edge : nullptr;
}

// Takes window coordinates and ignores slots outside the window. The map gets the same edge
// shifted by the scroll offset: with tileOffsetH_ at 3, window column 2 is map column 5. Passing
// null empties both places.
void Board::setGridEdge(Vec2 slot, int edgeType, GridEdge *edge) {
    const bool horizontal = edgeType == GridEdge::Horizontal;
    Matrix<GridEdge *> &window = horizontal ? horizontalGridEdges_ : verticalGridEdges_;
    const int x = int(slot.x), y = int(slot.y);
    if (!window.contains(x, y)) return;
    window.set(x, y, edge);
    (horizontal ? mapHorizontalGridEdges_ : mapVerticalGridEdges_).set(x + tileOffsetH_, y + tileOffsetV_, edge);
}

// Both matrices let go of the edge before the node leaves the scene, so neither is left pointing
// at a removed node.
void Board::removeGridEdge(int x, int y, int edgeType) {
    GridEdge *edge = getGridEdge(x, y, edgeType, GridEdge::AnyCode);
    if (!edge) return;
    setGridEdge(Vec2(float(x), float(y)), edgeType, nullptr);
    edge->removeFromParent();
}

void Board::removeGridEdge(Vec2 slot, int edgeType) { setGridEdge(slot, edgeType, nullptr); }

// Takes map cells in any order. Without around it gives the walls between neighbouring cells of
// the set; with it, also the outer walls of each row and column.
std::vector<GridEdge *> Board::getGridEdgesBetweenTiles(const std::vector<Vec2> &mapCells, bool around) const {
    std::vector<GridEdge *> found;
    auto add = [&](float x, float y, int type) {
        if (GridEdge *edge = getMapGridEdge(int(x), int(y), type, GridEdge::AnyCode)) found.push_back(edge);
    };
    // Vertical edges within each row, then horizontal ones within each column.
    for (int type : {GridEdge::Vertical, GridEdge::Horizontal}) {
        const Vec2 step = type == GridEdge::Vertical ? Vec2(1, 0) : Vec2(0, 1);
        std::vector<Vec2> cells = mapCells;
        // Sorting puts cells of one row, or of one column, next to each other in rising order,
        // which the run search and the neighbour test below both rely on.
        std::ranges::sort(cells, [&](Vec2 a, Vec2 b) {
            return type == GridEdge::Vertical ? (a.y != b.y ? a.y < b.y : a.x < b.x) : CellLess()(a, b);
        });
        auto inLine = [&](Vec2 a, Vec2 b) { return type == GridEdge::Vertical ? a.y == b.y : a.x == b.x; };
        for (std::size_t first = 0, end; first < cells.size(); first = end) {
            end = first + 1;
            while (end < cells.size() && inLine(cells[first], cells[end])) ++end;
            if (!around) {
                // For (2, 5), (3, 5) and (5, 5) only the vertical edge at (3, 5) is added; the gap
                // before column 5 breaks the neighbourhood.
                for (std::size_t i = first + 1; i < end; ++i)
                    if (cells[i] == cells[i - 1] + step) add(cells[i].x, cells[i].y, type);
                continue;
            }
            if (type == GridEdge::Vertical && end - first < 2) continue; // a lone cell keeps its side walls
            // Edges lie on the lower side of their cell, so the far wall of a run belongs to the
            // cell one step past its end. For (2, 5) and (3, 5) that is (4, 5), and the loop then
            // adds the edges at 2 and 3.
            const Vec2 beyond = cells[end - 1] + step;
            add(beyond.x, beyond.y, type);
            for (std::size_t i = first; i < end; ++i) add(cells[i].x, cells[i].y, type);
        }
    }
    return found;
}

GridEdge *Board::getEdgeBeside(Vec2 cell, Vec2 offset) const { return getEdgeBeside(cell, offset, GridEdge::AnyCode); }

// slotBeside turns a cell and a direction into the slot and type under which that wall is stored,
// so callers need not know which side owns it.
GridEdge *Board::getEdgeBeside(Vec2 cell, Vec2 offset, int edgeCode) const {
    const GridEdge::Slot slot = GridEdge::slotBeside(cell, offset);
    return getGridEdge(slot.cell, slot.type, edgeCode);
}

GridEdge *Board::getMapEdgeBeside(Vec2 mapCell, Vec2 offset) const {
    const GridEdge::Slot slot = GridEdge::slotBeside(mapCell, offset);
    return getMapGridEdge(int(slot.cell.x), int(slot.cell.y), slot.type, GridEdge::AnyCode);
}

bool Board::hasEdgeBetween(Vec2 a, Vec2 b) const { return getEdgeBeside(a, b - a) != nullptr; }
