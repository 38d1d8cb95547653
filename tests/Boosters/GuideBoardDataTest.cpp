/*
 * Checks how a guide board is read from JSON. load() writes the text to an asset and has
 * GuideBoardData read it with a default size of 2 by 2, and the tests then look at the getters or
 * at a refusal.
 */
#include "App/GameFixture.h"

#include "Boosters/GuideBoardData.h"

class GuideData : public GameTest {
protected:
    bool load(const std::string &text) {
        writeAsset("guide.json", text);
        return data.updateContent("guide.json", 2, 2);
    }
    GuideBoardData data;
};

// at() takes the column first, so at(2, 1) is the 21 at the end of the second row. The tiles are
// three wide, yet the absent imprison matrix is 2 by 2 zeros, from the size passed in, while an
// absent clay matrix stays empty.
TEST_F(GuideData, ReadsTheBoardAndItsMoves) {
    ASSERT_TRUE(load(
        R"({"tile": [[0, 11, 0], [0, 0, 21]], "items": [["1", "x"], [3, 4]], "powerid": 7, "wafer": [[1, 0], [0, 1]],
                         "guidestep": [{"swapSrcPoint": {"x": 1, "y": 0}, "swapDisposePoints": [{"x": 0, "y": 1}], "boosterCode": 10111}]})"));
    EXPECT_EQ(data.getTileCodes().columns(), 3);
    EXPECT_EQ(data.getTileCodes().at(2, 1), 21);
    EXPECT_EQ(data.getItemCodes().at(1, 0), 0) << "no number";
    EXPECT_EQ(data.getItemCodes().at(0, 1), 3);
    EXPECT_EQ(data.getPowerID(), 7);
    EXPECT_EQ(data.getPowerTarget(), Vec2());
    EXPECT_TRUE(data.getClayMatrix().empty());
    EXPECT_EQ(data.getImprisonCodes(), Matrix<int>(2, 2));
    ASSERT_EQ(data.getGuideSteps().size(), 1u);
    const GuideStep step = data.getGuideSteps()[0];
    EXPECT_EQ(step.getSwapSrcPoint(), Vec2(1, 0));
    EXPECT_EQ(step.getSwapDisposePoints(), std::vector{Vec2(0, 1)});
    EXPECT_EQ(step.getBoosterCode(), 10111);
    EXPECT_EQ(step.getStepEndDelay(), 0);
}

// Refused are uneven rows, one row where two are due, an object as a cell, and steps or points
// that are not objects. A word as a cell is milder: the test above reads it as 0.
TEST_F(GuideData, RefusesWhatItCannotUse) {
    for (const char *text : {R"({"tile": [[0, 0], [0]]})", R"({"items": [[0, 0]]})", R"({"jam": [[0, 0], [0, {}]]})",
                             R"({"guidestep": [5]})", R"({"guidestep": [{"swapDisposePoints": [1]}]})", "no JSON"})
        EXPECT_FALSE(load(text)) << text;
}
