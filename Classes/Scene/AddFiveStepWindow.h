#pragma once

#include "Engine/BasePopupWindow.h"
#include "Scene/VideoRequest.h"

class SimpleButton;
class TargetItemBoard;

// No moves left: buy five more, watch a video for them where that is offered, or give up.
class AddFiveStepWindow : public BasePopupWindow {
public:
    static AddFiveStepWindow *create();
    AddFiveStepWindow();
    bool init();
    void getFailMessage(std::string &title, std::string &message) const;
    void onBuyButtonPressed(Ref *sender);
    void onFreeButtonPressed(Ref *sender);
    void onCloseButtonPressed(Ref *sender) override; // gives up; the first time it may only warn
    void useFiveStepPower();
    void onGiftAnimationFinished(Ref *) { useFiveStepPower(); }
    void showLoseTipBoard();
    bool checkShowLoseTipBoard() const; // a run of wins is at stake, and nobody has said so
    void onGoldNotEnough();

private:
    void addBuyButton(Vec2 place);
    void addFreeButton();
    void playOn(); // with five more moves
    int getPrice() const;
    // In the content layer.
    Node *centre_ = nullptr;
    TargetItemBoard *goals_ = nullptr;
    SimpleButton *buyButton_ = nullptr;
    bool loseTipShown_ = false;
    VideoRequest video_;
};
