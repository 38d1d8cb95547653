#pragma once

#include "WorldMap/MapGeometry.h"
#include "platform/scene/Layer.h"

#include <cstdint>
#include <map>

// A layer that is larger than the screen: one finger drags it, two zoom it, and it glides on when it is let go. Its
// position and scale are the view. Subclasses say how far it goes.
class BaseWorldLayer : public Layer {
public:
    static BaseWorldLayer *create() { return createRef<BaseWorldLayer>(); }
    bool init();

    virtual MapLimits getDragableLimits() const;
    Vec2 getValidPosition(Vec2 position) const { return getDragableLimits().clamp(position); }
    float getDragableMinX() const { return getDragableLimits().low.x; }
    float getDragableMaxX() const { return getDragableLimits().high.x; }
    float getDragableMinY() const { return getDragableLimits().low.y; }
    float getDragableMaxY() const { return getDragableLimits().high.y; }

    bool onTouchBegan(const Touch &touch) override;
    void onTouchMoved(const Touch &touch) override;
    void onTouchEnded(const Touch &touch) override;
    void onTouchCancelled(const Touch &touch) override;
    void runScaleBounceAction();            // from a zoom past the largest scale
    virtual void deaccelerateUpdate(float); // one frame of gliding on

protected:
    void setMinScale(float scale) { minScale_ = scale; }

private:
    struct Finger {
        Vec2 location;
        bool moved = false;
    };
    void lift(int finger);
    float fingerDistance() const;
    void pinch();
    void drag(Vec2 location);

    std::map<int, Finger> fingers_; // by id
    bool dragging_ = false, zooming_ = false;
    Vec2 velocity_;             // in a frame
    std::int64_t lastDrag_ = 0; // monotonic milliseconds
    Vec2 dragStart_, layerStart_, lastLocation_;
    float startScale_ = 1, startDistance_ = 0, minScale_ = 0.4f, maxScale_ = 1;
    Vec2 zoomCentre_; // in the layer
};
