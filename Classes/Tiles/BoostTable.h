#pragma once

#include "Tiles/BoostCodes.h"

enum class BoostKind { Burst, Plane, Storm };

// The cells that it hits, from its own on.
enum class BoostShape {
    NoCells,
    Row,
    Column,
    Cross,     // row and column
    WideCross, // three of each
    Sides,     // the four cells beside it
    Square,    // 3 x 3
    Blast,     // 5 x 5 without corners
    BigBlast,  // 7 x 7, rounder
    PairColor, // of its swap partner, else the most frequent
    TopColor,  // the most frequent
    Screen,
};

// The step of time in which a cell is hit.
enum class BoostOrder {
    AtOnce,
    ByDistance, // along rows and columns
    InRings,
    Together, // in the same late step
    RowsFirst,
    InTurn,
};

// The walls that it hits.
enum class BoostEdges {
    NoEdges,
    AlongLines,
    AroundLines, // also beside its cell, where no line goes
    InsideShape, // between two of its cells
    EveryEdge,
};

struct BoostRow {
    int code;
    BoostKind kind;
    float duration, perCell; // seconds until the hits begin, or a storm's whole length
    BoostShape shape;
    BoostOrder order;
    BoostEdges edges;
    int boosts;          // what it counts for a goal of any boosts; when there is none:
    int goal, goalCount; // for the goal of its kind
    int secondGoal;      // counts one
};

// For other codes, a row that does nothing.
const BoostRow &boostRow(int code);
