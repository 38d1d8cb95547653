/*
 * Shows a frozen item as its own picture under a sprite of ice, and exchanges it for the item
 * inside when it is cleared. The last digit of the code is the colour, and each subclass works out
 * the inner code from the whole. On the main board the exchange also scores, counts for a goal and
 * asks for a drop; on a demonstration board only the exchange is made.
 */
#include "Blockers/Layers/IceItem.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "App/Utility.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/ItemPool.h"
#include "Board/LevelStage.h"
#include "Engine/AnimationManager.h"
#include "Items/DemoBoard.h"
#include "Level/TargetData.h"
#include "Tiles/BaseTile.h"

namespace {
constexpr int IceGoal = 40, SoundGap = 100;
constexpr char IcePicture[] = "Item/item_ice.png";
} // namespace

void FrozenItem::build() {
    BaseItem::build();
    addContentSprite();
    ice_ = Sprite::create();
    ice_->setPosition({CellSize / 2, CellSize / 2});
    addChild(ice_, 1);
}

// The last digit must be SuperPiece or a colour from 1 to LastColor. build has to run first, since
// updateContent draws on ice_.
bool FrozenItem::reset(int code) {
    const int color = code % 10;
    if (!BaseItem::reset(code) || ((color < 1 || color > LastColor) && color != SuperPiece)) return false;
    updateContent();
    return true;
}

void FrozenItem::updateContent() {
    showPicture(getResouceName(itemCode_));
    if (SpriteFrame *frame = Utility::getSpriteFrameByName(IcePicture)) {
        ice_->setSpriteFrame(frame);
        fitToCell(ice_);
    }
}

float FrozenItem::onDisposed(Ref *) {
    const RefPtr<FrozenItem> self = this;
    Board *board = Board::instance();
    // A second clearing finds the inner item on the tile and stops here, so nothing is scored or
    // counted twice.
    if (!tile_ || tile_->getItem() != this || !board) return 0;
    addScoreForSpecialItem(this);
    LevelStage::collect(tile_, TargetData::Item, IceGoal, 1);
    AnimationManager::instance()->runIceParticleAnimation(this, LevelStage::inScene(this, {}),
                                                          LevelStage::instance().getNode());
    SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/Ice.mp3", SoundGap);
    const Vec2 cell = tile_->getPoint();
    // In one step: an empty cell would be refilled before the piece gets there.
    if (BaseItem *inside = ItemPool::instance()->createItem(getInsideItemCode()))
        board->changeItem(int(cell.x), int(cell.y), inside);
    else
        leaveBoard(0);
    board->tryToDrop(0, cell); // nothing else goes on with the turn after a match of ice alone
    return 0;
}

float IceItem::onSpecialDisposedForGuideBoard(DemoBoard *board) {
    if (board && tile_)
        board->changeItem(tile_->getX(), tile_->getY(), ItemPool::instance()->createItem(getInsideItemCode()));
    return 0;
}

void IceBubbleGumItem::build() {
    FrozenItem::build();
    FrameCache::loadSheet("Item/bubbleRes.plist");
}
