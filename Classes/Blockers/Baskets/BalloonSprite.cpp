/*
 * Shows one balloon as a skeleton whose atlas is picked by colour, and plays its clips for being
 * struck, tapped and burst. The burst flag gates them all: once it is set no other clip starts,
 * and a balloon created burst stays hidden. The skeleton may fail to load; the flag, the pop sound
 * and the touch handling then go on without it.
 */
#include "Blockers/Baskets/BalloonSprite.h"

#include "App/SoundModel.h"
#include "App/Utility.h"
#include "Board/Board.h"
#include "Board/BoardStateMachine.h"
#include "Engine/Show.h"
#include "Engine/SpineDataManager.h"
#include "platform/action/Actions.h"
#include "platform/app/Director.h"

namespace {
constexpr Size BalloonSize{44, 56};
constexpr float KnotY = -78, SkeletonScale = 0.5f, PopAfter = 0.2f;
constexpr char File[] = "Item/BalloonBasketItem/qiqiu_qiqiu";
} // namespace

std::string balloonColorName(int color) {
    constexpr const char *Names[] = {"", "hong", "cheng", "huang", "lv", "lan", "zi"};
    return color > 0 && color < int(std::size(Names)) ? Names[color] : "";
}

BalloonSprite *BalloonSprite::create(const BalloonSpriteData &data) { return createRef<BalloonSprite>(data); }

bool BalloonSprite::init(const BalloonSpriteData &data) {
    color_ = data.getBalloonColor();
    hasBurst_ = data.getHasBomb();
    setContentSize(BalloonSize);
    setAnchorPoint({0.5f, 0.5f});
    setCascadeOpacityEnabled(true);

    const std::string file = File;
    skeleton_ = SpineDataManager::getInstance()->getSkeletonAnimationObject(
        file + ".json", file + "_" + balloonColorName(color_) + ".atlas");
    if (skeleton_) {
        skeleton_->setScale(SkeletonScale);
        skeleton_->setCascadeOpacityEnabled(true);
        // The skeleton's origin lies 78 below the node's lower edge, at x = 44 / 2 = 22.
        // getSpineWorldPos gives out this point, not the middle of the balloon.
        skeleton_->setPosition({BalloonSize.width / 2, KnotY});
        skeleton_->setVisible(!hasBurst_);
        if (!hasBurst_) play("qiqiu_qiqiu_1_jingzhen");
        addChild(skeleton_);
    }

    TouchListener *listener = TouchListener::create();
    listener->onBegan = [this](const Touch &touch) { return onTouchBegan(touch); };
    Director::instance().touches().add(listener, this);
    return true;
}

Vec2 BalloonSprite::getSpineWorldPos() const {
    return skeleton_ ? convertToWorldSpace(skeleton_->getPosition()) : Vec2();
}

void BalloonSprite::stopSpineAnimation() {
    if (!skeleton_) return;
    skeleton_->stopAllActions();
    skeleton_->clearTracks();
    skeleton_->setToSetupPose();
}

void BalloonSprite::play(const char *animation) {
    // Clearing the tracks and the pose first keeps an interrupted clip from leaving bones half
    // moved under the next one.
    stopSpineAnimation();
    if (skeleton_) skeleton_->play(0, animation, false);
}

void BalloonSprite::playShockedAnimation() {
    if (!hasBurst_) play("qiqiu_qiqiu_2_zhuangji");
}

void BalloonSprite::playBombAnimation() {
    if (hasBurst_) return;
    // Set before the clip starts, so a second call returns early and the pop is heard once.
    hasBurst_ = true;
    play("qiqiu_qiqiu_3_baozha");
    // Runs on this node, since stopSpineAnimation stops the skeleton's actions and would cut off
    // the sound.
    runAction(act::sequence({act::wait(PopAfter), act::call([] {
                                 SoundModel::instance()->playEffectWithMinDurationLimit(
                                     "Music/Effect/balloonBasket_one_balloon.mp3", 100);
                             })}));
}

// Only while the player may move.
void BalloonSprite::playTouchAnimation() {
    const Board *board = Board::instance();
    const int state = board ? board->getStateMachine()->getCurState() : -1;
    if (!hasBurst_ && (state == StateStable || state == StatePrompt)) play("qiqiu_qiqiu_4_dianji");
}

bool BalloonSprite::onTouchBegan(const Touch &touch) {
    if (!Utility::nodeTouched(this, touch)) return false;
    playTouchAnimation();
    // A touch on the balloon is answered with true even when no clip starts.
    return true;
}
