/*
 * Creates labels in a test font and checks their sizes straight away, without drawing a frame.
 * Where the font decides, sizes are compared with each other and not with fixed numbers.
 */
#include "SceneFixture.h"

#include "platform/scene/Label.h"

class LabelTest : public SceneTest {
protected:
    const FontConfig font{TestFont, 20, 2};
};

TEST_F(LabelTest, SizeIsKnownAtOnce) {
    Label *label = Label::create(font, "Wide");
    const Size first = label->getContentSize();
    EXPECT_GT(first.width, 20);
    EXPECT_FLOAT_EQ(first.width, Label::measure(font, "Wide"));
    label->setString("Wider text");
    EXPECT_GT(label->getContentSize().width, first.width);
    EXPECT_EQ(label->getContentSize().height, first.height);
    label->setString("two\nlines");
    EXPECT_GT(label->getContentSize().height, first.height * 1.5f);
    label->setString("");
    EXPECT_EQ(label->getContentSize(), Size());
}

TEST_F(LabelTest, KerningCountsBetweenLettersOnly) {
    Label *label = Label::create(font, "abcde");
    const float width = label->getContentSize().width;
    label->setAdditionalKerning(-2);
    // Five letters have four gaps, so -2 takes 8 off the width, not 10.
    EXPECT_FLOAT_EQ(label->getContentSize().width, width - 8);
}

TEST_F(LabelTest, WrapsAtWordsAndCutsLongOnes) {
    const float word = Label::measure(font, "word");
    const float line = Label::create(font, "word")->getContentSize().height;
    // Counts lines by dividing the height by that of a single line. A limit of 0 turns wrapping
    // off.
    const auto lines = [&](const char *text, float limit) {
        return std::lround(Label::create(font, text, HAlign::Left, limit)->getContentSize().height / line);
    };
    EXPECT_EQ(lines("word word word", 0), 1);
    EXPECT_EQ(lines("word word word", word + 1), 3);
    // The trailing space no longer fits, but it must not open a line of its own.
    EXPECT_EQ(lines("word ", word + 1), 1);
    EXPECT_EQ(lines("wordwordword", word + 1), 3);
    EXPECT_GE(lines("endless", 1), 5); // narrower than a letter: still ends
}

TEST_F(LabelTest, FixedBoxIsTheSize) {
    Label *label = Label::create(font, "x");
    label->setDimensions(160, 200);
    EXPECT_EQ(label->getContentSize(), Size(160, 200));
    label->setString("something quite different");
    EXPECT_EQ(label->getContentSize(), Size(160, 200));
}

TEST_F(LabelTest, BrokenUtf8IsSkipped) {
    // The literal is split because b would otherwise be read as another hex digit. Neither the
    // stray \xff nor the \xc3 without its second byte adds any width.
    EXPECT_FLOAT_EQ(Label::measure(font, "a\xff"
                                         "b\xc3"),
                    Label::measure(font, "ab"));
    EXPECT_NE(Label::measure(font, "\xc3\xa4"), Label::measure(font, "\xc3\xa4\xc3\xa4"));
}

TEST_F(LabelTest, MissingFontOrStripGivesNothing) {
    EXPECT_EQ(Label::create({"none.ttf", 20, 0}, "x"), nullptr);
    EXPECT_EQ(Label::createStrip("none.png", {10, 10}, '0', "1"), nullptr);
    writePicture("strip.png", 30, 10, Color::White); // 0, 1 and 2
    // The strip starts at '0' and has three cells, so x and 9 have none. What remains is 1 and 2,
    // two cells of 10.
    EXPECT_EQ(Label::createStrip("strip.png", {10, 10}, '0', "1x29")->getContentSize(), Size(20, 10));
}
