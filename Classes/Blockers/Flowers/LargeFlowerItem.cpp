/*
 * Takes hits for a flower that covers four cells and sees it through to its bloom. A hit on a part
 * is passed to the main part, whose item code is the state: the last digit is the level, and a hit
 * lowers it by one. While the level stays above zero the pond is redrawn a moment later; at zero
 * bloom() starts the farewell, the effect of the flower's kind and, later, the collection.
 */
#include "Blockers/Flowers/LargeFlowerItem.h"

#include "App/ItemCodes.h"
#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Items/DemoBoard.h"
#include "Match/ItemDisposeHelper.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"

namespace {

constexpr int BoostFlower = 430, CollectOrder = 2;
constexpr float GrowsAfter = 0.1f, CountsAfter = 0.7f, GoneAfter = 1.1f;

} // namespace

void LargeFlowerItem::build() {
    LargeItem::build();
    pool_ = Sprite::create();
    addChild(pool_, 0);
    addContentSprite(1);
}

void LargeFlowerItem::initContent(Vec2 relative, LargeItem *mainPart) {
    FrameCache::loadSheet("Item/LargeFlower/LargeFlower.plist");
    LargeItem::initContent(relative, mainPart);
    setStormShockItem();
}

float LargeFlowerItem::onShocked(Ref *) {
    return shocked(getLargeItemCenterWorldPoint(), LevelStage::instance().getNode(), true);
}

float LargeFlowerItem::onSpecialDisposedForGuideBoard(DemoBoard *demo) {
    return demo ? shocked(getLargeItemCenterWorldPoint(), demo->getBoardNode(), false) : 0;
}

float LargeFlowerItem::shocked(Vec2 world, Node *effects, bool onLevelBoard) {
    if (LargeItem *main = getMainPart()) {
        auto *flower = dynamic_cast<LargeFlowerItem *>(main);
        return flower ? flower->shocked(world, effects, onLevelBoard) : 0;
    }
    if (getLevel() == 0) return 0;
    if (onLevelBoard) addScoreForSpecialItem(this);
    // The tens stay as they are: 433 goes to 432, 431 and 430, so bloom() can tell the kind from
    // what is left.
    --itemCode_;
    // A second hit within GrowsAfter drops the growth still waiting, so the flower grows once, to
    // the newest level.
    stopAllActions();
    emitParticle(world, effects);
    if (getLevel() == 0) return bloom(effects, onLevelBoard);
    runAction(act::sequence(
        {act::wait(GrowsAfter), act::call([this, onLevelBoard] { runFlowerGrowAnimation(onLevelBoard); })}));
    return 0;
}

float LargeFlowerItem::bloom(Node *effects, bool onLevelBoard) {
    const RefPtr<LargeFlowerItem> self = this;
    runFlowerDisposeAnimation(effects, onLevelBoard);
    Board *board = Board::instance();
    if (!onLevelBoard || !tile_ || !board) {
        leaveBoard(GoneAfter);
        return 0;
    }
    disattachLargeItem();
    board->tryToDrop(0, tile_->getPoint());
    runAction(act::sequence({act::wait(GoneAfter), act::removeSelf()}));
    // The closure holds the flower and the gate, so isBlooming() stays true at least until the
    // collection is counted.
    ItemDisposeHelper::getInstance()->insert(CountsAfter, [self, hold = blooming_.hold()] {
        self->setDisposeAnimOrder(CollectOrder);
        LevelStage::collect(*self, self->itemCode_, 1);
    });
    return itemCode_ == BoostFlower ? disposeToCreateBoosters() : disposeToDisposeOthers();
}
