/*
 * Lays out three star places, each a background with a star above it, and shows as many stars as
 * were won.
 */
#include "Scene/PreLevel/StarBoard.h"

#include "Engine/Show.h"
#include "platform/base/Format.h"

namespace {
constexpr Vec2 Places[] = {{-140, -40}, {0, 0}, {140, -40}};
}

StarBoard *StarBoard::create() { return createRef<StarBoard>(); }

bool StarBoard::init() {
    for (int i = 0; i < 3; ++i) {
        addPicture(this, formatText("window/maplevel/star_bg%d.png", i + 1), Places[i]);
        // A star without a picture is left out, so updateContent counts by the list's size and not
        // by 3.
        if (Sprite *star = addPicture(this, formatText("window/maplevel/star%d.png", i + 1), Places[i], 1))
            stars_.push_back(star);
    }
    updateContent(0);
    return true;
}

void StarBoard::updateContent(int stars) {
    for (int i = 0; i < int(stars_.size()); ++i) stars_[std::size_t(i)]->setVisible(i < stars);
}
