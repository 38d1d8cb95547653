/*
 * Keeps an item behind a cover whose level is its code less the kind's broken code. Each
 * disposeItem() takes one level off; the last one reports to the goal, breaks the cover and lets
 * the cell drop. Cherry is the kind defined here: 250 is broken, 251 and 252 are its levels.
 */
#include "Blockers/Covers/PrisonItem.h"

#include "App/SoundModel.h"
#include "Board/Board.h"
#include "Tiles/BaseTile.h"

namespace {

// Must outlive the items, as PrisonItem keeps a reference to its kind and not a copy.
constexpr PrisonKind Cherry{250, "cherry_", "Item/cherry/cherryitem.plist"};
constexpr int SoundGap = 100;
constexpr float ContentScale = 0.5f; // the break films are sized by it

} // namespace

bool PrisonItem::init(int code, BaseItem *inside) {
    bottomItem_ = inside;
    bottomCode_ = inside ? inside->getItemCode() : 0;
    if (levelOf(code) < 0 || levelOf(code) > 2 || !canBeCoverage() || !BaseItem::init(code)) return false;
    if (!inside) return true;
    inside->setCanPlayStandAnimation(false);
    setLocalZOrder(inside->getLocalZOrder() + 1);
    return true;
}

void PrisonItem::build() {
    ImprisonBaseItem::build();
    prefix_ = kind_.frames;
    addContentSprite();
    contentSprite_->setScale(ContentScale);
    createActionSprite(kind_.sheet);
}

bool PrisonItem::reset(int code) {
    if (!ImprisonBaseItem::reset(code)) return false;
    updateContent();
    return true;
}

void PrisonItem::updateContent() {
    if (levelOf(itemCode_) > 0 && showPicture(getResouceName(itemCode_))) contentSprite_->setVisible(true);
}

void PrisonItem::disposeItem(Ref *) {
    const int level = levelOf(itemCode_);
    if (level <= 0) return;
    // Called even when the cover is on no tile, before the check below.
    onHitByClear();
    if (!tile_) return;
    const RefPtr<BaseItem> alive = this;
    addScoreForSpecialItem(this);
    if (level > 1) {
        --itemCode_;
        shockLevelTwoAnimation();
    } else {
        onLastLevelHit();
        // At level 0 a further disposeItem() returns at once.
        itemCode_ = kind_.broken;
        flyToTarget(itemCode_, 1);
        disposeLevelOneAnimation(true);
        if (Board *board = Board::instance()) board->tryToDrop(0, tile_->getPoint()); // it may fall again
    }
    SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/CherryShock.mp3", SoundGap);
}

float PrisonItem::onSpecialDisposedForGuideBoard(DemoBoard *) {
    const int level = levelOf(itemCode_);
    if (level <= 0) return 0;
    if (level == 1) onLastLevelHit();
    // level still holds the value from before the hit; no score or drop is asked for here.
    --itemCode_;
    if (level > 1)
        shockLevelTwoAnimation();
    else
        disposeLevelOneAnimation(false);
    return 0;
}

CherryItem::CherryItem() : PrisonItem(Cherry) {}
