// What a won level leaves in the player's record.

#include "Level/WinConditionManager.h"

#include "App/GameModel.h"
#include "App/MobileDevice.h"
#include "App/UserModel.h"
#include "Level/BoardPlayModel.h"
#include "Level/LevelListener.h"
#include "platform/base/SavedFiles.h"

#include <algorithm>

namespace {

// Both ends belong to the range. A win in these activities clears the rewards and leaves no stars
// or score in the record.
constexpr int FirstActivity = 2, LastActivity = 7;
constexpr int LowestStoredScore = 100, HighestStoredScore = 1'000'000;
constexpr int WinEnergy = 5;
constexpr int FirstWinGold = 10, GoldPerBoost = 3;
constexpr int ReportedLevels[] = {1, 2, 3, 5, 10, 15, 20, 30, 50, 80, 100, 150, 200, 250};

template <std::size_t Count> bool contains(const int (&list)[Count], int value) {
    return std::ranges::find(list, value) != std::end(list);
}

} // namespace

void WinConditionManager::updateUserDataOnWin() {
    // Set before the early return below, so that addScore() ignores later points after any win.
    state_.isRecorded = true;
    const BoardPlayModel *level = BoardPlayModel::instance();
    WorldRewards &rewards = WorldRewards::current();
    if (level->getActivityIndex() >= FirstActivity && level->getActivityIndex() <= LastActivity) {
        rewards = {};
        return;
    }
    // Needs its name: a temporary would end on this line and leave the writes below outside the
    // one save.
    const OneSave whole;      // a first win is paid once: with the level that it opens
    rewards.hardCurrency = 0; // one that the map never showed is paid already
    recordStars(level->getCurLevel());
    UserModel *user = UserModel::instance();
    const bool ordinary = level->getActivityIndex() == 0;
    // Replaying an earlier level fails the last test, so the gold of a first win isn't paid again.
    if (ordinary && !user->isBranchLevel(level->getCurLevel()) && level->getCurLevel() >= user->getCurWorldCurLevel())
        openNextLevel(level->getCurLevel());
    // Asked after openNextLevel(), which may have changed the user's current level.
    if (std::ranges::find(state_.unlockLevels, user->getCurrentLevel()) != state_.unlockLevels.end())
        GameModel::instance()->loginService(); // a feature opens
    if (ordinary) {
        // Carried over the reset, which wipes the gold along with the rest. The reset can't come
        // earlier, as openNextLevel() still reads hardCurrencyByBoostItem.
        const int gold = rewards.hardCurrency;
        rewards = {};
        rewards.level = level->getCurLevel();
        rewards.hardCurrency = gold;
        LevelListener::tellAll([](LevelListener &listener) { listener.onEnergyWon(WinEnergy); });
        LevelListener::tellAll([](LevelListener &listener) { listener.onWinRecorded(); });
    }
    if (rewards.hardCurrency != 0) user->setHardCurrency(user->getHardCurrency() + rewards.hardCurrency, true);
}

// The better of now and before is kept.
void WinConditionManager::recordStars(int level) {
    UserModel *user = UserModel::instance();
    // Even a lower score is stored as 100.
    const int score = std::clamp(getCurrentScore(), LowestStoredScore, HighestStoredScore);
    const int stars = getEarnedStars();
    const int oldScore = user->getLevelScore(level), oldStars = user->getLevelStar(level);
    // Told before the record changes, so a listener can still read the old stars.
    LevelListener::tellAll([=](LevelListener &listener) { listener.onStarsJudged(stars > oldStars); });
    // Stars and score are compared apart: 3 stars with 500 before and 2 stars with 800 now leave 3
    // and 800.
    if (stars > oldStars || score > oldScore)
        user->setLevelInfo(level, std::max(stars, oldStars), std::max(score, oldScore), true);
}

void WinConditionManager::openNextLevel(int level) {
    state_.isFirstWin = true;
    if (contains(ReportedLevels, level)) FacebookSDKManager::logAchievedLevel(level);
    WorldRewards &rewards = WorldRewards::current();
    // Two boosts make 10 + 3 * 2 = 16.
    rewards.hardCurrency = FirstWinGold + GoldPerBoost * rewards.hardCurrencyByBoostItem;
    UserModel::instance()->changeCurrentLevelID(level + 1);
    // Passes the level just won, while the user already stands at the one after it.
    LevelListener::tellAll([=](LevelListener &listener) { listener.onNextLevelOpened(level); });
}
