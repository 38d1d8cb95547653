#pragma once

#include "Level/ItemRules.h"
#include "platform/scene/Node.h"

#include <string>

class Skeleton;
struct Touch;

// One balloon of a basket. It bursts also unseen.
class BalloonSprite : public Node {
public:
    static BalloonSprite *create(const BalloonSpriteData &data);
    bool init(const BalloonSpriteData &data);

    virtual int getBalloonColor() const { return color_; }
    virtual bool getHasBomb() const { return hasBurst_; }
    Vec2 getSpineWorldPos() const;
    void stopSpineAnimation();
    void playShockedAnimation();
    void playBombAnimation();
    void playTouchAnimation();
    bool onTouchBegan(const Touch &touch);

private:
    void play(const char *animation);

    int color_ = 0;
    bool hasBurst_ = false;
    Skeleton *skeleton_ = nullptr; // child
};

// Both skeletons of a balloon have an atlas for each colour; "" for other numbers.
std::string balloonColorName(int color);
