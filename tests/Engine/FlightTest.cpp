/*
 * Sends collected pieces on their flight to a goal and checks score, timing, size and arrival. The
 * animations reach the scene, the score and the icons through callbacks in the shared
 * engineEnrolment() object, which the fixture fills with its own. fly() starts a flight and hands
 * back the icon, run() moves it along, and the goal used here keeps the records that arrive.
 */
#include "Engine/AnimationManager.h"

#include "Engine/CollectedItemData.h"
#include "Engine/EngineEnrolment.h"
#include "Engine/ToolkitFixture.h"

namespace {

class Goal : public CollectGoal {
public:
    Vec2 getTargetWorldPosition(Vec2 point) override { return convertToWorldSpace(point); }
    void playAnimation(Ref *record) override { arrived.emplace_back(dynamic_cast<CollectedItemData *>(record)); }
    std::vector<RefPtr<CollectedItemData>> arrived;
};

class FlightTest : public ToolkitTest {
protected:
    FlightTest() {
        // The object outlives the test, so it is emptied first, and again in the destructor, since
        // some callbacks hold a pointer to this fixture.
        ties = {};
        ties.scene = ties.board = [this] { return scene.get(); };
        ties.countUnits = [this](int units) { score += units; };
        ties.createIcon = [](int, int) {
            Node *icon = Node::create();
            icon->setContentSize({148, 148});
            return icon;
        };
        goal = new Goal;
        // The new object already counts one reference and the RefPtr adds another; releasing the
        // first leaves the fixture as sole owner until the scene joins in.
        goal->release();
        goal->setPosition(500, 1200);
        scene->addChild(goal);
    }
    ~FlightTest() override { ties = {}; }

    // The icon of a new flight; null without one.
    RefPtr<Node> fly(int code, int type = 1, float scale = -1) {
        const int before = scene->getChildrenCount();
        AnimationManager::instance()->runCollectAnimation({4, 4}, type, code, goal, {}, scale, {5, order});
        return scene->getChildrenCount() > before ? scene->getChildren().back() : nullptr;
    }

    EngineEnrolment &ties = engineEnrolment();
    RefPtr<Goal> goal;
    int order = 0, score = 0;
};

} // namespace

TEST_F(FlightTest, PiecesFlyInTheirOrderAndCountAtOnce) {
    order = 3;
    const RefPtr<Node> icon = fly(1);
    EXPECT_EQ(score, 1);
    EXPECT_EQ(icon->getScale(), 0.5f);
    run(0.48f);
    // Order 3 delays the start by about half a second: hidden at 0.48, visible at 0.51. The flight
    // then takes about one second, still under way at 1.48 and arrived at 1.51.
    EXPECT_FALSE(icon->isVisible());
    run(0.03f);
    EXPECT_TRUE(icon->isVisible());
    run(0.97f);
    EXPECT_TRUE(goal->arrived.empty());
    run(0.03f);
    ASSERT_EQ(goal->arrived.size(), 1u);
    const CollectedItemData &record = *goal->arrived[0];
    EXPECT_EQ(record.getAccNum(), 1);
    EXPECT_EQ(record.getTotalItemNum(), 5);
    EXPECT_EQ(record.getArriveOrder(), 3);
    EXPECT_EQ(record.getItemCode(), 1);
    EXPECT_EQ(icon->getParent(), nullptr);
    EXPECT_EQ(fly(1, 1, 0.7f)->getScale(), 0.7f);
    scene->setScale(0.5f); // the board, on a square screen
    // The usual 0.5 is multiplied by the scale of the board.
    EXPECT_EQ(fly(1)->getScale(), 0.25f);
}

TEST_F(FlightTest, BubblesAreBlownFirst) {
    const RefPtr<Node> icon = fly(230);
    run(0.78f);
    EXPECT_FALSE(icon->isVisible());
    run(0.04f);
    EXPECT_TRUE(icon->isVisible());
    run(8);
    ASSERT_EQ(goal->arrived.size(), 1u);
    EXPECT_EQ(goal->arrived[0]->getItemCode(), 0);
}

TEST_F(FlightTest, WithoutAGoalOrForUnseenPiecesNothingHappens) {
    EXPECT_FALSE(fly(950));
    AnimationManager::instance()->runCollectAnimation({4, 4}, 1, 1, nullptr);
    run(2);
    EXPECT_EQ(score, 0);
    EXPECT_TRUE(goal->arrived.empty());
}

TEST_F(FlightTest, AMissingPictureChangesNoCount) {
    ties.createIcon = [](int, int) -> Node * { return nullptr; };
    fly(1);
    run(1.1f);
    EXPECT_EQ(score, 1);
    EXPECT_EQ(goal->arrived.size(), 1u);
}

TEST_F(FlightTest, AFlightCutShortLeavesNothingBehind) {
    fly(1);
    AutoreleasePool::drain();
    // One flight is still in the air when the objects are counted, so a lower number afterwards
    // means that more than the second flight has been released.
    const long alive = Ref::alive();
    fly(1);
    run(0.5f);
    scene->removeAllChildren();
    AutoreleasePool::drain();
    EXPECT_LT(Ref::alive(), alive);
    run(1);
    EXPECT_TRUE(goal->arrived.empty());
    // Just the fixture holds the goal now; a flight that kept it would show here.
    EXPECT_EQ(goal->refCount(), 1);
}

TEST_F(FlightTest, TurningPointOfAPath) {
    // With a start at 0, control points at 200 and -200 and an end at 150, the slope of x is
    // proportional to 200 - 1200t + 1350t², which is zero at 2/9 and 2/3; the smaller is the
    // answer. A path that stands still gives 1.
    EXPECT_NEAR(AnimationManager::getLeftBezierPoint(0, {{200, 0}, {-200, 0}, {150, 0}}), 0.2222f, 1e-4f);
    EXPECT_EQ(AnimationManager::getLeftBezierPoint(0, {{0, 0}, {0, 0}, {0, 0}}), 1);
}

TEST_F(FlightTest, BurstsAndNumbers) {
    for (int i = 1; i <= 6; ++i)
        writeAsset("Effect/IceItem" + std::to_string(i) + ".plist",
                   "<plist><dict><key>maxParticles</key><integer>1</integer><key>particleLifespan</key>"
                   "<real>0.2</real></dict></plist>");
    const RefPtr<Node> parent = Node::create();
    scene->addChild(parent);
    AnimationManager *effects = AnimationManager::instance();
    effects->runBreakParticleAnimation({100, 100}, parent, "bit_%d.png", 0.8f, 12);
    ASSERT_EQ(parent->getChildrenCount(), 12);
    EXPECT_EQ(parent->getChildren().at(3)->getPosition(), Vec2(142, 142));
    EXPECT_EQ(parent->getChildren().at(10)->getPosition(), Vec2(137, 137));
    run(0.4f);
    EXPECT_EQ(parent->getChildrenCount(), 0);
    effects->runIceParticleAnimation(parent, {}, parent);
    EXPECT_EQ(parent->getChildrenCount(), 0) << "its first effect is missing";

    const int before = scene->getChildrenCount();
    effects->runItemNumAppearAnimation(0, {1, 1}, 1);
    EXPECT_EQ(scene->getChildrenCount(), before);
    effects->runItemNumAppearAnimation(4, {1, 1}, 7);
    // A number adds one node to the scene, which is gone again within 1.4 seconds, while 0 adds
    // none.
    EXPECT_EQ(scene->getChildrenCount(), before + 1);
    run(1.4f);
    EXPECT_EQ(scene->getChildrenCount(), before);
}
