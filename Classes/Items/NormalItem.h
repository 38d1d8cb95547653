/*
 * Declares the coloured piece that is matched, swapped and cleared, and from which boosts are
 * made. Other code sets flags on it before a clearing; the on... methods read them to decide
 * whether it is absorbed, becomes a butterfly, joins a boost or simply goes. The game side and the
 * animations are separate groups of methods, and the clearing methods call the animations. As
 * pieces are reset for reuse, a new flag needs its starting value in reset too.
 */
#pragma once

#include "Items/BaseAccumulateItem.h"

class ShapeChange;

// The plain coloured piece: its code is its colour.
class NormalItem : public BaseAccumulateItem {
public:
    static NormalItem *create(int code);
    static std::string getDropGridAnimationName(int color);

    int getAbsorbItemType() const { return absorbItemType_; }
    void setAbsorbItemType(int type) { absorbItemType_ = type; }
    // When not 0, a clearing counts the piece as twice this number: 3 stands for 6 pieces.
    int getDoubleTimes() const { return doubleTimes_; }
    void setDoubleTimes(int times) { doubleTimes_ = times; }
    bool getIsColorChangeFinish() const { return isColorChangeFinish_; }
    void setIsColorChangeFinish(bool on) { isColorChangeFinish_ = on; }
    bool getChangeToButterFly() const { return changeToButterFly_; }
    void setChangeToButterFly(bool on) { changeToButterFly_ = on; }
    // Picks how an absorber is looked for: by the piece alone, not by the board's current pattern.
    bool getDisposedByButterFly() const { return disposedByButterFly_; }
    void setDisposedByButterFly(bool on) { disposedByButterFly_ = on; }
    int getAnimationType() const { return animationType_; } // 1: part of a match that leaves a boost
    void setAnimationType(int type) { animationType_ = type; }
    bool getDisposedBySpoon() const { return disposedBySpoon_; }
    void setDisposedBySpoon(bool on) { disposedBySpoon_ = on; }
    bool getCollectedByCream() const { return collectedByCream_; }
    void setCollectedByCream(bool on) { collectedByCream_ = on; }
    virtual bool canBeBuilderItemCover() const { return true; }

    void updateContent() override;
    // The last digit, so code 3 and code 123 both give colour 3.
    int getColor() const override { return itemCode_ % 10; }
    bool canBeSwapped() const override { return true; }
    bool canBeDisposed() const override { return true; }
    bool canBreakBottomItem() const override { return true; }
    bool canBeCollectedByCream() const override { return true; }

    float onDisposed(Ref *cause) override;
    float onSpecialDisposed(Ref *cause) override;
    float onCleared(Ref *cause) override;
    float onShocked(Ref *cause) override;
    // Null as the cause means that no boost comes from it.
    float onHit(int) override { return onDisposed(nullptr); }
    float getHitAnimationDuration(int strength) override;
    float onCollectedByCream(bool breakBelow) override;
    float onSpecialDisposedForGuideBoard(DemoBoard *board) override;
    float onDisposedForGuideBoard(DemoBoard *board, int boostCode);

    // One clearing: what else happens besides the piece itself going.
    struct Situation {
        // The time the absorbing takes, or 0 without it. Callers take the longer of this and their
        // own animation.
        float duration = 0;
        // After replacedByButterfly the cell belongs to the butterfly, so the caller must not
        // empty it.
        bool absorbed = false, replacedByButterfly = false;
    };
    // Has real effects, so call it once for each clearing and before the piece leaves its cell;
    // without a tile it does nothing.
    Situation effectWithSpecailSituations();
    float tryToMakeBoostItem(Ref *cause, int boostType, float removalDelay);
    // A cause that isn't null leaves out the score, and skipCollect leaves out the goals.
    void collectAndAddScores(Ref *cause, bool skipCollect);
    void collectItem() override;
    // A plain piece gathers no number from others on the real board. The demonstration boards use
    // addAccumulateForGuideBoard instead.
    void addAccumulate(Ref *, bool) override {}
    void retainAccNum(int count);
    void addAccumulateForGuideBoard(Ref *number);
    void checkNearByMirrorItem();

    // Looks.
    virtual void playDisposeAnimation(Node *parent);
    void removeStormEffects(); // the piece's own, and those on the scene
    float playChangeColorAnimation(int oldCode);
    void playDoubleAnimation();
    void playWrapAnimation() override;
    void onWrapAnimationFinished();
    void ItemInCream();
    void playMoveToBoostAnimation(float removalDelay, DemoBoard *board);
    void playMoveToBoostEffect(int direction, DemoBoard *board);
    // For the piece in the key cell, while playMoveToBoostAnimation is for the others of the
    // match.
    void playTurnToBoostAnimation(int boostCode, float removalDelay, DemoBoard *board);
    void playMergeToBoostEffect(DemoBoard *board);

protected:
    void build() override;
    bool reset(int code) override;
    // A bubble around the piece draws it, so its own picture stays hidden.
    virtual bool isHiddenByBubble() const { return false; }
    // With refill false the cell is only emptied, for a caller that is about to fill it. Nothing
    // happens if the cell holds another item.
    void leaveCell(bool refill = true);

private:
    void askForDrop(float delay);
    ShapeChange *squeezeDiagonally(Vec2 way);
    void brighten(int opacity, float fadeTime); // flashes while it shrinks

    int absorbItemType_ = 0, doubleTimes_ = 0, animationType_ = 0;
    bool isColorChangeFinish_ = false, changeToButterFly_ = false, disposedByButterFly_ = false;
    bool disposedBySpoon_ = false, collectedByCream_ = false;
};
