#pragma once

#include "Boosters/TargetGamePower.h"

#include <vector>

class DemoBoard;
struct BezierPath;

// Flies from the bar to a cell and clears its row and its column.
class CrossBombGamePower : public TargetGamePower {
public:
    static CrossBombGamePower *create() { return createRef<CrossBombGamePower>(); }
    bool init();
    bool canUsePowerOnItem(const BaseItem *item) const override;
    // The cell itself first, then each arm from near to far. A hard cookie ends one.
    static std::vector<Vec2> getAffectedPoints(Vec2 cell);
    static float flyBomb(Node *parent, Vec2 from, const BezierPath &path, float seconds); // until it bursts
    // Of a large item only one cell is hit, but for the kind that counts every one.
    static void leaveOutLargeItems(std::vector<Vec2> &cells, DemoBoard *board);

protected:
    void onTraverse(Vec2 cell) override;
    float playAnimation(const BaseItem &item, bool freeUse) override;
    float use(BaseItem &item, Vec2 cell) override;
};
