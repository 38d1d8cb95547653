/*
 * Clouds that imprison an item and spread to a neighbouring cell. Counted clouds report to the
 * level's parser when they are made, when they are hit and when their last level goes. For
 * spreading, the caller picks one of three methods by the levels of source and target; each ends
 * in spread(), which starts the films and leaves the change on the board to a delayed call. That
 * call looks at the target cell afresh, because the cell may have changed meanwhile.
 */
#include "Blockers/Covers/PrisonItem.h"

#include "App/SoundModel.h"
#include "App/Utility.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/ItemPool.h"
#include "Engine/Show.h"
#include "Level/BoardPlayModel.h"
#include "Match/ItemDisposeHelper.h"
#include "Match/ParseImprison.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"
#include "platform/base/Containers.h"

namespace {

constexpr PrisonKind Clouds{260, "darkclouds_", "Item/darkclouds/darkcloudsitem.plist"};
constexpr const char *SpreadSheet = "Item/darkclouds/dark_clouds_dispose.plist";
constexpr int Broken = 260, OneLevel = 261, TwoLevels = 262;

constexpr float FrameTime = 0.04f, SpreadTime = 0.58f;
// The target's film starts after 0.2 seconds and has 7 frames of 0.04, so the real cloud takes
// over at 0.48, within the 0.58 reported as the whole time.
constexpr float ArrivesAfter = 0.2f, CoversAfter = ArrivesAfter + 7 * FrameTime;

// Where the puff between the two cells appears, from the target's corner.
struct SpreadWay {
    Vec2 step, puff;
    const char *axis;
    bool flipped;
    float targetShift;
};
// One entry for each direct neighbour. Opposite directions share their frames, and flipping tells
// them apart.
constexpr SpreadWay Ways[] = {
    {ToLeft, {48.1f, 37}, "lr", true, -5},
    {Below, {37, 48.1f}, "ud", true, 0},
    {Above, {37, 25.9f}, "ud", false, 0},
    {ToRight, {25.9f, 37}, "lr", false, 0},
};

ParseImprison *prisonsOfLevel() { return BoardPlayModel::instance()->getImprisonParser(); }

// A film that waits, plays once and is gone. Null without its frames.
Sprite *addFilm(Node *parent, const std::string &frames, int first, int last, Vec2 place, float delay) {
    IntervalAction *film = Utility::getFrameAnimate(frames, first, last, FrameTime, 1);
    if (!film || !parent) return nullptr;
    Sprite *sprite = Sprite::create();
    sprite->setPosition(place);
    sprite->setVisible(false);
    sprite->runAction(act::sequence({act::wait(delay), act::show(), film, act::removeSelf()}));
    parent->addChild(sprite, 1);
    return sprite;
}

} // namespace

DarkCloudsItem::DarkCloudsItem() : PrisonItem(Clouds) {}

// The cloud is marked with the parser after the base has accepted it, so a failed one is never
// listed there. Uncounted clouds stay out of the parser's records altogether.
bool DarkCloudsItem::init(int code, BaseItem *inside, bool notCounted) {
    notCounted_ = notCounted;
    if (!PrisonItem::init(code, inside)) return false;
    FrameCache::loadSheet(SpreadSheet);
    if (ParseImprison *prisons = prisonsOfLevel(); prisons && !notCounted_) prisons->markCreateDarkClouds(this);
    return true;
}

// Includes the broken code 260, which has no level left.
bool DarkCloudsItem::isDarkCloudsItem(int code) { return code >= Broken && code <= TwoLevels; }

// Any hit on a counted cloud tells the parser that clouds can't spread.
void DarkCloudsItem::onHitByClear() {
    if (ParseImprison *prisons = prisonsOfLevel(); prisons && !notCounted_) prisons->setCanSpreadDarkClouds(false);
}

void DarkCloudsItem::onLastLevelHit() {
    if (ParseImprison *prisons = prisonsOfLevel(); prisons && !notCounted_) prisons->removeCreateDarkCloudsMark(this);
}

float DarkCloudsItem::getSpreadAnimationTime() { return SpreadTime; }

// A target that isn't a cloud of one level gives 0, and nothing is started.
float DarkCloudsItem::spreadTwoLevelInOneLevelZone(const DarkCloudsSpreadZone &zone) {
    const Board *board = Board::instance();
    const BaseItem *target = board ? board->getItem(zone.target) : nullptr;
    return target && target->getItemCode() == OneLevel ? spread(zone, TwoLevels, true) : 0;
}

float DarkCloudsItem::spreadTwoLevelInNormalZone(const DarkCloudsSpreadZone &zone) {
    return spread(zone, TwoLevels, false);
}

float DarkCloudsItem::spreadOneLevelInNormalZone(const DarkCloudsSpreadZone &zone) {
    return spread(zone, OneLevel, false);
}

// The clouds' film only accompanies it.
float DarkCloudsItem::spread(const DarkCloudsSpreadZone &zone, int ownCode, bool thickens) {
    const Board *board = Board::instance();
    if (itemCode_ != ownCode || !board || !board->getItem(zone.target)) return 0;
    startAnimation(zone);
    // Captures values and not the cloud, so the call still works if the source is gone by then.
    ItemDisposeHelper::getInstance()->insert(CoversAfter, [target = zone.target, ownCode, thickens] {
        if (thickens)
            convertTargetOneToTwoDarItem(target);
        else
            convertCurrItemToImprisonItem(target, ownCode);
    });
    return SpreadTime;
}

void DarkCloudsItem::startAnimation(const DarkCloudsSpreadZone &zone) {
    // What still runs on the sprite would disturb the hiding and showing below.
    stopAllSpriteAction(true);
    SoundModel::instance()->playEffect("Music/Effect/DarkCloudsSpread.mp3");
    for (const SpreadWay &way : Ways) {
        // Takes the one entry that matches the step from source to target; for cells that aren't
        // neighbours no film plays.
        if (zone.target - zone.source != way.step) continue;
        const std::string body = itemCode_ > OneLevel ? "dark_sp_twolevel_" : "dark_sp_onelevel_";
        const Vec2 corner = cellCorner(zone.target), middle{CellSize / 2 + way.targetShift, CellSize / 2};
        // The cloud's own picture is hidden for the 12 frames, 0.48 seconds, that its film lasts.
        // Without the film it isn't hidden at all.
        if (addFilm(this, body + way.axis + "_%d.png", 1, 12, {CellSize / 2, CellSize / 2}, 0) && contentSprite_)
            contentSprite_->runAction(
                act::sequence({act::hide(), act::wait(12 * FrameTime), act::call([this] { updateContent(); })}));
        const std::string puff = std::string("dark_sp_spread_") + way.axis + "_%d.png";
        // Begins after 0.04 seconds and shows four frames, so it ends at 0.2, just when the
        // target's film starts.
        if (Sprite *film = addFilm(getParent(), puff, 2, 5, corner + way.puff, FrameTime))
            film->setFlippedX(way.flipped);
        addFilm(getParent(), body + "target_%d.png", 6, 12, corner + middle, ArrivesAfter);
    }
}

// Checks the level again, since the cloud may have been hit or thickened during the delay.
void DarkCloudsItem::convertOneToTwo() {
    if (itemCode_ != OneLevel) return;
    itemCode_ = TwoLevels;
    setDisposeByWitch(false);
    updateContent();
}

void DarkCloudsItem::convertTargetOneToTwoDarItem(Vec2 cell) {
    const Board *board = Board::instance();
    if (auto *cloud = board ? dynamic_cast<DarkCloudsItem *>(board->getItem(cell)) : nullptr) cloud->convertOneToTwo();
}

// Does nothing if the cell has lost its item or the item is already a prison, so two clouds
// spreading to one cell don't cover it twice.
void DarkCloudsItem::convertCurrItemToImprisonItem(Vec2 cell, int code) {
    Board *board = Board::instance();
    BaseTile *tile = board ? board->getTile(cell) : nullptr;
    // Holds the item while the new cloud takes it over and the tile changes hands.
    const RefPtr<BaseItem> inside = tile ? tile->getItem() : nullptr;
    if (!inside || isImprisonItem(inside->getItemCode())) return;
    auto *cloud = dynamic_cast<DarkCloudsItem *>(ItemPool::instance()->createItem(code, nullptr, inside));
    if (!cloud) return;
    // The cell is packed into one number, x times ten plus y: cell (3, 4) becomes 34.
    cloud->setItemPoint(Integer::create(int(cell.x) * 10 + int(cell.y)));
    cloud->setPosition(cellCorner(cell));
    board->addChild(cloud);
    tile->attachItem(cloud);
}
