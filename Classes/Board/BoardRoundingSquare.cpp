/*
 * Surrounds a rectangle with stars that wander counter-clockwise along its sides while they spin,
 * twinkle and change colour. init scatters them over the four sides and starts several independent
 * actions on each one. circle first brings a star to the end of its side and on to the first
 * corner, and then starts a lap that repeats for ever. disappearGradually shrinks the stars and
 * then removes the whole node.
 */
#include "Board/BoardRoundingSquare.h"

#include "platform/action/Actions.h"
#include "platform/base/Clock.h"
#include "platform/scene/Sprite.h"

#include <array>

namespace {

constexpr Color StarColors[] = {{0, 97, 179, 255}, {110, 255, 232, 255}};
constexpr int StarsPerSide = 100;
constexpr float Margin = 10, Jitter = 20, SideTime = 4;

// Counter-clockwise from the bottom left.
using Corners = std::array<Vec2, 4>;

// Moves a point left and down by up to Jitter on each axis, so that the stars do not all turn at
// the same spot.
Vec2 shake(Vec2 point) { return point - Vec2(Jitter * Dice::next01(), Jitter * Dice::next01()); }

// To the corner at the end of the star's side, on along the others, and then round for ever.
void circle(Sprite *star, const Corners &corners, std::size_t side, float firstTime) {
    // A star on side 1 goes to corner 2, then to 3 and 0. On every side this first way ends at
    // corner 0, which is where the endless lap begins.
    std::vector<Action *> way = {act::moveTo(firstTime, shake(corners[(side + 1) % 4]))};
    for (std::size_t i = side + 1; i < 4; ++i) way.push_back(act::moveTo(SideTime, shake(corners[(i + 1) % 4])));
    // The corners are copied into the call, since the caller's array is gone by the time it runs.
    // The lap's shaken points are drawn once and then repeat.
    way.push_back(act::call([star, corners] {
        std::vector<Action *> round;
        for (std::size_t i = 0; i < 4; ++i) round.push_back(act::moveTo(SideTime, shake(corners[(i + 1) % 4])));
        star->runAction(act::repeatForever(act::sequence(round)));
    }));
    star->runAction(act::sequence(way));
}

// The times are drawn once for each star, which then keeps its own rhythm. Size and fading run
// apart from the colour, so the two loops shift against each other.
void twinkle(Sprite *star) {
    const auto time = [] { return Dice::next01(); };
    star->runAction(act::repeatForever(
        act::sequence({act::wait(time()), act::scaleTo(time(), BoardRoundingSquare::getRandomScale()),
                       act::wait(time()), act::fadeOut(time()), act::wait(time()), act::fadeIn(time())})));
    star->runAction(act::repeatForever(
        act::sequence({act::tintTo(time(), StarColors[0]), act::wait(time()), act::tintTo(time(), StarColors[1])})));
}

} // namespace

BoardRoundingSquare *BoardRoundingSquare::create(float width, float height) {
    return createRef<BoardRoundingSquare>(width, height);
}

// The lower bound of 0.1 keeps a star from shrinking to nothing while it twinkles.
float BoardRoundingSquare::getRandomScale() { return std::max(0.1f, 0.7f * Dice::next01()); }

bool BoardRoundingSquare::init(float width, float height) {
    stars_ = Node::create();
    addChild(stars_);
    const float right = width + Margin, top = height + Margin;
    const Corners corners = {Vec2(Margin, Margin), Vec2(right, Margin), Vec2(right, top), Vec2(Margin, top)};
    for (int i = 0; i < StarsPerSide; ++i) {
        const Color color = StarColors[Dice::next() % 2 ? 0 : 1];
        for (std::size_t side = 0; side < 4; ++side) {
            Sprite *star = Sprite::create("UI/board_star.png");
            // Without the picture the node still counts as made, only without further stars.
            if (!star) return true;
            star->setColor(color);
            // Starts at nothing, so a star first appears when twinkle scales it up.
            star->setScale(0);
            star->setBlendFunc(BlendFunc::Additive);
            // The part of its side that the star already has behind it. At 0.25 it needs (1 -
            // 0.25) * 4 = 3 for the rest, the same pace as on a full side.
            const float passed = Dice::next01();
            const Vec2 along = (corners[(side + 1) % 4] - corners[side]) * passed;
            const float off = Jitter * Dice::next01();
            // The offset is across the side: along x for the upright sides 1 and 3, along y for
            // the others.
            star->setPosition(corners[side] + along - (side % 2 ? Vec2(off, 0) : Vec2(0, off)));
            stars_->addChild(star);
            star->runAction(act::repeatForever(act::rotateBy(1, -360)));
            circle(star, corners, side, (1 - passed) * SideTime);
            twinkle(star);
        }
    }
    return true;
}

void BoardRoundingSquare::disappearGradually() {
    // Each star takes at most 1 to shrink, and the wait below lasts just that long before the node
    // itself goes.
    for (const RefPtr<Node> &star : stars_->getChildren())
        star->runAction(act::sequence({act::scaleTo(Dice::next01(), 0), act::removeSelf()}));
    runAction(act::sequence({act::wait(1), act::removeSelf()}));
}
