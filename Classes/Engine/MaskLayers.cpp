/*
 * Builds layers that block touches, one of them with a colour that fades. The fades run on the
 * colour child, not on the layer itself.
 */
#include "Engine/MaskLayers.h"

#include "platform/action/Actions.h"

TransparentMaskLayer *TransparentMaskLayer::create() { return createRef<TransparentMaskLayer>(); }

NormalMaskLayer *NormalMaskLayer::create(Color color) { return createRef<NormalMaskLayer>(color); }

bool NormalMaskLayer::init(Color color) {
    color_ = ColorLayer::create(color);
    addChild(color_);
    setCascadeOpacityEnabled(true);
    return ModalLayer::init();
}

void NormalMaskLayer::setOpacity(int opacity) {
    // The colour is null until init() has made it.
    if (color_) color_->setOpacity(opacity);
}

void NormalMaskLayer::FadeTo(float duration, int opacity) { color_->runAction(act::fadeTo(duration, opacity)); }

void NormalMaskLayer::showMaskWithEffect() { color_->runAction(act::fadeIn(0.5f)); }

void NormalMaskLayer::hideMaskWithEffect() {
    // The removal is a step after the fade, so the layer keeps blocking touches for the 0.3
    // seconds that the colour takes to go.
    color_->runAction(act::sequence({act::fadeOut(0.3f), act::call([this] { removeFromParent(); })}));
}
