#pragma once

#include "Engine/SimpleButton.h"

// The speech bubble: the mascot's portrait, a text that types itself, and a button if the step has one.
class TutorialPopupWindow : public Layer {
public:
    // Null when a picture or the font is missing.
    static TutorialPopupWindow *create(const std::string &background, const std::string &button,
                                       const FontConfig &font);
    bool init(const std::string &background, const std::string &button, const FontConfig &font);

    void updateContent(const std::string &textKey, bool showButton, SimpleButton::Callback onConfirm);
    void rest();                                         // stops all that moves in it
    bool getCanNextStep() const { return canNextStep_; } // everything was shown
    void setCanNextStep(bool can) { canNextStep_ = can; }

    bool onTouchBegan(const Touch &touch) override;
    void onTouchEnded(const Touch &touch) override;

private:
    bool addPortrait(Size size);
    bool addConfirmButton(const std::string &picture, Size size);
    bool addLabel(const FontConfig &font, Size size);
    Action *finish();
    bool isTouched(const Touch &touch) const;

    // Children.
    Sprite *portrait_ = nullptr;
    SimpleButton *button_ = nullptr;
    Label *label_ = nullptr;

    std::string text_;
    bool canNextStep_ = false, showButton_ = false, isTyping_ = false;
};
