/*
 * Checks the ground that the engine stands on: counted references, text formatting, containers,
 * files and saves, clock, dice and transforms. The file tests work in a folder of their own;
 * Files::mayChange makes chosen changes fail, and reload() forgets what is in memory, which
 * together play a sudden death and a restart. Clock, dice and file settings are shared by the
 * whole process, so a test that changes the clock or the hook puts it back.
 */
#include "platform/base/Clock.h"
#include "platform/base/Containers.h"
#include "platform/base/Files.h"
#include "platform/base/Format.h"
#include "platform/base/Geometry.h"
#include "platform/base/SavedFiles.h"
#include "platform/base/UserDefaults.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

namespace fs = std::filesystem;

TEST(Ref, CopiesCountForThemselvesAndPoolsLetGo) {
    const long before = Ref::alive();
    {
        const RefPtr<Text> text = Text::create("a");
        // One reference is the pointer's, the other the pool's until it is drained.
        EXPECT_EQ(text->refCount(), 2);
        AutoreleasePool::drain();
        EXPECT_EQ(text->refCount(), 1);
        // Copying an object must not copy its count: the copy starts at 1, whoever holds the
        // original.
        const Text copy = *text;
        EXPECT_EQ(copy.refCount(), 1);
        EXPECT_EQ(copy.value(), "a");
        EXPECT_EQ(Ref::alive(), before + 2);
    }
    EXPECT_EQ(Ref::alive(), before);
}

TEST(Ref, RefusedInitGivesNull) {
    struct Picky : Ref {
        bool init(bool fine) { return fine; }
    };
    const long before = Ref::alive();
    // A refused object is deleted at once. It never gets into the pool, so the count is right
    // without a drain.
    EXPECT_EQ(createRef<Picky>(false), nullptr);
    EXPECT_EQ(Ref::alive(), before);
    EXPECT_NE(createRef<Picky>(true), nullptr);
    AutoreleasePool::drain();
}

// Inside the destructor the pointer raises the count and then drops it to zero again. That second
// zero must not delete the object once more.
TEST(Ref, HeldByItsOwnDestructorDiesOnce) {
    struct Shy : Ref {
        ~Shy() override {
            const RefPtr<Shy> self = this;
            ++deaths;
        }
        static int &counter() {
            static int count = 0;
            return count;
        }
        // A local class can't have static data members, so the counter lives in a static function.
        // It also has to outlive the object whose death it counts.
        int &deaths = counter();
    };
    (new Shy)->release();
    EXPECT_EQ(Shy::counter(), 1);
}

TEST(Format, FillsKnownPlaceholdersOnly) {
    // Arguments are turned into what the placeholder asks for: "12abc" gives 12 for %d, and 1.5
    // becomes text for %s. Missing ones leave nothing, and unknown forms such as %x or %.2d stay
    // as they are. Too large a number is held at a limit, and text that was filled in is not
    // searched for placeholders again. 1.005f is really a little less than 1.005, hence 1.00.
    const std::pair<std::string, std::string> cases[] = {
        {formatText("player%04d", 7), "player0007"},
        {formatText("%03d", -7), "-07"},
        {formatText("%d of %s", 3, "five"), "3 of five"},
        {formatText("%d %d", 1), "1 "},
        {formatText("%s %s %s"), "  "},
        {formatText("%d|%s|%f", "12abc", 1.5, "2.5"), "12|1.5|2.500000"},
        {formatText("%.2f %.0f", 1.005f, 2.5), "1.00 2"},
        {formatText("100%% sure, 5% off, %x %n %", 1), "100% sure, 5% off, %x %n %"},
        {formatText("%0d %.f %.2d %02s", 1, 2), "%0d %.f %.2d %02s"},
        {formatText("%d", 1e300), "9200000000000000000"},
        {formatText("%s", static_cast<const char *>(nullptr)), ""},
        {formatText("%s", "%s%n"), "%s%n"},
    };
    for (const auto &[made, expected] : cases) EXPECT_EQ(made, expected);
    // Width and precision are capped, so a format can't ask for a text of a billion characters.
    EXPECT_LE(formatText("%0999999999d%.999999999f", 1, 1.0).size(), 200u);
}

TEST(Format, ReadsLeadingNumbers) {
    // Reading stops at the first character that doesn't fit, so "1e3" is 1 as an integer but 1000
    // as a real. Integers that are too large stop at INT64_MAX, and words such as "nan" count as
    // no number.
    const std::tuple<const char *, long long, double> cases[] = {
        {"12abc", 12, 12}, {" -3.75x", -3, -3.75},
        {"+8", 8, 8},      {"+-8", 0, 0},
        {"", 0, 0},        {"abc", 0, 0},
        {"nan", 0, 0},     {"inf", 0, 0},
        {"1e3", 1, 1000},  {"99999999999999999999", INT64_MAX, 1e20},
    };
    for (const auto &[text, integer, real] : cases) {
        EXPECT_EQ(leadingInteger(text), integer) << text;
        EXPECT_DOUBLE_EQ(leadingReal(text), real) << text;
    }
}

// Entries stay in the order in which they were first added. Writing k40 again changes its value
// but not its place at the front. 40 entries less k39 plus the null one make 40 again, as a null
// value still counts as an entry.
TEST(Containers, DictionariesKeepTheirOrder) {
    Dictionary *dict = Dictionary::create();
    std::string expected;
    for (int i = 40; i > 0; --i) dict->setText("k" + std::to_string(i), std::to_string(i));
    dict->remove("k39");
    dict->setText("k40", "again");
    dict->set("null", nullptr);
    ASSERT_EQ(dict->size(), 40);
    EXPECT_EQ(dict->begin()->first, "k40");
    EXPECT_EQ(dict->text("k40"), "again");
    EXPECT_FALSE(dict->has("k39"));
    EXPECT_EQ(dict->integer("k1"), 1);
    EXPECT_TRUE(dict->has("null"));
    EXPECT_EQ((dict->end() - 1)->first, "null");
    AutoreleasePool::drain();
}

// A wrong index or a value of another type gives null or an empty text, so callers can read
// without asking for the type first. Null elements keep their place in an array.
TEST(Containers, TypedReadsGiveDefaults) {
    Dictionary *dict = Dictionary::create();
    Array *array = Array::create();
    array->add(nullptr);
    array->add(Integer::create(5));
    dict->set("array", array);
    dict->setText("off", "0");
    dict->setText("on", "true");
    EXPECT_EQ(array->size(), 2);
    EXPECT_EQ(array->integer(1), 5);
    EXPECT_EQ(array->at(-1), nullptr);
    EXPECT_EQ(array->text(7), "");
    EXPECT_EQ(dict->array("array"), array);
    EXPECT_EQ(dict->dictionary("array"), nullptr);
    EXPECT_EQ(dict->text("array"), "");
    EXPECT_FALSE(dict->boolean("off"));
    EXPECT_TRUE(dict->boolean("on"));
    AutoreleasePool::drain();
}

TEST(Containers, ReadsPropertyLists) {
    // The key "orphan" is followed by another key and not by a value, so it is dropped and reading
    // goes on with "list".
    Dictionary *list = parsePropertyList(R"(<?xml version="1.0"?><!DOCTYPE plist><plist version="1.0"><dict>
        <key>life</key><real>0.5</real> <key>on</key><true/>
        <key>orphan</key><key>list</key><array><integer>3</integer><string>a &amp; b</string><dict/></array>
        </dict></plist>)");
    ASSERT_NE(list, nullptr);
    EXPECT_EQ(list->real("life"), 0.5);
    EXPECT_TRUE(list->boolean("on"));
    EXPECT_FALSE(list->has("orphan"));
    ASSERT_NE(list->array("list"), nullptr);
    EXPECT_EQ(list->array("list")->text(1), "a & b");
    EXPECT_NE(list->array("list")->dictionary(2), nullptr);
    // Only a closed list with a dictionary at the top is accepted; an array there is refused like
    // plain rubbish.
    for (const char *broken : {"", "<plist><array/></plist>", "<plist><dict>", "{}"})
        EXPECT_EQ(parsePropertyList(broken), nullptr) << broken;
    std::string deep;
    // Nested deeply enough to use up the stack if each level cost a call without a limit.
    for (int i = 0; i < 50000; ++i) deep += "<dict><key>a</key>";
    for (int i = 0; i < 50000; ++i) deep += "</dict>";
    EXPECT_NE(parsePropertyList(deep), nullptr); // cut, not a crash
    AutoreleasePool::drain();
}

class FilesTest : public testing::Test {
protected:
    void SetUp() override {
        // The process number keeps test runs at the same time out of each other's folders.
        dir = fs::temp_directory_path() / ("engine-files-" + std::to_string(::getpid()));
        fs::remove_all(dir);
        fs::create_directories(dir / "assets");
        Files::setAssetsDir(dir / "assets");
        Files::setWritableDir(dir / "saved" / "deep");
        // Comes after the folders are set, so that values from the previous test's folder aren't
        // carried over.
        UserDefaults::reload();
    }
    void TearDown() override {
        Files::setBlind(false);
        fs::remove_all(dir);
    }
    fs::path dir;
};

TEST_F(FilesTest, FindsAssetsAndSavedFiles) {
    std::ofstream(dir / "assets/a.json") << "{}";
    std::ofstream(dir / "assets/a.png") << "x";
    EXPECT_EQ(Files::read("a.json"), "{}");
    EXPECT_FALSE(Files::read("missing.json"));
    EXPECT_FALSE(Files::exists(""));
    EXPECT_FALSE(Files::exists(".")); // a folder is no file
    EXPECT_EQ(Files::writableDir().back(), '/');
    EXPECT_TRUE(fs::is_directory(Files::writableDir()));
    // Blind hides the picture but still finds the data file.
    Files::setBlind(true);
    EXPECT_FALSE(Files::exists("a.png"));
    EXPECT_TRUE(Files::exists("a.json"));
}

TEST_F(FilesTest, WritesWholeOrNotAtAll) {
    // The length is given because the bytes contain a zero, where a plain C string would end.
    const std::string path = Files::writableDir() + "user.dat", bytes("a\0b\n", 4);
    ASSERT_TRUE(Files::writeSafely(path, "old"));
    ASSERT_TRUE(Files::writeSafely("user.dat", bytes));
    EXPECT_EQ(Files::read(path), bytes);
    EXPECT_FALSE(Files::writeSafely(Files::writableDir() + "no/such/folder", "x"));
    fs::create_directories(Files::writableDir() + "taken/inside");
    EXPECT_FALSE(Files::writeSafely("taken", "x"));
    // The two are user.dat and the folder "taken"; a temporary file left by one of the failed
    // writes would be a third.
    EXPECT_EQ(std::distance(fs::directory_iterator(Files::writableDir()), {}), 2); // no drafts left behind
}

// Two files change together; the device dies at any step, and once more while it starts again.
TEST_F(FilesTest, OneSaveIsWholeOrAbsentAfterDeaths) {
    // Allows the given number of changes and refuses all after that, as a device that has died
    // changes nothing more.
    const auto dieAfter = [](int steps) {
        Files::mayChange = [steps](const std::string &) mutable { return steps-- > 0; };
    };
    const auto both = [] { return SavedFiles::read("a").value_or("") + SavedFiles::read("b").value_or(""); };
    // first counts the changes that still succeed while saving, second those while recovering.
    // With none the old pair stays. From the first one on the new pair must come out, even if the
    // device dies again before recovery is complete.
    for (int first = 0; first < 6; ++first)
        for (int second = 0; second < 6; ++second) {
            for (const char *name : {"a", "b"}) SavedFiles::write(name, "old");
            ASSERT_EQ(both(), "oldold");
            dieAfter(first);
            {
                // The save happens when this goes out of scope, hence the braces.
                const OneSave whole;
                for (const char *name : {"a", "b"}) SavedFiles::write(name, "new");
            }
            SavedFiles::reload();
            dieAfter(second);
            const std::string found = both();
            // A third start, this time with nothing in the way: it must find the same pair as the
            // second and clear away the journal.
            SavedFiles::reload();
            Files::mayChange = nullptr;
            EXPECT_EQ(found, first == 0 ? "oldold" : "newnew") << first << " " << second;
            EXPECT_EQ(both(), found) << first << " " << second;
            EXPECT_FALSE(Files::exists(Files::writableDir() + "saving.dat"));
        }
}

// Closing the group also writes the user defaults, though nobody called flush(). The reward and
// the mark that it was paid for thus reach the disk together.
TEST_F(FilesTest, OneSaveHoldsWhatNobodyFlushed) {
    {
        const OneSave whole;
        SavedFiles::write("a", "reward");
        UserDefaults::setText("paid", "yes");
    }
    UserDefaults::reload(); // a sudden death
    EXPECT_EQ(UserDefaults::getText("paid"), "yes");
}

TEST_F(FilesTest, WhatCouldNotBeSavedIsSavedWithTheNextFile) {
    for (int failing = 0; failing < 4; ++failing) {
        int step = 0;
        // Here just one change fails and the later ones work again, as with a disk that is full
        // for a moment. Each round writes another value, so that one left from the round before
        // can't pass for the new one.
        Files::mayChange = [&](const std::string &) { return step++ != failing; };
        const std::string value = std::to_string(failing);
        {
            const OneSave whole;
            UserDefaults::setText("key", value);
            UserDefaults::flush();
            SavedFiles::write("a", value);
        }
        SavedFiles::write("b", value);
        SavedFiles::write("a", value + "!"); // an older journal must not undo it
        UserDefaults::reload();
        Files::mayChange = nullptr;
        EXPECT_EQ(UserDefaults::getText("key"), value);
        EXPECT_EQ(SavedFiles::read("a"), value + "!");
        EXPECT_EQ(SavedFiles::read("b"), value);
    }
}

TEST_F(FilesTest, ADamagedJournalIsDropped) {
    SavedFiles::write("a", "good");
    // In the last journal the entry for a is whole and only the second is cut short, yet a stays
    // "good": a journal counts as a whole or not at all. A name that leads out of the folder
    // spoils it too.
    for (const char *journal :
         {"", "x", "1 999 abad", "1 3 abad1 ", "4 3 ../abad", "999999999999 1 a", "1 3 abad1 3 b"}) {
        // Forgets what is in memory, so that the next read meets the journal as it would after a
        // restart.
        SavedFiles::reload();
        Files::writeSafely("saving.dat", journal);
        EXPECT_EQ(SavedFiles::read("a"), "good") << journal;
        EXPECT_FALSE(Files::exists(Files::writableDir() + "saving.dat")) << journal;
    }
}

TEST_F(FilesTest, UserDefaultsSurviveARestart) {
    // Used as key and as value, so both must survive the characters that could break up a line.
    // The backslash before the n is a real one and must not come back as a line break.
    const std::string odd = "tab\tline\nback\\slash\\n\r" + std::string(1, '\0') + "ü";
    UserDefaults::setInt("int", -5);
    UserDefaults::setBool("bool", true);
    UserDefaults::setText(odd, odd);
    UserDefaults::setText("gone", "x");
    UserDefaults::remove("gone");
    UserDefaults::flush();
    UserDefaults::setInt("int", 6); // never flushed
    UserDefaults::reload();
    EXPECT_EQ(UserDefaults::getInt("int"), -5);
    EXPECT_TRUE(UserDefaults::getBool("bool"));
    EXPECT_EQ(UserDefaults::getText(odd), odd);
    EXPECT_EQ(UserDefaults::getText("gone", "fallback"), "fallback");
    EXPECT_TRUE(UserDefaults::getBool("missing", true));
}

TEST(Clock, StandsStillUntilAdvanced) {
    Clock::useManual(1000);
    const auto start = Clock::monotonicMillis();
    EXPECT_EQ(Clock::wallSeconds(), 1000);
    // A sixtieth of a second is 16.67 ms. Rounding each step to whole milliseconds would give 960
    // or 1020 after 60 steps, so the rest has to be carried over.
    for (int i = 0; i < 60; ++i) Clock::advance(1 / 60.0f);
    EXPECT_EQ(Clock::wallMillis(), 1001000);
    EXPECT_EQ(Clock::monotonicMillis(), start + 1000);
    Clock::useManual(10); // the date goes back, intervals don't
    EXPECT_EQ(Clock::monotonicMillis(), start + 1000);
    Clock::useSystem();
    EXPECT_GT(Clock::wallSeconds(), 1600000000);
}

// The same seed must bring the same numbers again. next() is never negative, and next01() may give
// 0 but not 1.
TEST(Dice, SameSeedSameRow) {
    Dice::seed(5);
    const int first = Dice::next(), second = Dice::next();
    Dice::seed(5);
    EXPECT_EQ(Dice::next(), first);
    EXPECT_EQ(Dice::next(), second);
    for (int i = 0; i < 1000; ++i) {
        EXPECT_GE(Dice::next(), 0);
        const float roll = Dice::next01();
        EXPECT_TRUE(roll >= 0 && roll < 1);
    }
}

TEST(Transform, InverseUndoes) {
    const Transform map{2, 1, -3, 0.5f, 10, -20};
    const Vec2 back = map.inverse().apply(map.apply({3, 4}));
    EXPECT_NEAR(back.x, 3, 1e-4);
    EXPECT_NEAR(back.y, 4, 1e-4);
    // This one squeezes the plane onto a line, so its determinant is 0 and there is no inverse.
    // The result is zero instead of a division by zero.
    EXPECT_EQ((Transform{0, 0, 0, 1, 5, 5}.inverse().apply({7, 7})), Vec2());
}
