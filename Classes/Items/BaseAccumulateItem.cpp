/*
 * Keeps the count of an item that stands for several, shows it on a small label and credits it to
 * the level's goal. Without the label the count still works.
 */
#include "Items/BaseAccumulateItem.h"

#include "App/ItemCodes.h"
#include "App/Utils.h"
#include "Board/LevelStage.h"
#include "Level/WinConditionManager.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"

void BaseAccumulateItem::build() {
    DroppableItem::build();
    numLabel_ = Label::createStrip("UI/general_number_atlas_small.png", Size(25, 33), '0', "");
    if (!numLabel_) return;
    numLabel_->setPosition({54, 20});
    addChild(numLabel_, 3);
}

bool BaseAccumulateItem::reset(int code) {
    accNum_ = 1;
    toBeDisposed_ = false;
    return DroppableItem::reset(code);
}

void BaseAccumulateItem::collectItem() {
    // The pattern goal grows by the whole count, and just when the stage accepts the item.
    if (!LevelStage::collect(*this, itemCode_, accNum_)) return;
    WinConditionManager *goals = WinConditionManager::instance();
    goals->setPatternDisposeNum(goals->getPatternDisposeNum() + accNum_);
}

void BaseAccumulateItem::updateAccumulateNumber() {
    if (!numLabel_) return;
    numLabel_->setVisible(accNum_ >= 2);
    if (accNum_ >= 2) numLabel_->setString(num2str(accNum_));
}

void BaseAccumulateItem::runAccAnimation() {
    if (!numLabel_) return;
    // Ends a pulse still running and returns to full size, so that quick additions don't start
    // from a half-grown label.
    numLabel_->stopAllActions();
    numLabel_->setScale(1);
    numLabel_->runAction(act::sequence({act::easeOut(act::scaleTo(0.1f, 1.3f), 2.5f), act::scaleTo(0.3f, 1)}));
}

// Falls back to a single item, unless it is being disposed of, its kind keeps the count or there
// is nothing to drop.
void BaseAccumulateItem::clearAccumulate() {
    const bool keeps = has(KeepsCount);
    if (toBeDisposed_ || keeps || accNum_ <= 1) return;
    accNum_ = 1;
    updateContent();
}
