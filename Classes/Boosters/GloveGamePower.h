#pragma once

#include "Board/Cells.h"
#include "Board/MatchHintFrame.h"
#include "Boosters/BaseGamePower.h"
#include "platform/base/Ref.h"

// Swaps two neighbours, match or not, and takes no move.
class GloveGamePower : public BaseGamePower {
public:
    static GloveGamePower *create() { return createRef<GloveGamePower>(); }
    bool init();
    bool needsCell() const override { return true; }
    bool canUsePowerOnItem(const BaseItem *item) const override;
    using BaseGamePower::usePower;
    // One touched cell; true when it is the second.
    bool usePower(Vec2 cell, bool freeUse, bool stockCheck) override;
    void clear() override;
    // Grabs what stands at the first place after GrabTime and carries it to the second.
    static void showHand(Node *parent, Vec2 from, Vec2 to);
    static constexpr float GrabTime = 0.7f;

private:
    void chooseFirst(Vec2 cell);
    void cancelAndMove(Vec2 cell);
    void startSwap(Vec2 second, bool freeUse);

    Vec2 first_ = NoCell;
    RefPtr<MatchHintFrame> prompt_; // around the first cell and those it may go to
};
