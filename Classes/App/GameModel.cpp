/*
 * Runs the enrolled login steps, loads the shared textures and keeps a few player settings in
 * UserDefaults. It reaches the later models only through the enrolment table, so their rows must
 * be filled before a login; empty ones are passed over.
 */
#include "App/GameModel.h"

#include "App/Enrolment.h"
#include "App/SingletonTemplate.h"
#include "platform/base/UserDefaults.h"
#include "platform/render/Texture.h"

namespace {

constexpr const char *SharedSheets[] = {
    "Item/Base/BaseItems.plist",   "Effect/BonusCreateEffect.plist", "Effect/Rainbow.plist",
    "Effect/LineBombEffect.plist", "Effect/CrossBombEffect.plist",   "GameUI/en_slogan.plist",
};
constexpr const char *DropAnimations[] = {"RedDrop", "OrangeDrop", "YellowDrop", "GreenDrop", "BlueDrop", "PurpleDrop"};

} // namespace

GameModel *GameModel::instance() { return SingletonTemplate<GameModel>::getInstance(); }

// The setter writes the value back, so the default true is stored at the first launch.
GameModel::GameModel() { setNotificationOn(UserDefaults::getBool("NOTIFICATION_KEY", true)); }

void GameModel::setNotificationOn(bool on) {
    notificationOn_ = on;
    UserDefaults::setBool("NOTIFICATION_KEY", on);
    UserDefaults::flush();
}

void GameModel::onLoginSuccess() {
    // The array is indexed by LoginStep, so the order of the enum is the order of the calls:
    // OnlineReward first, Missions last.
    for (const auto &step : enrolment().login)
        if (step) step();
}

void GameModel::onLoginFail() {
    if (enrolment().energy) enrolment().energy()->setEnergyWhenComingBack();
}

void GameModel::loadImportantTextures() {
    for (const char *sheet : SharedSheets) FrameCache::loadSheet(sheet);
    if (!enrolment().addGridAnimation) return;
    for (const std::string name : DropAnimations) enrolment().addGridAnimation(name, "Effect/" + name + ".plist");
}

bool GameModel::isUsingBingo() const { return UserDefaults::getBool("USING_BINGO_KEY"); }

// Gives -1 as long as no login time has been stored.
long long GameModel::getLastLoginTime() const { return UserDefaults::getInt("last_login_time", -1); }

void GameModel::setLastLoginTime(long long seconds) {
    UserDefaults::setInt("last_login_time", static_cast<int>(seconds));
    UserDefaults::flush();
}
