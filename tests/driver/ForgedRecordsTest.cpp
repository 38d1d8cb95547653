/*
 * Fills a folder with saved records that hold extreme numbers, starts the game on it and checks
 * that gold, boosters and level stay within bounds. forge() writes the files, then a RandomPlayer
 * launches on the same folder, takes a reward and is given a win, so that the game adds to the
 * forged values. This is done for both ends of the 32-bit and the 64-bit range, with a new folder
 * and a new player for each number.
 */
#include "driver/RandomPlayer.h"

#include "App/EncryptedDict.h"
#include "platform/base/Files.h"
#include "platform/base/SavedFiles.h"
#include "platform/base/UserDefaults.h"

#include <gtest/gtest.h>

#include <unistd.h>

// Saved numbers that no game has written: near the limits of what they are read into, sums would overflow.

namespace {

constexpr const char *Defaults[] = {"giftbox_activity_level",
                                    "giftbox_activity_end_time",
                                    "mission_open_start_time",
                                    "mission_open_end_time",
                                    "mission_id",
                                    "mission_clock_back",
                                    "key_user_default_inspire_combo",
                                    "inspire_combo_start_time",
                                    "inspire_combo_end_time",
                                    "inspire_combo_clock_back",
                                    "WheelLotteryTime",
                                    "WheelLotteryDay",
                                    "Level_Chest_Achieve",
                                    "Level_Chest_Reward_Index",
                                    "AppRaterLastPopupTimeKey",
                                    "RetryNumKey",
                                    "BackgroundIndexKey",
                                    "last_login_time"};
// Keys written from each starting key: 0 gives 0 to 19.
constexpr int Ids = 20;

void forge(const std::string &folder, const std::string &number) {
    // The folder changes before the reload; otherwise defaults of the round before would stay in
    // memory and be written here.
    Files::setWritableDir(folder);
    UserDefaults::reload();
    const OneSave whole;
    for (const char *key : Defaults) UserDefaults::setText(key, number);
    // With the lowest int this reads "1-1-0--2147483648", the sign right after the separator. The
    // same good is owed twice below, so adding up the amounts would leave the range of an int.
    const std::string goods = "1-1-0-" + number;
    UserDefaults::setText("owed_goods", goods + " " + goods + " 5-2-0-" + number);
    const auto write = [&](const char *file, std::initializer_list<int> firstKeys, int keys) {
        const RefPtr<EncryptedDict> record = EncryptedDict::create(file);
        for (const int first : firstKeys)
            for (int key = first; key < first + keys; ++key) record->set(key, number);
        // Set after the loops, so it stands even if its key lies in one of their ranges. Here too
        // the same entry comes twice.
        record->set(UserModel::KeyLimitedProperty, "4-11-2147483647-" + number + " 4-11-2147483647-" + number);
        // The values are set on the record first and saved together here.
        record->serialize();
    };
    write("user1.dat",
          {0, UserModel::KeyPowerBase, UserModel::KeyPotionBase, UserModel::KeyMapPowerBase,
           UserModel::KeyLevelStarBase, UserModel::KeyLevelScoreBase},
          Ids);
    // Keys 0 to 29 in these files.
    for (const char *file : {"en.dat", "onlinedata.dat", "checkin.dat"}) write(file, {0}, Ids + 10);
    // The number stands without quotes, so it's read as a JSON number and not as text.
    SavedFiles::write("mission_cache.dat", R"({"sweetmission":{"id":)" + number + R"(,"achievement":)" + number +
                                               R"(,"target":[{"type":12,"aim":1,"num":5}],"rewards":[]}})");
}

} // namespace

TEST(ForgedRecords, AreBounded) {
    if (!std::filesystem::exists(RESOURCES_DIR "/Item")) GTEST_SKIP() << "no pictures are built";
    // The process id keeps test runs at the same time out of each other's folder.
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("plumegrove-forged-" + std::to_string(getpid()));
    // The last two don't fit an int at all, so reading them is tested as well as adding to them.
    for (const char *number : {"2147483647", "-2147483648", "9223372036854775807", "-9223372036854775808"}) {
        SCOPED_TRACE(number);
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder);
        // Before the launch, as the game is to find these records when it starts.
        forge(folder, number);
        RandomPlayer player(1, true, false);
        player.launch(folder);
        player.run("start");
        player.run("run 3");
        EXPECT_TRUE(isOnMap());
        const UserModel *user = UserModel::instance();
        // Taken after the start and before the reward. Gold already at its upper bound can't grow,
        // so the check below accepts an equal amount.
        const int gold = user->getHardCurrency();
        player.run("reward 1:1:50 4:11:2 11:4:2 5:2:2 5:1:5");
        player.run("run 5");
        EXPECT_GE(gold, 0);
        EXPECT_GE(user->getHardCurrency(), gold);
        EXPECT_GE(user->getPowerNumIncludeLimited(1), 2);
        player.run("level Level/level001.json");
        player.run("run 3");
        // The win is booked directly, without playing the level, on top of the forged stars and
        // scores.
        WinConditionManager::instance()->updateUserDataOnWin();
        player.run("run 3");
        EXPECT_GE(user->getCurrentLevel(), 1);
        // The player ends before its folder is deleted, by the next round or after the loop.
        player.end();
    }
    std::filesystem::remove_all(folder);
}
