/*
 * Gathers matched small pieces into their key cell and makes one plain piece of them. onDisposed
 * runs for each piece and splits by place: the one in keyPoint_ waits and then changes, while the
 * others free their cells and glide to it. Both branches use GatherTime, so the change comes as
 * the others arrive. keyPoint_ must be set before the disposal.
 */
#include "Blockers/Dormant/SmallItem.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "Board/Board.h"
#include "Board/ItemPool.h"
#include "Match/ItemDisposeHelper.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"

#include <algorithm>

namespace {
constexpr int Types[] = {SmallItemType, 6};
constexpr float GatherTime = 0.3f;
} // namespace

void SmallItem::build() {
    DroppableItem::build();
    addContentSprite();
}

// The type is checked before the base class takes the code, so a foreign code is refused without
// touching the item.
bool SmallItem::reset(int code) {
    if (!isOneOf(Types, itemCode2ItemType(code)) || !DroppableItem::reset(code)) return false;
    updateContent();
    return true;
}

float SmallItem::onDisposed(Ref *) {
    Board *board = Board::instance();
    if (!tile_ || !board) return 0;
    const RefPtr<SmallItem> self = this;
    stopAllActions();
    // Neighbours and floor are hit while the piece still has its tile, because both branches below
    // may end that.
    const float nearTime = tryToBreakDropableNearbyItems(nullptr);
    const float floorTime = trytoBreakBottomItem();
    if (tile_->getPoint() == keyPoint_) {
        board->tryToDrop(GatherTime, keyPoint_);
        ItemDisposeHelper::getInstance()->insert(GatherTime, [self] { self->changeToNormalItem(); });
    } else {
        // Detached first, so the cell can be refilled while the picture is still gliding.
        tile_->attachItem(nullptr);
        board->tryToDrop(GatherTime, tile_->getPoint());
        runAction(act::sequence({act::moveTo(GatherTime, cellCorner(keyPoint_)), act::removeSelf()}));
    }
    return std::max(nearTime, floorTime);
}

void SmallItem::changeToNormalItem() {
    Board *board = Board::instance();
    // The cell may have received another item during the 0.3 s wait; then no score is given and
    // nothing is replaced.
    if (!board || !tile_ || tile_->getItem() != this) return;
    addScoreForSpecialItem(this);
    board->changeItem(tile_->getX(), tile_->getY(), ItemPool::instance()->createItem(getMergerItemCode(itemCode_)));
    SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/SmallCandy.mp3", 100);
}

float SmallItem::tryToBreakDropableNearbyItems(DemoBoard *) {
    Board *board = Board::instance();
    float longest = 0;
    if (!tile_ || !board) return longest;
    for (Vec2 offset : NearOffsets)
        if (auto *near = dynamic_cast<DroppableItem *>(board->getItem(tile_->getPoint() + offset));
            near && near->isDropableNearByItem())
            longest = std::max(longest, near->onNearByDispose(getMergerItemCode(itemCode_), true, board));
    return longest;
}
