#pragma once

#include "Items/DroppableItem.h"

// A cup that falls; each hit takes a layer off. Cups of fruit count for a goal, empty ones only stand in the way, and
// some hold a boost, which stays in their cell.
class SmoothieItem : public DroppableItem {
public:
    static SmoothieItem *create(int code) { return createRef<SmoothieItem>(code); }
    virtual bool getNeedPlayDropAnimation() const { return needPlayDropAnimation_; }
    virtual void setNeedPlayDropAnimation(bool on) { needPlayDropAnimation_ = on; }

    void updateContent() override;
    int getColor() const override { return -1; }
    bool canBeSwapped() const override { return false; }
    bool canBeDisposed() const override { return false; }
    bool canBeShockOtherItem() const override { return false; }
    bool canBreakBottomItem() const override { return false; }
    float onDisposed(Ref *cause) override;
    float onShocked(Ref *cause) override { return onDisposed(cause); }
    void onDropBegin() override { needPlayDropAnimation_ = true; }
    void onDropStep() override;
    void playWrapAnimation() override;
    void createBoostItem();

protected:
    void build() override;
    bool reset(int code) override;

private:
    float runDisposeAnimation();
    void playDropBeginAnimation();
    void squash(float width, float height);

    bool needPlayDropAnimation_ = false;
};
