#pragma once

#include "Board/BoardPieces.h"

#include <functional>
#include <map>

class BaseItem;
class PortalData;

// What the board and its items ask of later packages; each owner fills in its rows from its enrol function. An
// empty row leaves its kind out. Items, floors and cells enrol in ItemPool and TilePool, acts of a turn in BoardHooks.
struct BoardEnrolment {
    // Makers
    std::function<ClayPiece *(int code, int mapX, int mapY)> clay;
    std::function<TreasurePiece *(int id, int boardIndex)> treasure;
    std::function<TicketPiece *(int id, int boardIndex)> ticket;
    std::function<PortalPiece *(const PortalData &portal, bool inWater)> portal;
    std::function<BandPiece *()> band;

    // Whether a new piece of that code comes wrapped in a bubble
    std::function<bool(int code)> entersAsBubble;

    // Planes: what one with a boost does where it lands, and the item types that a plain one hits in their own way
    std::function<void(int boostCode, Vec2 cell, bool carriesJam)> landBoostPlane;
    std::map<int, std::function<float(BaseItem &)>> planeHits;

    // Pictures of thrown items, for the item types whose own is not a plain one
    std::map<int, std::function<Node *(int code)>> thrownPictures;
};

BoardEnrolment &boardEnrolment();
