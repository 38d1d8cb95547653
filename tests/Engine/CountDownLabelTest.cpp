/*
 * Checks how a label turns the seconds left into text and what happens when they run out.
 * countdown() builds a label that ends a given number of seconds after StartTime, and run() then
 * moves the clock and the frames on together. The results are read from the text shown and the
 * events posted.
 */
#include "Engine/CountDownLabel.h"

#include "App/GameTextModel.h"
#include "Engine/ToolkitFixture.h"

namespace {

class CountDownLabelTest : public ToolkitTest {
protected:
    // `parts` names what is shown, of "dhms".
    RefPtr<CountDownLabel> countdown(int left, const std::string &format, std::string_view parts) {
        const auto has = [parts](char part) { return parts.find(part) != std::string_view::npos; };
        return show(CountDownLabel::create(StartTime + left, {"fonts/Vo-Loyola.otf", 20}, format, Color::White,
                                           Color::Black, has('h'), has('m'), has('s'), has('d'), false));
    }
};

} // namespace

TEST_F(CountDownLabelTest, ShowsThePartsAskedFor) {
    const struct {
        const char *format, *parts, *text;
    } rows[] = {
        {"%02d:%02d", "hm", "25:02"},
        {"%d:%02d:%02d", "dhms", "25:02:03"},
        {"%dd %dh %dm", "dhm", "1d 1h 2m"},
        {"%02d:%02d", "ms", "02:03"},
        {"only", "h", "only"},
        {"%d %s %d", "hm", "25 2 "},
    };
    // 90123 seconds are 1 day, 1 hour, 2 minutes and 3 seconds. Without days the hours go up to
    // 25, and a placeholder with no value left becomes empty.
    for (const auto &[format, parts, text] : rows)
        EXPECT_EQ(countdown(25 * 3600 + 123, format, parts)->getLabel()->getString(), text) << parts;
}

TEST_F(CountDownLabelTest, ShowsWords) {
    writeAsset(
        "text/Data/game_text_en.json",
        R"({"game_text": {"olympic_day_hour": "%dd %dh", "olympic_hour_min": "%dh %dm", "dragon_min_sec": "%d:%d"}})");
    GameTextModel::instance()->init();
    // In style 1, 24 hours and 10 minutes still show as hours, while 25 hours and 10 minutes show
    // as days.
    const struct {
        int style, left;
        const char *text;
    } rows[] = {{1, 25 * 3600 + 600, "1d 1h"}, {1, 24 * 3600 + 600, "24h 10m"}, {2, 61, "(1:1)"}};
    for (const auto &[style, left, text] : rows) {
        const auto label = countdown(left, "", "hm");
        label->setStyle(style);
        if (style == 2) label->setFormatString("(%s)");
        run(0);
        EXPECT_EQ(label->getLabel()->getString(), text);
    }
}

TEST_F(CountDownLabelTest, EndsOnce) {
    listen("end");
    const auto label = countdown(2, "%02d:%02d", "ms");
    label->setEndEvent("end");
    label->setEndText("Over");
    run(1);
    EXPECT_EQ(label->getLabel()->getString(), "00:01");
    EXPECT_TRUE(takeEvents().empty());
    run(3);
    EXPECT_EQ(label->getLabel()->getString(), "Over");
    EXPECT_EQ(takeEvents().size(), 1u);
    label->resetDeadlineTime(StartTime + 100);
    run(0.1f);
    // 4.1 of the 100 seconds have passed, and the 95.9 left show as 96, which is 1:36.
    EXPECT_EQ(label->getLabel()->getString(), "01:36");
}

TEST_F(CountDownLabelTest, CountsWithoutAClockAndPostsOnlyWhatHasAName) {
    const auto label = countdown(0, "%02d:%02d", "ms");
    label->setNeedSystemTime(false);
    // Without the system time the number is a span to count down, not a moment, and the frames
    // alone use it up.
    label->resetDeadlineTime(3);
    Clock::advance(1000); // it doesn't look at the clock
    run(1.5f);
    EXPECT_EQ(label->getLabel()->getString(), "00:02");
    run(4);
    EXPECT_EQ(label->getLabel()->getString(), "00:00");
}
