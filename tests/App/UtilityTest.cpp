/*
 * Checks the helpers for animations, labels, touches, curve lengths and bouncing actions against
 * values worked out by hand. Views fills the shared frame cache before each test and empties it
 * afterwards, and time passes only through explicit steps.
 */
#include "App/Utility.h"
#include "App/ActionExtension.h"
#include "GameFixture.h"
#include "platform/input/Input.h"
#include "platform/scene/Layer.h"

namespace {

class Views : public GameTest {
protected:
    Views() {
        const RefPtr<Texture> texture = Texture::create(1, 1, {0, 0, 0, 0});
        // The gaps matter: there is no "b" and no frame under any "none" name.
        for (const char *name : {"a", "c", "f3", "f4", "f5"}) frames[name] = SpriteFrame::create(texture, {0, 0, 1, 1});
        for (const auto &[name, frame] : frames) FrameCache::add(name, frame);
    }
    ~Views() override { FrameCache::clear(); }
    std::map<std::string, RefPtr<SpriteFrame>> frames;
};

// Any node of that width will do for a label's.
class Wide : public Label {
public:
    explicit Wide(float width) : width_(width) {}
    Size getContentSize() const override { return {width_, 10}; }

private:
    float width_;
};

TEST_F(Views, AnimationsStopAtTheFirstGap) {
    // "b" is missing, so the animation ends after "a" although "c" exists.
    EXPECT_EQ(Utility::createAnimation({"a", "b", "c"}, 0.1f, 1)->getFrames().size(), 1u);
    // Counts down from 5 to 3: three frames of 0.1 s, played twice, last 0.6 s. If the first frame
    // is missing, there is no action at all.
    IntervalAction *downwards = Utility::getFrameAnimate("f%d", 5, 3, 0.1f, 2);
    ASSERT_TRUE(downwards);
    EXPECT_FLOAT_EQ(downwards->getDuration(), 0.6f);
    RefPtr<Sprite> sprite = Sprite::create();
    downwards->start(sprite);
    downwards->step(0);
    EXPECT_EQ(sprite->getSpriteFrame(), frames["f5"].get());
    EXPECT_FALSE(Utility::getFrameAnimate("none%d", 1, 3, 0.1f, 1));
}

TEST_F(Views, LabelsShrinkToFit) {
    Wide label(300), second(500);
    // Labels are only made smaller. A width of 300 fits into 400 and keeps scale 1, but 200 needs
    // 2/3. For a pair the wider label decides for both: 250 / 500 = 0.5. Each call starts from the
    // unscaled width, so a wide enough limit restores 1.
    Utility::resizeLabelByWidth(&label, 400);
    EXPECT_EQ(label.getScale(), 1);
    Utility::resizeLabelByWidth(&label, 200);
    EXPECT_FLOAT_EQ(label.getScale(), 2 / 3.0f);
    Utility::resizeLabelByWidth(&label, &second, 250);
    EXPECT_FLOAT_EQ(label.getScale(), 0.5f);
    EXPECT_FLOAT_EQ(second.getScale(), 0.5f);
    Utility::resizeLabelByWidth(&label, &second, 600);
    EXPECT_EQ(label.getScale(), 1);
}

TEST_F(Views, TouchesOnTheEdgeCount) {
    RefPtr<Node> node = Node::create();
    node->setPosition(100, 50);
    node->setContentSize({20, 10});
    // The node covers x from 100 to 120 and y from 50 to 60, borders included.
    const std::pair<Vec2, bool> cases[] = {
        {{120, 55}, true}, {{120.5f, 55}, false}, {{100, 50}, true}, {{99, 50}, false}};
    for (auto [place, touched] : cases) {
        Touch touch;
        touch.location = place;
        EXPECT_EQ(Utility::nodeTouched(node, touch), touched) << place.x;
    }
}

TEST_F(Views, PathLengths) {
    // The control points are evenly spaced on a line, so any number of segments gives 30, even 0.
    // In the spline's last piece the end point also serves as its own successor; the offset there
    // is 5(t^3 - 2t^2 + t), which peaks at t = 1/3 with 20/27.
    for (int segments : {0, 1, 7, 200})
        EXPECT_NEAR(Utility::getCubicBezierLength({0, 0}, {10, 0}, {20, 0}, {30, 0}, segments), 30, 1e-3);
    EXPECT_EQ(Utility::getCardinalSplineLength({}, 0, 200), 0);
    // As many pieces as points: the last one swings 20/27 past the end and back.
    EXPECT_NEAR(Utility::getCardinalSplineLength({{0, 0}, {10, 0}, {20, 0}}, 0, 200), 20 + 40 / 27.0, 0.01);
}

TEST_F(Views, Bounces) {
    const RefPtr<Scene> scene = Scene::create();
    const RefPtr<Node> node = Node::create();
    scene->addChild(node);
    Director &director = Director::instance();
    director.runScene(scene);
    director.step(0);
    node->setScale(0);
    node->runAction(ActionExtension::actionZoomInWithEase(0.2f, 0.1f, 1.5f, 2));
    // Grows to 1 in 0.2 s, on to 1.5 in 0.1 s, and back to 1 in another 0.1 s. The move below
    // likewise passes its target, reaches the second point and returns.
    const std::pair<float, float> course[] = {{0.1f, 0.5f}, {0.1f, 1}, {0.1f, 1.5f}, {0.1f, 1}};
    for (auto [time, scale] : course) {
        director.step(time);
        EXPECT_NEAR(node->getScale(), scale, 1e-3);
    }
    node->runAction(ActionExtension::actionMoveToWithEase(0.1f, 0.1f, {10, 0}, {20, 0}, 2));
    for (float x : {10, 20, 10}) {
        director.step(0.1f);
        EXPECT_NEAR(node->getPositionX(), x, 1e-2);
    }
}

} // namespace
