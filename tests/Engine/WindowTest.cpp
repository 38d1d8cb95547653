/*
 * These tests drive popup windows, message boxes, toasts and mask layers through a scene whose
 * clock moves when a test calls run. A test opens something, sends taps or back keys between two
 * stretches of time, and then compares parents, opacities, scales and counters. Many checks sit
 * just before and just after the end of an animation, so the durations given to run belong to the
 * expectations. Windows are held in a RefPtr because they are still examined after they have left
 * the scene.
 */
#include "App/UserModel.h"
#include "Engine/BaseMsgBox.h"
#include "Engine/BasePopupWindow.h"
#include "Engine/MaskLayers.h"
#include "Engine/PopupMessage.h"
#include "Engine/Show.h"
#include "Engine/SimpleButton.h"
#include "Engine/ToolkitFixture.h"
#include "platform/scene/Label.h"

namespace {

// Counts the close calls and passes them on, so the window still closes as its base class does. A
// count of 1 after two back keys therefore proves that the second one never arrived.
class Window : public BasePopupWindow {
public:
    static Window *create(int style) { return createRef<Window>(style); }
    void onCloseButtonPressed(Ref *sender) override {
        ++closed;
        BasePopupWindow::onCloseButtonPressed(sender);
    }
    int closed = 0;
};

class WindowTest : public ToolkitTest {
protected:
    // The returned reference keeps the window alive once its exit has removed it from the scene.
    // Windows opened this way share the order 10, so the one added later lies on top.
    RefPtr<Window> open(int style) {
        const RefPtr<Window> window = Window::create(style);
        scene->addChild(window, 10);
        return window;
    }
};

} // namespace

TEST_F(WindowTest, ComesInItsStyle) {
    // The columns hold the mask's opacity and the content's scale right after opening, and the
    // time by which the mask must have its final opacity and the content scale 1. Still is
    // complete from the start and needs no time. The unknown style 99 must behave like Zoom,
    // growing from 0.8 to 1 in 0.3 seconds.
    const struct {
        int style, maskBefore, maskAfter;
        float scaleBefore, time;
    } rows[] = {
        {BasePopupWindow::Bounce, 0, 128, 0, 0.44f},
        {BasePopupWindow::Zoom, 0, 128, 0.8f, 0.3f},
        {BasePopupWindow::Still, 255, 255, 1, 0},
        {BasePopupWindow::Own, 0, 128, 1, 0.1f},
        {99, 0, 128, 0.8f, 0.3f},
    };
    for (const auto &row : rows) {
        const auto window = open(row.style);
        EXPECT_EQ(window->getMaskLayer()->getOpacity(), row.maskBefore);
        EXPECT_EQ(window->getContentLayer()->getScale(), row.scaleBefore);
        run(row.time);
        EXPECT_EQ(window->getMaskLayer()->getOpacity(), row.maskAfter) << row.style;
        EXPECT_EQ(window->getContentLayer()->getScaleX(), 1) << row.style;
        EXPECT_EQ(window->getContentLayer()->convertToWorldSpace({}), Vec2(360, 640));
        window->removeFromParent();
    }
}

TEST_F(WindowTest, TallContentFitsAShortScreen) {
    picture("board.png", 600, 900);
    picture("button.png", 200, 100);
    // The content reaches from 500 down to -500, so it needs 1000 units. A screen of 1280 or 1000
    // leaves it at scale 1, while 960 gives 960 / 1000 = 0.96 and 720 gives 0.72.
    const struct { float screen, scale; } rows[] = {{1280, 1}, {1000, 1}, {960, 0.96f}, {720, 0.72f}};
    for (const auto &[screen, scale] : rows) {
        director.setDesignSize({720, screen});
        int clicks = 0;
        const RefPtr<Window> window = Window::create(BasePopupWindow::Bounce);
        Node *content = window->getContentLayer();
        addPicture(content, "board.png", {0, 50}); // up to 500
        SimpleButton *button = SimpleButton::create(
            "button.png", [&](Ref *) { ++clicks; }, 0);
        button->setPosition(0, -450); // down to -500
        content->addChild(button);
        // A second showing must measure the content afresh. If the scale were applied on top of
        // the old one, the screen of 720 would end at 0.72 * 0.72 = 0.5184.
        for (int time : {1, 2}) { // it may be shown again
            scene->addChild(window);
            run(0.5f);
            EXPECT_NEAR(content->convertToWorldSpace({0, 500}).y, screen / 2 + 500 * scale, 0.01)
                << screen << ", time " << time;
            EXPECT_NEAR(content->convertToWorldSpace({0, -500}).y, screen / 2 - 500 * scale, 0.01)
                << screen << ", time " << time;
            window->removeFromParent();
        }
        scene->addChild(window);
        run(0.5f);
        // The button has to be hit where it is drawn after scaling: on the screen of 720 that is
        // 360 - 450 * 0.72 = 36, close to the lower edge.
        tap({360, screen / 2 - 450 * scale});
        EXPECT_EQ(clicks, 1) << screen;
        window->removeFromParent();
    }
}

TEST_F(WindowTest, TransparentBordersTakeNoRoom) {
    director.setDesignSize({720, 1000});
    std::vector<std::uint8_t> pixels(10 * 1200 * 4, 255);
    // The last 200 of the 1200 pixel rows become transparent. The picture spans 600 to -600 around
    // the content's origin, so what can be seen ends at -400 and is exactly 1000 high. It fits the
    // screen unscaled, but has to move down by 100 to be centred.
    std::fill(pixels.end() - 10 * 200 * 4, pixels.end(), 0);
    TextureCache::add("board.png", Texture::create(10, 1200, pixels));
    const RefPtr<Window> window = Window::create(BasePopupWindow::Zoom);
    addPicture(window->getContentLayer(), "board.png", {});
    scene->addChild(window);
    run(0.5f);
    EXPECT_EQ(window->getContentLayer()->convertToWorldSpace({0, 600}), Vec2(360, 1000));
    EXPECT_EQ(window->getContentLayer()->convertToWorldSpace({0, -400}), Vec2(360, 0));
}

TEST_F(WindowTest, BackKeyClosesTheTopmostOnceAndNothingElse) {
    // Declarators are evaluated from left to right, so below is opened first and lies under above.
    const auto below = open(1), above = open(1);
    back();
    back(); // while it fades
    EXPECT_EQ(above->closed, 1);
    EXPECT_EQ(below->closed, 0);
    // The content is taken off at once, while the window itself stays in the scene until its fade
    // is over. That remaining part is what keeps the second back key from reaching the window
    // below.
    EXPECT_EQ(above->getContentLayer()->getParent(), nullptr);
    run(0.2f);
    EXPECT_EQ(above->getParent(), nullptr);
    back();
    EXPECT_EQ(below->closed, 1);
}

TEST_F(WindowTest, TwoFingersOpenOne) {
    int opened = 0;
    picture("face.png", 100, 100);
    for (const float x : {200.0f, 500.0f})
        show(SimpleButton::create(
                 "face.png", [&](Ref *) { opened += open(1) != nullptr; }, 0),
             {x, 640});
    // Both fingers go down before the first one is lifted. The window opened by the first release
    // must then keep the second release from clicking the other button.
    for (const Phase phase : {Phase::Began, Phase::Ended})
        for (const int finger : {1, 2}) touch(phase, {finger == 1 ? 200.0f : 500.0f, 640}, finger);
    EXPECT_EQ(opened, 1);
}

TEST_F(WindowTest, NothingBelowIsTouched) {
    int clicks = 0;
    picture("face.png", 100, 100);
    const auto button = show(SimpleButton::create(
        "face.png", [&](Ref *) { ++clicks; }, 0));
    const auto window = open(1);
    tap({360, 640});
    // Leaving takes time, and the window has to go on swallowing touches until it is out of the
    // scene. Otherwise the second tap would reach the button under a window that can still be
    // seen.
    window->exitWithAnimation();
    tap({360, 640});
    EXPECT_EQ(clicks, 0) << "not even while it fades";
    run(0.2f);
    tap({360, 640});
    EXPECT_EQ(clicks, 1);
}

TEST_F(WindowTest, CanBeShownAgain) {
    const auto window = open(1);
    window->exitWithAnimation();
    run(0.3f);
    // Leaving took the content off the window and faded the mask. Adding the same window again
    // must undo both, so the content needs a parent and the mask its 128 once more.
    scene->addChild(window, 10);
    run(0.5f);
    EXPECT_NE(window->getContentLayer()->getParent(), nullptr);
    EXPECT_EQ(window->getMaskLayer()->getOpacity(), 128);
    EXPECT_EQ(window->getParent(), scene.get());
}

TEST_F(WindowTest, GoldBoardFollowsTheGold) {
    picture("window/goldmall/jinbikuang.png", 214, 64);
    const auto window = open(1);
    window->addGoldBoardToTop();
    const Node *board = window->getContentLayer()->getChildren().at(0);
    const auto *label = dynamic_cast<Label *>(board->getChildren().at(0).get());
    ASSERT_TRUE(label);
    const std::string before = label->getString();
    // The board shows the hard currency, so a change of the soft currency must leave its text
    // alone.
    UserModel::instance()->setSoftCurrency(77, false);
    EXPECT_EQ(label->getString(), before);
    UserModel::instance()->setHardCurrency(1234567890, false);
    EXPECT_EQ(label->getString(), "1234567890");
    // Ten digits are too wide for the board and the label is shrunk to 120 units. The short number
    // afterwards must bring the scale back to 1, so the fit is worked out anew at each change.
    EXPECT_NEAR(label->getContentSize().width * label->getScale(), 120, 0.5f);
    UserModel::instance()->setHardCurrency(5, false);
    EXPECT_EQ(label->getScale(), 1);
}

TEST_F(WindowTest, BoxesTakeOneAnswer) {
    picture("window/msgbox/btn_yes.png", 200, 80);
    picture("window/msgbox/btn_confirm.png", 200, 80);
    std::string answers;
    const auto ask = [&](int type) {
        BaseMsgBox *box = BaseMsgBox::create(type);
        // The letter is captured by value because the returned handler outlives this call of note;
        // answers lives in the test and is captured by reference.
        const auto note = [&answers](char letter) { return [&answers, letter](Ref *) { answers += letter; }; };
        box->setYesNoEvent(note('y'), note('n'));
        box->setConfirmEvent(note('c'));
        return show(box);
    };
    auto box = ask(BaseMsgBox::YesNo);
    run(0.4f);
    tap({500, 540});
    back();
    EXPECT_EQ(answers, "y") << "back after an answer is no second one";
    run(0.2f);
    EXPECT_EQ(box->getParent(), nullptr);

    // What the back key means depends on the type: it confirms a Confirm box, says no to a YesNo
    // box and gives no answer to a YesNoClose box.
    const struct {
        int type;
        const char *answer;
    } rows[] = {{BaseMsgBox::Confirm, "c"}, {BaseMsgBox::YesNo, "n"}, {BaseMsgBox::YesNoClose, ""}};
    for (const auto &[type, answer] : rows) {
        answers.clear();
        box = ask(type);
        back();
        EXPECT_EQ(answers, answer);
        run(0.3f);
        // An answer and the closing belong together: the box must have left the scene exactly when
        // the row expects a letter.
        EXPECT_EQ(box->getParent() == nullptr, *answer != 0);
        box->removeFromParent();
    }
}

TEST_F(WindowTest, AnAnswerMayTakeTheBoxAway) {
    const auto box = show(BaseMsgBox::create(BaseMsgBox::YesNo));
    // The handler removes the box while onYesButtonPressed is still running, so that method must
    // bear losing its parent halfway. The handler receives the box itself, not the null sender
    // passed in below. The run at the end gives leftover actions the chance to touch the removed
    // box.
    box->setYesNoEvent([](Ref *self) { dynamic_cast<Node *>(self)->removeFromParent(); }, nullptr);
    box->onYesButtonPressed(nullptr);
    EXPECT_EQ(box->getParent(), nullptr);
    run(0.3f);
}

TEST_F(WindowTest, ToastComesStaysAndGoes) {
    bool stayed = false;
    PopupMessage::showWithFunc("A text far wider than any phone could ever show on a line of its own, in any case",
                               [&] { stayed = true; }, {"fonts/Vo-Loyola.otf", 40, 2});
    const RefPtr<Node> toast = scene->getChildren().at(0);
    EXPECT_EQ(toast->getPosition(), Vec2(360, 832));
    const Node *label = toast->getChildren().back();
    // The text stays on one line and is scaled down to a width of 684, which fits the 720 wide
    // screen.
    EXPECT_NEAR(label->getContentSize().width * label->getScale(), 684, 0.5f);
    // At 1.35 seconds the toast is still fully opaque and its callback has not run. By 1.45
    // seconds the callback has run, and by 2.05 the toast has left the scene.
    run(1.35f);
    EXPECT_EQ(toast->getOpacity(), 255);
    EXPECT_FALSE(stayed);
    run(0.1f);
    EXPECT_TRUE(stayed);
    run(0.6f);
    EXPECT_EQ(toast->getParent(), nullptr);
    // A font that can't be loaded must leave the scene empty, not add a toast without text.
    PopupMessage::show("No such font", {"fonts/none.otf", 40});
    EXPECT_EQ(scene->getChildrenCount(), 0);
}

TEST_F(WindowTest, MasksSwallowUntilTheyAreGone) {
    int clicks = 0;
    picture("face.png", 100, 100);
    const auto button = show(SimpleButton::create(
        "face.png", [&](Ref *) { ++clicks; }, 0));
    const auto mask = show(NormalMaskLayer::create({0, 0, 0, 200}), {0, 0}, 5);
    mask->setOpacity(90);
    EXPECT_EQ(mask->getChildren().at(0)->getOpacity(), 90);
    mask->hideMaskWithEffect();
    // The hiding ends between 0.25 and 0.35 seconds. The tap falls just before that, when the mask
    // is almost gone but must still swallow it.
    run(0.25f);
    tap({360, 640});
    run(0.1f);
    EXPECT_EQ(mask->getParent(), nullptr);
    const auto clear = show(TransparentMaskLayer::create(), {0, 0}, 5);
    tap({360, 640});
    // This covers both taps so far, the one during the hiding and the one on the transparent mask.
    EXPECT_EQ(clicks, 0);
    clear->removeFromParent();
    tap({360, 640});
    EXPECT_EQ(clicks, 1);
}
