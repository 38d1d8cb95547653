/*
 * Shows the content of a full chest and takes a touch anywhere as the claim. The claim moves the
 * model on to the next chest and hands this window's rewards to RewardObtainWindow. The rewards
 * are given to init() and kept, so the model's step forward does not change what is presented.
 */
#include "Progress/LevelChest/LevelChestRewardWindow.h"

#include "App/BIModel.h"
#include "App/PropertyModel.h"
#include "Progress/LevelChest/LevelChestModel.h"
#include "Progress/Rewards/RewardObtainWindow.h"
#include "Progress/Rewards/RewardTexts.h"
#include "Scene/WindowParts.h"
#include "platform/app/Director.h"
#include "platform/base/SavedFiles.h"

#include <utility>

namespace {

constexpr int MaskOpacity = 210;
constexpr float TitleHeight = 0.3f, IconWidth = 120; // the height is a part of the screen's
constexpr Vec2 AmountBelow{0, -50};

// The outer index is the number of rewards, the inner one the reward. Four rewards stand as a row
// of three with the last one below the middle.
const std::vector<Vec2> Places[] = {
    // by number of rewards
    {}, {{0, 0}}, {{-110, 0}, {110, 0}}, {{-210, 0}, {0, 0}, {210, 0}}, {{-210, 110}, {0, 110}, {210, 110}, {0, -110}},
};

constexpr TextStyle TitleText{70, styles::Cream, styles::GreenLine, 3, 0, 700};
constexpr TextStyle ContinueText{45, styles::Cream, styles::GreenLine, 2, 0, 700};
constexpr TextStyle AmountText{42, styles::Cream, styles::GreenLine, 2, 0, 80, true};

} // namespace

bool LevelChestRewardWindow::init(const std::vector<PropertyData> &rewards) {
    rewards_ = rewards;
    setMaskOpacityVal(MaskOpacity);
    BasePopupWindow::init(Zoom);
    Node *content = getContentLayer();
    // The title stands this far above the middle and the prompt as far below: 300 each way on a
    // visible height of 1000.
    const float height = Director::instance().getVisibleSize().height * TitleHeight;
    addText(content, gameText("level_chest_reward_window_title"), {0, height}, TitleText);
    addText(content, gameText("reward_continue"), {0, -height}, ContinueText);
    // There are places for up to four rewards. With five or more none is drawn, which keeps the
    // index below inside the table; a claim still hands out all of them.
    if (rewards_.size() >= std::size(Places)) return true;
    for (std::size_t i = 0; i < rewards_.size(); ++i)
        addReward(content, rewards_[i], Places[rewards_.size()][i], IconWidth, AmountText);
    return true;
}

void LevelChestRewardWindow::addReward(Node *parent, const PropertyData &reward, Vec2 place, float width,
                                       const TextStyle &style) {
    // Pictures of different sizes are brought to one width, so that they fit the fixed spacing of
    // Places.
    fitWidth(addPicture(parent, PropertyModel::instance()->getResName(reward), place), width);
    addText(parent, offeredAmountText(reward), place + AmountBelow, style, 1);
}

bool LevelChestRewardWindow::onTouchBegan(const Touch &) {
    // Nothing here needs a button, as the prompt at the bottom asks for a touch.
    onClaimRewardButtonPressed(nullptr);
    return true;
}

void LevelChestRewardWindow::onClaimRewardButtonPressed(Ref *) {
    // The first touch that gets this far sets claimed_, and later ones stop here. Without it,
    // quick touches would skip a chest and present the rewards twice.
    if (isLeaving() || std::exchange(claimed_, true)) return;
    BIModel::instance()->logLevelReward(false);
    exitWithAnimation();
    const OneSave whole; // the rewards, and the next chest in this one's place
    // Only changes the chest's number and the count; the goods themselves come from the call after
    // it.
    LevelChestModel::getInstance()->onClaimReward();
    RewardObtainWindow::present(rewards_);
}
