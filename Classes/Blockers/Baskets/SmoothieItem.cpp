/*
 * Keeps a cup's kind and its remaining layers in the item code, so a hit is mostly a matter of
 * lowering that code and acting on the result. onDisposed lets runDisposeAnimation take the layer
 * and play the break, then leaves the cup standing, removes it, or puts a boost in its cell.
 * Falling is separate: onDropBegin arms a flag, the first onDropStep stretches the cup and
 * playWrapAnimation brings it back to shape.
 */
#include "Blockers/Baskets/SmoothieItem.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/ItemPool.h"
#include "Board/LevelStage.h"
#include "Engine/Show.h"
#include "Level/TargetData.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"

namespace {

// With their layers added; the boosts are numbered instead.
constexpr int FruitCup = 12210, EmptyCup = 12220, BoostCup = 12230, FirstBoost = 10110;

constexpr int RestingZ = -4, FallingZ = -2, BreakZ = 10, SoundGap = 100;
constexpr float CupScale = 0.57f, SquashTime = 0.3f, RefillAfter = 0.2f, ShineSeconds = 1;
constexpr Vec2 Middle{CellSize / 2, CellSize / 2};
constexpr char Breaking[] = "Item/SmoothieItem/shabing";

struct Break {
    std::string animation;
    float shownFor, cupStays;
};

} // namespace

void SmoothieItem::build() {
    DroppableItem::build();
    addContentSprite();
    setCascadeOpacityEnabled(true);
    contentSprite_->setCascadeOpacityEnabled(true);
}

bool SmoothieItem::reset(int code) {
    if (itemCode2ItemType(code) != SmoothieType || !DroppableItem::reset(code)) return false;
    setStormShockItem();
    setLocalZOrder(RestingZ);
    needPlayDropAnimation_ = false;
    updateContent();
    return true;
}

void SmoothieItem::updateContent() {
    // Code 12213 gives fruit_3, 12222 no_fruit_2 and 12234 item_4; the tests run from the highest
    // range down, since a boost code is also above EmptyCup.
    const char *kind = itemCode_ > BoostCup ? "item_" : itemCode_ > EmptyCup ? "no_fruit_" : "fruit_";
    if (SpriteFrame *frame = FrameCache::find("Item/SmoothieItem/" + (kind + num2str(itemCode_ % 10)) + ".png"))
        contentSprite_->setSpriteFrame(frame);
    contentSprite_->setScale(CupScale);
}

float SmoothieItem::onDisposed(Ref *) {
    // A cup whose layers are gone may still stand in its cell for a moment; hits on it then do
    // nothing.
    if (!tile_ || tile_->getItem() != this || itemCode_ == FruitCup || itemCode_ == EmptyCup) return 0;
    addScoreForSpecialItem(this);
    // From here on itemCode_ is the code after the hit: 12212 has become 12211 and returns below,
    // 12211 has become 12210 and is collected. A boost code is unchanged.
    const float seconds = runDisposeAnimation();
    SoundModel *sounds = SoundModel::instance();
    if (itemCode_ == FruitCup && LevelStage::collect(tile_, TargetData::Item, FruitCup, 1))
        sounds->playEffectWithMinDurationLimit("Music/Effect/LemonSplash.mp3", SoundGap);
    if (itemCode_ != FruitCup && itemCode_ != EmptyCup && itemCode_ < BoostCup) {
        sounds->playEffectWithMinDurationLimit("Music/Effect/BuildingBlockPosui.mp3", SoundGap);
        return seconds;
    }
    // Read now, because the cup gives up its place below; after that only local values are used.
    const Vec2 cell = tile_->getPoint();
    if (itemCode_ > BoostCup)
        createBoostItem();
    else
        leaveBoard(seconds);
    if (Board *board = Board::instance()) board->tryToDrop(seconds + RefillAfter, cell);
    sounds->playEffectWithMinDurationLimit("Music/Effect/gingerbreadShock.mp3", SoundGap);
    return seconds;
}

// Gives how long the cup is still seen.
float SmoothieItem::runDisposeAnimation() {
    const int layers = itemCode_ % 10;
    Break way{num2str(layers), 1, 0};
    if (itemCode_ > BoostCup)
        way = {"1", 0.83333f, 0};
    else if (itemCode_ == EmptyCup + 1)
        way = {"1_1", 1.1667f, 0.33333f};
    Board *board = Board::instance();
    const Pose above{board ? board->convertToNodeSpace(convertToWorldSpace(Middle)) : Vec2(), CupScale,
                     itemCode_ > BoostCup ? -1 : BreakZ};
    // Played on the board and not on the cup, so the break is not cut short when the cup goes.
    playOnce(board, Breaking, way.animation, above, way.shownFor);
    if (itemCode_ > BoostCup) return way.cupStays;

    --itemCode_;
    if (itemCode_ == EmptyCup) return way.cupStays;
    playOnce(this, Breaking, num2str(layers - 1) + "_shanguang", {Middle, CupScale}, ShineSeconds);
    if (itemCode_ == FruitCup)
        contentSprite_->setVisible(false);
    else
        updateContent();
    return way.cupStays;
}

// Straight into the cup's place, so that no refill comes between.
void SmoothieItem::createBoostItem() {
    // Held because changeItem puts another item in the cup's place, which may drop the last
    // reference to it while this method still runs.
    const RefPtr<SmoothieItem> alive = this;
    BaseItem *boost = ItemPool::instance()->createItem(FirstBoost + itemCode_ % 10);
    Board *board = Board::instance();
    if (!boost || !board || !tile_) return leaveBoard(0);
    board->changeItem(tile_->getX(), tile_->getY(), boost);
    const float size = boost->getScale();
    const Vec2 place = boost->getPosition();
    boost->setScale(0.8f * size);
    boost->setPosition(place + Vec2(10, 10));
    boost->runAction(act::together({act::scaleTo(0.3f, size), act::moveTo(0.3f, place)}));
    boost->setCanPlayStandAnimation(true);
}

void SmoothieItem::squash(float width, float height) {
    contentSprite_->stopAllActions();
    contentSprite_->runAction(act::scaleTo(SquashTime, width, height));
}

void SmoothieItem::onDropStep() {
    // The flag lets only the first step of a fall start the stretch; without it each step would
    // start it afresh.
    if (needPlayDropAnimation_) playDropBeginAnimation();
    needPlayDropAnimation_ = false;
}

void SmoothieItem::playDropBeginAnimation() {
    setLocalZOrder(FallingZ);
    squash(0.9f * CupScale, 1.1f * CupScale);
}

void SmoothieItem::playWrapAnimation() {
    needPlayDropAnimation_ = false;
    setLocalZOrder(RestingZ);
    squash(CupScale, CupScale);
}
