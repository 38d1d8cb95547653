/*
 * Shows on the map how long the next reward still takes, and opens its window at a tap. Two events
 * of the model keep it current: one brings the seconds left as its object, the other brings
 * nothing and makes the button read the model again.
 */
#include "Progress/OnlineReward/OnlineRewardButton.h"

#include "Progress/OnlineReward/OnlineRewardModel.h"
#include "Progress/OnlineReward/OnlineRewardWindow.h"
#include "Scene/WindowParts.h"
#include "platform/app/Director.h"
#include "platform/render/PictureGroups.h"

OnlineRewardButton *OnlineRewardButton::create() { return createRef<OnlineRewardButton>(); }

bool OnlineRewardButton::init() {
    if (!FeatureButton::init("map/icon/icon_freereward.png", "", [this](Ref *sender) { onButtonPressed(sender); }))
        return false;
    // Asks for the pictures before the window that uses them is opened by a tap.
    for (const char *folder : {"window/onlinereward/", "window/common/"}) PictureGroups::readAhead(folder);
    updateContent();
    Events &events = Director::instance().events();
    events.observe(this, "EventUserOnlineRestTimeUpdated", [this](Ref *seconds) { onRestTimeUpdated(seconds); });
    events.observe(this, "EventUserOnlineButtonUpdated", [this](Ref *sender) { onButtonUpdated(sender); });
    return true;
}

// The cast gives null for a missing object or one of another type, and the text then stays as it
// is.
void OnlineRewardButton::onRestTimeUpdated(Ref *seconds) {
    if (const auto *left = dynamic_cast<Integer *>(seconds)) showTimeLeft(left->value(), gameText("btn_claim"));
}

void OnlineRewardButton::updateContent() {
    const OnlineRewardModel *model = OnlineRewardModel::getInstance();
    showTimeLeft(model->getClaimRewardTime(), gameText("btn_claim"));
    if (model->getHasReward()) setVibrate(true);
}

void OnlineRewardButton::onButtonPressed(Ref *) { showOnScene(OnlineRewardWindow::create()); }
