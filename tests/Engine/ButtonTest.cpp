/*
 * Drives buttons with simulated touches and checks which of them reach the callback, what the
 * button looks like meanwhile and where it can be hit. The fixture registers the pictures, face()
 * puts a button in the middle of the screen, and count() supplies a callback that raises the
 * shared clicks counter. Calls to run() stand between touches where springing back or the pause
 * between two clicks needs time to pass.
 */
#include "Engine/SimpleButtonInScrollView.h"

#include "App/SoundModel.h"
#include "Engine/PopupMessage.h"
#include "Engine/SwitchButton.h"
#include "Engine/ToolkitFixture.h"

namespace {

class ButtonTest : public ToolkitTest {
protected:
    ButtonTest() {
        picture("face.png", 100, 60);
        picture("other.png", 100, 60);
        for (const char *piece : {"green_left", "green_centre", "green_right", "blue_left", "blue_centre", "blue_right",
                                  "grey_left", "grey_centre", "grey_right"})
            picture(std::string("UI/Button/") + piece + "_btn.png", 40, 80);
    }
    SimpleButton::Callback count() {
        return [this](Ref *) { ++clicks; };
    }
    RefPtr<SimpleButton> face(int mode = SimpleButton::Swallow) {
        return show(SimpleButton::create("face.png", count(), mode));
    }
    int clicks = 0;
};

constexpr Vec2 Middle{360, 640};

} // namespace

TEST_F(ButtonTest, SkinNamesChooseColourAndSize) {
    const RefPtr<SimpleButton> green = SimpleButton::create("UI/Button/green_long_btn.png", nullptr, 0);
    const RefPtr<SimpleButton> blue = SimpleButton::create("UI/Button/blue_long_btn.png", nullptr, 0);
    // The size goes with the name of the skin, as the registered pieces measure just 40 by 80.
    EXPECT_EQ(green->getContentSize(), Size(473, 94));
    EXPECT_EQ(blue->getContentSize(), Size(334, 97));
    EXPECT_EQ(blue->getBtnSprite()->getBtnColor(), btnColor::Blue);
    EXPECT_FALSE(SimpleButton::create("UI/Button/red_long_btn.png", nullptr, 0)) << "there is no such skin";
    EXPECT_FALSE(SimpleButton::create("missing.png", nullptr, 0));
    EXPECT_TRUE(SimpleButtonInScrollView::create(nullptr, "missing.png", nullptr, 0)) << "it exists without a face";
}

TEST_F(ButtonTest, SkinStretchesItsMiddleOnly) {
    // At height 40 the 80 high pieces are halved, so each end is 20 wide. The middle starts at 20
    // and has to fill 200 - 2 * 20 = 160, which is 4 times its 40.
    const RefPtr<ButtonSprite> skin = ButtonSprite::create(btnColor::Green, {200, 40});
    const auto &[left, middle, right] = skin->getPieces();
    EXPECT_EQ(left->getScale(), 0.5f);
    EXPECT_EQ(middle->getPosition(), Vec2(20, 0));
    EXPECT_EQ(middle->getScaleX(), 4);
    EXPECT_EQ(right->getPosition(), Vec2(180, 0));
    skin->setDisplayFrames(btnColor::Blue, {40, 40}); // no room between the ends
    EXPECT_EQ(right->getPosition(), Vec2(180, 0));
}

TEST_F(ButtonTest, SpringsBackBeforeItTakesTheNextTap) {
    const auto button = face();
    tap(Middle);
    EXPECT_EQ(clicks, 1);
    run(0.3f);
    tap(Middle);
    EXPECT_EQ(clicks, 1) << "still springing back";
    run(0.3f);
    tap(Middle);
    EXPECT_EQ(clicks, 2);
}

TEST_F(ButtonTest, OnlyInAScrollViewADragIsNoClick) {
    for (const int mode : {SimpleButton::Swallow, SimpleButton::PassOn}) {
        clicks = 0;
        const auto button = face(mode);
        touch(Phase::Began, Middle);
        touch(Phase::Moved, Middle + Vec2(6, 0));
        // The finger is back where it began, so it is the 6 points of movement and not the place
        // of lifting that cost the PassOn button its click.
        touch(Phase::Ended, Middle);
        EXPECT_EQ(clicks, mode == SimpleButton::Swallow ? 1 : 0);
        // Otherwise the next button would share its place with this one.
        button->removeFromParent();
    }
}

TEST_F(ButtonTest, AFingerThatLeavesOrIsTakenAwayDoesNotClick) {
    const auto button = face();
    touch(Phase::Began, Middle);
    run(0.6f);
    EXPECT_NEAR(button->getContainer()->getScale(), 0.8f, 0.01f);
    // This point lies outside the picture, so the button grows back while the finger is still
    // down.
    touch(Phase::Moved, {10, 10});
    run(0.6f);
    EXPECT_NEAR(button->getContainer()->getScale(), 1, 0.01f);
    touch(Phase::Ended, {10, 10});
    run(0.6f);
    touch(Phase::Began, Middle);
    touch(Phase::Cancelled, Middle);
    EXPECT_EQ(clicks, 0);
}

TEST_F(ButtonTest, DisabledRefusesAndGreyAloneDoesNot) {
    const auto button = face();
    // The second argument decides whether only the look changes: with false the tap is refused,
    // with true the button turns grey but still clicks.
    button->setDisabled(true, false);
    tap(Middle);
    EXPECT_EQ(clicks, 0);
    button->setDisabled(false, false);
    button->setDisabled(true, true);
    EXPECT_EQ(button->getSprite()->getProgram(), Program::grey());
    tap(Middle);
    EXPECT_EQ(clicks, 1);
    button->setDisabled(false, true);
    EXPECT_EQ(button->getSprite()->getProgram(), nullptr);

    const auto skin = show(SimpleButton::create(btnColor::Green, {200, 80}, nullptr, 0));
    const Sprite *left = skin->getBtnSprite()->getPieces()[0];
    const SpriteFrame *own = left->getSpriteFrame();
    skin->setDisabled(true, true);
    EXPECT_NE(left->getSpriteFrame(), own);
    skin->setDisabled(false, true);
    EXPECT_EQ(left->getSpriteFrame(), own) << "a look-only grey can be taken back";
}

TEST_F(ButtonTest, TouchArea) {
    const auto button = face();
    // Offsets count from the centre of the 100 by 60 picture, which reaches 50 sideways and 30 up;
    // scaled by 1.5 that is 75 and 45.
    const auto hits = [&](Vec2 offset) {
        Touch finger;
        finger.location = Middle + offset;
        return button->touchInsideButton(finger);
    };
    EXPECT_TRUE(hits({49, 0}));
    EXPECT_FALSE(hits({60, 0}));
    button->setTouchAreaScale(1.5f);
    EXPECT_TRUE(hits({74, 44}));
    EXPECT_FALSE(hits({76, 0}));
    button->setTouchRect({0, 0, 10, 10}); // lower left
    // Seen from the lower left corner this is the point (5, 5), inside the rectangle, while the
    // centre is (50, 30).
    EXPECT_TRUE(hits({-45, -25}));
    EXPECT_FALSE(hits({0, 0}));
    button->setTouchRect({});
    button->setScale(0);
    EXPECT_FALSE(hits({0, 0})) << "a window that is still flat has nothing to press";
}

TEST_F(ButtonTest, NothingScrolledOutOfSightReacts) {
    const auto view = show(ScrollView::create({200, 200}), {0, 0});
    view->setInnerSize({200, 600});
    auto *button = SimpleButtonInScrollView::create(view, "face.png", count(), SimpleButton::PassOn);
    // The button spans 160 to 220 in height and the view ends at 200, so the tap at 210 meets only
    // the part that is cut off.
    button->setPosition(100, 190);
    view->addChild(button, 0);
    tap({100, 210});
    EXPECT_EQ(clicks, 0);
    tap({100, 185});
    EXPECT_EQ(clicks, 1);
}

TEST_F(ButtonTest, TwoPicturesShowWithoutSpring) {
    const auto button = show(SimpleButton::create("face.png", "other.png", count(), 0));
    touch(Phase::Began, Middle);
    EXPECT_EQ(button->getSprite()->getSpriteFrame(), FrameCache::find("other.png"));
    EXPECT_EQ(button->getContainer()->getNumberOfRunningActions(), 0);
    touch(Phase::Ended, Middle);
    EXPECT_EQ(button->getSprite()->getSpriteFrame(), FrameCache::find("face.png"));
    EXPECT_EQ(clicks, 1);
}

TEST_F(ButtonTest, ClicksInAHurryCountOnce) {
    const auto button = show(SimpleButton::create("face.png", "other.png", count(), 0));
    tap(Middle);
    run(0.14f);
    tap(Middle);
    EXPECT_EQ(clicks, 1);
    // The refused tap at 0.14 doesn't start the wait anew: 0.16 seconds after the first click the
    // next one counts.
    run(0.02f);
    tap(Middle);
    EXPECT_EQ(clicks, 2);
}

TEST_F(ButtonTest, SwitchFlipsOnceForTwoQuickTaps) {
    SoundModel::instance()->setMusicOn(false);
    const auto button = show(SwitchButton::create(0, "face.png", "other.png"));
    button->setOn(false);
    const auto shown = [&] { return button->getButton()->getSprite()->getSpriteFrame(); };
    EXPECT_EQ(shown(), FrameCache::find("other.png"));
    tap(Middle);
    run(0.2f);
    tap(Middle);
    // A second flip would have turned the music off again, so on means that just one tap was
    // taken.
    EXPECT_TRUE(SoundModel::instance()->getMusicOn());
    EXPECT_EQ(shown(), FrameCache::find("face.png"));
    EXPECT_FALSE(SwitchButton::create(3, "face.png", "other.png"));
}
