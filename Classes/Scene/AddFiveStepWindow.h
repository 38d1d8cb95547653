#pragma once

#include "Engine/BasePopupWindow.h"

class SimpleButton;
class TargetItemBoard;

// No moves left: buy five more, or give up.
class AddFiveStepWindow : public BasePopupWindow {
public:
    static AddFiveStepWindow *create();
    bool init();
    void getFailMessage(std::string &title, std::string &message) const;
    void onBuyButtonPressed(Ref *sender);
    void onCloseButtonPressed(Ref *sender) override; // gives up; the first time it may only warn
    void useFiveStepPower();
    void showLoseTipBoard();
    void onGoldNotEnough();

private:
    void addBuyButton();
    int getPrice() const;
    // In the content layer.
    Node *centre_ = nullptr;
    TargetItemBoard *goals_ = nullptr;
    SimpleButton *buyButton_ = nullptr;
    bool loseTipShown_ = false;
};
