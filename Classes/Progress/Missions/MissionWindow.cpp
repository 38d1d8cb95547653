/*
 * Builds the popup of the current mission: its first reward, a progress bar, a description and the
 * time left. init() reads the mission from the model once and lays out the parts; afterwards the
 * time label alone is kept up to date, through the callback handed to time_. The single button has
 * two uses, chosen at the tap: a finished mission has its rewards claimed, an unfinished one leads
 * on to the current level.
 */
#include "Progress/Missions/MissionWindow.h"

#include "App/GameTextModel.h"
#include "App/ItemCodes.h"
#include "App/PropertyModel.h"
#include "Progress/Missions/MissionModel.h"
#include "Progress/Missions/MissionParts.h"
#include "Scene/WindowParts.h"

namespace {

constexpr Vec2 TitlePlace{0, 325}, ClosePlace{250, 310}, FramePlace{0, 85}, ClockPlace{0, 233},
    DescriptionPlace{0, -160}, ButtonPlace{0, -285};
constexpr float ClockScale = 1.5f, RewardWidth = 200, TargetWidth = 70, BarHeight = 46, ProgressHeight = 50;
constexpr Size DescriptionBox{550, 120};

constexpr Color Sun{255, 241, 19, 255};
constexpr TextStyle TitleText{38, Color::White, {211, 92, 4, 255}, 3, 0, 400};
constexpr TextStyle TimeText{33, Sun, Color::White};
constexpr TextStyle RewardText{40, Sun, {188, 73, 73, 255}, 2, 3, 0, true};
constexpr TextStyle ProgressText{30, Color::White, styles::Brown, 2};
constexpr TextStyle DescriptionText{35, {186, 75, 26, 255}, Color::White};
constexpr TextStyle ButtonText{45, Color::White, {42, 180, 27, 255}, 2, 0, 220};

MissionModel *model() { return MissionModel::getInstance(); }

// Gold has a picture of its own here; for other kinds PropertyModel names one. The amount is a
// child of the sign, so its place is measured on the sign and not on the frame. In a frame of 400
// by 300 the sign sits at 320, 195.
void addReward(Node *frame, const PropertyData &reward) {
    const bool isGold = reward.getType() == PropertyHardCurrency;
    const Size size = frame->getContentSize();
    const std::string picture =
        isGold ? "window/mission/daily_gift_gold.png" : PropertyModel::instance()->getResName(reward);
    fitWidth(addPicture(frame, picture, size.half()), RewardWidth);
    Sprite *sign = addPicture(frame, "window/mission/daily_frame.png", {size.width * 0.8f, size.height * 0.65f});
    // Without its sign the amount is left out, while the picture of the reward stays.
    if (!sign) return;
    const Size signSize = sign->getContentSize();
    addText(sign, missionRewardText(reward), {signSize.width * 0.55f, signSize.height * 0.55f}, RewardText);
}

void addProgress(Node *frame, const MissionTarget &mission) {
    const float middle = frame->getContentSize().width / 2;
    Sprite *groove = addPicture(frame, "window/mission/daily_progressbar.png", {middle, BarHeight});
    ProgressBar *bar = addProgressBar(frame, "window/mission/daily_progressbar2.png", {middle, BarHeight});
    showMissionProgress(bar, addText(frame, "", {middle, ProgressHeight}, ProgressText), mission);
    // The icon sits on the left end of the groove: in a frame 500 wide with a groove of 300 that
    // is 250 - 150 = 100. With no groove picture it falls back to the middle.
    const float left = middle - (groove ? groove->getContentSize().width / 2 : 0);
    showPicture(addEmptyPicture(frame, {left, BarHeight}), mission.getTargetIconRes(), TargetWidth);
}

// Only the text of a collecting mission takes parameters: how many, and the name of the colour.
// The colour is the last digit of the aim, so an item code of 103 asks for the name of colour 3.
std::string descriptionOf(const MissionTarget &mission) {
    const std::string &key = mission.getTargetDescription();
    if (mission.getMissionType() != MissionTarget::CollectTarget) return gameText(key);
    return GameTextModel::instance()->getTextWithParameter(key, mission.getMissionTarget(),
                                                           colorCode2ColorName(mission.getMissionAim() % 10));
}

} // namespace

bool MissionWindow::init() {
    BasePopupWindow::init(Zoom);
    Node *centre = addWindowBoard(this, "window/onlinereward/window_board.png");
    addText(centre, gameText("mission_window_title"), TitlePlace, TitleText);
    const bool isDone = model()->checkMissionAccomplish(); // its rewards come first
    // A finished mission gets no close button, which leaves the button below as the way on.
    if (!isDone) addCloseButton(this, centre, ClosePlace);

    Sprite *frame = addPicture(centre, "window/mission/daily_frame2.png", FramePlace);
    const MissionTarget *mission = model()->getCurrentMission();
    // With no current mission the reward, progress and description are left out, but the clock and
    // the button are still built.
    if (mission && frame) {
        if (!mission->getMissionRewards().empty()) addReward(frame, mission->getMissionRewards().front());
        addProgress(frame, *mission);
    }
    if (mission) addParagraph(centre, descriptionOf(*mission), DescriptionPlace, DescriptionText, DescriptionBox);

    Sprite *clock = addPicture(centre, "window/mission/img_clock_rewards.png", ClockPlace);
    Label *time = clock ? addText(clock, "", clock->getContentSize().half() + Vec2{18, 0}, TimeText) : nullptr;
    // The scale works on the label inside too: its shift of 18 becomes 27 on the board, and its
    // own 0.7 becomes 1.05.
    if (clock) clock->setScale(ClockScale);
    if (time) time->setScale(0.7f);
    time_.follow(this, time, [](float &interval) { return model()->getRemainTime(interval); });

    addCaption(addButton(centre, "window/common/btn_green.png", ButtonPlace,
                         [this](Ref *sender) { onGetRewardButtonPressed(sender); }),
               gameText("mission_get_reward_btn"), ButtonText);
    return true;
}

void MissionWindow::onGetRewardButtonPressed(Ref *) {
    // Ignores taps while the window is on its way out; otherwise a second one could claim again.
    if (isLeaving()) return;
    exitWithAnimation();
    // Asked anew at the tap and not remembered from init(), so the choice follows the state of the
    // mission now.
    if (model()->checkMissionAccomplish())
        model()->onAutoClaimMissionReward();
    else
        MapLevelWindow::openCurrent();
}
