#pragma once

#include "Items/DisposeNearItem.h"

class Skeleton;

// A magic hat. Each hit sends a rabbit to its goal, as long as the goal wants one; then the hats leave together.
class PiggyBankItem : public DisposeNearItem {
public:
    static PiggyBankItem *create(int code) { return createRef<PiggyBankItem>(code); }
    static bool isChecking(); // a rabbit is in the air: the fall waits for it
    static void clearChecking();
    static float tryToRemovePiggyBanks(); // all hats of the map; seconds, 0 without any
    static float leaveWhenDone();         // likewise, but only once their goal is complete
    float removeFromBoard();

    int getColor() const override { return -1; }
    bool canBeSwapped() const override { return false; }
    bool canBeDisposed() const override { return false; }
    void onItemTouched() override;
    float onScrolledAway() override { return removeFromBoard(); }
    float onSpecialDisposedForGuideBoard(DemoBoard *board) override;
    void disposeItem(Ref *cause) override;
    void collectARabbit(int goal);

protected:
    void build() override;
    bool reset(int code) override;

private:
    Skeleton *hat_ = nullptr; // child
    bool newRabbit_ = false;  // one is coming up
    bool finished_ = false, leaving_ = false;
};
