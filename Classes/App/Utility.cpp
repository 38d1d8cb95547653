/*
 * Helpers for views: they look up frames, grey sprites, fit labels into a width, build frame
 * animations, test touches and measure curves. They keep no state of their own. getFrameAnimate()
 * makes the names, createAnimation() turns them into frames through getSpriteFrameByName(). Both
 * curve lengths are sums of straight pieces between samples, so more samples bring them closer to
 * the true length from below.
 */
#include "App/Utility.h"

#include "platform/action/Actions.h"
#include "platform/base/Format.h"
#include "platform/input/Input.h"

#include <algorithm>

SpriteFrame *Utility::getSpriteFrameByName(std::string_view name) { return FrameCache::find(name); }

void Utility::changeSpriteGray(Sprite *sprite, bool gray) {
    if (sprite) sprite->setProgram(gray ? Program::grey() : nullptr);
}

Label *Utility::createLabel(const FontConfig &font, std::string_view text, Color textColor, Color outlineColor,
                            float letterSpacing) {
    Label *label = Label::create(font, text);
    if (!label) return nullptr;
    label->setTextColor(textColor);
    label->enableOutline(outlineColor);
    label->setAdditionalKerning(letterSpacing);
    return label;
}

void Utility::resizeLabelByWidth(Label *label, float maxWidth) {
    if (!label) return;
    const float width = label->getContentSize().width;
    // 200 wide with a limit of 150 gives 0.75. A label that fits keeps the scale it has.
    if (width > maxWidth) label->setScale(maxWidth / width);
}

void Utility::resizeLabelByWidth(Label *first, Label *second, float maxWidth) {
    if (!first || !second) return;
    const float widest = std::max(first->getContentSize().width, second->getContentSize().width);
    // The wider label decides for both, so their letters shrink by the same factor. Unlike the
    // form for one label, this sets labels that fit back to 1.
    const float scale = widest > maxWidth ? maxWidth / widest : 1;
    first->setScale(scale);
    second->setScale(scale);
}

Animation *Utility::createAnimation(const std::vector<std::string> &frames, float delay, int loops) {
    std::vector<RefPtr<SpriteFrame>> found;
    for (const auto &name : frames) {
        SpriteFrame *frame = getSpriteFrameByName(name);
        // Stops at the first missing name; frames after the gap are left out even if they exist.
        if (!frame) break;
        found.emplace_back(frame);
    }
    return Animation::create(std::move(found), delay, loops);
}

IntervalAction *Utility::getFrameAnimate(std::string_view pattern, int first, int last, float delay, int loops) {
    std::vector<std::string> names;
    // `last` may be below `first`: 3 to 1 gives 3, 2, 1. When they are equal the step is -1 and
    // the loop still makes exactly one name.
    const int step = first < last ? 1 : -1;
    for (int index = first; index != last + step; index += step) names.push_back(formatText(pattern, index));
    Animation *animation = createAnimation(names, delay, loops);
    return animation && !animation->getFrames().empty() ? act::animate(animation) : nullptr;
}

bool Utility::nodeTouched(Node *node, const Touch &touch) {
    if (!node) return false;
    const Size size = node->getContentSize();
    return Rect{0, 0, size.width, size.height}.contains(node->convertToNodeSpace(touch.location));
}

float Utility::getCardinalSplineLength(const std::vector<Vec2> &points, float tension, int samples) {
    if (points.empty() || samples < 1) return 0;
    const int count = static_cast<int>(points.size());
    // Indices past either end repeat the end point, which gives the outer pieces the neighbours
    // that the spline needs.
    const auto point = [&](int index) { return points[std::size_t(std::clamp(index, 0, count - 1))]; };
    float length = 0;
    Vec2 previous = points[0];
    for (int i = 0; i <= samples; ++i) {
        // With 4 points and 8 samples, sample 3 lies at 1.5, halfway through piece 1. The last one
        // lies at 4, so its piece is held at 3 and its place within it becomes 1.
        const float place = float(i) / float(samples) * float(count); // in pieces, one for each point
        const int piece = std::min(static_cast<int>(place), count - 1);
        const Vec2 sample = cardinalSplineAt(point(piece - 1), point(piece), point(piece + 1), point(piece + 2),
                                             tension, place - float(piece));
        length += previous.distance(sample);
        previous = sample;
    }
    return length;
}

float Utility::getCubicBezierLength(Vec2 start, Vec2 control1, Vec2 control2, Vec2 end, int segments) {
    float length = 0;
    Vec2 previous = start;
    // Stops one step short of t = 1; the return adds the last stretch to `end`. With no segments
    // the result is the straight distance.
    for (int i = 0; i < segments; ++i) {
        const float t = float(i) / float(segments), u = 1 - t;
        const Vec2 point =
            start * (u * u * u) + control1 * (3 * t * u * u) + control2 * (3 * t * t * u) + end * (t * t * t);
        length += previous.distance(point);
        previous = point;
    }
    return length + previous.distance(end);
}
