/*
 * Builds a drop picture and a particle trail made for the same flight time, then lets each
 * setPosition call drag the trail along. The trail lives beside the drop in its parent, so it can
 * join only once the drop itself has been added there.
 */
#include "Blockers/Baskets/LemonJuice.h"

#include "Engine/ParticleManager.h"
#include "Engine/Show.h"

namespace {
constexpr float HeadScale = 0.9f, ParticlesPerSecond = 30 / 0.6f;
} // namespace

LemonJuice *LemonJuice::create(const std::string &head, Vec2 anchor, float seconds) {
    return createRef<LemonJuice>(head, anchor, seconds);
}

bool LemonJuice::init(const std::string &head, Vec2 anchor, float seconds) {
    setCascadeOpacityEnabled(true);
    if (Sprite *drop = addPicture(this, head, {})) {
        drop->setAnchorPoint(anchor);
        drop->setScale(HeadScale);
        drop->setCascadeOpacityEnabled(true);
    }
    tail_ = ParticleManager::getInstance()->getParticleObject("Effect/lemonJuiceTail.plist");
    if (!tail_) return true;
    tail_->setAutoRemoveOnFinish(true);
    tail_->setVisible(false);
    tail_->setDuration(seconds);
    tail_->setTotalParticles(int(seconds * ParticlesPerSecond));
    return true;
}

void LemonJuice::setPosition(Vec2 position) {
    // getPosition still gives the old place here, so the trail follows one step behind; the first
    // call with a parent adds it and ends the hiding from init.
    if (tail_ && getParent()) {
        if (!tail_->getParent()) getParent()->addChild(tail_, getLocalZOrder() + 1);
        tail_->setVisible(true);
        tail_->setPosition(getPosition());
    }
    Node::setPosition(position);
}

void LemonJuice::setHeight(int z) {
    setLocalZOrder(z);
    if (tail_) tail_->setLocalZOrder(z + 1);
}
