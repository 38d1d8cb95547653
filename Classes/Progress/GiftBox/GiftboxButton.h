#pragma once

#include "Progress/TimeLeftLabel.h"
#include "platform/scene/Node.h"

#include <string>

class SimpleButton;
class Skeleton;
class Sprite;

// The gift box that stands on a level of the map until the player has reached it.
class GiftboxButton : public Node {
public:
    static GiftboxButton *createWithGiftboxIndex(int giftboxIndex, int level); // null without its pictures
    bool init(int giftboxIndex, int level);

    int getGiftboxIndex() const { return giftboxIndex_; }
    void updateContent(); // shows or hides itself
    static std::string getSkinName(int picture);

private:
    void refreshTime();

    int giftboxIndex_ = 0, level_ = 0;
    Sprite *timeBoard_ = nullptr; // children
    Skeleton *box_ = nullptr;
    TimeLeftLabel timeLeft_;
};
