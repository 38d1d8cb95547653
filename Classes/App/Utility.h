#pragma once

#include "platform/render/Texture.h"
#include "platform/scene/Label.h"
#include "platform/scene/Sprite.h"

#include <string>
#include <string_view>
#include <vector>

class IntervalAction;
struct Touch;

// What the views share.
class Utility {
public:
    static SpriteFrame *getSpriteFrameByName(std::string_view name); // frame, else image file, else null
    static void changeSpriteGray(Sprite *sprite, bool gray);

    static Label *createLabel(const FontConfig &font, std::string_view text, Color textColor, Color outlineColor,
                              float letterSpacing = 0);
    static void resizeLabelByWidth(Label *label, float maxWidth);                // never enlarges
    static void resizeLabelByWidth(Label *first, Label *second, float maxWidth); // both alike

    static Animation *createAnimation(const std::vector<std::string> &frames, float delay, int loops); // up to a gap
    // The pattern holds one %d; null when there is no frame.
    static IntervalAction *getFrameAnimate(std::string_view pattern, int first, int last, float delay, int loops);

    static bool nodeTouched(Node *node, const Touch &touch);

    static float getCardinalSplineLength(const std::vector<Vec2> &points, float tension, int samples);
    static float getCubicBezierLength(Vec2 start, Vec2 control1, Vec2 control2, Vec2 end, int segments);
};
