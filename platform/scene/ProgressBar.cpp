/*
 * Draws one sprite through a clip so that only a share of it shows. The setters just store values;
 * draw() works out the visible shape from them each time, as one rectangle for a bar or one or two
 * wedges for a pie. The sprite is held by reference and not added as a child, so draw() and
 * onLooksChanged() pass the node's transform, colour and opacity on to it.
 */
#include "platform/scene/ProgressBar.h"

#include "platform/render/Renderer.h"
#include "platform/scene/Clipping.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {
constexpr float Turn = 2 * std::numbers::pi_v<float>;
} // namespace

ProgressBar *ProgressBar::create(Sprite *sprite) {
    if (!sprite) return nullptr;
    ProgressBar *bar = createRef<ProgressBar>();
    bar->setAnchorPoint({0.5f, 0.5f});
    bar->setContentSize(sprite->getContentSize());
    bar->setColor(sprite->getColor());
    bar->setOpacity(sprite->getOpacity());
    bar->sprite_ = sprite;
    return bar;
}

ProgressBar *ProgressBar::createBar(Sprite *sprite, From side) {
    ProgressBar *bar = create(sprite);
    if (!bar) return nullptr;
    bar->setType(Type::Bar);
    bar->setMidpoint({0, 0});
    bar->setBarChangeRate(side == From::Left ? Vec2(1, 0) : Vec2(0, 1));
    return bar;
}

void ProgressBar::setType(Type type) { type_ = type; }
void ProgressBar::setMidpoint(Vec2 point) {
    midpoint_ = {std::clamp(point.x, 0.0f, 1.0f), std::clamp(point.y, 0.0f, 1.0f)};
}
void ProgressBar::setBarChangeRate(Vec2 rate) { changeRate_ = rate; }
void ProgressBar::setPercentage(float percentage) { percentage_ = std::clamp(percentage, 0.0f, 100.0f); }

// Does nothing until create() has stored the sprite.
void ProgressBar::onLooksChanged() {
    if (!sprite_) return;
    sprite_->setColor(getDisplayedColor());
    sprite_->setOpacity(getDisplayedOpacity());
}

void ProgressBar::draw(Renderer &renderer, const Transform &transform) {
    const float share = percentage_ / 100;
    // Written as a negation so that NaN, which std::clamp lets through, also draws nothing.
    if (!(share > 0)) return;
    const auto showPart = [&](const std::vector<Vec2> &part) {
        renderer.pushClip(mapped(part, transform));
        sprite_->draw(renderer, transform);
        renderer.popClip();
    };
    const Size size = getContentSize();
    if (share >= 1) return sprite_->draw(renderer, transform);
    if (type_ == Type::Bar) {
        // The part in sight holds the midpoint in its middle where the picture's ends allow.
        const auto span = [share](float middle, float rate) {
            // Rate 1 makes the length equal the share, rate 0 keeps the full length. With share
            // 0.25, rate 1 and middle 0.5 the span runs from 0.375 to 0.625; with middle 0 it
            // starts at 0.
            const float length = 1 - rate * (1 - share);
            return std::pair(std::clamp(middle - length / 2, 0.0f, std::max(0.0f, 1 - length)), length);
        };
        const auto [x, width] = span(midpoint_.x, changeRate_.x);
        const auto [y, height] = span(midpoint_.y, changeRate_.y);
        return showPart(cornersOf({x * size.width, y * size.height, width * size.width, height * size.height}));
    }
    // Clips are convex, so a pie of more than half is shown in two wedges.
    const Vec2 centre{midpoint_.x * size.width, midpoint_.y * size.height};
    // Far enough that the straight edges between rim points still pass outside the picture's
    // corners.
    const float reach = 4 * (size.width + size.height);
    const auto rim = [&](float turned) {
        const float angle = turned * Turn;
        // Sine on x and cosine on y put 0 at the top and a quarter turn at the right.
        return centre + Vec2(std::sin(angle), std::cos(angle)) * reach;
    };
    const int wedges = share > 0.5f ? 2 : 1;
    const float each = share / static_cast<float>(wedges);
    for (int i = 0; i < wedges; ++i) {
        const float from = each * static_cast<float>(i);
        // The middle rim point is needed: at exactly half a turn the two outer ones lie in line
        // with the centre and would enclose nothing. A share of 0.75 gives wedges 0 to 0.375 and
        // 0.375 to 0.75.
        showPart({centre, rim(from), rim(from + each / 2), rim(from + each)});
    }
}
