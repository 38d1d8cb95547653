/*
 * Sends one star along a curve from a storm's cell to a target. A new storm's star flies over the
 * whole stage in world coordinates, any other over the board in the board's own. Both take the
 * same Time, so the hits that the storm queues for that moment fit either way. If the board or the
 * star is missing, nothing is shown.
 */
#include "Tiles/Cells/StormFlight.h"

#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Engine/MotionActions.h"
#include "Engine/StreakSprite.h"
#include "Level/BoardPlayModel.h"
#include "platform/action/Actions.h"

#include <cmath>
#include <numbers>

namespace {

constexpr float Degree = std::numbers::pi_v<float> / 180;

struct Look {
    const char *head, *tail, *newTail;
};
// In the order of Kind, which is the index. The new flight uses only newTail, the other only head
// and tail.
constexpr Look Looks[] = {{"Effect/streakContent1.png", "Effect/streakTail1.png", "Effect/streakTail4.png"},
                          {"Effect/streakContent2.png", "Effect/streakTail2.png", "Effect/streakTail5.png"}};

Vec2 towards(float angle, float distance) { return Vec2(std::cos(angle), std::sin(angle)) * distance; }

} // namespace

void StormFlight::fly(Vec2 from, Vec2 to, Kind kind) {
    Board *board = Board::instance();
    if (!board) return;
    const Vec2 way = cellCentre(to) - cellCentre(from);
    const float distance = way.length();
    const float angle = distance == 0 ? 0 : std::atan2(way.y, way.x); // the storm's own piece may be a target
    // Without a stage node even a new storm takes the board's way.
    Node *scene = BoardPlayModel::instance()->getIsNewStorm() ? LevelStage::instance().getNode() : nullptr;
    const Look &look = Looks[kind];

    StreakSprite *star = nullptr;
    Action *flight = nullptr;
    if (scene) {
        star = StreakSprite::create("", look.newTail, StreakSprite::HeadAnchor, 0.33f, StreakSprite::BurstingStar, 30);
        if (!star) return;
        scene->addChild(star, 31);
        const Vec2 start = cellCentreInWorld(from), end = cellCentreInWorld(to);
        star->setPosition(start);
        // Near targets get the wider bow: 70 degrees off the straight line at a distance of 300,
        // 50 at 675 and 30 at 1050.
        const float bend = angle - (70 - 40 * (distance - 300) / 750) * Degree;
        flight = act::easeIn(
            StreakBezierEase::create(
                Time, 0.5f, {end, start + towards(bend, 1.4f * distance), end + towards(angle - 90 * Degree, 350)}),
            2.2f);
    } else {
        star = StreakSprite::create(look.head, look.tail, StreakSprite::HeadAnchor, 0.6f, StreakSprite::Star, 30);
        if (!star) return;
        board->addChild(star, 10);
        const Vec2 start = cellCentre(from);
        star->setPosition(start);
        flight = act::easeIn(StreakBezierTo::create(Time, swingOut(start, cellCentre(to))), 1.5f);
    }
    star->flyAndGo(flight);
}
