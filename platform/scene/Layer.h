#pragma once

#include "platform/input/Input.h"
#include "platform/scene/Node.h"

// A full-screen node that can take touches and keys. Placed by its origin unless told otherwise.
class Layer : public Node {
public:
    static Layer *create();
    Layer();
    bool init();

    // One-by-one: offered front-most first; true from onTouchBegan claims the touch.
    void setTouchEnabled(bool on);
    bool isTouchEnabled() const { return touch_ != nullptr; }
    void setSwallowsTouches(bool on); // a claimed touch goes no further; on by default
    bool isSwallowsTouches() const { return swallows_; }
    void setKeyEnabled(bool on);

    virtual bool onTouchBegan(const Touch &) { return false; }
    virtual void onTouchMoved(const Touch &) {}
    virtual void onTouchEnded(const Touch &) {}
    virtual void onTouchCancelled(const Touch &) {} // the touch counts for nothing
    virtual void onKeyReleased(KeyEvent &) {}

private:
    RefPtr<TouchListener> touch_;
    RefPtr<KeyListener> key_;
    bool swallows_ = true;
};

// A rectangle of one colour; full-screen unless sized.
class ColorLayer : public Layer {
public:
    static ColorLayer *create(Color color);
    static ColorLayer *create(Color color, Size size);
    bool init(Color color, Size size);
    void draw(Renderer &renderer, const Transform &transform) override;
    std::string describe() const override { return "ColorLayer"; }
};

class Scene : public Node {
public:
    static Scene *create();
    bool init(); // as large as the design area
    std::string describe() const override { return "Scene"; }
};
