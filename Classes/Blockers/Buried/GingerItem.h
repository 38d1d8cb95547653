#pragma once

#include "Items/DroppableItem.h"
#include "platform/scene/Sprite.h"

#include <vector>

class Skeleton;

// A gingerbread man: falls and swaps like a piece, and is collected where the level's rule says.
class GingerItem : public DroppableItem {
public:
    static GingerItem *create(int code) { return createRef<GingerItem>(code); }
    GingerItem();
    ~GingerItem() override;

    void addNewGingerItem(); // it is in play from now on
    void checkGingerPosition();
    bool checkGingerPositionDuringDrop() const;
    static void checkAll();  // those of the window
    static void forgetSad(); // a new level

    bool getCollectedByCream() const { return collectedByCream_; }
    void setCollectedByCream(bool on) { collectedByCream_ = on; }

    void updateContent() override;
    int getColor() const override { return -1; }
    bool canBeSwapped() const override { return true; }
    bool canBeDisposed() const override { return false; }
    void showSelectStatus() override;
    void playWrapAnimation() override;

    bool checkLeavesBoard() override { return checkGingerPositionDuringDrop(); }
    bool canBeCollectedByCream() const override { return true; }
    float onCollectedByCream(bool) override;
    void onPlaced() override { addNewGingerItem(); }
    void onSpawned() override { addNewGingerItem(); }
    void setCanPlayStandAnimation(bool on) override;
    void onFreed(FreedFrom) override;
    void onCarried() override { checkGingerPosition(); }

    void startGingersSadAnimation();
    static void earseSadGingerItem(GingerItem *item);
    void stopGingerAnimation();
    void stopGingerSadAnimation() { updateContent(); }
    void gingerSmileAnimation();

protected:
    void build() override;
    bool reset(int code) override;

private:
    void collect();
    void flyToGoal(int goal);
    static void letOneBeSad();

    Skeleton *skeleton_ = nullptr; // child
    bool collected_ = false, collectedByCream_ = false;
};

// The arrow that shows where they are collected.
class GingerCollectPosition : public Sprite {
public:
    static GingerCollectPosition *create() { return createRef<GingerCollectPosition>(); }
    bool init();
    static std::vector<Sprite *> forWindow(); // at board positions
};
