/*
 * Swaps a pair of boosts with the real images loaded and watches the scene while they play. The
 * largest size of the effects layer is noted during the first three seconds; after the board has
 * come to rest, the scene's other children must be bare nodes. Without the image folder the test
 * is skipped.
 */
#include "Tiles/BoostBoard.h"

#include "Board/LevelStage.h"
#include "platform/app/Director.h"

// What boosts show has gone when the board rests again: nothing is left behind, whatever the pair.
class BoostLooksTest : public BoostBoard, public testing::WithParamInterface<std::pair<int, int>> {
protected:
    // Gives effects the running scene to live on, which is also where the test looks for
    // leftovers.
    struct Stage : LevelStage {
        Node *getNode() override { return Director::instance().getRunningScene(); }
    };
    void SetUp() override { useAssets(RESOURCES_DIR); }
    void TearDown() override { useAssets(""); }
    // Counts the node itself too, so one without children gives 1 and a layer with two plain
    // sprites gives 3.
    static int count(const Node &node) {
        int all = 1;
        for (const RefPtr<Node> &child : node.getChildren()) all += count(*child);
        return all;
    }
};

TEST_P(BoostLooksTest, LeavesNothingBehind) {
    if (!Sprite::create("Item/BoostItem/flyingplane.png")) GTEST_SKIP() << "no Resources";
    Stage stage;
    LevelStage::enter(&stage);
    start(Full);
    put({3, 4}, GetParam().first);
    put({4, 4}, GetParam().second);
    ASSERT_TRUE(swap({3, 4}, {4, 4}));

    const Node *scene = stage.getNode();
    int most = 0;
    // Effects are short, so the scene is sampled every 0.1 s and the peak kept; the layer may be
    // absent at some of these moments.
    for (int i = 0; i < 30; ++i) {
        run(0.1f);
        if (const Node *layer = scene->getChildByName("boost_effects")) most = std::max(most, count(*layer));
    }
    ASSERT_TRUE(settle());
    // Effects may outlast the board's own rest, so they get time to fade.
    run(3);
    // Without this, a pair that showed nothing at all would pass the check below.
    EXPECT_GT(most, 5);
    // The effects layer may stay, but it must be empty.
    for (const RefPtr<Node> &child : scene->getChildren()) {
        if (child == &board()) continue;
        EXPECT_EQ(count(*child), 1) << child->describe() << ' ' << child->getName();
    }
}

// A rainbow also meets a plain piece of colour 1, the one entry that isn't two boosts.
INSTANTIATE_TEST_SUITE_P(Pairs, BoostLooksTest,
                         testing::Values(std::pair(RowBoost, ColumnBoost), std::pair(RowBoost, BombBoost),
                                         std::pair(RowBoost, PlaneBoost), std::pair(BombBoost, BombBoost),
                                         std::pair(BombBoost, PlaneBoost), std::pair(PlaneBoost, PlaneBoost),
                                         std::pair(RainbowBoost, 1), std::pair(RainbowBoost, RowBoost),
                                         std::pair(RainbowBoost, BombBoost), std::pair(RainbowBoost, PlaneBoost),
                                         std::pair(RainbowBoost, RainbowBoost)));
