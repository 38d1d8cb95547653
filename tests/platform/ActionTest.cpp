/*
 * Drives nodes frame by frame and checks what their actions do: when they start, how unused time
 * flows on, which values they reach, and what stopping, cloning and removal leave behind.
 * Callbacks made with note() record words, and noted() returns and clears them, so a check sees
 * only what ran since the last one. step() plays one frame, 0.1 s long unless told otherwise.
 * Several tests are tables whose rows go through one loop, so a new case usually needs just a new
 * row.
 */
#include "EngineFixture.h"

#include "platform/scene/ProgressBar.h"
#include "platform/scene/Sprite.h"

using namespace act;

class ActionTest : public EngineTest {
protected:
    RefPtr<Node> node;
    void SetUp() override {
        EngineTest::SetUp();
        node = add();
    }
};

// runAction() only queues: even an instant call or a move of length 0 does nothing before the next
// frame. That frame may itself have length 0, and what has finished in it is gone from the node's
// list.
TEST_F(ActionTest, NothingRunsAtOnce) {
    node->runAction(call(note("called")));
    node->runAction(moveTo(0, {5, 5}));
    EXPECT_EQ(noted(), "");
    EXPECT_EQ(node->getPosition(), Vec2());
    step(0);
    EXPECT_EQ(noted(), "called");
    EXPECT_EQ(node->getPosition(), Vec2(5, 5));
    EXPECT_EQ(node->getNumberOfRunningActions(), 0);
}

TEST_F(ActionTest, WhatAFrameStartsComesWithTheNext) {
    // Both actions are added during the first frame, one from a running action and one from a
    // timer, and both wait for the second. Their order shows that actions had their turn before
    // timers.
    node->runAction(call([&] { node->runAction(call(note("inner"))); }));
    node->schedule(
        "timer", [&](float) { node->runAction(call(note("timer"))); }, 0, 1);
    step();
    EXPECT_EQ(noted(), "");
    step();
    EXPECT_EQ(noted(), "inner timer");
}

// What has been called after each frame of 0.1 s.
TEST_F(ActionTest, LeftOverTimeFlowsOn) {
    // A and B build a new action at each call, so that no object stands in two places of a
    // sequence.
    const auto A = [&] { return call(note("a")); };
    const auto B = [&] { return call(note("b")); };
    // In "rests add up" the first wait is over at 0.15 s, inside the second frame; the 0.05 s left
    // count towards the next wait, so b comes in the third frame and not in the fourth. An endless
    // repeat of something with no length, or hardly any, goes round once per frame, as it would
    // otherwise never hand the frame back.
    const struct {
        const char *what;
        RefPtr<Action> action;
        std::vector<std::string> frames;
    } cases[] = {
        {"instant steps share a frame", sequence({A(), B(), A()}), {"a b a"}},
        {"and follow a timed one at once", sequence({wait(0.1f), A(), B()}), {"a b"}},
        {"rests add up", sequence({wait(0.15f), A(), wait(0.15f), B()}), {"", "a", "b"}},
        {"several steps in one frame", sequence({wait(0.03f), A(), wait(0.03f), B()}), {"a b"}},
        {"nested", sequence({sequence({wait(0.05f), sequence({A()})}), wait(0.1f), B()}), {"a", "b"}},
        {"repeat", sequence({repeat(sequence({wait(0.05f), A()}), 3), B()}), {"a a", "a b"}},
        {"instant repeat", sequence({repeat(A(), 3), B()}), {"a a a b"}},
        {"repeat nothing", sequence({repeat(A(), 0), B()}), {"b"}},
        {"for ever", repeatForever(sequence({A(), wait(0.1f), B()})), {"a b a", "b a", "b a"}},
        {"for ever without length", repeatForever(A()), {"a", "a", "a"}},
        {"for ever with hardly any", repeatForever(sequence({wait(1e-8f), A()})), {"a", "a", "a"}},
        {"together ends with its longest", sequence({together({wait(0.25f), wait(0.1f), A()}), B()}), {"a", "", "b"}},
        {"rest of a group", sequence({together({wait(0.05f), wait(0.02f)}), wait(0.05f), A()}), {"a"}},
        {"rest of a speeded one", sequence({speed(wait(0.1f), 2), wait(0.05f), A()}), {"a"}},
        {"rest of an ease", sequence({easeOut(moveTo(0.05f, {}), 2), wait(0.05f), A()}), {"a"}},
        {"nulls are skipped", sequence({nullptr, A(), nullptr, B()}), {"a b"}},
        {"an empty one ends", sequence({sequence({}), together({}), A()}), {"a"}},
    };
    for (const auto &row : cases) {
        // A node of its own for each row, removed at the end, so that the endless rows don't write
        // into the next one's notes.
        const RefPtr<Node> runner = add();
        runner->runAction(row.action);
        for (const std::string &frame : row.frames) {
            step();
            EXPECT_EQ(noted(), frame) << row.what;
        }
        runner->removeFromParent();
    }
}

// 1/60 has no exact float, so the sum of the frames may fall just short of the length. The action
// must still end with the frame that is due: 0.2 s is open after 11 frames and done after 12, and
// 60 s take 3600, not 3601.
TEST_F(ActionTest, FrameTimesReachRoundLengths) {
    for (float length : {0.2f, 0.3f, 0.7f, 1.0f, 60.0f}) {
        // Held here because the node lets go of an action that is done, and isDone() is asked
        // afterwards.
        RefPtr<Action> action = node->runAction(wait(length));
        const int frames = static_cast<int>(std::lround(length * 60));
        steps(frames - 1, 1 / 60.0f);
        EXPECT_FALSE(action->isDone()) << length;
        step(1 / 60.0f);
        EXPECT_TRUE(action->isDone()) << length;
    }
}

// However the frames fall, the last progress an action gets is 1 itself, and it gets it once. Four
// frames of 0.03 s overrun the 0.1 s slightly, one of 5 s does so by far, and the frames after the
// end must add nothing.
TEST_F(ActionTest, LastStepIsExactlyOne) {
    struct Probe : IntervalAction {
        void step(float t) override { seen.push_back(t); }
        std::vector<float> seen;
    };
    for (float dt : {0.03f, 0.07f, 5.0f}) {
        const RefPtr<Probe> probe = createRef<Probe>(0.1f);
        node->runAction(probe);
        steps(4, dt);
        ASSERT_FALSE(probe->seen.empty());
        EXPECT_EQ(probe->seen.back(), 1);
        EXPECT_EQ(std::count(probe->seen.begin(), probe->seen.end(), 1.0f), 1) << dt;
    }
    // Compared exactly: start plus difference can miss the target by a rounding error with numbers
    // such as these, so the end has to be hit as given. Nine frames of 0.037 s make 0.333 s,
    // enough for the 0.3 s.
    node->setPosition(0.1f, 0.7f);
    node->runAction(moveTo(0.3f, {0.3f, 100.1f}));
    steps(9, 0.037f);
    EXPECT_EQ(node->getPosition(), Vec2(0.3f, 100.1f));
}

// Time counts only while the node is in the running scene and not paused. The three frames before
// addChild() use up nothing of the wait, so one frame afterwards is still needed to end it.
TEST_F(ActionTest, WaitsOutsideTheRunningScene) {
    const RefPtr<Node> loose = Node::create();
    loose->runAction(sequence({wait(0.1f), call(note("a"))}));
    steps(3);
    EXPECT_EQ(noted(), "");
    scene->addChild(loose);
    step();
    EXPECT_EQ(noted(), "a");
    loose->runAction(moveBy(0.2f, {10, 0}));
    step();
    // With false the node keeps its actions while it is out of the tree: the move stands at 5 of
    // 10 and goes on from there once the node is back.
    loose->removeFromParent(false);
    steps(3);
    scene->addChild(loose);
    EXPECT_NEAR(loose->getPositionX(), 5, 1e-4);
    step();
    EXPECT_NEAR(loose->getPositionX(), 10, 1e-4);
    loose->pause();
    loose->runAction(call(note("b")));
    steps(2);
    EXPECT_EQ(noted(), "");
    loose->resume();
    step();
    EXPECT_EQ(noted(), "b");
}

// Each relative move adds its own share to the position instead of writing an absolute one, so
// moves that overlap don't wipe each other out. After one frame both are half done, at (105, 10).
// The jump of height 50 is back on its line at the end and leaves only its 5, hence y = 20 + 5.
TEST_F(ActionTest, RelativeMovesAddUp) {
    node->runAction(moveBy(0.2f, {10, 0}));
    node->setPosition(100, 0); // moves start from where the node is by then
    node->runAction(moveBy(0.2f, {0, 20}));
    step();
    EXPECT_NEAR(node->getPositionX(), 105, 1e-3);
    EXPECT_NEAR(node->getPositionY(), 10, 1e-3);
    node->runAction(jumpBy(0.1f, {0, 5}, 50, 1));
    steps(2);
    EXPECT_NEAR(node->getPositionX(), 110, 1e-3);
    EXPECT_NEAR(node->getPositionY(), 25, 1e-3);
}

// Looks at each action halfway and at the end. The middle may be off by rounding, but the end must
// match exactly.
TEST_F(ActionTest, EndValues) {
    const auto position = [](Node &n) { return n.getPosition(); };
    const auto scale = [](Node &n) { return Vec2(n.getScaleX(), n.getScaleY()); };
    const auto rotation = [](Node &n) { return Vec2(n.getRotation(), 0); };
    const auto opacity = [](Node &n) { return Vec2(static_cast<float>(n.getOpacity()), 0); };
    const auto red = [](Node &n) { return Vec2(n.getColor().r, 0); };
    const auto visible = [](Node &n) { return Vec2(n.isVisible(), 0); };
    // The control points lie evenly on the line to 30, so halfway is simply 15.
    const BezierPath path{{30, 0}, {10, 0}, {20, 0}};
    // Rows worth a closer look: rotateTo takes 350 as -10 and passes through 0, while rotateBy
    // counts on past 360. fadeIn starts from 200, not 0, so its middle is 227.5, rounded to 228.
    // For the eased sequence, 0.5 squared is 0.25 of 0.2 s, thus 0.05 s: half of the first move, x
    // = 4.
    const struct {
        const char *what;
        RefPtr<Action> action;
        Vec2 (*read)(Node &);
        Vec2 half, end; // from position (0, 0), scale 1, rotation 350, opacity 200
    } cases[] = {
        {"moveTo", moveTo(0.2f, {10, 20}), position, {5, 10}, {10, 20}},
        {"bezierTo", bezierTo(0.2f, path), position, {15, 0}, {30, 0}},
        {"bezierBy", bezierBy(0.2f, path), position, {15, 0}, {30, 0}},
        {"jumpTo", jumpTo(0.2f, {10, 0}, 8, 1), position, {5, 8}, {10, 0}},
        {"spline", cardinalSplineTo(0.2f, {{0, 0}, {10, 10}, {20, 0}}, 0), position, {10, 10}, {20, 0}},
        {"spline of one", cardinalSplineTo(0.2f, {{7, 7}}, 0), position, {7, 7}, {7, 7}},
        {"scaleTo", scaleTo(0.2f, 3, 2), scale, {2, 1.5f}, {3, 2}},
        {"scaleBy", scaleBy(0.2f, 3, 1), scale, {2, 1}, {3, 1}},
        {"rotateTo the short way", rotateTo(0.2f, 10), rotation, {0, 0}, {10, 0}},
        {"rotateBy", rotateBy(0.2f, 20), rotation, {360, 0}, {370, 0}},
        {"fadeOut", fadeOut(0.2f), opacity, {100, 0}, {0, 0}},
        {"fadeIn", fadeIn(0.2f), opacity, {228, 0}, {255, 0}},
        {"tintTo", tintTo(0.2f, {55, 0, 0}), red, {155, 0}, {55, 0}},
        {"hide", hide(), visible, {0, 0}, {0, 0}},
        {"back ease", easeBackOut(moveTo(0.2f, {10, 0})), position, {10.876975f, 0}, {10, 0}},
        {"rate ease", easeIn(moveTo(0.2f, {8, 0}), 3), position, {1, 0}, {8, 0}},
        {"ease of a sequence",
         easeIn(timed(sequence({moveBy(0.1f, {8, 0}), moveBy(0.1f, {0, 8})})), 2),
         position,
         {4, 0},
         {8, 8}},
    };
    for (const auto &row : cases) {
        const RefPtr<Node> n = add();
        n->setRotation(350);
        n->setOpacity(200);
        n->runAction(row.action);
        step();
        EXPECT_NEAR(row.read(*n).x, row.half.x, 1e-3) << row.what;
        EXPECT_NEAR(row.read(*n).y, row.half.y, 1e-3) << row.what;
        step();
        EXPECT_EQ(row.read(*n), row.end) << row.what;
    }
}

TEST_F(ActionTest, EasesStartAndEndExactly) {
    struct Probe : IntervalAction {
        void step(float t) override { last = t; }
        // No ease gives -1 at the start, so the check for 0 after an empty frame proves that
        // step() was really called.
        float last = -1;
    };
    // The two lambdas fit functions that take more than the action into the common pointer type.
    IntervalAction *(*const eases[])(IntervalAction *) = {
        easeSineIn,
        easeSineOut,
        easeSineInOut,
        easeCubicOut,
        easeBackIn,
        easeBackOut,
        easeBounceOut,
        [](IntervalAction *a) { return easeElasticOut(a); },
        [](IntervalAction *a) { return easeInOut(a, 3); },
    };
    for (const auto ease : eases) {
        const RefPtr<Probe> probe = createRef<Probe>(1);
        node->runAction(ease(probe));
        step(0);
        EXPECT_EQ(probe->last, 0);
        step(0.5f);
        // easeBackIn is let off because it first swings backwards and is still below 0 at half
        // time. The limit of 1.2 leaves room for those that overshoot, such as easeBackOut with
        // about 1.09.
        EXPECT_TRUE(probe->last > 0.1f || ease == easeBackIn);
        EXPECT_LT(probe->last, 1.2f);
        step(0.5f);
        EXPECT_EQ(probe->last, 1);
    }
}

// Stopping takes away the target and the place in the list, but doesn't mark the action as done.
// The action with tag 7 must not notice any of it.
TEST_F(ActionTest, FoundAndStoppedByTag) {
    node->runAction(wait(1), 7);
    RefPtr<Action> other = node->runAction(sequence({wait(0.1f), call(note("never"))}), 8);
    step(0.05f);
    EXPECT_EQ(node->getActionByTag(8), other);
    EXPECT_EQ(other->getTarget(), node);
    node->stopActionByTag(8);
    EXPECT_EQ(node->getActionByTag(8), nullptr);
    EXPECT_EQ(other->getTarget(), nullptr);
    EXPECT_EQ(node->getNumberOfRunningActions(), 1);
    steps(3);
    EXPECT_FALSE(other->isDone());
    EXPECT_EQ(noted(), "");
    node->runAction(other); // the same object starts afresh
    // Running an action that is already running on this node doesn't make it run twice: the word
    // comes once.
    node->runAction(other);
    steps(3);
    EXPECT_EQ(noted(), "never");
}

// A clone shares no progress or target with its original, so both can run in the same frame on two
// nodes. Two repeats on two nodes make the four notes.
TEST_F(ActionTest, ClonesRunOnTheirOwn) {
    RefPtr<Action> original = sequence({together({moveBy(0.1f, {10, 0}), fadeOut(0.1f)}), repeat(call(note("a")), 2)});
    const RefPtr<Node> other = add();
    node->runAction(original->clone());
    other->runAction(original);
    step();
    EXPECT_EQ(noted(), "a a a a");
    EXPECT_EQ(node->getPosition(), Vec2(10, 0));
    // A group with a callback in it has no reverse, so null is expected. If one came back, nothing
    // would run and the node would stay at (10, 0), which the last check would catch.
    node->runAction(original->clone()->reverse() ? nullptr : moveBy(0.1f, {10, 0})->reverse());
    step();
    EXPECT_EQ(node->getPosition(), Vec2(0, 0));
}

// Inside a callback in the middle of a sequence; the rest must not run after the first four.
TEST_F(ActionTest, CallbacksMayEndAnything) {
    const RefPtr<Node> parent = add();
    const struct {
        const char *what;
        std::function<void(Node *)> work;
        const char *expected;
    } cases[] = {
        {"stop all its actions", [](Node *n) { n->stopAllActions(); }, ""},
        {"stop by tag", [](Node *n) { n->stopActionByTag(1); }, ""},
        {"remove itself", [](Node *n) { n->removeFromParent(); }, ""},
        {"remove its parent", [](Node *n) { n->getParent()->removeFromParent(); }, ""},
        {"stop and start others",
         [this](Node *n) {
             n->stopAllActions();
             n->runAction(call(note("new")));
         },
         "new"},
        {"start many",
         [](Node *n) {
             for (int i = 0; i < 100; ++i) n->runAction(wait(1));
         },
         "rest nested"},
    };
    for (const auto &row : cases) {
        for (const bool nested : {false, true}) {
            scene->addChild(parent);
            Node *n = Node::create(); // only the tree holds it
            parent->addChild(n);
            // The nested form runs the steps in two halves of a group, and the second half is a
            // clone with the same callback. Once the first half has stopped everything, the second
            // must not have its turn, or "new" would be noted twice.
            Action *steps_ = sequence({call([&row, n] { row.work(n); }), call(note("rest"))});
            if (nested) steps_ = together({repeat(steps_, 1), repeatForever(speed(steps_->clone(), 1))});
            // Tag 1 belongs to the outermost action, so stopping by tag from inside ends the very
            // sequence that is being run.
            n->runAction(sequence({steps_, call(note("nested"))}), 1);
            step(0);
            if (nested && *row.expected && std::string(row.expected) != "new") {
                EXPECT_EQ(noted(), "rest rest") << row.what; // the endless half keeps the group open
            } else {
                // What a callback starts runs with the next frame, so "new" needs this second one.
                step(0);
                EXPECT_EQ(noted(), row.expected) << row.what << nested;
            }
            parent->removeAllChildren();
            parent->removeFromParent();
        }
    }
}

// Removal drops both the action and the timer, along with what their callbacks hold. The captured
// node shows it: a callback kept anywhere would keep that node alive and the count above its old
// value.
TEST_F(ActionTest, CleanUpEndsSilently) {
    const long before = Ref::alive();
    {
        Node *n = Node::create();
        scene->addChild(n);
        const RefPtr<Node> captured = Node::create();
        n->runAction(sequence({wait(0.1f), call([captured, this] { log.push_back("never"); })}));
        n->scheduleOnce("t", 0.1f, note("never"));
        n->removeFromParent();
    }
    steps(5);
    EXPECT_EQ(noted(), "");
    EXPECT_EQ(Ref::alive(), before);
}

// A node and the action waiting on it must not keep each other alive when nobody ever adds the
// node to a scene.
TEST_F(ActionTest, NodesThatNeverEnterDontLeak) {
    const long before = Ref::alive();
    Node::create()->runAction(wait(1));
    step();
    step();
    EXPECT_EQ(Ref::alive(), before);
}

// The picture is 3 pixels of 4 bytes, and each frame of the animation shows one of them.
TEST_F(ActionTest, PicturesAndBars) {
    std::vector<RefPtr<SpriteFrame>> frames;
    Texture *texture = Texture::create(3, 1, std::vector<std::uint8_t>(12));
    for (float x : {0.0f, 1.0f, 2.0f}) frames.push_back(SpriteFrame::create(texture, {x, 0, 1, 1}));
    const RefPtr<Sprite> sprite = Sprite::createWithTexture(texture);
    const RefPtr<SpriteFrame> still = sprite->getSpriteFrame();
    const RefPtr<ProgressBar> bar = ProgressBar::create(Sprite::createWithTexture(texture));
    scene->addChild(sprite);
    scene->addChild(bar);
    Animation *animation = Animation::create(frames, 0.1f, 2);
    animation->setRestoreFirstFrame(true);
    sprite->runAction(together({animate(animation), flipX(true)}));
    bar->runAction(sequence({progressFromTo(0.1f, 50, 100), progressTo(0.2f, 0)}));
    // A plain node is neither a sprite nor a bar. The two steps that don't fit it do nothing, and
    // the sequence still reaches its end.
    node->runAction(sequence({flipX(true), progressTo(0, 1), call(note("no sprite, no harm"))}));
    // The first step ends at 0.1 s, when picture 0 has had its time, so the row begins with 1. Two
    // rounds of three pictures last 0.6 s, and the sixth step brings the old picture back.
    for (int shown : {1, 2, 0, 1, 2}) {
        step();
        EXPECT_EQ(sprite->getSpriteFrame(), frames[shown]);
    }
    step();
    EXPECT_EQ(sprite->getSpriteFrame(), still);
    EXPECT_TRUE(sprite->isFlippedX());
    EXPECT_EQ(bar->getPercentage(), 0);
    EXPECT_EQ(noted(), "no sprite, no harm");
    EXPECT_EQ(animate(nullptr), nullptr);
}
