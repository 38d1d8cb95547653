/*
 * Shows the content of a gift box on a board and, on a claim, passes it to RewardObtainWindow. The
 * same goods were noted as owed when the player reached the level, so each way out of the window
 * settles that debt first. A plain claim counts once; claim(2) is handed to OffersVideo as a
 * callback.
 */
#include "Progress/GiftBox/GiftBoxRewards.h"

#include "App/BIModel.h"
#include "Progress/Rewards/OfferedGoods.h"
#include "Progress/Rewards/OwedGoods.h"
#include "Progress/Rewards/RewardObtainWindow.h"
#include "Scene/WindowParts.h"
#include "platform/base/SavedFiles.h"

namespace {

constexpr Vec2 TitlePlace{0, 325}, ClosePlace{272, 255}, FramePlace{0, 52}, DescriptionPlace{0, -190},
    ClaimPlace{0, -330};
constexpr Size DescriptionSize{500, 100};

constexpr TextStyle TitleText{60, styles::Cream, styles::Brown, 4, 0, 300};
constexpr TextStyle DescriptionText{35, styles::Brown, Color::White, 2};
constexpr TextStyle ClaimText{60, styles::Cream, styles::GreenLine, 2, 0, 300};

} // namespace

GiftBoxRewards *GiftBoxRewards::create(const std::vector<PropertyData> &rewards) {
    return createRef<GiftBoxRewards>(rewards);
}

bool GiftBoxRewards::init(const std::vector<PropertyData> &rewards) {
    rewards_ = rewards;
    if (!BasePopupWindow::init(Zoom)) return false;
    Node *centre = addWindowBoard(this, "window/onlinereward/window_board.png");
    addText(centre, gameText("level_reward_window_title"), TitlePlace, TitleText);
    // Without the frame picture the goods are not drawn, yet a claim still works, because it reads
    // rewards_.
    if (Sprite *frame = addPicture(centre, "window/onlinereward/dikuang.png", FramePlace))
        addOfferedGoods(frame, rewards_);
    addParagraph(centre, gameText("level_reward_window_desc"), DescriptionPlace, DescriptionText, DescriptionSize);
    addCaption(addButton(centre, "window/common/btn_green_l.png", ClaimPlace,
                         [this](Ref *sender) { onClaimRewardButtonPressed(sender); }),
               gameText("btn_get"), ClaimText);
    return true;
}

void GiftBoxRewards::onClaimRewardButtonPressed(Ref *) {
    // The window stays alive during its exit animation; a second tap in that time would otherwise
    // present the goods again.
    if (isLeaving()) return;
    BIModel::instance()->logLevelReward(false);
    claim(1);
}

void GiftBoxRewards::onDoubleClaimButtonPressed(Ref *sender) {
    if (isLeaving()) return;
    // When the request is not accepted, the player still gets the single amount. Otherwise the
    // callbacks given to OffersVideo finish the job.
    if (video_.ask())
        BIModel::instance()->logLevelReward(true);
    else
        onClaimRewardButtonPressed(sender);
}

void GiftBoxRewards::onCloseButtonPressed(Ref *) {
    if (isLeaving()) return;
    // Settled without being presented, so that the goods do not stay owed after the player has
    // turned them down.
    OwedGoods::settle(rewards_);
    exitWithAnimation();
}

void GiftBoxRewards::claim(int times) {
    const OneSave whole;
    // Must come before the multiplication, because the single amount is what was owed: for 3
    // pieces and times = 2, 3 are settled and 6 presented.
    OwedGoods::settle(rewards_);
    for (PropertyData &reward : rewards_) reward.setNum(reward.getNum() * times);
    exitWithAnimation();
    RewardObtainWindow::present(rewards_);
}
