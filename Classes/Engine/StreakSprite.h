#pragma once

#include "Engine/CustomParticleSystem.h"
#include "platform/scene/MotionStreak.h"
#include "platform/scene/Sprite.h"

#include <string>

class Action;

// A flying star with a fading tail and a trail of sparkles, moved by the star actions of MotionActions.h.
class StreakSprite : public Node {
public:
    enum Kind { Star = 1, BurstingStar = 2, TailOnly = 3 }; // others have no tail

    static constexpr Vec2 HeadAnchor{0.5f, 0.34562f}; // of all heads, whose pictures are alike

    // An empty picture name means no head. With a head, its width decides the tail's, not the stroke.
    static StreakSprite *create(const std::string &picture, const std::string &tail, Vec2 anchor, float fadeTime,
                                int kind, float stroke);
    bool init(const std::string &picture, const std::string &tail, Vec2 anchor, float fadeTime, int kind, float stroke);
    ~StreakSprite() override;

    int getType() const { return kind_; }
    using Node::setPosition;
    void setPosition(Vec2 position) override; // the tail joins the parent at the first move inside one
    void flyAndGo(Action *flight, float glow = 0.2f, float stay = 1); // it stays until its sparkles are gone
    void onArrive();
    void onStopParticle();
    void onRotate();
    MotionStreak *getTail() const { return tail_; }
    Sprite *getPicture() const { return picture_; }
    CustomParticleSystemQuad *getSparkles() const { return sparkles_; } // may be null
    std::string describe() const override { return "StreakSprite"; }

private:
    int kind_ = 0;
    RefPtr<MotionStreak> tail_;
    Sprite *picture_ = nullptr; // children
    CustomParticleSystemQuad *sparkles_ = nullptr;
};
