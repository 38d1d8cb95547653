#pragma once

#include "Items/BaseItem.h"
#include "platform/skeleton/Skeleton.h"

#include <vector>

class BoosterEmitRule;

// A machine of one colour. Every third hit throws pieces of that colour onto the board; its code counts the hits.
class CandyGeneratorItem : public BaseItem {
public:
    static CandyGeneratorItem *create(int code) { return createRef<CandyGeneratorItem>(code); }
    // While one throws or its pieces fly, the fall doesn't end.
    static bool hasEmittingCandyGenerator() { return s_emitting.isHeld() || s_flying.isHeld(); }
    static void clearEmittingData();

    bool getIsEmitingItem() const { return emitting_.isHeld(); }
    int getLevel() const { return itemCode_ % 10; } // 1 to 3; 4 never reacts
    std::string getAnimationColor() const;

    void updateContent() override;
    int getColor() const override { return itemCode_ % 100 / 10; }
    bool canBeSwapped() const override { return false; }
    bool canBeDisposed() const override { return false; }
    bool holdsBelt() const override { return getIsEmitingItem(); }
    float onSpecialDisposed(Ref *cause) override { return onShocked(cause); }
    float onShocked(Ref *cause) override;

    float emitItems(); // the longest flight
    std::vector<Vec2> getTargetPoints(const BoosterEmitRule &rule) const;
    void onEmitArrived(Vec2 cell) const;

protected:
    void build() override;
    bool reset(int code) override;

private:
    void emit();
    float throwTo(Vec2 cell);
    std::string animation(const char *kind, int level) const;

    // CandyGeneratorLooks.cpp
    void playBubbleParticles();
    void playEmitAnimation() const;
    void playFlight(const struct ThrowArc &arc) const;

    static Gate s_emitting, s_flying;
    Gate emitting_;
    RefPtr<Skeleton> skeleton_;
};
