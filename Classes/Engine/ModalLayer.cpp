#include "Engine/ModalLayer.h"

#include "App/ActionExtension.h"
#include "platform/app/Director.h"

namespace {

constexpr float MaskTime = 0.1f;
constexpr int LeaveTag = 7001;

} // namespace

bool ModalLayer::init() {
    setTouchEnabled(true);
    return Layer::init();
}

ModalLayer::~ModalLayer() { Director::instance().events().ignoreAll(this); }

void ModalLayer::buildWindow() {
    const Size screen = Director::instance().getVisibleSize();
    setAnchorPoint({0.5f, 0.5f});
    setPosition(screen.half()); // of the origin: content lies about the middle
    mask_ = ColorLayer::create(Color::Black, screen);
    mask_->setPosition(-screen.half());
    addChild(mask_);
    content_ = Node::create();
    addChild(content_);
    setKeyEnabled(true);
}

void ModalLayer::fadeMaskIn(int opacity, float delay) {
    mask_->setOpacity(0);
    mask_->runAction(act::sequence({act::wait(delay), act::fadeTo(MaskTime, opacity)}));
}

void ModalLayer::zoomContentIn() {
    content_->setVisible(true);
    content_->setScale(0.8f);
    content_->runAction(ActionExtension::actionZoomInWithEase(0.1f, 0.1f, 1.02f, 2.5f));
}

void ModalLayer::onKeyReleased(KeyEvent &event) {
    if (event.key != Key::Back) return;
    event.stopPropagation();
    if (!leaving_) onBackPressed();
}

bool ModalLayer::leave() {
    if (leaving_ || !getParent()) return false;
    leaving_ = true;
    mask_->stopAllActions(); // it may still be coming
    mask_->runAction(act::fadeOut(LeaveTime));
    runAction(act::sequence({act::wait(LeaveTime), act::removeSelf()}), LeaveTag);
    return true;
}

void ModalLayer::onExit() {
    stopActionByTag(LeaveTag);
    leaving_ = false; // it may be shown again
    Layer::onExit();
}
