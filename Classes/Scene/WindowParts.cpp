/*
 * Makes the parts that windows share: labels, buttons, captions and the board they sit on. Text
 * goes through makeText(), which picks the font, creates the label and fits it to the style's
 * width; addText() and addParagraph() build on that. Calls that add to a button accept null, so
 * the result of addButton() can be passed on unchecked.
 */
#include "Scene/WindowParts.h"

#include "App/GameTextModel.h"
#include "App/LocalizationModel.h"
#include "App/Utility.h"
#include "Engine/BasePopupWindow.h"
#include "Engine/PopupMessage.h"
#include "Scene/SceneEnrolment.h"

namespace {

constexpr float CloseTouchArea = 1.3f;

// Styles marked as numbers keep one font file; the others ask the localization for its font at
// each call, so a label made earlier keeps the font it was made with.
FontConfig fontOf(const TextStyle &style) {
    const std::string file = style.number ? "fonts/Vo-Loyola.otf" : LocalizationModel::instance()->getFontName();
    return {file, style.size, style.outline};
}

void fit(Label *label, float maxWidth) {
    if (maxWidth > 0) Utility::resizeLabelByWidth(label, maxWidth);
}

} // namespace

std::string gameText(const std::string &key) { return GameTextModel::instance()->getText(key); }

Label *makeText(const std::string &text, const TextStyle &style) {
    Label *label = Utility::createLabel(fontOf(style), text, style.text, style.line, style.spacing);
    fit(label, style.maxWidth);
    return label;
}

Label *addText(Node *parent, const std::string &text, Vec2 place, const TextStyle &style, int z) {
    Label *label = makeText(text, style);
    if (!label) return nullptr;
    label->setPosition(place);
    parent->addChild(label, z);
    return label;
}

// The style's maxWidth is applied in addText(), before the box is set.
Label *addParagraph(Node *parent, const std::string &text, Vec2 place, const TextStyle &style, Size box) {
    Label *label = addText(parent, text, place, style);
    if (!label) return nullptr;
    label->setDimensions(box.width, box.height);
    label->setAlignment(HAlign::Centre, VAlign::Centre);
    return label;
}

void showNumber(Label *label, const std::string &text, float maxWidth) {
    if (!label) return;
    // An earlier, longer text may have left the label shrunk, and the new one is to be fitted from
    // full size. A scale the caller had set is lost too.
    label->setScale(1);
    label->setString(text);
    fit(label, maxWidth);
}

SimpleButton *addButton(Node *parent, const std::string &picture, Vec2 place, SimpleButton::Callback onClick) {
    SimpleButton *button = SimpleButton::create(picture, std::move(onClick), SimpleButton::Swallow);
    if (!button) return nullptr;
    button->setPosition(place);
    parent->addChild(button);
    return button;
}

// `place` is a share of the button's size: {0.5, 0.5} on a button of 200 by 80 puts the caption at
// (100, 40).
Label *addCaption(SimpleButton *button, const std::string &text, const TextStyle &style, Vec2 place) {
    if (!button) return nullptr;
    button->setLabel(text, fontOf(style), style.text, style.line, place);
    Label *caption = button->getContentLable();
    if (!caption) return nullptr;
    const Size size = button->getContentSize();
    caption->setPosition(size.width * place.x, size.height * place.y);
    caption->setAdditionalKerning(style.spacing);
    fit(caption, style.maxWidth);
    return caption;
}

void addVideoCaption(SimpleButton *button, const TextStyle &style, const VideoCaption &caption) {
    if (!button) return;
    // Offsets count from here: on a button of 300 by 100 the default sign lies at (70, 52) and the
    // words at (180, 50).
    const Vec2 middle = button->getContentSize().half();
    if (Sprite *sign = addPicture(button->getContainer(), caption.picture, middle + caption.sign))
        sign->setScale(caption.signScale);
    addText(button->getContainer(), gameText(caption.text), middle + caption.words, style);
}

// Other parts are placed relative to the returned node, so {0, 0} means the middle of the board.
// For a board of 600 by 800 the node sits at (300, 400) inside it; without a board it sits at
// `place` in the content layer.
Node *addWindowBoard(BasePopupWindow *window, std::string_view picture, Vec2 place) {
    Node *centre = Node::create();
    Sprite *board = addPicture(window->getContentLayer(), picture, place, 1);
    if (board) {
        centre->setPosition(board->getContentSize().half());
        board->addChild(centre);
    } else {
        centre->setPosition(place);
        window->getContentLayer()->addChild(centre, 1);
    }
    return centre;
}

// The callback holds a plain pointer, so `centre` has to belong to `window` and must not outlive
// it.
void addCloseButton(BasePopupWindow *window, Node *centre, Vec2 place) {
    SimpleButton *button = addButton(centre, "window/common/btn_close.png", place,
                                     [window](Ref *sender) { window->onCloseButtonPressed(sender); });
    if (!button) return;
    button->setTouchAreaScale(CloseTouchArea);
    button->setLocalZOrder(2);
}

void openGoldShop() {
    const auto &shop = sceneEnrolment().goldShop;
    // The message appears when no shop is enrolled and also when the shop couldn't be shown.
    if (!shop || !showAboveWindows(shop())) PopupMessage::show(gameText("gold_not_enough"));
}
