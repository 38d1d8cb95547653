/*
 * Takes a popup window from its building to its leaving. init stores the style and builds the
 * window; onEnter then puts a gold board at the top back in its corner, fades the mask in and
 * starts the entrance the style picks. The close button ends in exitWithAnimation. A gold board is
 * optional and redraws its number when the hard currency changes. The style, mask opacity and
 * delays are read in onEnter, so set them before the window enters.
 */
#include "Engine/BasePopupWindow.h"

#include "App/MobileDevice.h"
#include "App/UserModel.h"
#include "App/Utility.h"
#include "App/Utils.h"
#include "Engine/MotionActions.h"
#include "Engine/ScaleSteps.h"
#include "Engine/Show.h"
#include "platform/app/Director.h"

namespace {

constexpr ScaleStep Jelly[] = {{0.06f, 1.02f, 1.32f}, {0.08f, 1.29f, 1.01f}, {0.04f, 1.25f, 1.01f},
                               {0.08f, 1.07f, 1.04f}, {0.1f, 1.01f, 1.01f},  {0.04f, 1.01f, 1},
                               {0.04f, 1, 1}};
constexpr ScaleStep Wobble[] = {{0.06f, 0.94f, 1.13f}, {0.06f, 1.1f, 0.94f}, {0.06f, 0.97f, 1.06f},
                                {0.06f, 1.06f, 0.97f}, {0.06f, 1, 1.03f},    {0.06f, 1.03f, 1},
                                {0.06f, 1, 1}};

constexpr Vec2 GoldPlace{137, -52}; // of its middle, from the upper left
constexpr float NotchHeight = 50;
constexpr float GoldWidth = 120;
constexpr Color GoldText{154, 75, 71, 255};

} // namespace

bool BasePopupWindow::init(int popupStyle) {
    ModalLayer::init();
    // Stored ahead of buildWindow, so that code building the window can already ask getPopupStyle.
    popupStyle_ = popupStyle;
    buildWindow();
    return true;
}

void BasePopupWindow::onEnter() {
    ModalLayer::onEnter();
    // addGoldBoardToTop alone sets goldBoard_; a board placed by addGoldBoard itself keeps the
    // place it was given.
    if (goldBoard_) goldBoard_->setPosition(toContent(goldCorner_) + GoldPlace);
    Node *content = getContentLayer();
    if (popupStyle_ == Still) return;
    fadeMaskIn(maskOpacityVal_, windowShowDelay_);
    switch (popupStyle_) {
    case Bounce:
        content->setVisible(true);
        content->setPosition({0, 0});
        content->setScale(0);
        content->runAction(scaleSteps(Jelly));
        break;
    case Own: break;
    case Fade:
        content->setVisible(false);
        // Without the cascade the fade would change the layer alone and not the pictures and
        // labels on it.
        content->setCascadeOpacityEnabled(true);
        content->setOpacity(0);
        content->runAction(act::sequence({act::wait(windowShowDelay_), act::show(), act::fadeIn(windowFadeInDelay_)}));
        break;
    default: zoomContentIn();
    }
}

bool BasePopupWindow::onTouchBegan(const Touch &) { return blockBackgroundTouches_; }

void BasePopupWindow::onCloseButtonPressed(Ref *) { exitWithAnimation(); }

void BasePopupWindow::exitWithAnimation() {
    // Once the content is out of its parent, a second call stops at the first test and doesn't
    // reach leave().
    if (getContentLayer()->getParent() && leave()) getContentLayer()->removeFromParent();
}

void BasePopupWindow::addGoldBoardToTop() {
    const Vec2 corner = Director::instance().getVisibleSize().half();
    // Counted from the middle of the screen: with 640 by 1136 visible the corner is (-320, 568),
    // or (-320, 518) with a notch, and the board's middle lands at (-183, 516) or (-183, 466).
    goldCorner_ = {-corner.x, corner.y - (MobileDevice::isIPhoneX() ? NotchHeight : 0)};
    goldBoard_ = addGoldBoard(goldCorner_ + GoldPlace);
}

Node *BasePopupWindow::addGoldBoard(Vec2 place) {
    Sprite *board = addPicture(getContentLayer(), "window/goldmall/jinbikuang.png", place, 10);
    goldLabel_ = Utility::createLabel({"fonts/Vo-Loyola.otf", 40}, "", GoldText, Color::White);
    if (!board || !goldLabel_) return nullptr;
    const Vec2 middle = board->getContentSize().half();
    addPicture(board, "window/goldmall/gold.png", {28, middle.y});
    goldLabel_->setPosition(middle + Vec2{25, 2});
    board->addChild(goldLabel_);
    showGold();
    Director::instance().events().observe(this, "EventUserPropertyChanged",
                                          [this](Ref *key) { onHardCurrencyChanged(key); });
    return board;
}

void BasePopupWindow::showGold() {
    if (!goldLabel_) return;
    goldLabel_->setString(num2str(UserModel::instance()->getHardCurrency()));
    // Full size first, so that the fit doesn't start from the scale an earlier, longer number left
    // behind.
    goldLabel_->setScale(1);
    Utility::resizeLabelByWidth(goldLabel_, GoldWidth);
}

void BasePopupWindow::onHardCurrencyChanged(Ref *key) {
    const auto *changed = dynamic_cast<Integer *>(key);
    if (changed && changed->value() == UserModel::KeyHardCurrency) showGold();
}

// scaleX and scaleY are the scale to rest at: from 1 and 1 the button squashes to 1.1 by 0.9, then
// springs back.
void BasePopupWindow::buttonVibrateWhilePopup(Node *button, float scaleX, float scaleY) {
    if (button)
        button->runAction(act::sequence({act::scaleTo(0.1f, scaleX * 1.1f, scaleY * 0.9f),
                                         MyEaseElasticOut::create(act::scaleTo(0.6f, scaleX, scaleY), 0.3f, 2.5f)}));
}

void BasePopupWindow::buttonVibrateAfterPopup(Node *button, float scaleX, float scaleY) {
    if (button) button->runAction(act::sequence({act::wait(0.3f), scaleSteps(Wobble, scaleX, scaleY)}));
}

void BasePopupWindow::onRemoveSelf(Ref *object) {
    auto *node = dynamic_cast<Node *>(object);
    if (node && node->getParent()) node->removeFromParent();
}
