/*
 * Builds a map that fits on one screen: a background, a level button and, if one is enrolled, a
 * chest button. After a level is won, s_bPlayGoToNextLevelAnimation links the two classes: the
 * level button reads it while being made and still names the previous level, then the layer clears
 * it and starts the animation that reveals the new one. Touches are blocked in the meantime, and
 * the next window opens afterwards.
 */
#include "WorldMap/QSWorldLayer.h"

#include "App/GameTextModel.h"
#include "App/MobileDevice.h"
#include "App/SoundModel.h"
#include "App/UserModel.h"
#include "App/Utils.h"
#include "Engine/PopupMessage.h"
#include "Scene/PreLevel/MapLevelWindow.h"
#include "Scene/WindowParts.h"
#include "WorldMap/AfterLevel.h"
#include "WorldMap/MapEnrolment.h"
#include "WorldMap/WorldModel.h"
#include "platform/action/Actions.h"
#include "platform/app/Director.h"
#include "platform/scene/Clipping.h"

#include <utility>

namespace {

constexpr TextStyle LevelText{50, styles::Cream, styles::GreenLine, 3, 0, 220, true};
constexpr Vec2 LabelShift{0, 4};
constexpr float SquashTime = 0.2f, OpenWait = 0.1f;

constexpr int BackgroundZ = -1, ButtonZ = 8;
constexpr float ButtonGap = 10; // from the middle
constexpr float NotchRise = 30, TallRise = 40, TallScreen = 1.5f;
constexpr float FirstRewardY = 200;

Size screen() { return Director::instance().getWinSize(); }
int playersLevel() { return UserModel::instance()->getCurrentLevel(); }
// Without a world this is 0, so each level from 1 up counts as beyond the last.
int lastLevel() {
    const World *world = WorldModel::instance()->getCurrentWolrd();
    return world ? world->getMaxLevelNum() : 0;
}
float notchRise() { return MobileDevice::isIPhoneX() ? NotchRise : 0; }

} // namespace

bool QSMapLevelButton::init() {
    if (!initialize(
            "map/level_btn.png", [this](Ref *sender) { onPressed(sender); }, Swallow))
        return false;
    label_ = addText(getSprite(), "", getContentSize().half() + LabelShift, LevelText);
    // The other methods use the label unchecked, so there is no button without it.
    if (!label_) return false;
    updateContent();
    Director::instance().events().observe(this, "EventPlayLevelTempChanged",
                                          [this](Ref *level) { onPlayLevelTempChanged(level); });
    return true;
}

void QSMapLevelButton::showLevel(int level) {
    // With 100 levels, level 100 is named and the button vibrates; at 101 it says that the end is
    // reached and keeps still.
    const bool open = level <= lastLevel();
    GameTextModel *texts = GameTextModel::instance();
    showNumber(label_,
               open ? texts->getTextWithParameter("map_level_btn", num2str(level)) : texts->getText("max_level"),
               LevelText.maxWidth);
    setVibrate(open);
}

void QSMapLevelButton::updateContent() {
    // Before the animation the button stays one level behind: a player who has just reached 12
    // sees 11 until playOpenNextLevelAnimation shows 12.
    showLevel(playersLevel() - (QSWorldLayer::s_bPlayGoToNextLevelAnimation ? 1 : 0));
}

void QSMapLevelButton::onPressed(Ref *) {
    // Past the last level there is nothing to play, so a message takes the place of the level
    // window.
    if (playersLevel() > lastLevel())
        PopupMessage::show(gameText("reach_max_level_tip"));
    else
        showOnScene(MapLevelWindow::create(playersLevel()));
}

void QSMapLevelButton::onPlayLevelTempChanged(Ref *object) {
    // Shows a bare number for the moment; neither the player's level nor the vibration changes.
    if (const auto *level = dynamic_cast<Integer *>(object))
        showNumber(label_, num2str(level->value()), LevelText.maxWidth);
}

float QSMapLevelButton::playOpenNextLevelAnimation() {
    // The button is pressed flat and springs back before the new level appears, and only then do
    // listeners hear that it has finished.
    runAction(act::sequence(
        {act::scaleTo(SquashTime, 1.05f, 0.7f), act::easeBackIn(act::scaleTo(SquashTime, 1)), act::call([this] {
             showLevel(playersLevel());
             Director::instance().events().post("EventOpenNextLevelFinish");
         })}));
    // 0.5 seconds: two steps of 0.2 and a rest of 0.1. The two waits in playGoToNextAnimation add
    // up to the same and should change with it.
    return 2 * SquashTime + OpenWait;
}

bool QSWorldLayer::init() {
    const World *world = WorldModel::instance()->getCurrentWolrd();
    if (!world || !BaseWorldLayer::init()) return false;
    addBackground();
    levelButton_ = QSMapLevelButton::create();
    if (levelButton_) {
        // This button is held by its lower right corner and the chest by its lower left, so they
        // stand either side of the middle, 20 apart.
        levelButton_->setAnchorPoint({1, 0});
        levelButton_->setPosition(getLevelButtonWorldPosition());
        addChild(levelButton_, ButtonZ);
    }
    levelChestButton_ = mapEnrolment().levelChestButton ? mapEnrolment().levelChestButton() : nullptr;
    if (levelChestButton_) {
        levelChestButton_->setAnchorPoint({0, 0});
        levelChestButton_->setPosition(getLevelChestButtonWorldPosition());
        addChild(levelChestButton_, ButtonZ);
    }
    setScale(screen().width / MapPageSize.width);
    AfterLevel::present(this, world->getWorldType(), FirstRewardY + notchRise());
    // Clears the flag as it reads it, so the animation plays once. This has to come after the
    // level button is made, which needs the flag still set.
    if (std::exchange(s_bPlayGoToNextLevelAnimation, false)) playGoToNextAnimation();
    return true;
}

void QSWorldLayer::addBackground() {
    ClippingRect *clip = ClippingRect::create(screen());
    addChild(clip, BackgroundZ);
    coverScreen(addPicture(clip, "map/map_bg1.png", screen().half()));
}

// The map is given the same size as the screen, unlike a map of many pages.
MapLimits QSWorldLayer::getDragableLimits() const { return coveringLimits(screen(), screen(), getScale()); }

Vec2 QSWorldLayer::getLevelButtonWorldPosition() const {
    // On a 750 by 1334 screen the ratio is about 1.78, so the buttons rise by 40, and by another
    // 30 on a phone with a notch.
    const float tall = screen().height / screen().width >= TallScreen ? TallRise : 0;
    return {screen().width / 2 - ButtonGap, notchRise() + tall};
}

Vec2 QSWorldLayer::getLevelChestButtonWorldPosition() const {
    return getLevelButtonWorldPosition() + Vec2(2 * ButtonGap, 0);
}

void QSWorldLayer::playGoToNextAnimation() {
    // A node of its own carries the sequence, apart from any actions of the layer, and goes when
    // the layer goes.
    Node *carrier = Node::create();
    addChild(carrier);
    carrier->runAction(act::sequence({
        act::call([this] {
            AfterLevel::blockTouches(AfterLevel::WalkMaskTag);
            if (levelButton_) levelButton_->playOpenNextLevelAnimation();
        }),
        act::wait(0.3f),
        act::call([] { SoundModel::instance()->playEffect("Music/Effect/chest_open.mp3"); }),
        act::wait(0.2f),
        act::call([carrier] {
            // Must name the same tag as the block above, or the map would stay deaf to touches. By
            // now, 0.5 seconds in, the button's 0.4 seconds of motion are over.
            AfterLevel::allowTouches(AfterLevel::WalkMaskTag);
            AfterLevel::whenFree(carrier, AfterLevel::openNextWindow); // a full chest's comes first
        }),
    }));
}
