#pragma once

#include "platform/base/Containers.h"
#include "platform/base/Geometry.h"
#include "platform/base/Ref.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

class Action;
class Renderer;
struct Touch;

// A place on the screen: y up, rotation clockwise in degrees, position places the anchor.
// Whoever calls into a node (scheduler, actions, touches) holds a reference until the call returns,
// so a node may remove itself inside any of its own hooks.
class Node : public Ref {
public:
    static constexpr int InvalidTag = -1;

    static Node *create();
    Node();
    ~Node() override;
    bool init() { return true; }

    // Place and shape.
    virtual void setPosition(Vec2 position);
    void setPosition(float x, float y) { setPosition(Vec2(x, y)); }
    void setPositionX(float x) { setPosition(Vec2(x, position_.y)); }
    virtual Vec2 getPosition() const { return position_; }
    float getPositionX() const { return getPosition().x; }
    float getPositionY() const { return getPosition().y; }
    virtual void setAnchorPoint(Vec2 anchor);
    Vec2 getAnchorPoint() const { return anchor_; }
    Vec2 getAnchorPointInPoints() const {
        const Size size = getContentSize();
        return {anchor_.x * size.width, anchor_.y * size.height};
    }
    // True: position places the origin, while scale and rotation still turn about the anchor.
    void setPlacedByOrigin(bool on);
    bool isPlacedByOrigin() const { return placedByOrigin_; }
    virtual void setContentSize(Size size);
    virtual Size getContentSize() const { return size_; }
    virtual void setScale(float scale);
    virtual void setScale(float x, float y);
    virtual void setScaleX(float x);
    virtual void setScaleY(float y);
    float getScale() const { return scaleX_; }
    float getScaleX() const { return scaleX_; }
    float getScaleY() const { return scaleY_; }
    virtual void setRotation(float degrees);
    float getRotation() const { return rotation_; }
    Rect getBoundingBox() const; // in the parent's space

    // Looks. Opacity and colour reach children only where switched on.
    virtual void setVisible(bool visible) { visible_ = visible; }
    virtual bool isVisible() const { return visible_; }
    virtual void setOpacity(int opacity); // clamped to 0..255
    int getOpacity() const { return opacity_; }
    virtual void setColor(Color color); // alpha is ignored
    Color getColor() const { return color_; }
    void setCascadeOpacityEnabled(bool on);
    void setCascadeColorEnabled(bool on);
    bool isCascadeOpacityEnabled() const { return cascadeOpacity_; }
    bool isCascadeColorEnabled() const { return cascadeColor_; }
    int getDisplayedOpacity() const { return displayedOpacity_; }
    Color getDisplayedColor() const { return displayedColor_; }

    // Tree. Higher z draws later, ties in order of adding.
    virtual void addChild(Node *child) { addChild(child, child ? child->getLocalZOrder() : 0); }
    virtual void addChild(Node *child, int z, int tag = InvalidTag);
    void addChild(Node *child, int z, std::string name);
    virtual void removeChild(Node *child, bool cleanup = true);
    void removeChildByTag(int tag, bool cleanup = true);
    void removeChildByName(std::string_view name, bool cleanup = true);
    virtual void removeAllChildren(bool cleanup = true);
    // With clean-up the node's actions and timers end without their callbacks.
    virtual void removeFromParent(bool cleanup = true);
    virtual void reorderChild(Node *child, int z);
    void setLocalZOrder(int z);
    int getLocalZOrder() const { return z_; }
    Node *getParent() const { return parent_; }
    const std::vector<RefPtr<Node>> &getChildren() const { return children_; }
    int getChildrenCount() const { return static_cast<int>(children_.size()); }
    Node *getChildByTag(int tag) const;
    Node *getChildByName(std::string_view name) const;
    void setTag(int tag) { tag_ = tag; }
    int getTag() const { return tag_; }
    void setName(std::string name) { name_ = std::move(name); }
    const std::string &getName() const { return name_; }
    void setUserObject(Ref *object) { userObject_ = object; } // lives as long as the node

    // Hooks; an override calls its base first.
    virtual void onEnter();
    virtual void onExit();
    virtual void cleanup(); // ends all actions and timers, children's too
    bool isRunning() const { return running_; }
    bool isAwake() const override { return running_ && !paused_; }

    // Actions begin with the next frame, and wait while the node is outside the running scene.
    Action *runAction(Action *action, int tag = InvalidTag);
    void stopAllActions();
    void stopActionByTag(int tag);
    Action *getActionByTag(int tag) const;
    int getNumberOfRunningActions() const;

    // Per-frame update(dt) and interval timers. Scheduling twice doesn't double; keys are per node.
    virtual void update(float) {}
    void scheduleUpdate(int priority = 0);
    void unscheduleUpdate();
    void schedule(std::string key, std::function<void(float)> call, float interval = 0, int times = -1,
                  float delay = 0);
    void scheduleOnce(std::string key, float delay, std::function<void()> call);
    void unschedule(std::string_view key);
    void unscheduleAll();
    void pause(); // this node's actions and timers
    void resume();

    // Conversions; they work outside a scene too.
    Transform getNodeToParentTransform() const;
    Transform getNodeToWorldTransform() const;
    Vec2 convertToWorldSpace(Vec2 p) const;
    Vec2 convertToNodeSpace(Vec2 world) const;
    Vec2 convertToWorldSpaceAR(Vec2 p) const; // relative to the anchor

    // Drawing. visit() sorts the children and walks the tree; draw() emits the node's own quads.
    virtual void visit(Renderer &renderer, const Transform &parent);
    virtual void draw(Renderer &, const Transform &) {}

    // What the driver's `tree` shows: class, then picture or text.
    virtual std::string describe() const { return "Node"; }

protected:
    virtual void updateDisplayedOpacity(int parentOpacity);
    virtual void updateDisplayedColor(Color parentColor);
    virtual void onLooksChanged() {} // displayed colour or opacity changed
    void sortChildren();

private:
    friend class TouchDispatcher;
    void detach(Node *child, bool cleanup);
    void refreshLooks();
    static bool drawsAfter(const Node *a, const Node *b);

    Vec2 position_, anchor_;
    Size size_;
    float scaleX_ = 1, scaleY_ = 1, rotation_ = 0;
    bool placedByOrigin_ = false, visible_ = true, running_ = false, paused_ = false, childrenDirty_ = false;
    bool listens_ = false, acts_ = false; // has had listeners, actions
    bool cascadeOpacity_ = false, cascadeColor_ = false;
    int opacity_ = 255, displayedOpacity_ = 255;
    Color color_, displayedColor_;
    int z_ = 0, tag_ = InvalidTag;
    unsigned arrival_ = 0; // order of adding, settles ties of z
    std::string name_;
    Node *parent_ = nullptr; // a parent owns its children, never the reverse
    std::vector<RefPtr<Node>> children_;
    RefPtr<Ref> userObject_;
};
