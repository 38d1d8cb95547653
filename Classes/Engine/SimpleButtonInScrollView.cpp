/*
 * Adds one condition to the button's hit test: the touch must also lie within the scroll view's
 * visible area.
 */
#include "Engine/SimpleButtonInScrollView.h"

bool SimpleButtonInScrollView::touchInsideButton(const Touch &touch) const {
    if (view_) {
        const Size size = view_->getViewSize();
        if (!Rect{0, 0, size.width, size.height}.contains(view_->convertToNodeSpace(touch.getLocation()))) return false;
    }
    return SimpleButton::touchInsideButton(touch);
}
