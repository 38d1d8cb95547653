/*
 * Shows a short text on a board over the running scene and removes it again by itself. The show
 * functions end in showWithFunc, which builds the toast, adds it to the scene and gives it one
 * sequence of actions for its whole life. No toast is remembered between calls, so each call makes
 * one of its own.
 */
#include "Engine/PopupMessage.h"

#include "App/LocalizationModel.h"
#include "App/Utility.h"
#include "platform/action/Actions.h"
#include "platform/app/Director.h"
#include "platform/scene/Layer.h"

#include <algorithm>

namespace {

constexpr int ToastZ = 12;
constexpr float Height = 0.65f, WidestText = 0.95f; // parts of the screen
constexpr float Margins = 200;                      // the board fades out at its ends
constexpr Color Outline{73, 95, 168, 255};

} // namespace

PopupMessage *PopupMessage::create(const std::string &text, const FontConfig &font) {
    return createRef<PopupMessage>(text, font);
}

bool PopupMessage::init(const std::string &text, const FontConfig &font) {
    Sprite *board = Sprite::create("UI/Window/popup_msg_board.png");
    // The toast can do without its board but not without its label; the board goes in first, so
    // the text lies over it.
    if (board) addChild(board);
    Label *label = Label::create(font, text);
    if (!label) return false;
    label->enableOutline(Outline);
    label->enableShadow(Color::Black, {2, -2});
    label->setAlignment(HAlign::Centre, VAlign::Centre);
    Utility::resizeLabelByWidth(label, Director::instance().getVisibleSize().width * WidestText);
    addChild(label);
    // A label 400 wide on a board 1000 wide gives (400 + 200) / 1000 = 0.6. The label's scale
    // counts here, so it must be resized before.
    if (board) // no wider than it must be: it lies over windows and their buttons
        board->setScaleX(std::min(1.0f, (label->getContentSize().width * label->getScale() + Margins) /
                                            board->getContentSize().width));
    // Lets the fades that run on the toast reach the board and the label.
    setCascadeOpacityEnabled(true);
    return true;
}

void PopupMessage::show(const std::string &text, const FontConfig &font) { showWithFunc(text, nullptr, font); }

void PopupMessage::show(const std::string &text) { show(text, {LocalizationModel::instance()->getFontName(), 40, 2}); }

void PopupMessage::showWithFunc(const std::string &text, std::function<void()> afterStay, const FontConfig &font) {
    Scene *scene = Director::instance().getRunningScene();
    PopupMessage *toast = scene ? create(text, font) : nullptr;
    // Without a toast, afterStay isn't called either.
    if (!toast) return;
    const Size screen = Director::instance().getVisibleSize();
    toast->setPosition(screen.width / 2, screen.height * Height);
    toast->setOpacity(0);
    scene->addChild(toast, ToastZ);
    // The callback comes after 1.4 s, with the toast still in full view; the toast is gone after 2
    // s.
    toast->runAction(act::sequence({
        act::fadeIn(0.4f),
        act::wait(1),
        afterStay ? act::call(std::move(afterStay)) : nullptr,
        act::together({act::moveBy(0.6f, {0, 20}), act::fadeOut(0.6f)}),
        act::removeSelf(),
    }));
}
