#pragma once

#include "Engine/ModalLayer.h"
#include "platform/scene/Label.h"

#include <string>

// Covers the game while it waits for the host. It takes the back key too: the window below is to show the goods.
class MaskLayer : public ModalLayer {
public:
    static constexpr int Tag = 10020;

    static void show(const std::string &text); // on the running scene; one at a time
    static void hide();
    static void darken(); // at once: a paused game has no timers

    static MaskLayer *create(const std::string &text); // without a text: a general one
    bool init(const std::string &text);
    void onEnter() override;

    void timer(float = 0); // one dot more

private:
    std::string text_;
    RefPtr<ColorLayer> dim_;
    RefPtr<Label> label_;
    int dots_ = 0;
};
