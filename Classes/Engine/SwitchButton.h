#pragma once

#include "platform/scene/Node.h"

#include <string>

class SimpleButton;
class Sprite;

// Turns music (0), sound effects (1) or vibration (2) on and off, and says so.
class SwitchButton : public Node {
public:
    static SwitchButton *create(int category, const std::string &onPicture, const std::string &offPicture);
    bool init(int category, const std::string &onPicture, const std::string &offPicture);
    void setOn(bool on); // only the look
    void showSetting();  // as the player left it
    void setButtonRes(const std::string &onPicture, const std::string &offPicture);
    void onButtonPressed(Ref *sender);
    int getCategory() const { return category_; }
    SimpleButton *getButton() const { return button_; }

private:
    int category_ = 0;
    SimpleButton *button_ = nullptr; // a child
    std::string onPicture_, offPicture_;
};

// The older look: a fixed icon with a flag over it while off. Its category 2 is notifications.
class SwitchIcon : public Node {
public:
    static SwitchIcon *create(int category);
    bool init(int category);
    void setOn(bool on);
    void onButtonPressed(Ref *sender);
    int getCategory() const { return category_; }

private:
    int category_ = 0;
    SimpleButton *button_ = nullptr;
    Sprite *closedFlag_ = nullptr;
};
