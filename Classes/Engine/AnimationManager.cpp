/*
 * Plays effects over the board: flights of cleared things to their goals, bursts of splinters, and
 * numbers that grow and fade. runCollectAnimation makes the icon, places it and picks one of two
 * flights. Each flight makes a record and counts its units at once, then waits its turn, flies,
 * and hands the record to the goal on arrival. Scene, board, icons and counting are reached
 * through the functions in engineEnrolment; without a scene runCollectAnimation neither shows nor
 * counts anything.
 */
#include "Engine/AnimationManager.h"

#include "App/ItemCodes.h"
#include "App/Matrix.h"
#include "App/SingletonTemplate.h"
#include "App/SoundModel.h"
#include "App/Utility.h"
#include "App/Utils.h"
#include "Engine/CollectedItemData.h"
#include "Engine/EngineEnrolment.h"
#include "Engine/MotionActions.h"
#include "Engine/ParticleManager.h"
#include "Engine/SpineDataManager.h"
#include "platform/app/Director.h"
#include "platform/base/Format.h"

#include <cmath>
#include <iterator>
#include <optional>

namespace {

constexpr int ItemGoal = 1, FloorGoal = 5;
constexpr int UnseenCode = 950;
constexpr int FlightZ = 100, OilFlightZ = 99, BurstZ = 200, NumberZ = 300;

constexpr float FlightTime = 1, OrderDelay = 0.166f;
constexpr float BubbleWait = 0.8f, BubbleOrderDelay = 0.16667f, BubbleIconWidth = 35;
constexpr float BubbleSpeed = 106.5f * 1.1f * 1.088f / 0.39f; // units a second

struct Splinter {
    const char *file;
    Vec2 offset;
};
// A row's place sets its picture number: the first goes with IceItem1.png and the eighth with
// IceItem8.png, so reordering the rows changes the pairs.
constexpr Splinter IceSplinters[] = {
    {"Effect/IceFrog.plist", {37, 37}},  {"Effect/IceStar.plist", {37, 37}},  {"Effect/IceItem1.plist", {37, 37}},
    {"Effect/IceItem2.plist", {42, 42}}, {"Effect/IceItem3.plist", {32, 32}}, {"Effect/IceItem4.plist", {39, 37}},
    {"Effect/IceItem5.plist", {35, 37}}, {"Effect/IceItem6.plist", {37, 37}},
};
constexpr int BreakFiles = 6;
constexpr Vec2 BreakOffsets[] = {{37, 37}, {37, 37}, {37, 37}, {42, 42}, {32, 32},
                                 {39, 37}, {35, 37}, {37, 37}, {37, 37}, {42, 42}};

constexpr Color OtherOutline{62, 80, 144, 255};
constexpr Color NumberOutlines[] = {
    OtherOutline,        // no colour
    {205, 24, 0, 255},   // red
    {229, 108, 20, 255}, // orange
    {250, 223, 60, 255}, // yellow
    {12, 140, 27, 255},  // green
    {15, 118, 185, 255}, // blue
    {192, 12, 209, 255}, // purple
};

Node *nodeOf(const std::function<Node *()> &tie) { return tie ? tie() : nullptr; }

// `inside` is added before the conversion, so it grows and shrinks with the board; an offset added
// to the result does not. Without a board node the point stays in the board's own coordinates.
Vec2 cellToWorld(Vec2 cell, Vec2 inside = {}) {
    const Vec2 place = tile2OrdinaryPos(cell, WindowSize, getTileEdgePixel()) + inside;
    const Node *board = nodeOf(engineEnrolment().board);
    return board ? board->convertToWorldSpace(place) : place;
}

// It is smaller on wide screens.
float boardScale() {
    // Falls back to 1, so the result is above 0 and can be divided by.
    const Node *board = nodeOf(engineEnrolment().board);
    return board && board->getScale() > 0 ? board->getScale() : 1;
}

float scaleToWidth(const Node *icon, float width) {
    const float own = icon->getContentSize().width;
    return own > 0 ? width / own : 1;
}

// What the flight carries. It counts when it starts.
RefPtr<CollectedItemData> launch(int itemCode, ClearedGroup group) {
    const EngineEnrolment &ties = engineEnrolment();
    CollectedItemData *record =
        CollectedItemData::create(1, group.count, group.order, itemCode, 0, CollectedItemData::GoalsOwn);
    if (ties.countUnits) ties.countUnits(record->getAccNum());
    return record;
}

// The action holds goal and record by reference, so both still exist when the flight lands.
Action *arrive(CollectGoal *goal, const RefPtr<CollectedItemData> &record) {
    return act::call([goal = RefPtr<CollectGoal>(goal), record] { goal->playAnimation(record); });
}

// Round whatever lies between, so that the bubble comes to its goal from below or from the left.
std::vector<Vec2> bubblePath(Vec2 from, Vec2 to) {
    // The route depends on whether the bubble starts higher than half a window below the goal, and
    // whether it lies right of the goal, up to 300 left of it, or further left. With a window 1000
    // high, a bubble at (600, 500) and a goal at (500, 950) take the first route: up to (600,
    // 900), left to (350, 900), up to (350, 950), then right to the goal.
    const float height = Director::instance().getWinSize().height;
    const bool high = from.y > to.y - height / 2;
    if (from.x > to.x)
        return high
                   ? std::vector<Vec2>{from, {from.x, height - 100}, {to.x - 150, height - 100}, {to.x - 150, to.y}, to}
                   : std::vector<Vec2>{from, {from.x, from.y + 300}, {to.x - 300, to.y - 100}, {to.x - 300, to.y}, to};
    if (from.x >= to.x - 300)
        return high ? std::vector<Vec2>{from, {from.x, to.y}, to}
                    : std::vector<Vec2>{from, {from.x, from.y + 200}, {from.x - 200, to.y - 50}, to};
    return high ? std::vector<Vec2>{from, {from.x, height - 100}, {to.x - 100, to.y}, to}
                : std::vector<Vec2>{from, {from.x, to.y - 200}, to};
}

// If the scene or the skeleton is missing, the flight goes on without this. The skeleton leaves
// after BubbleWait, the moment at which the icon is shown.
void blowBubble(Vec2 cell) {
    Node *scene = nodeOf(engineEnrolment().scene);
    Skeleton *bubble = SpineDataManager::getInstance()->getSkeletonAnimationObject("Item/Bubble/Blowing.json",
                                                                                   "Item/Bubble/Blowing.atlas");
    if (!scene || !bubble) return;
    bubble->setScale(0.4f);
    bubble->play(0, "Blowing", false);
    bubble->setPosition(cellToWorld(cell, {37, 137}));
    scene->addChild(bubble, FlightZ);
    bubble->runAction(act::sequence({act::wait(BubbleWait), act::removeSelf()}));
}

// Gives false when the file yields no effect, at which the callers stop the whole burst. Without a
// scale the effect keeps its own.
bool addSplinter(const std::string &file, const std::string &picture, Vec2 place, Node *parent,
                 std::optional<float> scale) {
    CustomParticleSystemQuad *effect = ParticleManager::getInstance()->getParticleObject(file);
    if (!effect) return false;
    effect->setDisplayFrame(Utility::getSpriteFrameByName(picture));
    effect->resetSystem();
    effect->setAutoRemoveOnFinish(true);
    effect->setPosition(place);
    if (scale) effect->setScale(*scale);
    parent->addChild(effect, BurstZ);
    return true;
}

} // namespace

AnimationManager *AnimationManager::instance() { return SingletonTemplate<AnimationManager>::getInstance(); }

void AnimationManager::runCollectAnimation(Vec2 cell, int targetType, int itemCode, CollectGoal *goal, Vec2 offset,
                                           float scale, ClearedGroup group) {
    const EngineEnrolment &ties = engineEnrolment();
    Node *scene = nodeOf(ties.scene);
    if (!goal || !scene || itemCode == UnseenCode) return;
    RefPtr<Node> icon = ties.createIcon ? ties.createIcon(targetType, itemCode) : nullptr;
    if (!icon) icon = Node::create(); // the goal counts all the same

    icon->setAnchorPoint({0, 0});
    // Must be set before the flight is built, since getNonBubbleCollectAction lays its path from
    // the icon's position.
    icon->setPosition(cellToWorld(cell) + offset);
    icon->setScale((scale < 0 ? scaleToWidth(icon, CellSize) : scale) * boardScale());
    icon->setVisible(false);
    scene->addChild(icon, targetType == FloorGoal && itemCode == OilCode ? OilFlightZ : FlightZ);

    const int itemType = targetType == ItemGoal ? itemCode2ItemType(itemCode) : -1;
    if (itemType == BubbleType) icon->setScale(0.85f * boardScale());
    if (itemType == FlowerType) {
        // A flower turns about its middle, so the anchor moves there and the position shifts by
        // half the icon's size to match. The caller's offset is not used.
        icon->setAnchorPoint({0.5f, 0.5f});
        icon->setPosition(cellToWorld(cell, icon->getContentSize().half()));
    }
    icon->runAction(itemCode == BubbleCode ? getBubbleCollectAction(icon, cell, targetType, itemCode, goal, group)
                                           : getNonBubbleCollectAction(icon, cell, targetType, itemCode, goal, group));
    if (ties.onTargetItemDisposed) ties.onTargetItemDisposed();
}

Action *AnimationManager::getNonBubbleCollectAction(Node *icon, Vec2, int targetType, int itemCode, CollectGoal *goal,
                                                    ClearedGroup group) {
    if (!icon || !goal) return nullptr;
    const RefPtr<CollectedItemData> record = launch(itemCode, group);
    const bool flower = targetType == ItemGoal && itemCode2ItemType(itemCode) == FlowerType;
    const Vec2 end = goal->getTargetWorldPosition(flower ? Vec2(27.5f, 27.5f) : Vec2());
    // The path first heads for a point 200 left of the start and comes in from below left of the
    // goal. The rate for BezierEase is worked out from this same path.
    const BezierPath path{end, icon->getPosition() - Vec2(200, 0), end - Vec2(50, 50)};
    const float rate = getLeftBezierPoint(icon->getPosition().x, path);
    // Things cleared together leave 0.166 seconds apart: order 3 starts after 0.498 seconds and
    // lands after 1.498.
    return act::sequence({
        act::wait(float(record->getArriveOrder()) * OrderDelay),
        act::show(),
        act::together({BezierEase::create(FlightTime, rate, path), act::rotateBy(FlightTime, flower ? 720 : 360),
                       act::scaleTo(FlightTime, 0.6f)}),
        arrive(goal, record),
        act::removeSelf(),
    });
}

Action *AnimationManager::getBubbleCollectAction(Node *icon, Vec2 cell, int, int, CollectGoal *goal,
                                                 ClearedGroup group) {
    if (!icon || !goal) return nullptr;
    const RefPtr<CollectedItemData> record = launch(0, group);
    blowBubble(cell);
    icon->setPosition(cellToWorld(cell, {0, 127.49f}));
    SoundModel::instance()->playEffect("Music/Effect/pop_leave_jelly_1.mp3");

    const std::vector<Vec2> path = bubblePath(icon->getPosition(), goal->getTargetWorldPosition({}));
    // The time follows from the path's length: BubbleSpeed is about 327, so 654 units take 2
    // seconds at board scale 1 and 4 seconds at 0.5. The 0 here and the one in cardinalSplineTo
    // must agree, or the curve measured is not the one flown.
    const float time = Utility::getCardinalSplineLength(path, 0, 200) / (BubbleSpeed * boardScale());
    // The icon shows after 0.8 seconds, and the flight starts once both waits are over: orders 0
    // to 4 all leave at 0.8 seconds, order 6 at about 1.
    return act::sequence({
        act::together({act::wait(float(record->getArriveOrder()) * BubbleOrderDelay),
                       act::sequence({act::wait(BubbleWait), act::show()})}),
        act::together({act::cardinalSplineTo(time, path, 0), act::scaleTo(time, scaleToWidth(icon, BubbleIconWidth))}),
        arrive(goal, record),
        act::removeSelf(),
    });
}

float AnimationManager::getLeftBezierPoint(float startX, const BezierPath &path) {
    const float s = startX, c1 = path.control1.x, c2 = path.control2.x, end = path.end.x;
    // Not quite the curve's derivative: flights are timed by these numbers.
    const float k2 = -3 * s + 9 * c1 - 6 * c2, k1 = 6 * s - 12 * c1 + 6 * c2, k0 = 3 * c1 - 3 * s;
    // t1 is a root of the quadratic with these factors and t2 its turning point; the one with the
    // lower x is returned if it lies from 0 to 1. A start at 300, control points at 100 and 150
    // and an end at 200 give k2 = -900, k1 = 1500, k0 = -600, t1 = 0.67 and t2 = 0.83, and 0.83 is
    // returned.
    const float t1 = (std::sqrt(k1 * k1 - 4 * k2 * k0) - k1) / (2 * k2), t2 = -k1 / (2 * k2);
    const auto without = [=](float start, float t) {
        const float u = 1 - t;
        return u * u * u * start + 3 * c1 * t * u * u + 3 * c2 * t * t * u;
    };
    const float begun = without(s, t1), last = end * t1 * t1 * t1;
    const float x1 = begun + last, x2 = without(begun, t2) + last;
    // A comparison with no number fails, and 1 remains.
    if (t1 >= 0 && t1 <= 1 && x1 < x2) return t1;
    if (x2 < x1 && t2 >= 0 && t2 <= 1) return t2;
    return 1;
}

void AnimationManager::runBreakParticleAnimation(Vec2 position, Node *parent, const std::string &frameName, float scale,
                                                 int count) {
    if (!parent) return;
    // Six files serve any count, and the ten offsets repeat on their own: picture 7 uses
    // IceItem1.plist again, but with the seventh offset, {35, 37}.
    for (int i = 0; i < count; ++i)
        if (!addSplinter(formatText("Effect/IceItem%d.plist", i % BreakFiles + 1), formatText(frameName, i + 1),
                         position + BreakOffsets[std::size_t(i) % std::size(BreakOffsets)], parent, scale))
            return;
}

void AnimationManager::runIceParticleAnimation(const Node *item, Vec2 position, Node *parent) {
    if (!item || !parent) return;
    int picture = 0;
    for (const auto &[file, offset] : IceSplinters)
        if (!addSplinter(file, formatText("Item/Ice/IceItem%d.png", ++picture), position + offset, parent, {})) return;
}

void AnimationManager::runItemNumAppearAnimation(int number, Vec2 cell, int color) {
    Node *scene = nodeOf(engineEnrolment().scene);
    if (number == 0 || !scene) return;
    const bool known = color > 0 && color < int(std::size(NumberOutlines));
    Label *label = Utility::createLabel({"fonts/Vo-Loyola.otf", 60, 4}, "+" + num2str(number), Color::White,
                                        known ? NumberOutlines[color] : OtherOutline, -2);
    if (!label) return;
    label->setPosition(cellToWorld(cell, {37, 37}));
    label->setScale(0.8f);
    scene->addChild(label, NumberZ);
    // The fade ends together with the growth and the drift, as 0.5 + 0.8 = 1.3 seconds; only then
    // is the label removed.
    label->runAction(act::sequence({
        act::together({act::sequence({act::wait(0.5f), act::fadeOut(0.8f)}), act::scaleTo(1.3f, 1.7f),
                       act::moveBy(1.3f, {0, -40})}),
        act::removeSelf(),
    }));
}
