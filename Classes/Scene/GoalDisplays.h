#pragma once

#include "platform/scene/ProgressBar.h"
#include "platform/scene/Sprite.h"

class Skeleton;
struct Touch;

// Goal pictures that move by themselves when something is collected.

// A floating bubble.
class BubbleTargerItem : public Node {
public:
    static BubbleTargerItem *create(int = -1); // null without its skeleton
    bool init();
    void onColloct();

private:
    Skeleton *skeleton_ = nullptr; // a child
    bool collecting_ = false;
};

// A gingerbread treasure that wobbles. No goal uses it.
class TreasureTargetDisplayItem : public Sprite {
public:
    static TreasureTargetDisplayItem *create(int code);
    bool init(int code);
    void updateContent(int code);
    void playRotateAction();
    void stopRotateAction();
    void playBloomAction() {}

private:
    Sprite *icon_ = nullptr; // a child
};

// A cup that fills with juice. No goal uses it.
class CrystalCup : public Node {
public:
    static CrystalCup *create(int fullItemNum);
    bool init(int fullItemNum);
    int getFullItemNum() const { return full_; }
    int getCurItemNum() const { return current_; }
    void runWaterUpAnimation(int left);
    bool isTouched(const Touch &touch) const;

private:
    Sprite *front_ = nullptr, *juice_ = nullptr; // in a holder
    ProgressBar *water_ = nullptr;
    int current_ = 0, full_ = 1;
};
