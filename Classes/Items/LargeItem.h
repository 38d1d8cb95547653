#pragma once

#include "App/Matrix.h"
#include "Items/BaseItem.h"

#include <vector>

// An obstacle over several cells: one of these for each cell. The main part does the work and draws; the
// others point at it.
class LargeItem : public BaseItem {
public:
    // Links all parts once the board is built; false when the level's cells don't fit together.
    static bool initLargeItemContent(DemoBoard *board);
    // Of the cells that reach one obstacle only the first may hit it; these are the others.
    static CellSet getInvalidDisposePoints(const std::vector<Vec2> &cells, bool allTypes, DemoBoard *board);
    static std::vector<Vec2> removeInvalidDisposePoints(std::vector<Vec2> &cells, bool allTypes, DemoBoard *board);

    bool getShockedByStorm() const override;
    void setShockedByStorm(bool on) override;

    bool getIsInited() const { return isInited_; }
    bool getIsWorkingItem() const { return !mainPart_; }
    LargeItem *getMainPart() const { return mainPart_; } // null for the main part itself
    bool getIsCoveredByTopFirecracker() const { return false; }
    bool getIsCoveredByTopLeaf() const { return false; }
    virtual void initContent(Vec2 relative, LargeItem *mainPart);
    virtual void disattachLargeItem(); // the whole obstacle leaves its cells; for the main part
    virtual std::vector<Vec2> getItemRelativePosition() const = 0; // (0, 0) first
    virtual Vec2 getLargeItemCenterWorldPoint() const;
    std::vector<Vec2> getLargeItemCoveredTilePos() const;
    std::vector<Vec2> getNotActiveTilePos(Vec2 cell) const;

private:
    bool isInited_ = false;
    RefPtr<LargeItem> mainPart_;
};
