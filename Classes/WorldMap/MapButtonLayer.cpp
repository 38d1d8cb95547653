/*
 * Holds the nodes of the map's edge buttons, while MapButtonManager reckons where they stand. init
 * adds the buttons that the features create, each under its tag, and arrangeButtons looks them up
 * by that tag to apply the reckoned place, scale and visibility. Nothing is placed before
 * arrangeButtons runs, so it has to be called once after init and again whenever a feature
 * changes. The two pop-up menus are children too, with a tag for each side.
 */
#include "WorldMap/MapButtonLayer.h"

#include "Scene/WindowParts.h"
#include "WorldMap/FeatureButton.h"
#include "WorldMap/MapButtonManager.h"
#include "WorldMap/MapEnrolment.h"
#include "WorldMap/MapMenuButton.h"
#include "WorldMap/MapPopupMenu.h"
#include "WorldMap/WorldModel.h"
#include "platform/app/Director.h"

namespace {

constexpr int LeftMenuTag = 20001, RightMenuTag = 20002;
constexpr int MenuButtonOrder = 10;

MapButtonLayer *current = nullptr; // the latest one alive

int menuTag(bool left) { return left ? LeftMenuTag : RightMenuTag; }

} // namespace

void arrangeMapButtons() {
    if (current) current->arrangeButtons();
}

MapButtonLayer *MapButtonLayer::create() { return createRef<MapButtonLayer>(); }

MapButtonLayer::~MapButtonLayer() {
    if (current == this) current = nullptr;
}

bool MapButtonLayer::init() {
    Layer::init();
    for (const auto &[tag, feature] : mapEnrolment().sideButtons)
        if (feature.create) setButtonProperty(feature.create(), tag);
    Node *menu = MapMenuButton::create(true, [this](Ref *sender) { onLeftMenuButtonPressed(sender); });
    setButtonProperty(menu, LeftMenuButtonTag);
    // Pop-up menus are added at order 0, so the button that opens them stays in front.
    if (menu) menu->setLocalZOrder(MenuButtonOrder);
    current = this;
    return true;
}

// A null button is allowed, so callers can pass on the result of a create that failed. The tag has
// to be the one the manager knows, or arrangeButtons will not find the node.
void MapButtonLayer::setButtonProperty(Node *button, int tag, const std::string &textPicture, Vec2 offset) {
    if (!button) return;
    button->setTag(tag);
    if (auto *simple = dynamic_cast<SimpleButton *>(button); simple && !textPicture.empty())
        simple->addTextToIcon(textPicture, offset);
    addChild(button);
}

void MapButtonLayer::setButtonLabel(Node *button, int tag, const std::string &textKey, Vec2 place) {
    if (auto *simple = dynamic_cast<SimpleButton *>(button); simple && !textKey.empty())
        FeatureButton::addCaption(simple, gameText(textKey), place);
    // Passes no picture, so the button carries the caption alone.
    setButtonProperty(button, tag);
}

void MapButtonLayer::arrangeButtons(bool) {
    MapButtonManager *manager = MapButtonManager::getInstance();
    // The features are asked first, because the places depend on which buttons are shown.
    manager->update();
    manager->arrangeLayerButtons();
    for (const auto &[tag, data] : manager->getButtons()) {
        Node *button = getChildByTag(tag);
        // The manager also lists buttons that have no node here, such as the switches of the
        // pop-up menu.
        if (!button) continue;
        const bool visible =
            data.isVisible({LeftColumn, RightColumn, BottomRow, BottomLeftCorner, BottomRightCorner, TopCentre}, false);
        // An action still running would go on changing the place or scale set next.
        button->stopAllActions();
        button->setPosition(data.position);
        button->setScale(data.scale);
        button->setVisible(visible);
        button->setOpacity(visible ? 255 : 0);
        if (auto *simple = dynamic_cast<SimpleButton *>(button)) simple->setVibrate(data.highlight);
    }
}

// The pop-up menus.

void MapButtonLayer::showPopupMenu(bool left) {
    // Clears this side's old menu first, so there is never a second one under the same tag. This
    // happens even if no new menu follows.
    removeChildByTag(menuTag(left));
    const Node *button = getChildByTag(left ? LeftMenuButtonTag : RightMenuButtonTag);
    if (WorldModel::instance()->getActiveWorldType() != MainWorld || !button) return;
    MapPopupMenu *menu = MapPopupMenu::create(left, false);
    if (!menu) return;
    // Its foot is level with the button's.
    const Size size = menu->getContentSize();
    const float x = left ? button->getPositionX() - size.width / 2 : Director::instance().getVisibleSize().width;
    // With a menu 420 high and a button 100 high, the menu's middle goes 160 above the button's.
    menu->setPosition(x, button->getPositionY() + (size.height - button->getContentSize().height) / 2);
    addChild(menu, 0, menuTag(left));
}

void MapButtonLayer::hidePopupMenu(bool left) {
    if (auto *menu = dynamic_cast<MapPopupMenu *>(getChildByTag(menuTag(left)))) menu->exitWithAnimation();
}

void MapButtonLayer::toggleMenu(bool left) {
    // The other side is told to close first, so that one menu gives way to the other.
    hidePopupMenu(!left);
    if (getChildByTag(menuTag(left)))
        hidePopupMenu(left);
    else
        showPopupMenu(left);
}
