/*
 * Draws the bar of the current mission on the map: target picture, progress, reward with its
 * amount, and the time left. init builds the pieces empty, and updateContent fills them from
 * MissionModel, both at the start and whenever the refresh event is posted. When a flying reward
 * arrives, the gain is animated first and the contents are renewed after it.
 */
#include "Progress/Missions/MissionMapButton.h"

#include "App/PropertyModel.h"
#include "Engine/MotionActions.h"
#include "Progress/Missions/MissionModel.h"
#include "Progress/Missions/MissionParts.h"
#include "Scene/WindowParts.h"
#include "WorldMap/FloatingValue.h"
#include "WorldMap/MapButtonLayer.h"
#include "platform/action/Actions.h"
#include "platform/app/Director.h"

namespace {

constexpr float TargetX = 80, RewardX = 240, ClockHeight = 76; // the last two from the middle
constexpr float TargetWidth = 70, RewardWidth = 80, BagHeight = 18;
constexpr int GainOrder = 1000;

constexpr TextStyle AmountText{20, Color::White, {77, 150, 34, 255}, 2, 0, 0, true};
constexpr TextStyle ProgressText{26, styles::Cream, styles::Brown, 2, 0, 0, true};
constexpr TextStyle TimeText{36, styles::Cream, {37, 108, 6, 255}, 2, 2, 0, true};

MissionModel *model() { return MissionModel::getInstance(); }

} // namespace

bool MissionMapButton::init() {
    bar_ = addPicture(this, "window/mission/mission_bar.png", {});
    // Every other piece hangs on the bar and is placed by its size, so nothing can be built
    // without it.
    if (!bar_) return false;
    const Vec2 middle = bar_->getContentSize().half();
    addPicture(bar_, "window/mission/progress_bar_bg.png", middle);
    progressBar_ = addProgressBar(bar_, "window/mission/progress_bar.png", middle);
    targetIcon_ = addEmptyPicture(bar_, {TargetX, middle.y});
    rewardIcon_ = addEmptyPicture(bar_, {middle.x + RewardX, middle.y});
    // The bag is a child of the reward picture and so shares its scale, which updateContent has to
    // undo.
    rewardBag_ = addPicture(rewardIcon_, "window/mission/daizi.png", {});
    if (rewardBag_) amount_ = addText(rewardBag_, "", rewardBag_->getContentSize().half() - Vec2{0, 4}, AmountText);
    progress_ = addText(bar_, "", middle, ProgressText);
    Sprite *board = addPicture(bar_, "window/mission/clock_board.png", middle + Vec2{0, ClockHeight});
    Label *time = board ? addText(board, "", board->getContentSize().half() + Vec2{20, 0}, TimeText) : nullptr;
    // The model sets `interval` as well as the text, so the label learns from the same call when
    // to ask again.
    time_.follow(this, time, [](float &interval) { return model()->getRemainTime(interval); });
    // This needs all the pieces above: the icons, the bag and the clock are used in it.
    updateContent();
    Director::instance().events().observe(this, "event_mission_refresh_map_button", [this](Ref *) { updateContent(); });
    return true;
}

void MissionMapButton::updateContent() {
    // Without a mission the old pictures and numbers stay, and the bar is merely hidden at the
    // end.
    if (const MissionTarget *mission = model()->getCurrentMission()) {
        showMissionProgress(progressBar_, progress_, *mission);
        showPicture(targetIcon_, mission->getTargetIconRes(), TargetWidth);
        if (!mission->getMissionRewards().empty()) {
            const PropertyData &reward = mission->getMissionRewards().front();
            showPicture(rewardIcon_, PropertyModel::instance()->getResName(reward), RewardWidth);
            if (rewardBag_) {
                // The place is in the picture's own unscaled units, so half its content width is
                // its middle at any scale. It is set anew each time because the next reward's
                // picture may have another size.
                rewardBag_->setPosition(rewardIcon_->getContentSize().width / 2, BagHeight);
                // A picture shown at 0.5 gives the bag a scale of 2, and 0.5 * 2 = 1 on the bar.
                rewardBag_->setScale(1 / rewardIcon_->getScale()); // as large for every picture
            }
            if (amount_) amount_->setString(missionRewardText(reward));
        }
    }
    time_.update();
    // This only hides. Nothing in this class makes the bar visible again.
    if (!model()->getShowRaccoonMission(false)) setVisible(false);
}

void MissionMapButton::onRewardIconArrived() {
    const MissionTarget *mission = model()->getCurrentMission();
    // The gain of the last level is still in the mission here, as it is cleared only when the next
    // level starts.
    playValueChangeAnimation(mission ? mission->getMissionAchieveOnLevel() : 0);
    updateContent();
}

void MissionMapButton::playValueChangeAnimation(int delta) {
    const MissionTarget *mission = model()->getCurrentMission();
    if (!mission) return;
    // The number rises a quarter of the bar's width left of the middle, at -150 for a bar 600
    // wide.
    floatValue(getPosition() - Vec2{0.25f * bar_->getContentSize().width, 0}, signedNumber(delta),
               mission->getTargetIcon(), GainOrder);
    // The bar starts squashed, narrower and taller, and springs back to its normal size.
    bar_->setScale(0.8f, 1.2f);
    bar_->runAction(MyEaseElasticOut::create(act::scaleTo(0.8f, 1, 1), 0.25f, 2.5f));
}

void MissionMapButton::onButtonPressed(Ref *) {
    // The time may run out while the bar is on the map; a press then has the map arrange its
    // buttons anew.
    if (isVisible() && !model()->getShowRaccoonMission(false)) arrangeMapButtons();
}
