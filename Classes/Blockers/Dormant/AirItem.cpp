/*
 * Reads an item's level and direction from its code, and adds the level to wanted pieces half a
 * second after they are fired at.
 */
#include "Blockers/Dormant/AirItem.h"

#include "Board/Board.h"
#include "Board/ItemPool.h"
#include "Items/NormalItem.h"
#include "Level/TargetData.h"
#include "Level/WinConditionManager.h"
#include "Match/ItemDisposeHelper.h"

namespace {
constexpr int ColorChanger = 9; // an item type
constexpr float HitAfter = 0.5f;
constexpr const char *Pictures[] = {"Item/item_61.png", "Item/item_71.png", "Item/item_81.png"}; // by level
} // namespace

void AirItem::setLevelAndDirection(int code) {
    // Code 61 gives level 1 and direction 1, and 83 gives level 3 and direction 3.
    level_ = code / 10 - 5;
    direction_ = code % 10;
    const bool known = level_ >= 1 && level_ <= 3 && direction_ >= 1 && direction_ <= 8;
    frameName_ = known ? Pictures[level_ - 1] : "";
    particleName_ = "Effect/AirFire.plist";
}

void AirItem::fireBoardItem(BaseItem *target, int x, int y) {
    const bool changes = target->getType() == ColorChanger;
    // A colour changer is judged by the colour it will turn into.
    const int wanted = changes ? target->getColor() : target->getItemCode();
    if (WinConditionManager::instance()->getTargetIndex(TargetData::Item, wanted, false) < 0) return;
    // The piece is looked up again by cell, because another may lie there when the delay ends.
    ItemDisposeHelper::getInstance()->insert(HitAfter, [x, y, level = level_] {
        Board *board = Board::instance();
        const RefPtr<NormalItem> piece = board ? dynamic_cast<NormalItem *>(board->getItem(x, y)) : nullptr;
        if (!piece) return;
        if (piece->getType() == PieceType) piece->addAccumulate(Integer::create(level), false);
        if (piece->getType() == ColorChanger)
            board->changeItem(x, y, ItemPool::instance()->createItem(piece->getColor()));
    });
}
