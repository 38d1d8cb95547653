#include "App/AppRaterModel.h"

#include "App/BuildSettings.h"
#include "App/DailyCounter.h"
#include "App/SingletonTemplate.h"
#include "App/UserModel.h"
#include "App/Utils.h"
#include "platform/base/Clock.h"
#include "platform/base/Log.h"
#include "platform/base/SavedFiles.h"
#include "platform/base/UserDefaults.h"

namespace {

int now() { return static_cast<int>(Clock::wallSeconds()); }

const DailyCounter Popups{"AppRaterPopupDay", "AppRaterPopupNum"};

bool hasAppleLink() { return isBuildFor(OldAppleStore, AppleStore, VideoStore); }

template <class... Args> bool refuse(std::string_view reason, const Args &...args) {
    logLine("[AppRaterModel]: " + formatText(reason, args...));
    return false;
}

} // namespace

AppRaterModel *AppRaterModel::instance() { return SingletonTemplate<AppRaterModel>::getInstance(); }

void AppRaterModel::parse() {
    showAfterWin_ = true;
    popWindowProbability_ = 50;
    dayMaxPopupNum_ = 1;
}

bool AppRaterModel::platformAllows() const {
    return isBuildFor(AndroidStore) || hasAppleLink() || refuse("No App rater for channel %d", __getCurrentPlatform());
}

bool AppRaterModel::visitAllows(bool firstMapVisit, bool afterWin, bool afterLose) const {
    const int level = UserModel::instance()->getCurWorldCurLevel();
    if (level < minLevel_) return refuse("No App rater because current level = %d, min level = %d", level, minLevel_);
    const std::int64_t gap = now() - std::int64_t(UserDefaults::getInt("AppRaterLastPopupTimeKey"));
    if (gap >= 0 && gap <= minPopupDuration_) // a prompt yet to come is one of a wrong clock
        return refuse("No App rater because actual gap = %d, min gap = %d", gap, minPopupDuration_);
    if (firstMapVisit)
        return showFirstMapLayer_ ||
               refuse("No App rater because rate window is not show if it's first time to map layer");
    if (afterWin && !showAfterWin_)
        return refuse("No App rater because rate window is not show if user just win a game");
    if (afterLose && !showAfterLose_)
        return refuse("No App rater because rate window is not show if user just lose a game");
    if (!afterWin && !afterLose && !showAfterAbort_)
        return refuse("No App rater because rate window is not show if user just abort a game");
    return true;
}

bool AppRaterModel::isPopupAppRater(bool firstMapVisit, bool afterWin, bool afterLose) {
    if (!platformAllows() || !visitAllows(firstMapVisit, afterWin, afterLose)) return false;
    if (getTodayPopupNum() >= dayMaxPopupNum_) return refuse("App rater Popup Num More than Day Max Popup Num");
    return Dice::next01() * 100 <= popWindowProbability_;
}

bool AppRaterModel::isShow(bool firstMapVisit, bool afterWin, bool afterLose) {
    if (!platformAllows()) return false;
    if (UserDefaults::getInt("AppRaterNeverPopupKey") != 0)
        return refuse("No App rater because user has pressed 'Never Show' button.");
    if (!visitAllows(firstMapVisit, afterWin, afterLose)) return false;
    if (UserDefaults::getInt("AppRaterAlreadyRateKey") != 0) {
        if (!showOnceInOneVersion_) return refuse("No App rater because user has rated this game");
        if (UserDefaults::getText("AppRaterPopupVersion") == __getCurrentVersion())
            return refuse("No App rater because user has rated this version");
    }
    scene_ = firstMapVisit ? 1001 : afterWin ? 1002 : afterLose ? 1003 : 1004;
    logText("[AppRaterModel]: Popup app rater window. scene = %d", scene_);
    return true;
}

void AppRaterModel::onPopup() {
    const OneSave whole;
    addTodayPopupNum();
    UserDefaults::setInt("AppRaterLastPopupTimeKey", now());
    UserDefaults::flush();
}

void AppRaterModel::onGoToRate() {
    const OneSave whole; // paid once, and surely
    UserModel *user = UserModel::instance();
    if (rewardNum_ > 0) user->setHardCurrency(user->getHardCurrency() + rewardNum_, true);
    UserDefaults::setInt("AppRaterAlreadyRateKey", 1);
    UserDefaults::setText("AppRaterPopupVersion", __getCurrentVersion());
    UserDefaults::flush();
}

int AppRaterModel::getTodayPopupNum() const { return Popups.get(); }
void AppRaterModel::addTodayPopupNum() { Popups.add(); }

std::string AppRaterModel::getUrl() const {
    if (isBuildFor(AndroidStore)) return "market://details?id=" + BuildSettings::get("package_id");
    if (!hasAppleLink()) return "";
    return "itms-apps://" + BuildSettings::get("review_host") + "/app/id" + BuildSettings::get("review_id") +
           "?action=write-review";
}
