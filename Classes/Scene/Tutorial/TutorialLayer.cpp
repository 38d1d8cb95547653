/*
 * Plays a tutorial over the game, step by step. nextStepHandler ends a step and fades the layer
 * out, nextStepPreHandler clears up and fetches the next step, and onShowMask cuts the openings
 * and fades in. nextStepLastHandler then adds bubble, touch areas, hand and arrows, at once or
 * when the board has come to rest. The popup's type picks the rules by which touches end the step
 * or reach the game. isEnding_ and isShown_ keep a step from ending or showing twice. When no step
 * is left, TutorialManager is asked to remove the layer.
 */
#include "Scene/Tutorial/TutorialLayer.h"

#include "App/LocalizationModel.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/BoardStateMachine.h"
#include "Scene/BaseCharacter.h"
#include "Scene/BoosterBar.h"
#include "Scene/GameLayer.h"
#include "Scene/Tutorial/TutorialHand.h"
#include "Scene/Tutorial/TutorialManager.h"
#include "Scene/Tutorial/TutorialMask.h"
#include "Scene/Tutorial/TutorialModel.h"
#include "Scene/Tutorial/TutorialPopupWindow.h"
#include "Scene/WindowParts.h"
#include "platform/action/Actions.h"
#include "platform/app/Director.h"
#include "platform/scene/RenderTexture.h"

#include <algorithm>
#include <utility>

namespace {

// What a new touch does. Gate keeps it from the game unless it is in an area; Bubble moves on at
// once; Claim takes it and decides when it ends; PassOn lets the game have it too when it is in an
// area.
enum class Began { Gate, Bubble, Claim, PassOn };
// What a lifted finger does. Button presses the bubble's button, or moves on by an area if the
// mask allows that; Area moves on if the touch began and ended in an area.
enum class Ended { Nothing, Button, Area };

// How the types of popup windows differ.
struct PopupRules {
    // waitsForBoard holds back bubble, hand and arrows while pieces move; the darkness comes at
    // once. plainCover replaces the mask by an even darkness while the step fades out.
    bool speaks, hasButton, waitsForBoard, plainCover;
    Began began;
    Ended ended;
    bool onlyTaps; // a drag ends nothing
};
// The popup's type is the index, 0 to 10, so rows can't be moved without changing what the
// tutorial files mean.
constexpr PopupRules Rules[] = {
    {false, false, false, false, Began::Gate, Ended::Nothing, false},
    {true, true, false, false, Began::Bubble, Ended::Nothing, false},
    {true, false, false, false, Began::Gate, Ended::Nothing, false},
    {true, true, true, false, Began::Bubble, Ended::Nothing, false},
    {true, false, true, false, Began::Gate, Ended::Nothing, false},
    {true, true, false, true, Began::Claim, Ended::Button, false},
    {true, false, false, true, Began::PassOn, Ended::Area, false},
    {true, true, false, true, Began::Claim, Ended::Button, true},
    {true, false, false, true, Began::PassOn, Ended::Area, true},
    {true, false, false, true, Began::PassOn, Ended::Nothing, false},
    {false, false, false, true, Began::Gate, Ended::Nothing, false},
};
constexpr int ButtonOnly = 9; // a popup type that ends by a call from outside

const PopupRules &rulesOf(const TutorialStep &step) {
    const int type = step.popupWindow.type;
    // A type outside the table, such as -1 or 11, gets the rules of row 0, which has no bubble
    // text and gates the touches.
    return Rules[type > 0 && type < int(std::size(Rules)) ? type : 0];
}

enum PointType { CellPoint = 1, BoosterPoint, MascotPoint, RectPoint };

constexpr int SilentAvatar = 16;
constexpr char ShowMask[] = "TutorialShowMask";
constexpr float Fade = 0.2f, TapWidth = 5;

constexpr float BelowTopBar = 262, SquareShape = 1.15f;
constexpr TextStyle SkipText{28, Color::White, Color::White, 0, 0, 185};

bool boardRests() {
    const Board *board = Board::instance();
    // Without a board, as on the map, there is nothing to wait for.
    const int state = board ? board->getStateMachine()->getCurState() : StateStable;
    return state == StateStable || state == StatePrompt;
}

} // namespace

TutorialLayer *TutorialLayer::create() { return createRef<TutorialLayer>(); }

TutorialLayer::~TutorialLayer() {
    // The observers hold a bare pointer to this layer, so they must be gone before it is.
    Director::instance().events().ignoreAll(this);
    TutorialManager::getInstance()->forget(this);
}

bool TutorialLayer::init() {
    if (!Layer::init()) return false;
    const Size screen = Director::instance().getWinSize();
    mask_ = RenderTexture::create(int(screen.width), int(screen.height));
    if (!mask_) return false;
    mask_->setCascadeOpacityEnabled(true);
    addChild(mask_);
    // The setting is in percent: 60 becomes an alpha of 60 * 255 / 100 = 153.
    const int opacity = std::clamp(TutorialModel::instance()->getTutorialConfig().tutorialOpacity, 0, 100);
    Node *plain = ColorLayer::create({0, 0, 0, std::uint8_t(opacity * 255 / 100)});
    cover_ = Node::create();
    cover_->setCascadeOpacityEnabled(true);
    cover_->addChild(plain);
    cover_->setVisible(false);
    addChild(cover_);
    if (!addBubble() || !addSkipButton()) return false;

    hand_ = TutorialHand::create();
    addChild(hand_);

    setCascadeOpacityEnabled(true);
    // Comes after addSkipButton, so that the setOpacity below also turns the button off.
    setOpacity(0); // until the first step fades in
    setTouchEnabled(true);
    Events &events = Director::instance().events();
    const auto observe = [&](const char *event, void (TutorialLayer::*handler)(Ref *)) {
        // handler is copied, because the observer lives on after init has returned.
        events.observe(this, event, [this, handler](Ref *sender) { (this->*handler)(sender); });
    };
    observe("TutorialNextStepHandler", &TutorialLayer::nextStepHandler);
    observe(ShowMask, &TutorialLayer::onShowMask);
    observe("TutorialShowWindowGesture", &TutorialLayer::nextStepLastHandler);
    observe("tutorialNextStepByTouchButton", &TutorialLayer::onNextStepCalledByTouchButton);
    return true;
}

bool TutorialLayer::addBubble() {
    bubble_ = TutorialPopupWindow::create("game/tutoralInfo.png", "game/btn_confirm.png",
                                          {LocalizationModel::instance()->getFontName(), 30, 2});
    if (!bubble_) return false;
    bubble_->setVisible(false);
    addChild(bubble_);
    return true;
}

bool TutorialLayer::addSkipButton() {
    skipButton_ =
        addButton(this, "GameUI/skipBonus/text_bg.png", {}, [this](Ref *sender) { onSkipButtonPressed(sender); });
    if (!skipButton_) return false;
    if (addCaption(skipButton_, gameText("game_skip_bonus_button"), SkipText))
        skipButton_->enableLabelShadowEffect({0, 0, 0, 128}, {0, -2});
    skipButton_->setPressScale(0.95f);
    skipButton_->setCascadeOpacityEnabled(true);
    const TutorialConfig &config = TutorialModel::instance()->getTutorialConfig();
    const Size screen = Director::instance().getWinSize();
    // On a screen of 640 x 1136 a skip of (50, 90) in percent means (320, 1022.4). The limit below
    // then brings y down to 1136 - 262 = 874, clear of the top bar.
    const Vec2 place =
        config.isRatio ? Vec2(screen.width * config.skip.x / 100, screen.height * config.skip.y / 100) : config.skip;
    skipButton_->setPosition(place.x, std::min(place.y, screen.height - BelowTopBar));
    skipButton_->setVisible(config.skip != Vec2());
    return true;
}

void TutorialLayer::onNextStepCalledByTouchButton(Ref *) {
    // Such a step has no end by touch in its rules; this event is how a button elsewhere ends it.
    // For other types the event does nothing.
    if (step_.popupWindow.type == ButtonOnly) nextStepHandler(nullptr);
}

void TutorialLayer::onSkipButtonPressed(Ref *) {
    // A fade-out may be under way whose last action would fetch another step. Stopping it and
    // setting isEnding_ makes sure that no step starts or shows during the clean-up below.
    stopAllActions();
    isEnding_ = true;
    const GameLayer *scene = GameLayer::instance();
    if (BoosterBar *bar = scene ? scene->getGamePowerBoard() : nullptr; bar && bar->getChoosePowerID() != -1)
        bar->getPowerBoardController()->unChoosePower(); // a lesson's, which nothing explains any more
    if (Board *board = Board::instance()) board->stopPrompt();
    TutorialModel::instance()->setIsInTutorial(false);
    onRemoveTutorial(nullptr);
}

void TutorialLayer::onRemoveTutorial(Ref *) { TutorialManager::getInstance()->removeTutorial(removeCode_); }

std::vector<int> TutorialLayer::getOpenAreaTypes() const {
    std::vector<int> types;
    for (const OpenArea &area : step_.openAreas) types.push_back(area.type);
    return types;
}

// Empty unless the gesture is a swap with two points. The match isn't computed: it is the cells of
// the open areas without the swap's `to`. Areas (2, 5), (3, 5), (4, 5) with `to` at (3, 5) leave
// (2, 5) and (4, 5).
LevelStage::TutorialSwap TutorialLayer::getSwap() const {
    const std::vector<TouchablePoint> &points = step_.gesture.points;
    if (step_.gesture.type != SwapGesture || points.size() < 2) return {};
    LevelStage::TutorialSwap swap{points[0].position, points[1].position, getMatchedPoints()};
    std::erase(swap.matched, swap.to); // the piece there goes away
    return swap;
}

std::vector<Vec2> TutorialLayer::getMatchedPoints() const {
    std::vector<Vec2> cells;
    for (const OpenArea &area : step_.openAreas) cells.push_back(area.position);
    return cells;
}

// One step, from its end to the next one.

void TutorialLayer::nextStepHandler(Ref *) {
    // Touches, events and onActionDone can all ask for the next step during one fade; the first
    // wins. The flag falls again when a new step has been fetched.
    if (isEnding_) return;
    isEnding_ = true;
    bubble_->setCanNextStep(false);
    // From here until the new mask is drawn no point counts as inside an area.
    touchable_.clear();
    clearArrows();
    // The first call has no step to end: it marks the tutorial as running and uses a fade of 0 s.
    if (!hasBegun_) {
        TutorialModel::instance()->setIsInTutorial(true);
    } else if (rulesOf(step_).plainCover) {
        mask_->setVisible(false);
        cover_->setVisible(true);
    }
    runAction(act::sequence({act::fadeOut(hasBegun_ ? Fade : 0), act::call([this] { nextStepPreHandler(nullptr); })}));
}

// Runs while the layer is invisible, so the old step's parts can vanish without a jump. If no step
// is left, isEnding_ stays true and later calls to go on are ignored.
void TutorialLayer::nextStepPreHandler(Ref *) {
    bubble_->rest();
    bubble_->setVisible(false);
    hand_->rest();
    mask_->setVisible(true);
    cover_->setVisible(false);
    hasBegun_ = true;
    touches_ = 0;
    if (!TutorialModel::instance()->popTutorialStep(step_)) return onRemoveTutorial(nullptr);
    isEnding_ = isShown_ = false;
    Director::instance().events().post(ShowMask);
}

void TutorialLayer::onShowMask(Ref *) {
    // Must come first: it sets touchable_ and handPlace_, which the hand and the arrows need.
    nextStepPostHandler(nullptr);
    // The exchange stands first so that skipsDelay_ is used up by this step even if the step
    // wouldn't have waited. If the board still moves, onBoardStable shows the rest later.
    if (std::exchange(skipsDelay_, false) || !rulesOf(step_).waitsForBoard || boardRests())
        nextStepLastHandler(nullptr);
    runAction(act::fadeIn(Fade));
}

void TutorialLayer::nextStepPostHandler(Ref *) {
    TutorialMask mask(*this, TutorialModel::instance()->getTutorialConfig().tutorialOpacity);
    for (const OpenArea &area : step_.openAreas) mask.open(area);
    mask.drawInto(*mask_);
    // Replaces the list; addTouchableAreas later appends the gesture's own areas to it.
    touchable_ = mask.getTouchableArea();
    areaAdvances_ = mask.areaAdvances();
    // If the mask finds no place for the hand, the previous one is kept.
    for (const TouchablePoint &point : step_.gesture.points)
        if (point.type == MascotPoint) handPlace_ = mask.handOnHud(point).value_or(handPlace_);
}

void TutorialLayer::onActionDone() {
    // The player has just done what was asked, so the next step's bubble shouldn't wait for the
    // board that this set in motion.
    skipsDelay_ = true;
    nextStepHandler(nullptr);
}

void TutorialLayer::onBoardStable() {
    // May be called whenever the board comes to rest: once the step has been shown,
    // nextStepLastHandler ignores it.
    if (hasBegun_ && rulesOf(step_).waitsForBoard) nextStepLastHandler(nullptr);
}

void TutorialLayer::cancelPopWindowDelay() {
    if (rulesOf(step_).waitsForBoard) nextStepLastHandler(nullptr);
}

void TutorialLayer::nextStepLastHandler(Ref *) {
    // Reached from onShowMask, from the board and from an event, in any order; the first call
    // shows the step, and none does while it ends.
    if (isShown_ || isEnding_) return;
    isShown_ = true;
    showBubble();
    // Before the hand and the arrows, which take their place from the first area in touchable_.
    addTouchableAreas();
    showHand();
    addArrows();
    ++shownSteps_;
}

void TutorialLayer::showBubble() {
    const PopupWindow &popup = step_.popupWindow;
    if (popup.type == 0) return;
    const Size screen = Director::instance().getWinSize();
    if (TutorialModel::instance()->getTutorialConfig().isBesideLevel()) {
        bubble_->setAnchorPoint({0.5f, 0.5f});
        // Beside the level the position is in percent: (50, 30) on 640 x 1136 gives (320, 340.8).
        bubble_->setPosition(screen.width * popup.position.x / 100, screen.height * popup.position.y / 100);
    } else { // on a row of the board, as large beside it as on a phone
        const Rect row = tutorialCell(*this, {0, popup.position.y});
        // A screen of 800 x 900 is square in this sense, as 900 < 920. The bubble then keeps its
        // full size and hangs from the top edge instead of standing on the row.
        const bool isSquare = screen.height < screen.width * SquareShape; // it would hide half of the small board
        bubble_->setAnchorPoint({0.5f, 0});
        bubble_->setScale(isSquare ? 1 : row.width / CellSize);
        bubble_->setPosition(screen.width / 2, isSquare ? screen.height - bubble_->getContentSize().height : row.y);
    }
    const PopupRules &rules = rulesOf(step_);
    if (rules.speaks)
        bubble_->updateContent(popup.content, rules.hasButton, [this](Ref *) { onNextStepButtonPressed(nullptr); });
    // Avatar type 16 hides the bubble, though its text and button have been set.
    bubble_->setVisible(popup.avatarType != SilentAvatar);
}

bool TutorialLayer::hasHand() const { return step_.gesture.type != NoGesture && step_.gesture.type != WordsGesture; }

void TutorialLayer::addTouchableAreas() {
    // Gestures without a hand add no areas; what the mask opened stays touchable.
    if (!hasHand()) return;
    for (const TouchablePoint &point : step_.gesture.points) {
        if (point.type == CellPoint) touchable_.push_back(tutorialCell(*this, point.position));
        if (point.type == BoosterPoint) addBooster(point.position);
        if (point.type == MascotPoint) addMascot();
        if (point.type == RectPoint) touchable_.push_back(point.rect);
    }
}

// With one use for nothing.
void TutorialLayer::addBooster(Vec2 slot) {
    if (const GameLayer *scene = GameLayer::instance()) scene->getGamePowerBoard()->addOneTmpPowerOnPos(slot);
    touchable_.push_back(tutorialBooster(*this, slot));
}

void TutorialLayer::addMascot() {
    const GameLayer *scene = GameLayer::instance();
    const BaseCharacter *mascot = scene ? scene->getCharacter() : nullptr;
    if (!mascot) return;
    // The mascot's own origin is taken as its middle. At (300, 500), with a size of 100 x 200 and
    // a scale of 0.5, the area is (275, 450, 50, 100).
    const Vec2 middle = convertToNodeSpace(mascot->convertToWorldSpace({}));
    const Size size = mascot->getContentSize();
    const float width = size.width * mascot->getScaleX(), height = size.height * mascot->getScaleY();
    touchable_.push_back({middle.x - width / 2, middle.y - height / 2, width, height});
}

void TutorialLayer::showHand() {
    // A swap drags from the first area to the last, PointGesture taps at the place kept from the
    // mask, a booster is tapped from above, and the rest tap the middle of the first area. With no
    // area there is no hand.
    if (!hasHand() || touchable_.empty()) return;
    const Rect first = touchable_.front();
    const auto &gesture = step_.gesture;
    if (gesture.type == SwapGesture) {
        if (Board *board = Board::instance()) board->showTutorialPrompt();
        return hand_->drag(TutorialHand::over(first), TutorialHand::over(touchable_.back()));
    }
    const bool twice = step_.touchCount > 1;
    if (gesture.type == PointGesture) return hand_->tap(handPlace_, twice);
    const bool onBooster = !gesture.points.empty() && gesture.points[0].type == BoosterPoint;
    onBooster ? hand_->tapBooster(first, twice) : hand_->tap(TutorialHand::over(first), twice);
}

void TutorialLayer::addArrows() {
    for (const TutorialArrowConfig &row : step_.arrows) createArrow(row);
}

void TutorialLayer::createArrow(const TutorialArrowConfig &row) {
    // The offset counts from the corner of the first area, or from (0, 0) without one.
    const Rect start = touchable_.empty() ? Rect() : touchable_.front();
    Sprite *arrow = addPicture(this, "Tutorial/arrow.png", Vec2(start.x, start.y) + row.offset);
    if (!arrow) return;
    arrow->setAnchorPoint({0.5f, 1});
    arrow->setRotation(row.rotation);
    arrow->setScale(row.scale);
    arrows_.push_back(arrow);
}

void TutorialLayer::clearArrows() {
    for (Node *arrow : arrows_) arrow->removeFromParent();
    arrows_.clear();
}

void TutorialLayer::onNextStepButtonPressed(Ref *) {
    if (bubble_->getCanNextStep()) nextStepHandler(nullptr);
}

// What can't be seen can't be pressed.
void TutorialLayer::setOpacity(int opacity) {
    Layer::setOpacity(opacity);
    // Fades come through here too, so the button is off while the layer is invisible. It is null
    // until addSkipButton has run.
    if (skipButton_) skipButton_->setEnabled(opacity > 0);
}

// Touches: to the game below, to the next step, or nowhere.

bool TutorialLayer::isInArea(Vec2 point) const {
    return std::ranges::any_of(touchable_, [point](Rect area) { return area.contains(point); });
}

bool TutorialLayer::endsByArea(Vec2 point) const { return areaAdvances_ && isInArea(point); }

bool TutorialLayer::onTouchBegan(const Touch &touch) {
    // Set anew for each touch, because a PassOn touch may have turned it off.
    setSwallowsTouches(true);
    const bool inArea = isInArea(touch.getLocation());
    beganInArea_ = inArea;
    beganBeside_ = !inArea && !isEnding_;
    switch (const PopupRules &rules = rulesOf(step_); rules.began) {
    case Began::Claim: return true;
    case Began::Bubble:
        // In an area that advances, the step ends and false leaves the touch to the game. Anywhere
        // else the whole screen works as the bubble's button, and the touch is kept.
        if (endsByArea(touch.getLocation())) {
            nextStepHandler(nullptr);
            return false;
        }
        onNextStepButtonPressed(nullptr);
        return true;
    case Began::PassOn:
        if (!inArea) break;
        if (rules.onlyTaps) {
            touchStart_ = touch.getLocation();
            isTap_ = true;
        }
        // Not swallowing while returning true lets the game act on the touch and this layer still
        // see where it ends. ButtonOnly needs no end, so it returns false. Outside the areas the
        // touch is kept from the game.
        setSwallowsTouches(false);
        return step_.popupWindow.type != ButtonOnly;
    case Began::Gate: break;
    }
    if (!inArea) return true;
    // On the map and in windows the touch itself counts as doing the step.
    if (TutorialModel::instance()->getTutorialConfig().isBesideLevel()) nextStepHandler(nullptr);
    if (getOpacity() < 255) return true; // it fades, or the step is done
    if (step_.gesture.type == TapGesture) ++touches_;
    return false;
}

void TutorialLayer::onTouchMoved(const Touch &touch) {
    // A finger that has strayed more than 5 from its start is dragging, and coming back doesn't
    // make it a tap again.
    if (rulesOf(step_).onlyTaps && touch.getLocation().distance(touchStart_) > TapWidth) isTap_ = false;
}

void TutorialLayer::onTouchEnded(const Touch &touch) {
    const PopupRules &rules = rulesOf(step_);
    if (!rules.onlyTaps || isTap_) {
        if (rules.ended == Ended::Button)
            return endsByArea(touch.getLocation()) ? nextStepHandler(nullptr) : onNextStepButtonPressed(nullptr);
        // A touch that began in an area and left it is done with here and changes nothing; one
        // that began outside goes on to the check below.
        if (rules.ended == Ended::Area && beganInArea_) {
            if (isInArea(touch.getLocation())) nextStepHandler(nullptr);
            return;
        }
    }
    // Beside the board; a tap on it that comes while all this still fades in is only too early.
    const GameLayer *scene = GameLayer::instance();
    // In a booster lesson, a tap beside the areas puts the chosen booster back.
    if (TutorialModel::instance()->getTutorialConfig().tutorialType == TutorialConfig::BoosterHelp && beganBeside_ &&
        scene)
        scene->getPowerBoardController()->unChoosePower();
}
