/*
 * Shows a skeleton hand that taps, taps from above or drags. Every gesture starts in appear, which
 * sets the hand upright, transparent and visible at its place, and then fades it in. Call rest
 * between gestures: appear stops no action, so an earlier drag would go on moving the hand.
 */
#include "Scene/Tutorial/TutorialHand.h"

#include "Engine/Show.h"
#include "platform/action/Actions.h"

namespace {
constexpr char File[] = "Tutorial/hand";
constexpr Pose HandPose{{170, -140}, 0.65f};
constexpr float Fade = 0.2f, FromAbove = -90;
constexpr Vec2 Finger{45.4f, -128.5f}, FingerFromAbove{126, 44};

Vec2 middleOf(Rect area) { return {area.x + area.width / 2, area.y + area.height / 2}; }
} // namespace

bool TutorialHand::init() {
    setCascadeOpacityEnabled(true);
    setVisible(false);
    hand_ = addSkeleton(this, File, HandPose);
    return true;
}

// For an area with its middle at (200, 300) the node goes to (154.6, 428.5).
Vec2 TutorialHand::over(Rect area) { return middleOf(area) - Finger; }

void TutorialHand::appear(Vec2 place) {
    setPosition(place);
    setRotation(0);
    setOpacity(0);
    setVisible(true);
}

void TutorialHand::tap(Vec2 place, bool twice) {
    appear(place);
    runAction(act::fadeIn(Fade));
    play(hand_, twice ? "shuangji" : "dianji", true);
}

void TutorialHand::tapBooster(Rect area, bool twice) {
    tap(middleOf(area) - FingerFromAbove, twice);
    // Must follow tap, since appear sets the rotation to 0.
    setRotation(FromAbove);
}

void TutorialHand::drag(Vec2 from, Vec2 to) {
    appear(from);
    // One round lasts 2.7 s; the jump back to the start happens while the hand is invisible.
    Action *drag =
        act::sequence({act::call([this] { play(hand_, "tuozhuai"); }), act::wait(0.6f), act::moveTo(0.3f, to),
                       act::wait(0.2f), act::fadeOut(0.3f), act::place(from), act::wait(1), act::fadeIn(0.3f)});
    // The RefPtr keeps the drag alive until the fade is over and the loop takes it.
    runAction(act::sequence(
        {act::fadeIn(Fade), act::call([this, loop = RefPtr<Action>(drag)] { runAction(act::repeatForever(loop)); })}));
}

void TutorialHand::rest() {
    stopAllActions();
    setVisible(false);
}
