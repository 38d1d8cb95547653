#pragma once

#include "Blockers/Flowers/ChangingColorFlower.h"
#include "Items/BaseItem.h"

// Wants a match of each petal's colour beside it; a hit of another kind colours the next petal. Then it blooms.
class ChangingColorFlowerItem : public BaseItem {
public:
    static ChangingColorFlowerItem *create(int code) { return createRef<ChangingColorFlowerItem>(code); }

    bool haveWhitePetal(int color) const { return petals_.getWhitePetalIndex(color) >= 0; }
    int getWhitePetalColor() const;
    int getFlowerLevel() const { return petals_.getLevel(); }
    bool getIsFullFlower() const { return getFlowerLevel() == FlowerPetals::Count; }
    float onPowerSpoonUse() { return colorPetal(petals_.getWhitePetalIndex()); }
    void handlerAddScore() { addScoreForSpecialItem(this); }

    int getColor() const override { return -1; }
    bool canBeSwapped() const override { return false; }
    bool canBeDisposed() const override { return false; }
    bool waitsForColor(int color) const override { return haveWhitePetal(color); }
    int getExtraScore(const ParseScore &score) const override;
    int getHitsTaken() const override { return getFlowerLevel(); }
    float onDisposed(Ref *) override { return 0; }
    float onSpecialDisposed(Ref *) override { return colorPetal(petals_.getWhitePetalIndex()); }
    float getSpecialDisposedDuration() override;
    float onShocked(Ref *cause) override;
    float onStepEnd() override;
    float onHit(int color) override { return colorPetal(petals_.getWhitePetalIndex(color)); }
    float getHitAnimationDuration(int color) override;
    float onSpecialDisposedForGuideBoard(DemoBoard *board) override;
    float onFlowerFullLevel(float delay);

protected:
    bool reset(int code) override; // false when a digit of the code is no colour

private:
    float colorPetal(int petal);

    FlowerPetals petals_;
    int announcedHits_ = 0; // special clears that asked how long they take, in this move
    RefPtr<ChangingColorFlower> flower_;
};
