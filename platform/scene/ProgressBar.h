#pragma once

#include "platform/scene/Sprite.h"

// A picture shown by percentage: as a pie that starts at the top and runs clockwise about the midpoint, or as
// a bar that grows away from the midpoint along the axes whose change rate is 1.
class ProgressBar : public Node {
public:
    enum class Type { Radial, Bar };
    static ProgressBar *create(Sprite *sprite); // a pie; null without a picture
    enum class From { Left, Below };
    static ProgressBar *createBar(Sprite *sprite, From side = From::Left); // grows from that side
    void setType(Type type);
    void setMidpoint(Vec2 point); // 0..1
    void setBarChangeRate(Vec2 rate);
    void setPercentage(float percentage); // 0..100
    float getPercentage() const { return percentage_; }
    Sprite *getSprite() const { return sprite_; }
    void draw(Renderer &renderer, const Transform &transform) override;
    std::string describe() const override { return "ProgressBar"; }

protected:
    void onLooksChanged() override;

private:
    RefPtr<Sprite> sprite_;
    Type type_ = Type::Radial;
    Vec2 midpoint_{0.5f, 0.5f}, changeRate_{1, 1};
    float percentage_ = 0;
};
