/*
 * Holds what sets one boost apart from another as constants: its kind, timing, shape, order, edges
 * and what it counts for goals. Callers hand in an item code and get a reference to a constant
 * row, which stays valid for good and may be kept. Nothing here changes while the game runs. A new
 * boost needs a row of its own, or it is treated as a code that does nothing.
 */
#include "Tiles/BoostTable.h"

#include <algorithm>
#include <iterator>

namespace {

using enum BoostKind;
using enum BoostShape;
using enum BoostOrder;
using enum BoostEdges;

// clang-format off
constexpr BoostRow Rows[] = {
    // code            kind   time   cell  shape      order        edges        any, goal, second goal
    {RowBoost,         Burst, 0.15f, 0,    Row,       ByDistance,  AlongLines,  1, AnyLineGoal,  1, 0},
    {ColumnBoost,      Burst, 0.15f, 0,    Column,    ByDistance,  AlongLines,  1, AnyLineGoal,  1, 0},
    {BombBoost,        Burst, 0.2f,  0,    Blast,     InRings,     InsideShape, 1, BombBoost,    1, 0},
    {PlaneBoost,       Plane, 0,     0,    Sides,     Together,    InsideShape, 1, PlaneBoost,   1, 0},
    {RainbowBoost,     Storm, 1.2f,  0.1f, PairColor, AtOnce,      NoEdges,     1, RainbowBoost, 1, 0},
    {TwoPlanes,        Plane, 0,     0,    Square,    Together,    InsideShape, 2, PlaneBoost,   2, 0},
    {PlaneWithRow,     Plane, 0,     0,    Sides,     Together,    InsideShape, 2, AnyLineGoal,  1, PlaneBoost},
    {PlaneWithColumn,  Plane, 0,     0,    Sides,     Together,    InsideShape, 2, AnyLineGoal,  1, PlaneBoost},
    {PlaneWithBomb,    Plane, 0,     0,    Sides,     Together,    InsideShape, 2, BombBoost,    1, PlaneBoost},
    {LineWithBomb,     Burst, 0.2f,  0,    WideCross, RowsFirst,   AroundLines, 2, AnyLineGoal,  1, BombBoost},
    {TwoBombs,         Burst, 0.2f,  0,    BigBlast,  InRings,     InsideShape, 2, BombBoost,    2, 0},
    {TwoLines,         Burst, 0,     0,    Cross,     ByDistance,  AroundLines, 2, AnyLineGoal,  2, 0},
    {RainbowWithLine,  Storm, 1.2f,  0.1f, TopColor,  InTurn,      NoEdges,     2, RainbowBoost, 1, AnyLineGoal},
    {RainbowWithPlane, Storm, 1.2f,  0.1f, TopColor,  InTurn,      NoEdges,     2, RainbowBoost, 1, PlaneBoost},
    {RainbowWithBomb,  Storm, 1.2f,  0.1f, TopColor,  InTurn,      NoEdges,     2, RainbowBoost, 1, BombBoost},
    {TwoRainbows,      Storm, 1,     0,    Screen,    AtOnce,      EveryEdge,   2, RainbowBoost, 2, 0},
    {AnyLineGoal,      Burst, 0,     0,    NoCells,   AtOnce,      NoEdges,     0, 0,            0, 0},
    {AnyBoostGoal,     Burst, 0,     0,    NoCells,   AtOnce,      NoEdges,     0, 0,            0, 0},
    {JamCross,         Burst, 0,     0,    Cross,     ByDistance,  AroundLines, 2, AnyLineGoal,  2, 0},
};
// clang-format on

} // namespace

// The fallback asks for AnyBoostGoal, whose row has no cells, no edges and counts nothing. That
// row must stay in the table, or an unknown code would make this call itself without end.
const BoostRow &boostRow(int code) {
    // Takes the first row with the code, so a second row with the same code would never be
    // reached.
    const auto *row = std::ranges::find(Rows, code, &BoostRow::code);
    return row == std::end(Rows) ? boostRow(AnyBoostGoal) : *row;
}
