/*
 * Turns wins with more stars into boosts on the next board, inside a limited time window.
 * parseLogin loads the saved state and starts a window when one is due. interruptCombo then moves
 * count_ into stored_ as a level begins, and getCurrentComboPowers reads stored_ to choose the
 * boosts. onStarsJudged ends that loan: addCombo puts back one more, returnCombo puts back the
 * same. stored_ lives in memory only while count_ is saved as 0, so a game that is shut down in
 * mid-level comes back with no combo.
 */
#include "Progress/Streak/InspireComboModel.h"

#include "App/SavedDate.h"
#include "App/SingletonTemplate.h"
#include "App/TimeLeft.h"
#include "App/UserModel.h"
#include "App/Utils.h"
#include "Items/BaseItem.h"
#include "Level/BoardPlayModel.h"
#include "Scene/WindowParts.h"
#include "WorldMap/MapButtonLayer.h"
#include "platform/app/Director.h"
#include "platform/base/Clock.h"
#include "platform/base/SavedFiles.h"
#include "platform/base/UserDefaults.h"

#include <algorithm>

namespace {

constexpr int FirstLevel = 30, HighestCombo = 3, MostCrowns = 5;
// In seconds. A window lasts 48 hours and the rest after it 24, so the next one starts at the
// first login more than 72 hours after the last start.
constexpr int Hour = 3600, ActivityTime = 48 * Hour, RestTime = 24 * Hour;

constexpr char CountKey[] = "key_user_default_inspire_combo", StartKey[] = "inspire_combo_start_time",
               EndKey[] = "inspire_combo_end_time", AheadKey[] = "inspire_combo_clock_back",
               UserKey[] = "inspire_combo_user_id", AwardKey[] = "inspire_combo_award",
               SessionKey[] = "inspire_combo_session", HelpTutorialKey[] = "inspire_combo_tutorialhelpwindow",
               TutorialKey[] = "inspire_combo_tutorialwindow";

// Kinds of boosts, by combo level.
const std::vector<int> Rewards[HighestCombo] = {{14, 18}, {17, 18, 14}, {13, 14, 17, 18}};

struct PowerPicture {
    int kind, itemCode; // the picture of a boost piece, or of its own
    const char *name = "";
};
constexpr PowerPicture PowerPictures[] = {
    {1, 0, "Item/PaperPlane/swap_plane.png"},
    {2, 0, "boost_horizontal.png"},
    {3, 0, "boost_upright.png"},
    {4, 0, "boost_cross.png"},
    {5, 0, "Icon/rainbow_big.png"},
    {6, 0, "Icon/power_add1.png"},
    {7, 0, "Icon/power_add2.png"},
    {8, 0, "Icon/power_add3.png"},
    {9, 0, "Icon/power_add4.png"},
    {10, 0, "Icon/power_add5.png"},
    {11, 0, "Item/SuperBomb/target.png"},
    {12, 0, "Item/CrossFireworks/target.png"},
    {13, 10115},
    {14, 10114},
    {15, 10111},
    {16, 10112},
    {17, 10113},
    {18, 0, "Icon/inspire_combo_power_line.png"},
};

} // namespace

InspireComboModel *InspireComboModel::getInstance() { return SingletonTemplate<InspireComboModel>::getInstance(); }

void InspireComboModel::loadComboData() {
    count_ = UserDefaults::getInt(CountKey);
    start_ = readDate(UserDefaults::getText(StartKey));
    end_ = readDate(UserDefaults::getText(EndKey));
    award_ = UserDefaults::getText(AwardKey);
    session_ = UserDefaults::getText(SessionKey);
    helpTutorialPending_ = UserDefaults::getBool(HelpTutorialKey, true);
    tutorialPending_ = UserDefaults::getBool(TutorialKey, true);
}

// The two halves are written apart: true saves the count alone, false saves all but the count. A
// change to both needs two calls, as in clearComboData.
void InspireComboModel::saveComboData(bool countOnly) {
    if (countOnly) {
        UserDefaults::setInt(CountKey, count_);
    } else {
        UserDefaults::setText(StartKey, num2str(static_cast<long long>(start_)));
        UserDefaults::setText(EndKey, num2str(static_cast<long long>(end_)));
        UserDefaults::setInt(UserKey, UserModel::instance()->getUserID());
        UserDefaults::setText(AwardKey, award_);
        UserDefaults::setText(SessionKey, session_);
        UserDefaults::setBool(HelpTutorialKey, helpTutorialPending_);
        UserDefaults::setBool(TutorialKey, tutorialPending_);
    }
    UserDefaults::flush();
}

void InspireComboModel::parseLogin() {
    const OneSave whole;
    loadComboData();
    lockedLevel_ = FirstLevel;
    if (UserModel::instance()->getCurrentLevel() >= FirstLevel) {
        const std::int64_t now = Clock::wallSeconds();
        // With no dates saved yet a window starts too, but the loaded count is kept. Any later
        // window starts again from 0.
        const bool isFirst = start_ == 0 || end_ == 0;
        // The clock check stands first in the condition, so it runs whatever the other two tests
        // say.
        if (isLeftByAWrongClock(AheadKey, start_, RestTime) || isFirst || now - end_ > RestTime) {
            start_ = now;
            end_ = now + ActivityTime;
            if (!isFirst) {
                count_ = 0;
                saveComboData(true);
            }
        }
    }
    // Set without looking at the dates, because getIsActivityOpen can only turn this off. During
    // the rest, or below the first level where the dates are still 0, the next query closes it
    // again.
    open_ = true;
    saveComboData(false);
    arrangeMapButtons();
    Director::instance().events().post("event_inspire_combo_refresh_map_button");
}

// A latch: open_ feeds into its own new value, so one query outside the window, or with
// lockedLevel_ at 0, keeps it closed until parseLogin. The start second counts as inside, the end
// second does not.
bool InspireComboModel::getIsActivityOpen() const {
    const std::int64_t now = Clock::wallSeconds();
    open_ = open_ && lockedLevel_ != 0 && start_ <= now && now < end_;
    return open_;
}

void InspireComboModel::interruptCombo() {
    // Boards with another activity index leave the combo alone.
    if (BoardPlayModel::instance()->getActivityIndex() != 0) return;
    stored_ = count_;
    count_ = 0;
    levelledUp_ = false;
    saveComboData(true);
}

void InspireComboModel::addCombo() {
    // Judged on the combo before this win. From 2 the count becomes 3 and still counts as a step
    // up; from 3 it stays 3 and atMaximum_ is set, which keeps the level-up window shut.
    atMaximum_ = stored_ >= HighestCombo;
    if (!atMaximum_) levelledUp_ = true;
    count_ = atMaximum_ ? stored_ : stored_ + 1;
    stored_ = 0;
    saveComboData(true);
}

void InspireComboModel::returnCombo() {
    count_ = stored_;
    stored_ = 0;
    saveComboData(true);
}

void InspireComboModel::onStarsJudged(bool moreThanBefore) {
    if (!moreThanBefore)
        returnCombo();
    else if (getIsActivityOpen())
        addCombo();
}

bool InspireComboModel::getPopupLevelupWindow() const {
    return getIsActivityOpen() && levelledUp_ && count_ > 0 && !atMaximum_;
}

std::vector<int> InspireComboModel::getCurrentComboPowers() const {
    if (!getIsActivityOpen() || BoardPlayModel::instance()->getActivityIndex() != 0) return {};
    // Reads stored_, not count_, since interruptCombo has set count_ to 0 by the time the level is
    // played.
    return getComboReward(std::min(stored_, HighestCombo));
}

std::vector<int> InspireComboModel::getComboReward(int level) const {
    // Levels start at 1 and the table at 0. Level 0 and level 4 both give an empty list.
    return level >= 1 && level <= HighestCombo ? Rewards[level - 1] : std::vector<int>();
}

std::string InspireComboModel::getPowerImage(int kind) const {
    const auto *row = std::ranges::find(PowerPictures, kind, &PowerPicture::kind);
    if (row == std::end(PowerPictures)) return "";
    // Kind 13 takes its picture from item 10115, while kind 18 has item code 0 and uses its own
    // file. A kind that is not in the table gives an empty name.
    return row->itemCode != 0 ? BaseItem::getResouceName(row->itemCode) : row->name;
}

std::string InspireComboModel::getCrownIconRes(int level) const {
    return level < 1 ? "" : "window/crown/crown" + num2str(std::min(level, MostCrowns)) + ".png";
}

std::string InspireComboModel::getRemainTime(float &interval) const {
    const std::int64_t left = end_ - Clock::wallSeconds();
    return left < 1 ? gameText("inspire_combo_activity_over") : timeLeftText(left, ActivityTimeKeys, interval);
}

bool InspireComboModel::canPopTutorialWindow() {
    // The activity is tested first, so a query while it is closed does not use up the one showing.
    // The flag is saved before the caller opens anything.
    if (!getIsActivityOpen() || !tutorialPending_) return false;
    tutorialPending_ = false;
    saveComboData(false);
    return true;
}

bool InspireComboModel::canPopTutorialHelpWindow() {
    if (!helpTutorialPending_) return false;
    helpTutorialPending_ = false;
    saveComboData(false);
    return true;
}

// The dates and the help window's flag stay, so a running activity goes on with a count of 0.
void InspireComboModel::clearComboData() {
    count_ = 0;
    tutorialPending_ = false;
    saveComboData(true);
    saveComboData(false);
}
