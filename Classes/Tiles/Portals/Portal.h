#pragma once

#include "Board/BoardPieces.h"

class PortalData;
class PortalItem;

// Both ends of a portal as they show on the board. How pieces pass is up to the cells and the pieces.
class Portal : public PortalPiece {
public:
    static Portal *create(const PortalData &data, bool onWater); // null for a portal that leads nowhere
    bool init(const PortalData &data, bool onWater);

    int getPortalType() const { return portalType_; }
    Vec2 getInPoint() const { return inPoint_; } // map cells
    Vec2 getOutPoint() const { return outPoint_; }
    void addPortalBase() override;
    void updatePortalVisibleAfterBoardScrolled() override; // only while both ends are in the window

private:
    PortalItem *addMouth(int itemType, Vec2 mapCell, int color, bool onWater);

    int portalType_ = 0;
    Vec2 inPoint_, outPoint_;
    PortalItem *entrance_ = nullptr, *exit_ = nullptr; // children
    RefPtr<PortalPiece> bases_;                        // below the pieces, so the board's child
};
