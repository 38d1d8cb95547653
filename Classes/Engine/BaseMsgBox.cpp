/*
 * Builds a modal message box whose type picks its buttons from one table, and passes the player's
 * answer to the callback set for it. init lays out picture, title, message and buttons;
 * setMessageContent must come after it, as it writes into those labels. Yes, no and confirm go
 * through answer, which runs the callback and then closes the box, while the close button closes
 * it without a callback. A part that could not be created is left out, and later steps test for
 * that.
 */
#include "Engine/BaseMsgBox.h"

#include "App/GameTextModel.h"
#include "App/LocalizationModel.h"
#include "App/Utility.h"
#include "App/Utils.h"
#include "Engine/SimpleButton.h"

namespace {

constexpr float TitleWidth = 540, CaptionWidth = 180;
constexpr int MaskOpacity = 128;
constexpr Color TitleText{187, 47, 42, 255}, MessageText{62, 80, 144, 255};

constexpr char ConfirmPicture[] = "window/msgbox/btn_confirm.png", YesPicture[] = "window/msgbox/btn_yes.png",
               ClosePicture[] = "window/common/btn_close.png";

} // namespace

// One button for one box type. Slot and handler are pointers to members, so another button for a
// type is another row, with no new branch in init.
struct BaseMsgBox::ButtonRow {
    int type;
    SimpleButton *BaseMsgBox::*slot; // none: the close button
    const char *picture;
    Vec2 position;
    void (BaseMsgBox::*handler)(Ref *);
    const char *captionKey;
    float fontSize;
    int outlineSize;
    Color outline;
};

// clang-format off
const BaseMsgBox::ButtonRow BaseMsgBox::Buttons[] = {
    {Confirm,    &BaseMsgBox::confirmButton_, ConfirmPicture, {0, -110},    &BaseMsgBox::onConfirmButtonPressed, "confirm_btn",          28, 0, {62, 80, 144, 255}},
    {YesNo,      &BaseMsgBox::yesButton_,     YesPicture,     {140, -100},  &BaseMsgBox::onYesButtonPressed,     "confirm_btn",          35, 3, {12, 140, 27, 255}},
    {YesNo,      &BaseMsgBox::noButton_,      ConfirmPicture, {-140, -100}, &BaseMsgBox::onNoButtonPressed,      "cancel_btn",           35, 3, {7, 178, 142, 255}},
    {YesNoClose, nullptr,                     ClosePicture,   {271, 180},   &BaseMsgBox::onCloseButtonPressed,   nullptr,                0,  0, {}},
    {YesNoClose, &BaseMsgBox::yesButton_,     YesPicture,     {140, -100},  &BaseMsgBox::onYesButtonPressed,     "confirm_btn",          35, 3, {62, 80, 144, 255}},
    {YesNoClose, &BaseMsgBox::noButton_,      ConfirmPicture, {-140, -100}, &BaseMsgBox::onNoButtonPressed,      "jinli_go_game_center", 35, 3, {180, 49, 74, 255}},
};
// clang-format on

BaseMsgBox *BaseMsgBox::create(int type) { return createRef<BaseMsgBox>(type); }

bool BaseMsgBox::init(int type) {
    ModalLayer::init();
    type_ = type;
    buildWindow();
    Node *content = getContentLayer();
    background_ = Sprite::create("window/msgbox/msg_board.png");
    if (background_) content->addChild(background_);

    const std::string font = LocalizationModel::instance()->getFontName();
    title_ = Utility::createLabel({font, 42, 3}, "", TitleText, Color::White, -2);
    if (title_) {
        title_->setPosition(0, 180);
        content->addChild(title_);
    }
    message_ = Label::create({font, 28}, "");
    if (message_) {
        message_->setTextColor(MessageText);
        message_->setDimensions(480, 140);
        message_->setAlignment(HAlign::Left, VAlign::Centre);
        message_->setPosition(0, 30);
        content->addChild(message_);
    }

    for (const ButtonRow &row : Buttons) {
        if (row.type != type) continue;
        SimpleButton *button = SimpleButton::create(
            row.picture, [this, handler = row.handler](Ref *sender) { (this->*handler)(sender); },
            SimpleButton::Swallow);
        if (!button) continue;
        button->setPosition(row.position);
        content->addChild(button);
        // The close button has no slot, so no field keeps it; it has no caption key either, so its
        // row ends on the next line.
        if (row.slot) this->*row.slot = button;
        if (!row.captionKey) continue;
        button->setLabel(GameTextModel::instance()->getText(row.captionKey), {font, row.fontSize, row.outlineSize},
                         Color::White, row.outline, {0.5f, 0.5f});
        if (Label *caption = button->getContentLable()) caption->setAdditionalKerning(-2);
    }
    // Captions are fitted after the loop, because yes and no go into one call that needs both
    // buttons.
    if (confirmButton_) Utility::resizeLabelByWidth(confirmButton_->getContentLable(), CaptionWidth);
    if (yesButton_ && noButton_)
        Utility::resizeLabelByWidth(yesButton_->getContentLable(), noButton_->getContentLable(), CaptionWidth);
    return true;
}

void BaseMsgBox::onEnter() {
    ModalLayer::onEnter();
    // 128 of 255 leaves what lies behind the box about half visible.
    fadeMaskIn(MaskOpacity);
    zoomContentIn();
}

void BaseMsgBox::setMessageContent(const std::string &title, const std::string &message) {
    if (title_) {
        title_->setString(title);
        // Undoes the scale left by an earlier title, so that the new one is fitted from full size.
        title_->setScale(1);
        Utility::resizeLabelByWidth(title_, TitleWidth);
    }
    if (message_) message_->setString(message);
}

// Each call replaces both callbacks. An empty one is allowed; its button then only closes the box.
void BaseMsgBox::setYesNoEvent(Callback yes, Callback no) {
    yes_ = std::move(yes);
    no_ = std::move(no);
}

// The box holds a reference to itself while the callback runs, since that may drop the last other
// one and exitWithAnimation still follows. A press while the box is leaving is ignored, so a
// second tap brings no second callback.
void BaseMsgBox::answer(const Callback &callback) {
    if (isLeaving()) return;
    const RefPtr<BaseMsgBox> self = this;
    if (const Callback call = callback) call(this); // it may take the box away, or set other callbacks
    exitWithAnimation();
}

void BaseMsgBox::onYesButtonPressed(Ref *) { answer(yes_); }
void BaseMsgBox::onNoButtonPressed(Ref *) { answer(no_); }
void BaseMsgBox::onConfirmButtonPressed(Ref *) { answer(confirm_); }
void BaseMsgBox::onCloseButtonPressed(Ref *) { exitWithAnimation(); }

void BaseMsgBox::exitWithAnimation() {
    if (leave()) getContentLayer()->setVisible(false);
}

// Back answers no in a YesNo box. It confirms a Confirm box only in the three builds named, and
// does nothing in a YesNoClose box, though that has a no button too.
void BaseMsgBox::onBackPressed() {
    if (type_ == YesNo) onNoButtonPressed(nullptr);
    if (type_ == Confirm && isBuildFor(AndroidStore, AppleStore, VideoStore)) onConfirmButtonPressed(nullptr);
}
