/*
 * Runs the models for settings, language, texts, build settings, switches, sound and the rating
 * prompt against small files that each test writes. GameTest supplies the file helpers and
 * forgetModels(), after which instance() has to start again from what was saved. Time moves only
 * through Clock, which lets the sound limits and the daily prompt be tested at their exact edges.
 * Sounds counts plays by their ids, and Rating repeats a random question until its answer is
 * clear.
 */
#include "App/AppRaterModel.h"
#include "App/BuildSettings.h"
#include "App/GameModel.h"
#include "App/GameTextModel.h"
#include "App/LocalizationModel.h"
#include "App/SettingModel.h"
#include "App/SoundModel.h"
#include "App/UserModel.h"
#include "GameFixture.h"
#include "platform/audio/Audio.h"

#include <cstdlib>

namespace {

class Services : public GameTest {};

TEST_F(Services, SettingsFile) {
    SettingModel *settings = SettingModel::instance();
    EXPECT_FALSE(settings->init());
    writeAsset("data/setting.json", R"({"closeNewStorm":true,"closeOverStormDispose":true})");
    EXPECT_TRUE(settings->init());
    EXPECT_TRUE(settings->getCloseNewStorm());
    EXPECT_TRUE(settings->getCloseStormOverDispose());
    // The asset file still says true for closeNewStorm, yet the getter turns false, so the two
    // files are not merged key by key. The number 1 counts as true.
    writeSaved("setting.json", R"({"closeIExplodeable":1})"); // wins as a whole
    EXPECT_TRUE(settings->init());
    EXPECT_FALSE(settings->getCloseNewStorm());
    EXPECT_TRUE(settings->getCloseIExplodeable());
}

TEST_F(Services, Languages) {
    // An unknown code such as XX stays the language but takes the English texts.
    const char *cases[][3] = {{"ZH_TW", "game_text_tw2.json", "fonts/Vo-Loyola.otf"},
                              {"ZH_CN", "game_text2.json", "fonts/heiti_s_t.ttc"},
                              {"FR", "game_text_fr.json", "fonts/Vo-Loyola.otf"},
                              {"XX", "game_text_en.json", "fonts/Vo-Loyola.otf"}};
    for (auto [language, file, font] : cases) {
        UserDefaults::setText("LanguageKey", language);
        LocalizationModel::instance()->init();
        EXPECT_EQ(GameTextModel::instance()->getGameTextFileName(), file);
        EXPECT_EQ(LocalizationModel::instance()->getFontName(), font);
    }
    // changeLang, unlike init, refuses a code it does not know and leaves XX in place. An accepted
    // one is stored under LanguageKey at once.
    LocalizationModel::instance()->changeLang("KLINGON");
    EXPECT_EQ(LocalizationModel::instance()->getLanguage(), "XX");
    LocalizationModel::instance()->changeLang("DE");
    EXPECT_EQ(UserDefaults::getText("LanguageKey"), "DE");
}

TEST_F(Services, Texts) {
    GameTextModel *texts = GameTextModel::instance();
    EXPECT_FALSE(texts->init());
    // A key without a text comes back as itself, also before any file was loaded.
    EXPECT_EQ(texts->getText("hello"), "hello");
    writeAsset("text/Data/game_text_en.json",
               R"({"game_text":{"hello":"Hi","none":"","left":"%s left","two":"%d of %d","wild":"%s %s %n %"}})");
    writeAsset("data/CensorWords.txt", "bad\nworse\n");
    EXPECT_TRUE(texts->init());
    EXPECT_EQ(texts->getText("hello"), "Hi");
    // An empty text counts as missing for getText, which returns the key, while
    // getTextWithParameter returns the empty text.
    EXPECT_EQ(texts->getText("none"), "none");
    EXPECT_EQ(texts->getTextWithParameter("none", 1), "");
    EXPECT_EQ(texts->getTextWithParameter("left", "12"), "12 left");
    EXPECT_EQ(texts->getTextWithParameter("left", 12), "12 left");
    EXPECT_EQ(texts->getTextWithParameter("two", 1, 2), "1 of 2");
    // The first %s takes "a", the second has nothing left and becomes empty, and %n and the lone %
    // stay as they are.
    EXPECT_EQ(texts->getTextWithParameter("wild", "a"), "a  %n %"); // a text asks for more than it is given
    EXPECT_EQ(texts->getTextWithParameter("missing", 1), "missing");
    EXPECT_EQ(texts->getTextWithSingleInt("left", 3), "3 left");
    // The empty word counts as sensitive. Otherwise the whole word must match: "ba" passes
    // although "bad" is listed.
    for (const char *word : {"bad", "worse", ""}) EXPECT_TRUE(texts->isSensitiveWord(word));
    EXPECT_FALSE(texts->isSensitiveWord("ba"));
}

TEST_F(Services, OperatorSettings) {
    EXPECT_EQ(BuildSettings::get("record_key").size(), 8u);
    EXPECT_EQ(BuildSettings::get("store_key").size(), 392u);
    EXPECT_EQ(AppRaterModel::instance()->getUrl(), "market://details?id=" + BuildSettings::get("package_id"));
    writeAsset("data/build.json", R"({"package_id":"from.file","review_id":"7"})");
    // The environment wins over the file. Its name is the setting's name in capitals behind
    // PLUMEGROVE_, and review_id, which has no variable here, still comes from the file.
    setenv("PLUMEGROVE_PACKAGE_ID", "from.environment", 1);
    BuildSettings::reload();
    EXPECT_EQ(BuildSettings::get("package_id"), "from.environment");
    EXPECT_EQ(BuildSettings::get("review_id"), "7");
    // The settings outlive a test, so the variable and the file have to go before the reload.
    // Otherwise later tests would read these values.
    unsetenv("PLUMEGROVE_PACKAGE_ID");
    std::filesystem::remove_all(folder / "assets");
    BuildSettings::reload();
}

TEST_F(Services, GameSwitches) {
    EXPECT_TRUE(GameModel::instance()->getNotificationOn());
    GameModel::instance()->setNotificationOn(false);
    EXPECT_EQ(GameModel::instance()->getLastLoginTime(), -1);
    // The time is kept in 32 bits: 4294967301 comes back as 5 once the model is loaded anew.
    GameModel::instance()->setLastLoginTime((1LL << 32) + 5);
    forgetModels();
    EXPECT_FALSE(GameModel::instance()->getNotificationOn());
    EXPECT_EQ(GameModel::instance()->getLastLoginTime(), 5);
}

// A silent sound, so that each play gets the next id.
class Sounds : public GameTest {
protected:
    Sounds() {
        using namespace std::string_literals;
        const std::string wave =
            "RIFF\x2c\0\0\0WAVEfmt \x10\0\0\0\1\0\1\0\x44\xac\0\0\x88\x58\1\0\2\0\x10\0data\x8\0\0\0"s +
            std::string(8, '\0');
        // The files end in .ogg while the tests ask for .mp3, because the model swaps the ending
        // before it looks for a file.
        for (const char *name :
             {"probe", "a", "Match", "Combo1", "Combo6", "LesserJelly", "cake_comb_muc", "cake_comb_muc1", "WinStar3"})
            writeAsset("Music/Effect/"s + name + ".ogg", wave);
        // SDL reads this variable when audio is opened, so it must be set first. The dummy driver
        // needs no sound hardware.
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        EXPECT_TRUE(Audio::open());
        sound->init();
    }
    ~Sounds() override { Audio::close(); }
    // How many sounds began since the last ask.
    int started() {
        // The probe takes an id of its own. With the last probe at 7 and sounds 8 and 9 since, it
        // gets 10, and 10 - 7 - 1 = 2. The first call has no earlier probe to count from, so tests
        // call it once and ignore the result.
        const int id = sound->playEffect("Music/Effect/probe.mp3");
        return id - std::exchange(lastProbe, id) - 1;
    }
    SoundModel *sound = SoundModel::instance();
    const std::string effect = "Music/Effect/a.mp3";
    int lastProbe = 0;
};

TEST_F(Sounds, CountLimit) {
    started();
    // Five plays within 10 ms meet a limit of three in 100 ms, so two are dropped. After another
    // 140 ms the window is over and a play is heard again.
    for (int i = 0; i < 5; ++i) {
        sound->playEffectWithNumLimit(effect, 3, 100);
        Clock::advance(0.002);
    }
    EXPECT_EQ(started(), 3);
    Clock::advance(0.14);
    sound->playEffectWithNumLimit(effect, 3, 100);
    EXPECT_EQ(started(), 1);
}

TEST_F(Sounds, GapLimitSurvivesAChangedClock) {
    started();
    sound->playEffectWithMinDurationLimit(effect, 100);
    EXPECT_EQ(started(), 1);
    // Exactly 100 ms is still too soon, so the gap has to be longer than the limit.
    Clock::advance(0.1);
    sound->playEffectWithMinDurationLimit(effect, 100);
    EXPECT_EQ(started(), 0);
    // The time since the last play is now negative. The sound must play anyway, or it would stay
    // silent for an hour.
    Clock::useManual(StartTime - 3600); // the player sets the clock back
    Clock::advance(0.001);
    sound->playEffectWithMinDurationLimit(effect, 100);
    EXPECT_EQ(started(), 1);
}

TEST_F(Sounds, EffectsByMatchAndSwitch) {
    started();
    // Each row holds combo, color and the number of sounds that should start. Combo 2 gives 0
    // because the fixture writes only Combo1 and Combo6.
    const int cases[][3] = {{9, 2, 1}, {0, 14, 1}, {0, 3, 1}, {1, 3, 1}, {0, 21, 1}, {0, 23, 1}, {2, 3, 0}};
    for (auto [combo, color, plays] : cases) { // the second combo's file is missing here
        sound->playDisposeEffect(combo, color);
        EXPECT_EQ(started(), plays) << combo << " " << color;
    }
    // WinStar3 is the one star file, so one of the three calls may sound.
    for (int star : {0, 3, 4}) sound->playStarEffect(star);
    EXPECT_EQ(started(), 1);
    // A missing or empty name gives 0, whereas -1 means that effects are switched off.
    EXPECT_EQ(sound->playEffect("Music/Effect/none.mp3"), 0);
    EXPECT_EQ(sound->playEffect(""), 0);
    sound->setSoundEffectOn(false);
    EXPECT_EQ(sound->playEffect(effect), -1);
    forgetModels();
    SoundModel::instance()->init();
    EXPECT_FALSE(SoundModel::instance()->getSoundEffectOn());
}

TEST_F(Sounds, MusicWaitsForItsSwitch) {
    started();
    sound->setMusicOn(false);
    // The request is remembered while music is off, and setMusicOn(true) starts it without a
    // second call.
    sound->playBackgroundMusic(effect, true);
    EXPECT_EQ(started(), 0);
    sound->setMusicOn(true);
    EXPECT_EQ(started(), 1);
    // The name is shorter than an ending and must come back unchanged.
    std::string brief = "x";
    sound->replaceOgg(brief);
    EXPECT_EQ(brief, "x");
}

class Rating : public GameTest {
protected:
    Rating() {
        rater->parse();
        UserModel::instance()->setCurrentLevel(20, 0);
    }
    // The chance is even; asking often enough tells "never" from "sometimes".
    bool mayAsk(bool first, bool win, bool lose) {
        // With an even chance, 64 misses in a row happen once in 2^64 runs, so false can be read
        // as "never".
        for (int i = 0; i < 64; ++i)
            if (rater->isPopupAppRater(first, win, lose)) return true;
        return false;
    }
    AppRaterModel *rater = AppRaterModel::instance();
};

TEST_F(Rating, OnlyAfterAWinFromTheFifteenthLevel) {
    EXPECT_TRUE(mayAsk(false, true, false));
    EXPECT_FALSE(mayAsk(true, true, false));
    EXPECT_FALSE(mayAsk(false, false, true));
    EXPECT_FALSE(mayAsk(false, false, false));
    UserModel::instance()->setCurrentLevel(14, 0);
    EXPECT_FALSE(mayAsk(false, true, false));
}

TEST_F(Rating, OnceADay) {
    rater->onPopup();
    // A full day is not enough: the prompt may return one second later. The count for the day
    // blocks it separately, even when the time has passed.
    Clock::advance(86400);
    EXPECT_FALSE(mayAsk(false, true, false));
    Clock::advance(1);
    EXPECT_TRUE(mayAsk(false, true, false));
    EXPECT_EQ(rater->getTodayPopupNum(), 0);
    rater->addTodayPopupNum();
    EXPECT_EQ(rater->getTodayPopupNum(), 1);
    EXPECT_FALSE(mayAsk(false, true, false)) << "the day's one has been shown";
}

TEST_F(Rating, ThePromptWindowNeverAsksAgain) {
    EXPECT_TRUE(rater->isShow(false, true, false));
    rater->onGoToRate();
    // Going to rate stores the version, which stops further prompts. The currency stays at the
    // starting 200, so no reward is paid.
    EXPECT_EQ(UserDefaults::getText("AppRaterPopupVersion"), "2.2.0");
    EXPECT_EQ(UserModel::instance()->getHardCurrency(), 200);
    EXPECT_FALSE(rater->isShow(false, true, false));
}

} // namespace
