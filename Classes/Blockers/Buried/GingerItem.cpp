/*
 * Gets a ginger man off the board once he stands on a collecting point and keeps GingerRule's
 * number of men in play right: addNewGingerItem() raises it, hiding or collecting him lowers it,
 * and onFreed() raises it again. collect() is the common end of the position check and of the
 * cream; it either flies a copy to the goal or lets him sink away. The men in play share one list
 * and one timer for their sad animation, and whoever leaves the list through earseSadGingerItem()
 * passes the timer on.
 */
#include "Blockers/Buried/GingerItem.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Engine/CollectedItemData.h"
#include "Engine/Show.h"
#include "Level/BoardPlayModel.h"
#include "Level/GingerRule.h"
#include "Level/WinConditionManager.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"
#include "platform/base/Clock.h"

#include <algorithm>

namespace {

constexpr char File[] = "Item/Ginger/jiangbingren", SadTimer[] = "sad";
constexpr float SadEvery = 3;
constexpr int FlightZ = 100;

// Those that wait, in the order in which they came; the first has the timer.
std::vector<GingerItem *> waiting;

struct ArrowPlace {
    float rotation;
    Vec2 offset;
};
// Each offset is the middle of one edge of a cell 74 wide: below, left, above and right. The
// rotation turns the arrow to point out over that edge.
constexpr ArrowPlace ArrowPlaces[] = {{0, {37, 0}}, {90, {0, 37}}, {180, {37, 74}}, {-90, {74, 37}}}; // by direction

} // namespace

GingerItem::GingerItem() = default;

// The list holds plain pointers, so a dying man has to strike himself off.
GingerItem::~GingerItem() { std::erase(waiting, this); }

void GingerItem::build() {
    DroppableItem::build();
    skeleton_ = addSkeleton(this, File, {.at = {37, 2}, .scale = 0.58f});
    setCascadeOpacityEnabled(true);
}

bool GingerItem::reset(int code) {
    if (!DroppableItem::reset(code)) return false;
    collected_ = collectedByCream_ = false;
    // An item that is used again may still stand in the list from before.
    earseSadGingerItem(this);
    setLocalZOrder(3);
    updateContent();
    return true;
}

void GingerItem::updateContent() { play(skeleton_, "jiangbinren_jingzhen"); }

void GingerItem::stopGingerAnimation() {
    if (!skeleton_) return;
    skeleton_->clearTracks();
    skeleton_->setToSetupPose();
}

void GingerItem::gingerSmileAnimation() {
    play(skeleton_, "jiangbinren_happy");
    if (skeleton_) skeleton_->queue(0, "jiangbinren_jingzhen_2", false);
    SoundModel::instance()->playEffect("Music/Effect/GingerCollect.mp3");
}

void GingerItem::showSelectStatus() {
    play(skeleton_, "jiangbinren_dianji");
    if (skeleton_) skeleton_->queue(0, "jiangbinren_jingzhen", false);
    DroppableItem::showSelectStatus();
}

void GingerItem::playWrapAnimation() { play(skeleton_, "jiangbinren_dianji"); }

// One at a time is sad, every few seconds.
void GingerItem::letOneBeSad() {
    if (waiting.empty()) return;
    waiting.front()->schedule(
        SadTimer,
        [](float) {
            // The list is read at each tick, so the timer's owner may draw someone else. If the
            // one drawn may not play just then, the tick passes without a sad man.
            GingerItem *one = waiting.empty() ? nullptr : waiting[std::size_t(Dice::next()) % waiting.size()];
            if (!one || !one->getCanPlayStandAnimation() || !one->skeleton_) return;
            one->skeleton_->play(0, "jiangbinren_stand", false);
            one->skeleton_->queue(0, "jiangbinren_jingzhen", false);
        },
        SadEvery);
}

void GingerItem::startGingersSadAnimation() {
    if (std::ranges::find(waiting, this) == waiting.end()) waiting.push_back(this);
    // Only the first sets the timer; a man who joins behind him leaves the running one alone.
    if (waiting.front() == this) letOneBeSad();
}

void GingerItem::earseSadGingerItem(GingerItem *item) {
    // Must be asked before the erasing, which changes who is first. If A leaves A, B, C, his timer
    // stops and B gets one; if B leaves, A's runs on.
    const bool hadTimer = !waiting.empty() && waiting.front() == item;
    std::erase(waiting, item);
    if (!hadTimer) return;
    item->unschedule(SadTimer);
    letOneBeSad();
}

void GingerItem::forgetSad() {
    if (!waiting.empty()) waiting.front()->unschedule(SadTimer);
    waiting.clear();
}

void GingerItem::addNewGingerItem() {
    GingerRule *rule = BoardPlayModel::instance()->getGingerRule();
    if (!rule) return;
    rule->addCurrentGingerNum();
    startGingersSadAnimation();
}

// What hides him ends his idle animation and takes him out of play. Else he would count twice once freed, and the
// next man might never come.
void GingerItem::setCanPlayStandAnimation(bool on) {
    GingerRule *rule = BoardPlayModel::instance()->getGingerRule();
    // Only the change from on to off counts him out, so switching off twice takes him away once.
    // It is tested before the base class stores the new value. Switching on does not count him in
    // again; onFreed() does that through addNewGingerItem().
    if (rule && !on && getCanPlayStandAnimation()) rule->subCurrentGingerNum();
    DroppableItem::setCanPlayStandAnimation(on);
}

void GingerItem::onFreed(FreedFrom) {
    setCanPlayStandAnimation(true);
    addNewGingerItem();
}

bool GingerItem::checkGingerPositionDuringDrop() const {
    const GingerRule *rule = BoardPlayModel::instance()->getGingerRule();
    if (collected_ || !rule || !tile_ || tile_->getItem() != this) return false;
    const auto &points = rule->getGingerCollectPoints();
    // The collecting points are cells of the whole map, so the tile's map point is compared and
    // not its place in the window.
    return std::ranges::find(points, tile_->getMapPoint()) != points.end();
}

void GingerItem::checkGingerPosition() {
    if (!checkGingerPositionDuringDrop()) return;
    const Vec2 cell = tile_->getPoint();
    collect();
    if (Board *board = Board::instance()) board->tryToDrop(0, cell);
}

void GingerItem::checkAll() {
    const Board *board = Board::instance();
    if (!board) return;
    // Only the cells of the window are looked at. The reference keeps the man alive while
    // collect() takes him off the board.
    for (Vec2 cell : WindowCells)
        if (const RefPtr<GingerItem> ginger = dynamic_cast<GingerItem *>(board->getItem(cell)))
            ginger->checkGingerPosition();
}

// Collects him wherever he stands; no collecting point is needed.
float GingerItem::onCollectedByCream(bool) {
    if (collected_ || !tile_) return 0;
    collectedByCream_ = tile_->getBottomElementByBottomType(CreamFloor) != nullptr;
    collect();
    return 0;
}

void GingerItem::collect() {
    // Raised first: from here on both the position check and the cream turn him down, so he counts
    // once.
    collected_ = true;
    earseSadGingerItem(this);
    addScoreForSpecialItem(this);
    if (GingerRule *rule = BoardPlayModel::instance()->getGingerRule()) rule->subCurrentGingerNum(false);
    const int goal = WinConditionManager::instance()->matchTarget(TargetData::Item, itemCode_, 1);
    if (goal >= 0)
        flyToGoal(goal);
    else
        runAction(act::together({act::moveBy(0.3f, {0, -CellSize}), act::fadeOut(0.3f)}));
    // With a goal the copy in the scene does the flying and he can go at once. Without one he has
    // to stay for the 0.3 seconds in which he sinks and fades.
    leaveBoard(goal >= 0 ? 0 : 0.3f);
    setFalling(false);
}

void GingerItem::flyToGoal(int goal) {
    LevelStage &stage = LevelStage::instance();
    const RefPtr<CollectedItemData> record =
        CollectedItemData::create(1, 0, 0, itemCode_, 0, CollectedItemData::GoalsOwn);
    SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/collect_elephant.mp3", 100);
    const Vec2 start = LevelStage::inScene(this, {36, 0});
    Skeleton *copy = addSkeleton(stage.getNode(), File, {.at = start, .scale = 0.58f, .z = FlightZ});
    // The goal is normally told at the end of the flight, so without a copy to fly it has to be
    // told here, or he would never count.
    if (!copy) return stage.onItemCollected(goal, record);
    play(copy, "jiangbinren_happy");
    const Vec2 end = stage.getNode()->convertToNodeSpace(stage.getGoalWorldPosition(goal));
    const BezierPath path{end + Vec2(30, 0), start + Vec2(-200, -100), {end.x - 100, end.y}};
    // The two scalings of 0.5 and 0.7 seconds add up to the 1.2 of the curve, so he reaches his
    // last size on arrival. The goal is told after that, 1.25 seconds from the start.
    copy->runAction(act::sequence({
        act::easeSineIn(act::timed(act::sequence({
            act::moveBy(0.05f, {0, -100}),
            act::together({act::sequence({act::scaleTo(0.5f, 1.7f), act::scaleTo(0.7f, 0.72f)}),
                           act::easeSineIn(act::bezierTo(1.2f, path))}),
        }))),
        act::call([record, goal] { LevelStage::instance().onItemCollected(goal, record); }),
        act::removeSelf(),
    }));
}

bool GingerCollectPosition::init() {
    if (!Sprite::init()) return false;
    Sprite *arrow = addPicture(this, "Board/drop_direction_arrow.png", {});
    // A missing picture leaves an empty marker and is no failure.
    if (!arrow) return true;
    arrow->setAnchorPoint({0.5f, 1});
    arrow->setOpacity(0);
    // Both halves last 1.5 seconds, so the arrow jumps back to its start just when it has faded
    // out.
    arrow->runAction(
        act::repeatForever(act::together({act::sequence({act::moveBy(1.5f, {0, -10}), act::place({})}),
                                          act::sequence({act::fadeIn(0.5f), act::wait(0.5f), act::fadeOut(0.5f)})})));
    return true;
}

std::vector<Sprite *> GingerCollectPosition::forWindow() {
    std::vector<Sprite *> arrows;
    const Board *board = Board::instance();
    const GingerRule *rule = BoardPlayModel::instance()->getGingerRule();
    if (!board || !rule) return arrows;
    for (Vec2 mapCell : rule->getGingerCollectPoints()) {
        const Vec2 cell = board->mapToWindow(mapCell);
        // A collecting point outside the window, or one without a tile, gets no arrow.
        const BaseTile *tile = inWindow(cell) ? board->getMapTile(mapCell) : nullptr;
        if (!tile) continue;
        const ArrowPlace &place = ArrowPlaces[tile->getDropDirection() % 4];
        GingerCollectPosition *arrow = create();
        arrow->setRotation(place.rotation);
        arrow->setPosition(cellCorner(cell) + place.offset);
        // The tag holds the column on the map, not the one in the window.
        arrow->setTag(int(mapCell.x));
        arrows.push_back(arrow);
    }
    return arrows;
}
