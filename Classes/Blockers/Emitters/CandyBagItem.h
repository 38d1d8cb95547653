#pragma once

#include "Items/DroppableItem.h"
#include "platform/scene/Label.h"

// A bag of candies. Where it is collected it swells, and bursts once the fall has ended: each candy turns a piece
// elsewhere into itself. A bag that the level's rule doesn't define is only in the way.
class CandyBagItem : public DroppableItem {
public:
    static CandyBagItem *create(int code) { return createRef<CandyBagItem>(code); }
    enum State { Normal, Marked, Bursting };

    static void markBottomItems(); // those that a fall has brought to a collection point
    static bool emitMarked();      // at least one
    static void checkCollectPoints();
    static std::vector<Sprite *> updateArrowSprites(); // above the columns where bags enter

    int getState() const { return state_; }
    bool isSwelling() const { return swelling_.isHeld(); }
    void emit();
    void checkIsCollectPoint();
    void playEnlargeAnimation();
    void stopEnlargeAnimation();
    void playDropAnimation(); // a squash as a fall begins

    void updateContent() override;
    int getColor() const override { return -1; }
    bool canBeSwapped() const override { return state_ != Bursting; }
    bool canBeDisposed() const override { return false; }
    bool holdsBelt() const override { return state_ == Bursting; }
    void playWrapAnimation() override;
    void onSwapBegin(float) override { stopEnlargeAnimation(); }
    void onSwapEnd() override { checkIsCollectPoint(); }
    void onCarried() override { checkIsCollectPoint(); }
    void onDropBegin() override { stopEnlargeAnimation(); }

protected:
    void build() override;
    bool reset(int code) override;

private:
    bool isOnCollectPoint() const;
    void swellAfterLanding(float seconds);
    void pulse(int ticks, const Gate::Hold &swelling);
    void emitAfterEnlarge();
    void emitCandies();
    void leave();

    // CandyBagLooks.cpp
    void showSwelling();
    void showRest();
    void showBurst();
    void showEmpty();
    void playDisposeAnimation();
    void moveNumber(Action *action); // null: it stands still
    Node *addWarp(const char *animation, const char *file, int z, bool forEver);

    int state_ = Normal;
    bool isSquashed_ = false;
    Gate swelling_; // held by the next pulse
    RefPtr<Label> number_;
    float numberScale_ = 1;
};
