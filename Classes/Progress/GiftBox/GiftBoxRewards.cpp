#include "Progress/GiftBox/GiftBoxRewards.h"

#include "App/BIModel.h"
#include "App/PropertyModel.h"
#include "Progress/Rewards/RewardObtainWindow.h"
#include "Progress/Rewards/RewardTexts.h"
#include "Scene/WindowParts.h"

namespace {

constexpr Vec2 TitlePlace{0, 325}, ClosePlace{272, 255}, FramePlace{0, 52}, DescriptionPlace{0, -190},
    ClaimPlace{0, -330}, AmountOffset{0, -35};
constexpr float Gap = 150, IconWidth = 100;
constexpr Size DescriptionSize{500, 100};

constexpr TextStyle TitleText{60, styles::Cream, styles::Brown, 4, 0, 300};
constexpr TextStyle AmountText{40, styles::Cream, {158, 54, 25, 255}, 2, 0, 80, true};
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
    if (Sprite *frame = addPicture(centre, "window/onlinereward/dikuang.png", FramePlace)) addRewards(frame);
    addParagraph(centre, gameText("level_reward_window_desc"), DescriptionPlace, DescriptionText, DescriptionSize);
    addCaption(addButton(centre, "window/common/btn_green_l.png", ClaimPlace,
                         [this](Ref *sender) { onClaimRewardButtonPressed(sender); }),
               gameText("btn_get"), ClaimText);
    return true;
}

void GiftBoxRewards::addRewards(Node *frame) {
    const Size size = frame->getContentSize();
    Vec2 place{size.width / 2 - Gap / 2 * float(rewards_.size() - 1), size.height / 2};
    for (std::size_t i = 0; i < rewards_.size(); ++i, place.x += Gap) {
        if (Sprite *icon = addPicture(frame, PropertyModel::instance()->getResName(rewards_[i]), place))
            icon->setScale(IconWidth / icon->getContentSize().width);
        addText(frame, offeredAmountText(rewards_[i]), place + AmountOffset, AmountText, 1);
        if (i > 0) addText(frame, "+", place - Vec2(Gap / 2, 0), AmountText);
    }
}

void GiftBoxRewards::onClaimRewardButtonPressed(Ref *) {
    if (isLeaving()) return;
    BIModel::instance()->logLevelReward(false);
    claim(1);
}

void GiftBoxRewards::onDoubleClaimButtonPressed(Ref *sender) {
    if (isLeaving()) return;
    if (video_.ask())
        BIModel::instance()->logLevelReward(true);
    else
        onClaimRewardButtonPressed(sender);
}

void GiftBoxRewards::onVideoAnswer(bool watched) {
    if (watched)
        claim(2);
    else
        exitWithAnimation();
}

void GiftBoxRewards::claim(int times) {
    for (PropertyData &reward : rewards_) reward.setNum(reward.getNum() * times);
    exitWithAnimation();
    RewardObtainWindow::present(rewards_);
}
