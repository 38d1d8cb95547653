/*
 * Jelly whose remaining layers are the last digit of its item code, so taking a layer is lowering
 * the code by one. A cover is made over an item, which it either keeps for later or removes for
 * good. Hits come in through shocked() for one layer or onCleared() for all of them; both score
 * first, then change the code, report the goal at zero, put the kept item back on the tile and ask
 * the board to drop.
 */
#include "Blockers/Covers/CherryCoverItem.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Engine/Show.h"
#include "Items/CoverOthersBaseItem.h"
#include "Level/BoardPlayModel.h"
#include "Match/ControlItemCountManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostCodes.h"
#include "platform/action/Actions.h"

namespace {

constexpr int CoveredTypes[] = {PieceType,      GingerType, BubbleGumType, BubblePieceType, BoostItemType,
                                HardCookieType, 140,        LemonType,     MirrorType,      155,
                                AddStepType,    160};
constexpr int OneStrawberry = 10132, HalfStrawberry = 10131, SoundGap = 100, CoverZ = 10;
constexpr float FallAfter = 0.5f, LeavesAfter = 0.9f, NextFrame = 0.01f, BurstSeconds = 2;
constexpr float BoostScale = 0.8f;
constexpr Pose JellyPose{{-5, -75}, 0.94f, 0};

// Names of the skeleton's animations. With one layer left, resting gives "strawberry1" and
// breaking gives "strawberry2_1", the change from two layers to one.
std::string resting(int layers) { return "strawberry" + num2str(layers); }
std::string breaking(int layers) { return resting(layers + 1) + "_" + num2str(layers); }

} // namespace

bool CherryCoverItem::canCover(int itemType) { return isOneOf(CoveredTypes, itemType); }

// A zero in the matrix means no cover. The height is set here, once the cover has been made over
// the cell's item.
void CherryCoverItem::createCherryCoverItems() {
    Board *board = Board::instance();
    if (!board) return;
    const Matrix<int> &codes = BoardPlayModel::instance()->getCherryCoverMatrix();
    for (int x = 0; x < codes.columns(); ++x)
        for (int y = 0; y < codes.rows(); ++y)
            if (BaseItem *cover = codes.at(x, y) ? coverItem(board->getMapTile(x, y), codes.at(x, y)) : nullptr)
                cover->setLocalZOrder(CoverZ);
}

// The spreading kind needs an item and fails without one; the other kind may stand on an empty
// cell. An item that can't be covered is no failure: the cover is made, but neither keeps the item
// nor removes it.
bool CherryCoverItem::init(int code, BaseItem *inside) {
    const int type = itemCode2ItemType(code);
    const bool keeps = type == SpreadingCherryCoverType;
    if ((type != CherryCoverType && !keeps) || (keeps && !inside) || !DisposeNearItem::init(code)) return false;
    bottomCode_ = 0;
    bottomItem_ = nullptr;
    if (!inside || !canCover(inside->getType())) return true;
    inside->setCanPlayStandAnimation(false);
    if (keeps) {
        hide(inside);
    } else {
        // The item won't come back, so it leaves the count too. Its code is read before the
        // removal, which may drop the last reference to it.
        ControlItemCountManager::getInstance()->adjustItemCountWithCode(inside->getItemCode(), -1);
        inside->removeFromParent();
    }
    return true;
}

// The reference keeps the item alive while no tile holds it. A boost shrinks to 0.8 of its scale,
// which displayBottomItem() divides out again.
void CherryCoverItem::hide(BaseItem *item) {
    bottomItem_ = item;
    bottomCode_ = item->getItemCode();
    if (item->getType() != BoostItemType) return;
    item->setScale(item->getScale() * BoostScale); // it would stick out
    item->setPosition(item->getPosition() + Vec2(bottomCode_ == BombBoost ? 7 : 5, 5));
}

void CherryCoverItem::build() {
    DisposeNearItem::build();
    addContentSprite();
    contentSprite_->setScale(0.5f);
    contentSprite_->setCascadeOpacityEnabled(true);
    setCascadeOpacityEnabled(true);
    jelly_ = addSkeleton(contentSprite_, "Item/CherryCoverItem/strawberry_jelly_benti", JellyPose);
    if (jelly_) jelly_->setCascadeOpacityEnabled(true);
}

bool CherryCoverItem::reset(int code) {
    if (!DisposeNearItem::reset(code)) return false;
    setStormShockItem();
    setLocalZOrder(CoverZ);
    updateContent();
    return true;
}

void CherryCoverItem::updateContent() {
    play(jelly_, resting(layersLeft()), true);
    showStrawberries();
}

// What the last layers of the kind without an item still hold.
void CherryCoverItem::showStrawberries() {
    // Both pictures go first, so that repeated calls never stack them. Code 10132 then shows the
    // single strawberry, 10131 the half one, and other codes show neither.
    for (RefPtr<Sprite> *berry : {&single_, &half_}) {
        if (*berry) (*berry)->removeFromParent();
        *berry = nullptr;
    }
    if (itemCode_ == OneStrawberry)
        single_ = addPicture(contentSprite_, "Item/CherryCoverItem/strawberry_single.png", {}, -1);
    if (itemCode_ == HalfStrawberry)
        half_ = addPicture(contentSprite_, "Item/CherryCoverItem/strawberry_half.png", {}, 1);
}

// Takes one layer: 10132 becomes 10131, and the next hit makes it 10130 with none left. A cover at
// zero ignores further hits, since it stays on the scene for a while to finish its animation. With
// noGoal the last layer breaks without being collected. The result is 0, so callers don't wait for
// the effect.
float CherryCoverItem::shocked(bool noGoal) {
    if (layersLeft() == 0) return 0;
    // Holds the cover until the end of the method, whatever the calls below release.
    const RefPtr<BaseItem> alive = this;
    addScoreForSpecialItem(this);
    --itemCode_;
    runDisposeAnimation();
    if (layersLeft() == 0) {
        if (!noGoal) collect();
        // Not at once: the clearing that broke the cover would reach what it hid.
        ItemDisposeHelper::getInstance()->insert(NextFrame, [cover = RefPtr(this)] { cover->displayBottomItem(); });
        runAction(act::sequence({act::wait(LeavesAfter), act::removeSelf()}));
    }
    Board *board = Board::instance();
    if (board && tile_) board->tryToDrop(FallAfter, tile_->getPoint());
    return 0;
}

// Takes the layers left in one go: 10135 loses 5 and becomes 10130. Unlike shocked(), it frees the
// hidden item at once and fades the cover out instead of playing the breaking film.
float CherryCoverItem::onCleared(Ref *) {
    if (layersLeft() == 0) return 0;
    const RefPtr<BaseItem> alive = this;
    addScoreForSpecialItem(this);
    itemCode_ -= layersLeft();
    collect();
    displayBottomItem();
    runAction(act::sequence({act::fadeOut(0.3f), act::wait(0.6f), act::removeSelf()}));
    Board *board = Board::instance();
    if (board && tile_) board->tryToDrop(FallAfter, tile_->getPoint());
    return 0;
}

// Call it after the layers are gone, as the goal is reported with the code that ends in 0.
void CherryCoverItem::collect() {
    setDisposeAnimOrder(2);
    LevelStage::collect(*this, itemCode_, 1);
}

// Expects the code to be lowered already: the animation is named after the layers that are left
// and starts from one more.
void CherryCoverItem::runDisposeAnimation() {
    const int left = layersLeft();
    SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/JellyAttack_2.mp3", SoundGap);
    playOnce(contentSprite_, "Item/CherryCoverItem/strawberry_jelly_texiao", breaking(left), JellyPose, BurstSeconds);
    play(jelly_, breaking(left));
    if (jelly_) jelly_->queue(0, resting(left), false);
    showStrawberries();
}

// The cover may have left its tile by the time the delayed call comes. The check keeps it from
// overwriting whatever the tile holds then.
void CherryCoverItem::displayBottomItem() {
    if (!tile_ || tile_->getItem() != this) return;
    BaseItem *freed = replaceByBottomItem();
    if (!freed) return;
    // Undoes the shrinking from hide(); the item must have its full scale before it hears that it
    // is free.
    if (freed->getType() == BoostItemType) freed->setScale(freed->getScale() / BoostScale);
    freed->onFreed(FreedFrom::Cover);
}
