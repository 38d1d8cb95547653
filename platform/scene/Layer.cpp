/*
 * Connects a full-screen node to the touch dispatcher through listeners that forward to virtual
 * methods, so a subclass overrides those and switches the input on. A listener exists only while
 * its input is enabled, and its presence is the on/off state.
 */
#include "platform/scene/Layer.h"

#include "platform/app/Director.h"

Layer *Layer::create() { return createRef<Layer>(); }

Layer::Layer() {
    setPlacedByOrigin(true);
    setAnchorPoint({0.5f, 0.5f});
    setContentSize(Director::instance().getWinSize());
}

bool Layer::init() { return Node::init(); }

void Layer::setTouchEnabled(bool on) {
    if (on == isTouchEnabled()) return;
    TouchDispatcher &touches = Director::instance().touches();
    // The member is cleared first, while the temporary keeps the listener alive until remove()
    // returns.
    if (!on) return touches.remove(std::exchange(touch_, nullptr).get());
    touch_ = TouchListener::create();
    touch_->onBegan = [this](const Touch &touch) { return onTouchBegan(touch); };
    touch_->onMoved = [this](const Touch &touch) { onTouchMoved(touch); };
    touch_->onEnded = [this](const Touch &touch) { onTouchEnded(touch); };
    touch_->onCancelled = [this](const Touch &touch) { onTouchCancelled(touch); };
    // Reads the member at each call, so setSwallowsTouches() also works on a listener already
    // added.
    touch_->swallows = [this] { return swallows_; };
    touches.add(touch_, this);
}

void Layer::setSwallowsTouches(bool on) { swallows_ = on; }

void Layer::setKeyEnabled(bool on) {
    if (on == (key_ != nullptr)) return;
    TouchDispatcher &touches = Director::instance().touches();
    if (!on) return touches.remove(std::exchange(key_, nullptr).get());
    key_ = KeyListener::create();
    key_->onReleased = [this](KeyEvent &event) { onKeyReleased(event); };
    touches.add(key_, this);
}

Scene *Scene::create() { return createRef<Scene>(); }

bool Scene::init() {
    setContentSize(Director::instance().getWinSize());
    return Node::init();
}
