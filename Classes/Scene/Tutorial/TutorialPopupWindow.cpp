/*
 * Shows a tutorial's speech bubble with a portrait, a text that types itself and a confirm button.
 * updateContent() starts a text, and finish() follows when the typing has run its time or a touch
 * cuts it short; it brings the button and then allows the next step. Typing, waiting and fading
 * are actions on the label, the bubble and the button, so rest() has to stop all three before a
 * new text or an early end.
 */
#include "Scene/Tutorial/TutorialPopupWindow.h"

#include "App/LocalizationModel.h"
#include "Engine/ValueActions.h"
#include "Scene/WindowParts.h"

#include <algorithm>
#include <array>

namespace {

constexpr float LettersPerSecond = 30, ButtonFade = 0.2f, WobbleAfter = 2;
constexpr TextStyle ConfirmText{50, styles::Cream, styles::GreenLine, 2, -2};
constexpr Vec2 PortraitPlace{12, 14};

bool hasCompactWords(const std::string &language) {
    constexpr std::array Compact{"ZH_CN", "ZH_TW", "EN_US"};
    return std::ranges::find(Compact, language) != Compact.end();
}

} // namespace

TutorialPopupWindow *TutorialPopupWindow::create(const std::string &background, const std::string &button,
                                                 const FontConfig &font) {
    return createRef<TutorialPopupWindow>(background, button, font);
}

bool TutorialPopupWindow::init(const std::string &background, const std::string &button, const FontConfig &font) {
    // A failed base init and a missing background both end as a null board. The background comes
    // first because its size becomes the bubble's, and the other parts are placed by fractions of
    // it.
    Sprite *board = Layer::init() ? addPicture(this, background, {}) : nullptr;
    if (!board) return false;
    board->setAnchorPoint({0, 0});
    const Size size = board->getContentSize();
    setContentSize(size);
    setPlacedByOrigin(false);
    if (!addPortrait(size) || !addConfirmButton(button, size) || !addLabel(font, size)) return false;
    // Lets the parts fade along when the bubble's opacity changes.
    setCascadeOpacityEnabled(true);
    setTouchEnabled(true);
    return true;
}

bool TutorialPopupWindow::addPortrait(Size size) {
    Sprite *frame = addPicture(this, "Tutorial/guide_avatar_board.png", {size.width * 0.17f, size.height * 0.5f});
    if (!frame) return false;
    frame->setCascadeOpacityEnabled(true);
    // Created without a picture; updateContent() gives it one with each text.
    portrait_ = Sprite::create();
    portrait_->setAnchorPoint({0, 0});
    portrait_->setPosition(PortraitPlace);
    frame->addChild(portrait_);
    return true;
}

bool TutorialPopupWindow::addConfirmButton(const std::string &picture, Size size) {
    button_ = addButton(this, picture, {}, nullptr);
    if (!button_) return false;
    // For a button anchored at its middle this puts the right edge at nine tenths of the width: a
    // bubble 500 wide and a button 120 wide give x = 450 - 60 = 390.
    button_->setPosition(size.width * 0.9f - button_->getContentSize().width / 2, 0);
    addCaption(button_, gameText("confirm_btn"), ConfirmText, {0.5f, 0.52f});
    button_->setCascadeOpacityEnabled(true);
    button_->setVisible(false);
    return true;
}

bool TutorialPopupWindow::addLabel(const FontConfig &font, Size size) {
    label_ = Label::create(font, "");
    if (!label_) return false;
    label_->setTextColor(styles::Brown);
    label_->enableOutline(Color::White, font.outline);
    label_->setAlignment(HAlign::Left, VAlign::Centre);
    Size box{size.width * 0.6f + 10, size.height * 0.6f + 200};
    if (!hasCompactWords(LocalizationModel::instance()->getLanguage())) {
        constexpr float Smaller = 0.9f;
        // Other languages get smaller letters in a larger box, which shrinks back to nearly the
        // same room. A bubble of 500 by 300 has a box of 310 by 380; here it becomes about 350 by
        // 422, and at scale 0.9 it shows as 315 by 380.
        box = Size(box.width + 5, float(int(box.height))) * (1 / Smaller);
        label_->setScale(Smaller);
    }
    label_->setDimensions(box.width, box.height);
    label_->setPosition(size.width * 0.65f - 15, size.height * 0.445f + 16);
    addChild(label_);
    return true;
}

void TutorialPopupWindow::rest() {
    // The bubble's own action is the pending call of finish(). Left running, it would finish the
    // new text at the old one's time.
    for (Node *node : {static_cast<Node *>(this), static_cast<Node *>(button_), static_cast<Node *>(label_)})
        node->stopAllActions();
    isTyping_ = false;
}

void TutorialPopupWindow::updateContent(const std::string &textKey, bool showButton, SimpleButton::Callback onConfirm) {
    text_ = gameText(textKey);
    portrait_->setSpriteFrame("Character/icon_girl.png");
    portrait_->setAnchorPoint({0, 0});
    showButton_ = showButton;
    button_->setPressEvent(std::move(onConfirm));
    button_->setVibrate(false);
    button_->setVisible(false);
    // Has to come before the label is emptied and the new actions start: a typing still under way
    // could write into the label, and a later call would stop the new actions as well.
    rest();
    label_->setString("");
    const Action *typing = label_->runAction(WordsPlayAction::create(text_, LettersPerSecond));
    isTyping_ = true;
    // The wait lasts as long as the typing, so finish() comes when the last letter is out. Without
    // a typing action it is 0.
    runAction(
        act::sequence({act::wait(typing ? typing->getDuration() : 0), act::call([this] { runAction(finish()); })}));
}

// The button comes, and the step may end.
Action *TutorialPopupWindow::finish() {
    if (showButton_) {
        // Made transparent before it becomes visible, or it would flash up ahead of its fade.
        button_->setOpacity(0);
        button_->setVisible(true);
        // The button wobbles 2.2 seconds after it starts to appear: 0.2 for the fade and 2 of
        // waiting.
        button_->runAction(act::sequence(
            {act::fadeIn(ButtonFade), act::wait(WobbleAfter), act::call([this] { button_->setVibrate(true); })}));
    }
    isTyping_ = false;
    // The next step is allowed only when the button has faded in, after 0.2 seconds; without a
    // button there is no wait.
    return act::sequence({act::wait(showButton_ ? ButtonFade : 0), act::call([this] { canNextStep_ = true; })});
}

bool TutorialPopupWindow::isTouched(const Touch &touch) const {
    const Size size = getContentSize();
    // The touch is brought into the bubble's own space, so the rectangle starts at (0, 0) wherever
    // the bubble stands.
    return Rect{0, 0, size.width, size.height}.contains(convertToNodeSpace(touch.getLocation()));
}

// Touches are claimed only while the text is typing; after that the bubble lets them pass.
bool TutorialPopupWindow::onTouchBegan(const Touch &touch) { return isVisible() && isTyping_ && isTouched(touch); }

// The impatient see the whole text at once.
void TutorialPopupWindow::onTouchEnded(const Touch &touch) {
    // Checked again because the typing may have ended while the finger was down. Otherwise
    // finish() would run twice and fade the button in anew.
    if (!isTyping_ || !isTouched(touch)) return;
    rest();
    label_->setString(text_);
    runAction(finish());
}
