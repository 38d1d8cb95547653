/*
 * Builds the actions that take an orange picture out of its basket; running them is left to the
 * caller. A scattering orange jumps aside and fades. A flying one, like its shadow, first swings
 * out by an offset chosen from the board cell under it, then curves to the goal, the two parts
 * sharing one second. Positions are read as points of the level scene's node, so the picture has
 * to sit directly in that node.
 */
#include "Blockers/Baskets/OrangeFlight.h"

#include "App/ItemCodes.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Engine/CollectedItemData.h"
#include "platform/action/Actions.h"
#include "platform/base/Clock.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float FlightWidth = 70, Shrinks = 0.85f, ShortestSwing = 0.35f;

// The swing out before the flight proper, from the start; by where on the board that is.
struct Swing {
    // Both are offsets from the start; the rows of the two tables below stand in the order of
    // Zone.
    Vec2 control, end;
};
enum Zone { TopLeft, Left, Right, Centre };
constexpr Swing OrangeSwings[] = {
    {{-64, -80}, {-128, -40}},
    {{-80, 0}, {-120, 80}},
    {{-144, 0}, {-216, 144}},
    {{-80, -80}, {-160, 0}},
};
constexpr Swing ShadowSwings[] = {
    {{-64, -160}, {-128, -120}},
    {{-80, -80}, {-120, 0}},
    {{-100, -20}, {-200, 80}},
    {{-80, -160}, {-160, -80}},
};

Vec2 cellBelow(Vec2 sceneAt) {
    const Node *scene = LevelStage::instance().getNode(), *board = Board::instance();
    if (!scene || !board) return {};
    return ordinary2TilePos(board->convertToNodeSpace(scene->convertToWorldSpace(sceneAt)), WindowSize,
                            getTileEdgePixel());
}

// The column decides first: cell (2, 5) is Left, (6, 1) is Right and (4, 1) is Centre.
Zone zoneOf(Vec2 cell) { return cell.x <= 2 ? (cell.y <= 2 ? TopLeft : Left) : cell.x >= 6 ? Right : Centre; }

// Goes on in the direction of the swing.
Vec2 onwards(Vec2 control, Vec2 end, float reach) { return end + (end - control) * (reach / (end - control).length()); }

// The curve takes one second in all, swingTime for the swing and the rest for the flight, while
// the scale turns at the half second whatever the share. An icon 140 wide goes to 0.5, then to
// 0.425.
Action *arc(const BezierPath &swing, const BezierPath &flight, float swingTime, float turn, float iconWidth) {
    const float rest = 1 - swingTime, scale = iconWidth > 0 ? FlightWidth / iconWidth : 1;
    return act::together({
        act::sequence({act::together({act::bezierTo(swingTime, swing), act::rotateTo(swingTime, turn)}),
                       act::together({act::bezierTo(rest, flight), act::rotateTo(rest, 0)})}),
        act::sequence({act::scaleTo(0.5f, scale), act::scaleTo(0.5f, scale * Shrinks)}),
        act::fadeTo(0.05f, 255),
    });
}

float swingShare(Vec2 start, Vec2 end, Vec2 target) {
    // A swing of 100 with 100 left to go gets half of the time; with 400 left its share of 0.2 is
    // raised to 0.35, so that a distant goal does not rush it.
    const float swing = start.distance(end);
    return std::max(swing / (swing + end.distance(target)), ShortestSwing);
}

Vec2 targetOf(int goal) {
    const Vec2 world = LevelStage::instance().getGoalWorldPosition(goal);
    const Node *scene = LevelStage::instance().getNode();
    return scene ? scene->convertToNodeSpace(world) : world;
}

} // namespace

Action *orangeScatters(Vec2 way) {
    const float aside = float(Dice::next() % 40 - 20);
    const Vec2 offset = way.x != 0 ? Vec2(-100 * way.x, aside) : way == Above ? Vec2(aside, -100) : Vec2(aside, 50);
    return act::sequence({act::easeSineOut(act::moveBy(0.3f, offset)),
                          act::together({act::moveBy(0.2f, {0, 30}), act::fadeOut(0.2f)}), act::removeSelf()});
}

Action *orangeFlies(const Node &icon, int goal) {
    const Vec2 start = icon.getPosition(), target = targetOf(goal);
    const Zone zone = zoneOf(cellBelow(start));
    const Swing &swing = OrangeSwings[zone];
    const Vec2 control = start + swing.control, end = start + swing.end;
    // The first control point lies on the line from the swing's control through its end, so the
    // two curves meet without a kink. In the Centre zone that line runs by (-80, 80), and a reach
    // of 176 sets the point about (-124, 124) past the end.
    const BezierPath flight{target, onwards(control, end, zone == Right ? 120 : 176),
                            target + Vec2(0.6f * std::abs(end.x - target.x), 0)};
    return act::sequence({
        arc({end, control, control}, flight, swingShare(start, end, target), -60, icon.getContentSize().width),
        act::call([goal] {
            LevelStage::instance().onItemCollected(
                goal, CollectedItemData::create(1, 1, 0, 108, 0, CollectedItemData::GoalsOwn));
        }),
        act::removeSelf(),
    });
}

Action *orangeShadowFlies(const Node &shadow, float iconWidth, int goal) {
    const Vec2 start = shadow.getPosition(), target = targetOf(goal), cell = cellBelow(start);
    const Zone zone = zoneOf(cell);
    const Swing &swing = ShadowSwings[zone];
    const Vec2 control = start + swing.control, end = start + swing.end;
    const BezierPath flight{target, onwards(control, end, zone == Right ? 104 : 176),
                            zone == Right ? target - Vec2(80, 0)
                                          : target + Vec2(0.33f * std::abs(end.x - target.x), -60)};
    const float swingTime = zone != Right ? swingShare(start, end, target) : cell.y < 5 ? 0.5f : 0.45f;
    return act::sequence(
        {act::show(), arc({end, control, control}, flight, swingTime, -50, iconWidth), act::removeSelf()});
}
