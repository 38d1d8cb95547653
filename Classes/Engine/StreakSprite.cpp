/*
 * Builds a star from a head, a tail and sparkles, and runs its end after a flight. Head and
 * sparkles are children, but the tail hangs in the star's parent, since it has to stay behind
 * while the star moves on. setPosition() therefore moves both, and the destructor takes the tail
 * away. flyAndGo() chains the flight, the arrival, the end of the sparkles and the removal.
 */
#include "Engine/StreakSprite.h"

#include "Engine/ParticleManager.h"
#include "platform/action/Actions.h"
#include "platform/base/Log.h"

namespace {

constexpr char Sparkles[] = "Effect/StarParticle.plist", Burst[] = "Effect/stormStarParticle.plist";
constexpr int MostSparkles = 10, SparklesWindow = 1000; // ms
constexpr float HeadScale = 0.2f;

} // namespace

StreakSprite *StreakSprite::create(const std::string &picture, const std::string &tail, Vec2 anchor, float fadeTime,
                                   int kind, float stroke) {
    return createRef<StreakSprite>(picture, tail, anchor, fadeTime, kind, stroke);
}

bool StreakSprite::init(const std::string &picture, const std::string &tail, Vec2 anchor, float fadeTime, int kind,
                        float stroke) {
    kind_ = kind;
    picture_ = picture.empty() ? nullptr : Sprite::create(picture);
    const float width = picture_ ? picture_->getContentSize().width : 0;
    // An empty sprite stands in for a missing head, so picture_ can be used without a test.
    if (!picture_) picture_ = Sprite::create();
    if (kind != TailOnly && width > 0) picture_->setScale(HeadScale);
    if (kind == TailOnly) picture_->setVisible(false);
    picture_->setFlippedX(true);
    picture_->setCascadeOpacityEnabled(true);
    picture_->setAnchorPoint(anchor);
    addChild(picture_);

    if (kind >= Star && kind <= TailOnly) {
        // The tail is slightly narrower than the shrunken head: a picture 100 wide gives 100 × 0.2
        // - 4 = 16.
        tail_ = MotionStreak::create(fadeTime, 1, width > 0 ? width * HeadScale - 4 : stroke, Color::White, tail);
        if (tail_) tail_->setAnchorPoint({0.5f, 0});
    }

    ParticleManager *particles = ParticleManager::getInstance();
    if (particles->checkReachedMaxLimitNumInDuration(Sparkles, MostSparkles, SparklesWindow))
        logLine("streak tail reached max num!");
    else
        sparkles_ = particles->getParticleObject(Sparkles);
    if (sparkles_) {
        sparkles_->setPositionType(CustomParticleSystem::Free);
        sparkles_->setPosition({0, 0});
        // Added in a stopped state; it has to be restarted before it gives off sparkles.
        sparkles_->stopSystem();
        sparkles_->setCascadeOpacityEnabled(true);
        addChild(sparkles_);
    }
    setCascadeOpacityEnabled(true);
    return true;
}

StreakSprite::~StreakSprite() {
    if (tail_) tail_->removeFromParent();
}

void StreakSprite::setPosition(Vec2 position) {
    if (tail_) {
        tail_->setPosition(position);
        // One depth lower, so that the tail lies behind the head.
        if (!tail_->getParent() && getParent()) getParent()->addChild(tail_, getLocalZOrder() - 1);
    }
    Node::setPosition(position);
}

void StreakSprite::flyAndGo(Action *flight, float glow, float stay) {
    // With the defaults the star goes 1.2 s after the flight: the sparkles are its children and
    // need the second wait to fade out.
    runAction(act::sequence({flight, act::call([this] { onArrive(); }), act::wait(glow),
                             act::call([this] { onStopParticle(); }), act::wait(stay), act::removeSelf()}));
}

void StreakSprite::onArrive() {
    if (kind_ != BurstingStar) return picture_->setVisible(false);
    picture_->runAction(act::fadeOut(0.2f));
    CustomParticleSystemQuad *burst = ParticleManager::getInstance()->getParticleObject(Burst);
    if (!burst || !getParent()) return;
    // The burst goes into the parent, to outlive the star, so the star's origin is converted to
    // the parent's space.
    burst->setPosition(getParent()->convertToNodeSpace(convertToWorldSpace({})));
    burst->resetSystem();
    burst->setAutoRemoveOnFinish(true);
    getParent()->addChild(burst, getLocalZOrder() + 2);
}

void StreakSprite::onStopParticle() {
    if (sparkles_) sparkles_->stopSystem();
}

void StreakSprite::onRotate() { picture_->runAction(act::repeatForever(act::rotateBy(0.3f, 360))); }
