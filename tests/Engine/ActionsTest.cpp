/*
 * Checks the engine's actions mostly without a clock: play() starts an action on a node and steps
 * it straight to given fractions of its length, so 0.5 is halfway whatever the duration. The shake
 * is the exception and runs in the scene, since it must also clean up when it is stopped from
 * outside.
 */
#include "Engine/MotionActions.h"
#include "Engine/ShaderSprites.h"
#include "Engine/ToolkitFixture.h"
#include "Engine/ValueActions.h"
#include "platform/scene/Label.h"

#include <cmath>

namespace {

class ActionsTest : public ToolkitTest {
protected:
    // Starts it on a node and takes it to these moments.
    static void play(IntervalAction *action, Node *node, std::initializer_list<float> moments) {
        action->start(node);
        for (const float moment : moments) action->step(moment);
    }
    static Node *at(float x, float y) {
        Node *node = Node::create();
        node->setPosition(x, y);
        return node;
    }
};

} // namespace

// Rotation counts clockwise from straight up, so right is 90 and left is -90. The list of moments
// is empty: the turn is made on start, before any step.
TEST_F(ActionsTest, StarsFaceTheirWay) {
    const struct {
        Vec2 to;
        float rotation;
    } rows[] = {{{100, 100}, 45}, {{0, 100}, 0}, {{100, 0}, 90}, {{0, -100}, 180}, {{-100, 0}, -90}, {{0, 0}, 7}};
    for (const auto &[to, rotation] : rows) {
        Node *star = at(0, 0);
        star->setRotation(7); // kept where there is no way
        play(StreakMoveTo::create(1, to), star, {});
        EXPECT_NEAR(star->getRotation(), rotation, 1e-3f);
    }
}

TEST_F(ActionsTest, BentTime) {
    EXPECT_FLOAT_EQ(BezierEase::bend(0.25f, 0.25f), 0.25f);
    EXPECT_NEAR(BezierEase::bend(0.25f, 0.1f), 0.1096f, 1e-4f);
    EXPECT_NEAR(BezierEase::bend(0.25f, 0.5f), 0.6080f, 1e-4f);
    // Both ends are compared exactly, so a bent action starts and finishes right on its values for
    // any of these rates.
    for (const float rate : {0.0f, 0.3f, 1.0f}) {
        EXPECT_EQ(BezierEase::bend(rate, 0), 0) << rate;
        EXPECT_EQ(BezierEase::bend(rate, 1), 1) << rate;
    }
}

TEST_F(ActionsTest, SpiralAndCircle) {
    Node *node = at(100, 0);
    // Halfway, the radius has shrunk from 100 to 50 and the angle has grown to 45 degrees: 50 *
    // cos 45 = 35.36 on both axes.
    play(SpiralAction::create(1, {0, 0}, 90), node, {0.5f});
    EXPECT_NEAR(node->getPositionX(), 35.36f, 0.01f);
    EXPECT_NEAR(node->getPositionY(), 35.36f, 0.01f);

    node = at(146, 74);
    // A quarter round leads from the right of the centre to the top. The rotation follows the way
    // from the last position, so the step at 0.24 matters: the chord between 86.4 and 90 degrees
    // heads along 178.2, and 90 - 178.2 = -88.2.
    play(CircleMove::create(5, {74, 74}, 72, 0), node, {0, 0.24f, 0.25f});
    EXPECT_NEAR(node->getPositionX(), 74, 0.01f);
    EXPECT_NEAR(node->getPositionY(), 146, 0.01f);
    EXPECT_NEAR(node->getRotation(), -88.2f, 0.01f);
}

// Shaking sets the rotation to 0 and moves the node by up to 10 across. Place and rotation must
// return both when the half second is over and when the action is cut off after 0.3.
TEST_F(ActionsTest, ShakenNodesComeBackHoweverItEnds) {
    const RefPtr<Node> node = at(50, 60);
    scene->addChild(node);
    node->setRotation(5);
    for (const bool cut : {false, true}) {
        node->runAction(Shake::create(0.5f, 10));
        run(0.3f);
        EXPECT_NE(node->getPosition(), Vec2(50, 60));
        EXPECT_LE(std::abs(node->getPositionX() - 50), 10);
        EXPECT_EQ(node->getRotation(), 0);
        if (cut)
            node->stopAllActions();
        else
            run(0.3f);
        EXPECT_EQ(node->getPosition(), Vec2(50, 60));
        EXPECT_EQ(node->getRotation(), 5);
    }
}

TEST_F(ActionsTest, ElasticDecay) {
    Node *node = at(0, 0);
    IntervalAction *action = MyEaseElasticOut::create(act::moveTo(1, {1, 0}), 0.3f, 2.5f);
    // The move is one unit long, so x is the eased time itself. At 0.15, half a period, the swing
    // is at its peak of 1 + 2^(-2.5 * 0.15) = 1.77; at 1 the value must be exactly at rest,
    // although the swing has not died out by then.
    const struct { float t, x; } rows[] = {{0, 0}, {0.1f, 1.42f}, {0.15f, 1.77f}, {1, 1}};
    action->start(node);
    for (const auto &[t, x] : rows) {
        action->step(t);
        EXPECT_NEAR(node->getPositionX(), x, 0.01f) << t;
    }
}

TEST_F(ActionsTest, NumbersCountAndWordsAreTyped) {
    const RefPtr<Label> label = Label::create({"fonts/Vo-Loyola.otf", 20}, "");
    play(UpdateNumberAction::create(1.2f, 0, 2500, "x", "%"), label, {0.5f});
    EXPECT_EQ(label->getString(), "x1250%");
    // A quarter of the way from 10 to 0 is 7.5, and the fraction is dropped.
    play(UpdateNumberAction::create(1, 10, 0, "", ""), label, {0.25f});
    EXPECT_EQ(label->getString(), "7");

    IntervalAction *words = WordsPlayAction::create("h\u00e9llo", 10);
    // Five letters at ten a second. The accented one takes two bytes in UTF-8 but counts as one
    // letter.
    EXPECT_FLOAT_EQ(words->getDuration(), 0.5f);
    const struct {
        float t;
        const char *text;
    } rows[] = {{0, "h"}, {0.2f, "h\u00e9"}, {0.34f, "h\u00e9l"}, {1, "h\u00e9llo"}};
    const Size whole = Label::create(label->getFont(), "h\u00e9llo")->getContentSize();
    words->start(label);
    for (const auto &[t, text] : rows) {
        words->step(t);
        EXPECT_EQ(label->getString(), text) << t;
        EXPECT_EQ(label->getContentSize(), whole) << "a letter has its place from the first";
    }
    // Goes back to the first letter and stops there: stopping early must still leave the whole
    // text.
    words->step(0);
    words->stop();
    EXPECT_EQ(label->getString(), "h\u00e9llo");

    // A lone \xe9 is not valid UTF-8, so no action is made. An empty text does give one, but it
    // leaves the label's old words alone.
    EXPECT_FALSE(WordsPlayAction::create("h\xe9llo", 10));
    label->setString("old");
    play(WordsPlayAction::create("", 10), label, {0, 1});
    EXPECT_EQ(label->getString(), "old");
}

TEST_F(ActionsTest, BloomReachesOnlyBloomSprites) {
    BloomSprite *sprite = BloomSprite::create();
    sprite->setIntensity(0.2f);
    play(BloomTo::create(0.5f, 1), sprite, {0.5f});
    EXPECT_FLOAT_EQ(sprite->getIntensity(), 0.6f);
    // On a plain sprite there is no intensity to change; the action just has to run through.
    play(BloomTo::create(0.5f, 1), Sprite::create(), {0.5f, 1});
}
