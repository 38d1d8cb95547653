/*
 * Holds three small displays that animate themselves: a bubble, a treasure and a cup. Each builds
 * its parts in init and is then driven by calls such as onColloct, playRotateAction and
 * runWaterUpAnimation. Parts that may be missing are kept as null pointers and tested before use,
 * except for the bubble's skeleton, without which init fails.
 */
#include "Scene/GoalDisplays.h"

#include "App/Utility.h"
#include "Engine/SpineDataManager.h"
#include "Scene/WindowParts.h"
#include "platform/action/Actions.h"

#include <algorithm>

// A floating bubble.

namespace {
constexpr float CatchTime = 0.43f;
}

BubbleTargerItem *BubbleTargerItem::create(int) { return createRef<BubbleTargerItem>(); }

bool BubbleTargerItem::init() {
    // A fixed size, which GameTargetNode takes over as its own.
    setContentSize({50, 50});
    skeleton_ = SpineDataManager::getInstance()->getSkeletonAnimationObject("Item/Bubble/qipao_01.json",
                                                                            "Item/Bubble/qipao_01.atlas");
    if (!skeleton_) return false;
    skeleton_->setScale(0.5f);
    skeleton_->play(0, "jingzhi", true);
    addChild(skeleton_);
    return true;
}

void BubbleTargerItem::onColloct() {
    // Items collected within 0.43 seconds of the last accepted one are ignored, so that a quick
    // series doesn't keep restarting the movement. The action at the end opens the gate again.
    if (collecting_) return;
    collecting_ = true;
    skeleton_->clearTracks();
    // Clearing the tracks leaves the bones where they were, so the pose is reset before the next
    // movement.
    skeleton_->setToSetupPose();
    skeleton_->play(0, "shouji", false);
    skeleton_->queue(0, "jingzhi", true);
    runAction(act::sequence({act::wait(CatchTime), act::call([this] { collecting_ = false; })}));
}

// A gingerbread treasure.

namespace {
constexpr float WobbleTime = 0.2f;
constexpr float Wobble[] = {15, -30, 30, -15};

// Codes 190 and 192 show the icon alone, 191 and 193 the base alone, and other codes show both.
bool hasBase(int code) { return code != 190 && code != 192; }
bool hasIcon(int code) { return code != 191 && code != 193; }
} // namespace

TreasureTargetDisplayItem *TreasureTargetDisplayItem::create(int code) {
    return createRef<TreasureTargetDisplayItem>(code);
}

bool TreasureTargetDisplayItem::init(int code) {
    Sprite::init();
    updateContent(code);
    return true;
}

void TreasureTargetDisplayItem::updateContent(int code) {
    // May be called again with another code. The old icon goes first, and the pointer is cleared
    // because a code without an icon returns early below.
    if (icon_) icon_->removeFromParent();
    icon_ = nullptr;
    setSpriteFrame(hasBase(code) ? Utility::getSpriteFrameByName("Item/Treasure/target/gingerbread_icon_base.png")
                                 : nullptr);
    if (!hasIcon(code)) return;
    icon_ = addPicture(this, "Item/Treasure/target/gingerbread_icon.png", {});
    if (!icon_) return;
    setContentSize(icon_->getContentSize());
    icon_->setPosition(getContentSize().half());
}

void TreasureTargetDisplayItem::playRotateAction() {
    if (!icon_) return;
    std::vector<Action *> turns;
    for (float angle : Wobble) turns.push_back(act::easeInOut(act::rotateBy(WobbleTime, angle), 1));
    icon_->runAction(act::sequence(turns));
}

void TreasureTargetDisplayItem::stopRotateAction() {
    if (!icon_) return;
    icon_->stopAllActions();
    // The turns are relative, so one that is cut off would leave the icon tilted.
    icon_->setRotation(0);
}

// A cup of juice.

namespace {
constexpr float HolderScale = 0.7f, DropTime = 0.3f;
constexpr int FrontZ = 11;
} // namespace

CrystalCup *CrystalCup::create(int fullItemNum) { return createRef<CrystalCup>(fullItemNum); }

bool CrystalCup::init(int fullItemNum) {
    FrameCache::loadSheet("Item/appleTree/AppleTreeItems.plist");
    // At least 1, as the percentages divide by it. With -1 the cup starts full (1 of 1), with 0 it
    // starts empty, and neither has the back light.
    full_ = std::max(1, fullItemNum);
    current_ = fullItemNum == -1 ? 1 : 0;
    Node *holder = Node::create();
    holder->setScale(HolderScale);
    addChild(holder);
    if (fullItemNum > 0) addPicture(holder, "apple_cup_backlight.png", {});
    if (const Sprite *back = addPicture(holder, "apple_cup_back.png", {})) setContentSize(back->getContentSize());
    front_ = addPicture(holder, "apple_cup_front.png", {}, FrontZ);
    water_ = ProgressBar::createBar(Sprite::create("apple_water_body.png"), ProgressBar::From::Below);
    if (water_) {
        water_->setPercentage(float(current_) * 100 / float(full_));
        holder->addChild(water_);
    }
    juice_ = addPicture(holder, "apple_juice_head.png", {});
    if (juice_) juice_->setVisible(false);
    return true;
}

void CrystalCup::runWaterUpAnimation(int left) {
    if (left < 0) return;
    // The argument is what is still missing. With 10 to collect and 4 left, current_ is 6 and the
    // water stands at 60 percent.
    current_ = full_ - left;
    const float percent = float(current_) * 100 / float(full_);
    if (water_) water_->setPercentage(percent);
    if (!juice_) return;
    // The fuller the cup, the shorter the fall: at 60 percent it takes 0.4 * 0.3 = 0.12 seconds,
    // and the turn half of that.
    const float time = (1 - percent / 100) * DropTime;
    // A drop that is still falling is stopped, then put back to its starting size, angle and place
    // before it shows.
    juice_->stopAllActions();
    juice_->setScale(0.5f);
    juice_->setRotation(-140);
    juice_->runAction(
        act::sequence({act::place({0, 50}), act::show(),
                       act::together({act::moveTo(time, {0, -10}), act::rotateTo(time / 2, -180)}), act::hide()}));
}

bool CrystalCup::isTouched(const Touch &touch) const { return Utility::nodeTouched(front_, touch); }
