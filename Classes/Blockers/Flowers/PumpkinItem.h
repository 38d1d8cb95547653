#pragma once

#include "Items/BaseItem.h"
#include "Match/AbsorbItemHelper.h"
#include "platform/scene/Label.h"
#include "platform/scene/ProgressBar.h"

// A pot that takes in the pieces cleared beside it, and leaves when it is full. Its code's last three digits say how
// many fit in.
class PumpkinItem : public BaseItem, public AbsorbingItem {
public:
    static PumpkinItem *create(int code) { return createRef<PumpkinItem>(code); }
    int getPumpkinCurrentCandyNum() const override { return missing_; }
    float tryToFillPumpkinItem(MatchPattern *pattern, NormalItem *piece) override;
    float freezePumpkinItem(float delay) override; // 0 while there is room
    float onPowerSpoonUse(Ref *count);             // null: half a pot at once

    void updateContent() override;
    int getColor() const override { return -1; }
    bool canBeSwapped() const override { return false; }
    bool canBeDisposed() const override { return false; }
    float onSpecialDisposedForGuideBoard(DemoBoard *board) override;

protected:
    void build() override;
    bool reset(int code) override;

private:
    float playItemJumpAnimation(const NormalItem *piece);
    float playItemFullAnimation(float delay);
    void pumpkinSyrupAnimation();
    void takeIn(int count);
    void showCount(int count);
    void showSlogan(Node *layer, Vec2 from, Vec2 to, int z);
    float percentage(int missing) const;
    int halfAPot() const { return (capacity_ + 1) / 2; }

    int capacity_ = 0, missing_ = 0;
    int shown_ = 0; // follows as the pieces land
    bool full_ = false;
    RefPtr<Label> label_;
    RefPtr<Sprite> syrup_, plug_;
    RefPtr<ProgressBar> filling_;
};
