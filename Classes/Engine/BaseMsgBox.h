#pragma once

#include "Engine/ModalLayer.h"

#include <functional>
#include <string>

class Label;
class SimpleButton;
class Sprite;

// A question or a notice with fixed buttons. One answer closes it.
class BaseMsgBox : public ModalLayer {
public:
    enum Type { Confirm, YesNo, YesNoClose }; // others have no buttons
    using Callback = std::function<void(Ref *box)>;

    static BaseMsgBox *create(int type);
    using ModalLayer::init;
    bool init(int type);
    void onEnter() override;

    void setMessageContent(const std::string &title, const std::string &message);
    void setConfirmEvent(Callback confirm) { confirm_ = std::move(confirm); }
    void setYesNoEvent(Callback yes, Callback no);
    // Each runs its callback, then closes the box if it still stands somewhere.
    void onYesButtonPressed(Ref *sender);
    void onNoButtonPressed(Ref *sender);
    void onConfirmButtonPressed(Ref *sender);
    void onCloseButtonPressed(Ref *sender);
    void exitWithAnimation();

    Sprite *getBackGround() const { return background_; } // null without its picture
    Label *getTitleLabel() const { return title_; }
    Label *getMessageLabel() const { return message_; }
    SimpleButton *getYesButton() const { return yesButton_; }
    SimpleButton *getNoButton() const { return noButton_; }
    SimpleButton *getConfirmButton() const { return confirmButton_; }

protected:
    void onBackPressed() override;

private:
    struct ButtonRow;
    static const ButtonRow Buttons[];
    void answer(const Callback &callback);
    // In the content layer.
    Sprite *background_ = nullptr;
    Label *title_ = nullptr, *message_ = nullptr;
    SimpleButton *yesButton_ = nullptr, *noButton_ = nullptr, *confirmButton_ = nullptr;
    int type_ = Confirm;
    Callback confirm_, yes_, no_;
};
