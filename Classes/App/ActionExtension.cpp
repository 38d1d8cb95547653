#include "App/ActionExtension.h"

Action *ActionExtension::actionZoomInWithEase(float first, float bounce, float peak, float rate) {
    return act::sequence({act::scaleTo(first, 1), act::easeOut(act::scaleTo(bounce, peak), rate),
                          act::easeIn(act::scaleTo(bounce, 1), rate)});
}

Action *ActionExtension::actionZoomOutWithEase(float last, float bounce, float peak, float rate) {
    return act::sequence({act::easeOut(act::scaleTo(bounce, peak), rate), act::easeIn(act::scaleTo(bounce, 1), rate),
                          act::scaleTo(last, 0)});
}

Action *ActionExtension::actionMoveToWithEase(float first, float bounce, Vec2 a, Vec2 b, float rate) {
    return act::sequence(
        {act::moveTo(first, a), act::easeOut(act::moveTo(bounce, b), rate), act::easeIn(act::moveTo(bounce, a), rate)});
}
