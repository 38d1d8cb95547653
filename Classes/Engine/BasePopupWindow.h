#pragma once

#include "Engine/ModalLayer.h"
#include "platform/scene/Label.h"

#include <string>

class Sprite;

// The base of the game's windows. A subclass calls init with its popup style, builds upon the content layer
// (positions from the middle of the screen) and overrides onCloseButtonPressed.
class BasePopupWindow : public ModalLayer {
public:
    // How the window comes: a jelly bounce, a short zoom, at once on black, as the subclass likes, a fade.
    enum Style { Bounce, Zoom, Still, Own, Fade };

    using ModalLayer::init;
    bool init(int popupStyle);
    void onEnter() override;
    bool onTouchBegan(const Touch &touch) override;

    int getPopupStyle() const { return popupStyle_; }
    void setPopupStyle(int style) { popupStyle_ = style; }
    int getMaskOpacityVal() const { return maskOpacityVal_; }
    void setMaskOpacityVal(int opacity) { maskOpacityVal_ = opacity; }
    bool getBlockBackgroundTouches() const { return blockBackgroundTouches_; }
    void setBlockBackgroundTouches(bool on) { blockBackgroundTouches_ = on; }
    float getWindowShowDelay() const { return windowShowDelay_; }
    void setWindowShowDelay(float seconds) { windowShowDelay_ = seconds; }
    float getWindowFadeInDelay() const { return windowFadeInDelay_; }
    void setWindowFadeInDelay(float seconds) { windowFadeInDelay_ = seconds; }

    virtual void onHardCurrencyChanged(Ref *key);
    virtual void onHidden() {}
    virtual void onShow() {}
    // The close button and the back key, which has no sender. As a rule it ends in exitWithAnimation.
    virtual void onCloseButtonPressed(Ref *sender);

    void exitWithAnimation();       // the content goes at once, the mask fades
    Node *addGoldBoard(Vec2 place); // follows the player's gold; null without a picture
    void addGoldBoardToTop();
    static void buttonVibrateWhilePopup(Node *button, float scaleX, float scaleY);
    static void buttonVibrateAfterPopup(Node *button, float scaleX, float scaleY);
    static void onRemoveSelf(Ref *node);
    void addLightToTopBackground() {}
    void addSnowToBackground() {}
    void addSnowToBanner(Sprite *, const std::string &) {}

protected:
    void onBackPressed() override { onCloseButtonPressed(nullptr); }

private:
    void showGold();
    int popupStyle_ = Zoom, maskOpacityVal_ = 128;
    bool blockBackgroundTouches_ = true;
    float windowShowDelay_ = 0, windowFadeInDelay_ = 0;
    RefPtr<Label> goldLabel_;
    RefPtr<Node> goldBoard_; // at the top: it keeps to the screen's corner
    Vec2 goldCorner_;
};
