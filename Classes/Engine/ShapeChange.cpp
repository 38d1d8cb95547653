/*
 * Squeezes a picture along a diagonal: the outer node turns one way and is scaled, while the inner
 * one turns back by the same angle. The optional flash is a child of the picture, so it is
 * squeezed with it. init() must have succeeded before playShapeChangeAnimation(), which reads the
 * kind and the nodes it set.
 */
#include "Engine/ShapeChange.h"

#include "Engine/ScaleSteps.h"

namespace {

// The way the piece moves to the boost chooses the diagonal.
constexpr float InnerTurn[] = {45, -45, -45, 45};
constexpr float TurnTime = 0.105f;
constexpr ScaleStep Squeeze[] = {
    {0.035f, 0.95f, 1.1f}, {0.035f, 0.9f, 1.2f}, {0.035f, 0.856f, 1.14f}, {0.14f, 0.68f, 0.9f}, {0.035f, 0, 0}};
constexpr HsvParameter Bright{0, 1, 1.5f};

} // namespace

ShapeChange *ShapeChange::create(const std::string &picture, int kind, bool withFlash) {
    return createRef<ShapeChange>(picture, kind, withFlash);
}

bool ShapeChange::init(const std::string &picture, int kind, bool withFlash) {
    Sprite *sprite = Sprite::create(picture);
    // The range keeps kind_ - 1 inside the four entries of InnerTurn.
    if (!sprite || kind < 1 || kind > 4) return false;
    kind_ = kind;
    flash_ = withFlash ? ShaderSpriteCreator<HsvSprite>::createSprite(picture) : nullptr;
    if (flash_) {
        flash_->set(Bright);
        flash_->setPosition(sprite->getContentSize().half());
        flash_->setOpacity(0);
        sprite->addChild(flash_);
    }
    inner_ = Node::create();
    inner_->addChild(sprite);
    outer_ = Node::create();
    outer_->addChild(inner_);
    addChild(outer_);
    return true;
}

void ShapeChange::playShapeChangeAnimation() {
    const float turn = InnerTurn[kind_ - 1];
    inner_->runAction(act::rotateTo(TurnTime, turn));
    // The turns take 0.105 s, as long as the first three steps together (3 × 0.035).
    outer_->runAction(act::together({act::rotateTo(TurnTime, -turn), scaleSteps(Squeeze)}));
    if (!flash_) return;
    flash_->runAction(act::sequence({act::together({act::wait(0.28f), act::fadeTo(0.07f, 130)}), act::removeSelf()}));
    flash_ = nullptr; // gone by the next time
}
