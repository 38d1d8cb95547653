#pragma once

#include "Engine/SimpleButton.h"

// A feature's button at the map's edge: a picture with a caption across its foot. Its place is its middle.
class FeatureButton : public SimpleButton {
public:
    static FeatureButton *create(const std::string &picture, const std::string &caption, Callback onClick);
    bool init(const std::string &picture, const std::string &caption, Callback onClick); // false without the picture

    void setCaption(const std::string &text);
    // Minutes and seconds, "62:05" too; below one second the other text.
    void showTimeLeft(int seconds, const std::string &otherwise);

    static Label *addCaption(SimpleButton *button, const std::string &text, Vec2 place);

private:
    Label *text_ = nullptr; // in the container
};
