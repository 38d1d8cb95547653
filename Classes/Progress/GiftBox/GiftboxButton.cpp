/*
 * Draws one gift box on the map and hides it once the player reaches its level or the activity
 * closes. The model decides both; the button asks it again in updateContent(), at creation and
 * whenever the closing event arrives. A second event brings up the time board, whose label then
 * keeps asking the model for the time left.
 */
#include "Progress/GiftBox/GiftboxButton.h"

#include "App/UserModel.h"
#include "App/Utils.h"
#include "Progress/GiftBox/GiftboxModel.h"
#include "Scene/WindowParts.h"
#include "platform/action/Actions.h"
#include "platform/app/Director.h"

namespace {

constexpr float CushionScale = 0.7f, CushionTouchArea = 1.2f, TimeScale = 0.8f, TimeTextScale = 0.7f;
constexpr Pose BoxPose{{40, 25}, 0.18f, 2};
constexpr float Rest = 5;
constexpr TextStyle TimeText{28, Color::White, {62, 80, 144, 255}, 0, -2, 0};

} // namespace

GiftboxButton *GiftboxButton::createWithGiftboxIndex(int giftboxIndex, int level) {
    return createRef<GiftboxButton>(giftboxIndex, level);
}

bool GiftboxButton::init(int giftboxIndex, int level) {
    giftboxIndex_ = giftboxIndex;
    level_ = level;
    // One name serves as both the cushion's file and the skeleton's skin. For level 20 with boxes
    // ahead the model gives picture 3, hence "giftbox_3".
    const std::string look = getSkinName(GiftboxModel::getInstance()->getGiftboxPngIndexByLevel(level));
    SimpleButton *cushion = addButton(this, "UI/GiftBox/" + look + ".png", {}, nullptr);
    box_ = addSkeleton(this, "UI/GiftBox/giftbox", BoxPose);
    // updateContent() uses box_ unchecked, so creation has to fail here without it. The time board
    // may be missing; refreshTime() checks for that.
    if (!cushion || !box_) return false;
    cushion->setAnchorPoint({0, 0});
    cushion->setScale(CushionScale);
    cushion->setTouchAreaScale(CushionTouchArea);
    box_->setSkin(look);
    timeBoard_ = addPicture(this, "UI/GiftBox/time_bg.png", {0, -10}, 1);
    if (timeBoard_) {
        timeBoard_->setAnchorPoint({0, 0});
        timeBoard_->setScale(TimeScale);
        // Stays hidden until the refresh event; its visibility also tells refreshTime() whether
        // the label has been set up.
        timeBoard_->setVisible(false);
    }
    updateContent();
    Events &events = Director::instance().events();
    events.observe(this, "event_inspire_giftbox_activity_closed", [this](Ref *) { updateContent(); });
    events.observe(this, "event_inpire_giftbox_refresh_time", [this](Ref *) { refreshTime(); });
    return true;
}

std::string GiftboxButton::getSkinName(int picture) { return "giftbox_" + num2str(picture); }

void GiftboxButton::updateContent() {
    GiftboxModel *model = GiftboxModel::getInstance();
    // The level must lie strictly ahead: a box on level 20 shows while the player is on 19 and is
    // gone when he is on 20.
    const bool waits = model->getIsActivityOpen() && model->isGiftboxLevel(level_) &&
                       level_ > UserModel::instance()->getCurrentLevel();
    setVisible(waits);
    // Without this, each update of a waiting box would add another endless loop to the running
    // one.
    box_->stopAllActions();
    if (waits)
        box_->runAction(
            act::repeatForever(act::sequence({act::call([this] { play(box_, "standby"); }), act::wait(Rest)})));
}

// The first time that the activity gets an end.
void GiftboxButton::refreshTime() {
    // From the second event on the label exists already and only needs a new reading; going
    // further would add another text to the board.
    if (!timeBoard_ || timeBoard_->isVisible()) return timeLeft_.update();
    timeBoard_->setVisible(true);
    const Size size = timeBoard_->getContentSize();
    Label *text = addText(timeBoard_, "", {size.width * 0.48f, size.height * 0.6f}, TimeText);
    if (text) text->setScale(TimeTextScale);
    // Asking for the time can itself close the activity. The model then posts the closing event,
    // and updateContent() hides this button.
    timeLeft_.follow(this, text, [](float &interval) { return GiftboxModel::getInstance()->getRemainTime(interval); });
}
