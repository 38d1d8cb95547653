#pragma once

#include "Engine/ModalLayer.h"

// Invisible; nothing below it can be touched.
class TransparentMaskLayer : public ModalLayer {
public:
    static TransparentMaskLayer *create();
};

// The same in a colour.
class NormalMaskLayer : public ModalLayer {
public:
    static NormalMaskLayer *create(Color color);
    using ModalLayer::init;
    bool init(Color color);
    void setOpacity(int opacity) override; // the colour's
    void FadeTo(float duration, int opacity);
    void showMaskWithEffect();
    void hideMaskWithEffect(); // and goes

private:
    ColorLayer *color_ = nullptr; // a child
};
