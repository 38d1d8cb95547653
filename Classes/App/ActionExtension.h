#pragma once

#include "platform/action/Actions.h"

// Eased bounces.
class ActionExtension {
public:
    static Action *actionZoomInWithEase(float first, float bounce, float peak, float rate);
    static Action *actionZoomOutWithEase(float last, float bounce, float peak, float rate);     // ends at scale 0
    static Action *actionMoveToWithEase(float first, float bounce, Vec2 a, Vec2 b, float rate); // a, b, a
};
