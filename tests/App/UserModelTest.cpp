/*
 * Tests the player's data from the first start on: what a new record holds, how it survives
 * restarts, damage and failed writes, and what the setters limit and announce. user() creates or
 * loads the player on first use, and forgetModels() stands for a restart, so the next user() reads
 * user1.dat again. Later cases add the power, property and text models, which supply prices, names
 * and icons. Hooks in enrolment() stand in for the parts of the game that these models ask.
 */
#include "App/UserModel.h"
#include "App/DataManager.h"
#include "App/EncryptionHandler.h"
#include "App/GameTextModel.h"
#include "App/PowerModel.h"
#include "App/PropertyModel.h"
#include "App/Utils.h"
#include "GameFixture.h"

#include <map>

namespace {

using namespace std::string_literals;
using Events = std::vector<std::string>;

class Player : public GameTest {
protected:
    UserModel *user() { return UserModel::instance(); }
};

TEST_F(Player, ANewOneHasTheExactRecord) {
    // Three characters of the name vary, so the expected record takes the name from the model.
    // This first call also creates and saves the player, with no explicit save.
    const std::string name = user()->getName();
    ASSERT_EQ(name.size(), 10u);
    EXPECT_EQ(name.substr(0, 7), "player0");
    EXPECT_TRUE(user()->getIsNewUser());

    // The map sorts by key, which is the order of the records in the file.
    const std::map<int, std::string> expected = {
        {1, "0"},     {2, name},    {4, "200"},   {6, "25"},    {12, "1"},    {14, "1"},    {10001, "3"},
        {10003, "3"}, {10004, "3"}, {10014, "3"}, {80009, "3"}, {80013, "3"}, {80014, "3"},
    };
    std::string bytes = "\1\0\0\0"s;
    for (const auto &[key, text] : expected) {
        const std::string value = EncryptionHandler::encrypt(text);
        for (int number : {key, static_cast<int>(value.size())})
            for (int i = 0; i < 4; ++i) bytes += static_cast<char>(number >> (8 * i));
        bytes += value;
    }
    EXPECT_EQ(readSaved("user1.dat"), bytes);
}

TEST_F(Player, NewNamesDiffer) {
    std::map<std::string, int> names;
    for (int i = 0; i < 20; ++i) {
        user()->createNewUser();
        ++names[user()->getName()];
    }
    // Names are drawn at random and may repeat, so the test asks for more than ten different ones
    // among twenty.
    EXPECT_GT(names.size(), 10u);
}

TEST_F(Player, IsThereAgainAfterARestart) {
    user()->setHardCurrency(777, true);
    // The second argument decides whether the change is written at once. Without it the value
    // lives only in memory and is 0 after the restart.
    user()->setSoftCurrency(5, false); // never saved
    const std::string name = user()->getName();
    forgetModels();
    EXPECT_EQ(user()->getHardCurrency(), 777);
    EXPECT_EQ(user()->getSoftCurrency(), 0);
    EXPECT_EQ(user()->getName(), name);
}

TEST_F(Player, AnUnreadableRecordIsSetAside) {
    // The record promises 16 bytes and has four. The player starts afresh, and the old bytes are
    // kept under .bad.
    writeSaved("user1.dat", "\1\0\0\0\1\0\0\0\x10\0\0\0only"s);
    EXPECT_EQ(user()->getHardCurrency(), 200);
    EXPECT_EQ(readSaved("user1.dat.bad"), "\1\0\0\0\1\0\0\0\x10\0\0\0only"s);

    forgetModels();
    std::filesystem::remove_all(folder / "saved");
    // A folder with something in it takes the file's place. It has to be moved aside as a whole
    // before a new record can be written.
    std::filesystem::create_directories(folder / "saved/user1.dat/x"); // can't be opened as a file
    EXPECT_EQ(user()->getHardCurrency(), 200);
    EXPECT_TRUE(std::filesystem::exists(folder / "saved/user1.dat.bad/x"));
    EXPECT_GT(readSaved("user1.dat").size(), 100u);
}

// Zeros, and files that end where a record does.
TEST_F(Player, ARecordThatLacksWhatEveryPlayerHasIsDamaged) {
    user()->setHardCurrency(777, true);
    user()->setPowerNum(1, 9);
    user()->setCurrentLevel(5, 0);
    const std::string whole = readSaved("user1.dat");
    // A record is 4 bytes of key, 4 of length and 8 of value. The name's ten characters fill 16
    // bytes, so its record has 24. levelsEnd is 4 + 64 + 24 = 92, just behind the record of key
    // 12, which holds the current level.
    const std::size_t recordSize = 16, nameSize = 24, levelsEnd = 4 + 4 * recordSize + nameSize;
    // A file with only zeros or only its first record gives a new player. If gold and level are
    // still there, they are kept and just the missing amounts return to their starting 3: in the
    // third row the spoons, in the last the map power 14.
    const struct {
        std::string bytes;
        int gold, level, spoons;
        bool isNew;
    } rows[] = {
        {std::string(400, '\0'), 200, 1, 3, true},
        {whole.substr(0, 4 + recordSize), 200, 1, 3, true},
        {whole.substr(0, levelsEnd), 777, 5, 3, false},
        {whole.substr(0, whole.size() - recordSize), 777, 5, 9, false},
    };
    for (const auto &row : rows) {
        // The flag is cleared before each row, so a true can only come from loading the damaged
        // file.
        user()->setIsNewUser(false);
        writeSaved("user1.dat", row.bytes);
        // The second start reads the repaired record and must leave the copy in .bad as it was.
        for (int start = 0; start < 2; ++start) {
            forgetModels();
            EXPECT_EQ(user()->getHardCurrency(), row.gold) << row.bytes.size();
            EXPECT_EQ(user()->getCurrentLevel(), row.level) << row.bytes.size();
            EXPECT_EQ(user()->getPowerNum(1), row.spoons) << row.bytes.size();
            EXPECT_EQ(user()->getMapPowerNum(14), 3) << row.bytes.size();
            EXPECT_EQ(user()->getIsNewUser(), row.isNew) << row.bytes.size();
            EXPECT_EQ(readSaved("user1.dat.bad"), row.bytes) << "only once";
        }
    }
}

TEST_F(Player, ANewOneStaysNewWhicheverWriteFailsAtTheFirstStart) {
    // Each pass refuses one change to the files and counts how many were tried, and that count
    // sets the end of the loop. If a start tries three, the passes refuse the first, the second
    // and the third in turn. The initial 1 only lets the first pass run.
    int writes = 1;
    for (int failing = 0; failing < writes; ++failing) {
        std::filesystem::remove_all(folder / "saved");
        std::filesystem::create_directories(folder / "saved");
        forgetModels();
        writes = 0;
        Files::mayChange = [&](const std::string &) { return writes++ != failing; };
        user();
        // The hook refers to local variables and must be gone before the next start, which has to
        // write without hindrance.
        Files::mayChange = nullptr;
        forgetModels();
        EXPECT_TRUE(user()->getIsNewUser()) << failing;
        EXPECT_EQ(user()->getHardCurrency(), 200) << failing;
    }
}

TEST_F(Player, SettersTellOfTheirKey) {
    // The player is created before anyone listens, so its creation adds no events.
    user();
    for (const char *name :
         {"EventUserPropertyChanged", "EventUserPowerChanged", "EventUserPotionChanged", "EventUserMapPowerChanged"})
        listen(name);
    // A negative count, level 6000, level 0 and a second argument of 1 are each ignored without an
    // event.
    user()->setPowerNum(5, -1);
    user()->setLevelInfo(6000, 3, 5000, true);
    user()->setCurrentLevel(0, 0);
    user()->setCurrentLevel(30, 1);
    EXPECT_EQ(takeEvents(), Events());
    user()->setPotionNum(2, 4);
    user()->setMapPowerNum(9, 1);
    user()->setLevelInfo(12, 2, 5000, false);
    user()->setCurrentLevel(30, 0);
    // The event for the kind comes first, then the one with the key: 40000 + 2 for the potion,
    // 80000 + 9 for the map power, 30000 + 12 for the level. The final 12 is the key of the
    // current level, not level 12.
    EXPECT_EQ(takeEvents(), (Events{"EventUserPotionChanged", "EventUserPropertyChanged 40002",
                                    "EventUserMapPowerChanged", "EventUserPropertyChanged 80009",
                                    "EventUserPropertyChanged 30012", "EventUserPropertyChanged 12"}));
    EXPECT_EQ(user()->getCurrentLevel(), 30);
}

TEST_F(Player, StarsAndScoresAreCapped) {
    user()->setLevelInfo(7, 5, 2500000, false);
    EXPECT_EQ(user()->getLevelStar(7), 3);
    EXPECT_EQ(user()->getLevelScore(7), 1000000);
    // A worse result replaces a better one; the setter caps values but does not keep the best.
    user()->setLevelInfo(7, 2, 4200, false);
    EXPECT_EQ(user()->getLevelStar(7), 2);
    EXPECT_EQ(user()->getLevelScore(7), 4200);
}

TEST_F(Player, PaysForBoosters) {
    PowerModel::instance()->init();
    user()->setHardCurrency(1000, false);
    int total = 0;
    // The list is paid as a whole, 1000 - 700 = 300. A refused list leaves the balance untouched,
    // even if only one of its ids is the cause.
    EXPECT_TRUE(user()->useCurrencyForMapPower({9, 13}, total));
    EXPECT_EQ(total, 700);
    EXPECT_EQ(user()->getHardCurrency(), 300);
    for (const std::vector<int> &ids : {std::vector{9}, {10, 99}}) {
        total = 0;
        EXPECT_FALSE(user()->useCurrencyForMapPower(ids, total));
        EXPECT_EQ(user()->getHardCurrency(), 300);
    }
}

TEST_F(Player, RetriesAreCountedForEachWorld) {
    int world = 0;
    enrolment().currentWorldType = [&] { return world; };
    // The count belongs to the world that is current at the call: world 1 starts at 0 and does not
    // disturb the 4 of world 0.
    user()->setRetryNum(4);
    world = 1;
    EXPECT_EQ(user()->getRetryNum(), 0);
    user()->setRetryNum(2);
    world = 0;
    EXPECT_EQ(user()->getRetryNum(), 4);
}

TEST_F(Player, Presentation) {
    writeAsset("Icon/avatar_icon_3.png", "");
    // Levels count from 1, so level 1 is the first entry. Level 2 is no object here, and levels 0
    // and 4 lie outside the list; all three give role 0.
    writeAsset("data/world_5.1.0.json", R"({"levels":[{"type":4},7,{"type":2}]})");
    writeAsset("texts.json", R"({"game_text":{"game_level_title":"Level %s","game_level_title_short":"L%s"}})");
    GameTextModel::instance()->parse(DataManager::instance()->file2Dict("texts.json"));
    user()->setIcon(3, false);
    EXPECT_EQ(user()->getIconPicPath(), "Icon/avatar_icon_3.png");
    // There is no picture for icon 4, so the path falls back to icon 1.
    user()->setIcon(4, false);
    EXPECT_EQ(user()->getIconPicPath(), "Icon/avatar_icon_1.png");
    const int roles[][2] = {{0, 0}, {1, 4}, {2, 0}, {3, 2}, {4, 0}};
    for (auto [level, role] : roles) EXPECT_EQ(user()->getLevelRoleID(level), role) << level;
    EXPECT_EQ(user()->getDisplayLevelString(7, true), "Level 7");
    // The host's answer switches to the short title at once, without reloading the texts.
    host->answer("isIphoneX", "1");
    EXPECT_EQ(user()->getDisplayLevelString(7, true), "L7");
}

TEST_F(Player, GoodsHaveNamesAndIcons) {
    PowerModel::instance()->init();
    // The hook gets the booster's number rather than the goods id: 13 arrives as 3.
    enrolment().boosterNameKey = [](int id) { return "booster" + num2str(id); };
    const PropertyModel &goods = *PropertyModel::instance();
    struct Case {
        int type, id;
        const char *icon, *name;
    };
    // Icon and name are looked up separately, so one may be empty without the other: type 2 has no
    // name, and type 5 with id 3 has no icon.
    const Case cases[] = {
        {1, 0, "UI/general_gold_icon.png", "hard_currency_name"},
        {2, 0, "Icon/softcurrency_bean_icon.png", ""},
        {3, 2, "Powers/prop_infinite_energy.png", "lives_name"},
        {4, 13, "Icon/power_bomb.png", "booster3"},
        {4, 18, "", ""},
        {5, 1, "Powers/prop_energy.png", "lives_name"},
        {5, 3, "", "lives_name"},
        {11, 4, "Icon/map_power_line_and_bomb.png", "line_and_bomb_name"},
        {12, 7, "", ""},
        {9, 1, "", ""},
    };
    for (const auto &[type, id, icon, name] : cases) {
        EXPECT_EQ(goods.getResName({type, id, 1, 0}), icon) << type << " " << id;
        EXPECT_EQ(goods.getPropertyNameKey({type, id, 1, 0}), name) << type << " " << id;
    }
}

} // namespace
