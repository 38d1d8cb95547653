#pragma once

#include "platform/scene/Label.h"

#include <functional>
#include <string>

// A toast: a short text that appears over the running scene and floats away.
class PopupMessage : public Node {
public:
    static PopupMessage *create(const std::string &text, const FontConfig &font); // null without the font
    bool init(const std::string &text, const FontConfig &font);

    static void show(const std::string &text, const FontConfig &font);
    static void show(const std::string &text); // in the language's font, as nearly all toasts are
    static void showWithFunc(const std::string &text, std::function<void()> afterStay, const FontConfig &font);
};
