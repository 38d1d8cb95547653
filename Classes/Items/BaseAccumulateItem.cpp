#include "Items/BaseAccumulateItem.h"

#include "App/ItemCodes.h"
#include "App/Utils.h"
#include "Board/LevelStage.h"
#include "Level/WinConditionManager.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"

namespace {

constexpr int KeepTheirCount[] = {34, 65, 91, 92}; // item types

} // namespace

bool BaseAccumulateItem::init(int code, bool withLabel) {
    BaseItem::init(code, withLabel);
    DroppableItem::init();
    accNum_ = 1;
    toBeDisposed_ = false;
    if (!withLabel) return true;
    numLabel_ = Label::createStrip("UI/general_number_atlas_small.png", Size(25, 33), '0', "");
    if (!numLabel_) return true;
    numLabel_->setPosition({54, 20});
    addChild(numLabel_, 3);
    return true;
}

void BaseAccumulateItem::collectItem() {
    if (!LevelStage::collect(tile_, TargetData::Item, itemCode_, accNum_)) return;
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
    numLabel_->stopAllActions();
    numLabel_->setScale(1);
    numLabel_->runAction(act::sequence({act::easeOut(act::scaleTo(0.1f, 1.3f), 2.5f), act::scaleTo(0.3f, 1)}));
}

void BaseAccumulateItem::clearAccumulate() {
    const bool keeps = isOneOf(KeepTheirCount, getType());
    if (toBeDisposed_ || keeps || accNum_ <= 1) return;
    accNum_ = 1;
    updateContent();
}
