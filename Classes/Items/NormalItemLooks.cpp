#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Items/DemoBoard.h"
#include "Items/NormalItem.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"

namespace {

constexpr int WrapTag = 2002;
constexpr int SuperPiece = 8;

} // namespace

void NormalItem::playDisposeAnimation(Node *) { setShockedByStorm(false); }

float NormalItem::playChangeColorAnimation(int) {
    isColorChangeFinish_ = true;
    return 0;
}

void NormalItem::playDoubleAnimation() {}

void NormalItem::playWrapAnimation() {
    if (itemCode_ == SuperPiece) return DroppableItem::playWrapAnimation();
    removeChildByTag(WrapTag);
    Sprite *image = Sprite::create(getResouceName(itemCode_));
    if (!image) return;
    if (contentSprite_) contentSprite_->setVisible(false);
    image->setAnchorPoint({0.5f, 0});
    fitToCell(image);
    image->setPosition({CellSize / 2, 0});
    addChild(image, contentSprite_ ? contentSprite_->getLocalZOrder() : 0, WrapTag);
    const auto press = [](float way) { return act::easeBackOut(act::moveBy(0.2f, {0, way})); };
    image->runAction(act::sequence({press(-5), press(5), act::call([this] { onWrapAnimationFinished(); })}));
}

void NormalItem::onWrapAnimationFinished() {
    if (isHiddenByBubble() || !contentSprite_) return;
    if (!getChildByTag(PromptTag)) contentSprite_->setVisible(true);
    removeChildByTag(WrapTag);
}

void NormalItem::ItemInCream() { SoundModel::instance()->playEffect("Music/Effect/lotus_in_river_shock.mp3"); }

void NormalItem::brighten(int, float) {}

void NormalItem::playMoveToBoostEffect(int, DemoBoard *) {}

void NormalItem::playMergeToBoostEffect(DemoBoard *) {}
