/*
 * Wraps the settings button in a node of the same size, anchored at its middle.
 */
#include "WorldMap/MapMenuButton.h"

MapMenuButton *MapMenuButton::create(bool left, SimpleButton::Callback onClick) {
    return createRef<MapMenuButton>(left, std::move(onClick));
}

bool MapMenuButton::init(bool left, SimpleButton::Callback onClick) {
    left_ = left;
    button_ = SimpleButton::create("map/map_setting.png", std::move(onClick), SimpleButton::Swallow);
    // The node takes its size from the button, so without one it isn't made.
    if (!button_) return false;
    setAnchorPoint({0.5f, 0.5f});
    setContentSize(button_->getContentSize());
    button_->setPosition(getContentSize().half());
    addChild(button_);
    return true;
}

void MapMenuButton::setVisible(bool visible) {
    // Only the inner button is hidden; the node itself stays visible.
    if (button_) button_->setVisible(visible);
}

void MapMenuButton::vibrateOnce() {
    if (button_) button_->vibrateOnce();
}
