/*
 * Builds the panel beside a map cog, sizes it by the number of buttons listed for its side, and
 * plays its entrance and exit. MapButtonManager holds the list and the places of the buttons, and
 * has to arrange them before they are read here. Only the left side gets switches. A touch asks
 * the parent MapButtonLayer to close the menu, and exitWithAnimation ends by removing the node.
 */
#include "WorldMap/MapPopupMenu.h"

#include "App/Utility.h"
#include "Engine/SwitchButton.h"
#include "WorldMap/MapButtonLayer.h"
#include "WorldMap/MapButtonManager.h"
#include "platform/action/Actions.h"
#include "platform/app/Director.h"
#include "platform/input/Input.h"

namespace {

struct SwitchRow {
    int tag;
    const char *on, *off;
};
// By category.
constexpr SwitchRow Switches[] = {
    {MusicSwitchTag, "map/map_music1.png", "map/map_music2.png"},
    {EffectSwitchTag, "map/map_sound1.png", "map/map_sound2.png"},
    {VibrationSwitchTag, "map/map_vibrate1.png", "map/map_vibrate2.png"},
};

constexpr Rect PanelMiddle{25, 60, 63, 406};
constexpr int OneColumn = 3, MostButtons = 6;
constexpr float TwoColumnsHeight = 439;
constexpr Size Grid = MapButtonManager::MENU_GRID_SIZE;

} // namespace

MapPopupMenu *MapPopupMenu::create(bool left, bool ignoreTouches) {
    return createRef<MapPopupMenu>(left, ignoreTouches);
}

bool MapPopupMenu::init(bool left, bool ignoreTouches) {
    left_ = left;
    setCascadeOpacityEnabled(true);
    initBackground();
    initButtons();
    if (!ignoreTouches) listenToTouches();
    return true;
}

void MapPopupMenu::initBackground() {
    setAnchorPoint({left_ ? 0.0f : 1.0f, 0.5f});
    const int count =
        int(MapButtonManager::getInstance()->getButtonsInOneArea(left_ ? LeftPopupMenu : RightPopupMenu).size());
    // Beyond six buttons no panel is drawn and no size is set. Three buttons make one column four
    // grid cells high; four make two columns of the fixed height.
    if (count > MostButtons) return;
    setContentSize(count > OneColumn ? Size(Grid.width * 2, TwoColumnsHeight)
                                     : Size(Grid.width, Grid.height * float(count + 1)));
    NineSlice *panel = NineSlice::create("map/bg_map_setting.png", PanelMiddle);
    if (!panel) return;
    panel->setContentSize(getContentSize());
    panel->setPosition(getContentSize().half());
    addChild(panel);
}

void MapPopupMenu::initButtons() {
    MapButtonManager *manager = MapButtonManager::getInstance();
    manager->arrangePopupButtons(left_);
    if (!left_) return;
    int category = 0;
    for (const SwitchRow &row : Switches) {
        // The category counts on even when a row is skipped, so the order of the table has to
        // match the categories.
        SwitchButton *button = SwitchButton::create(category++, row.on, row.off);
        const ButtonData *data = manager->getButtonData(row.tag);
        if (!button || !data) continue;
        button->showSetting();
        button->setPosition(data->position);
        button->setVisible(data->isVisible({LeftPopupMenu}, true));
        addChild(button, 0, row.tag);
    }
}

void MapPopupMenu::listenToTouches() {
    TouchListener *listener = TouchListener::create();
    // The menu is asked to close wherever the touch falls; the result only tells whether it fell
    // on the panel.
    listener->onBegan = [this](const Touch &touch) {
        if (auto *layer = dynamic_cast<MapButtonLayer *>(getParent())) layer->hidePopupMenu(left_);
        return Utility::nodeTouched(this, touch);
    };
    Director::instance().touches().add(listener, this);
}

void MapPopupMenu::onEnter() {
    Node::onEnter();
    stopAllActions();
    // Scaling starts from the anchor, so the panel grows out of the edge on its own side.
    setScale(0);
    setOpacity(0);
    runAction(act::sequence(
        {act::wait(0.05f), act::together({act::fadeIn(0.1f), act::easeElasticOut(act::scaleTo(0.2f, 1), 0.5f)})}));
}

void MapPopupMenu::exitWithAnimation() {
    stopAllActions();
    const float width = getContentSize().width;
    // The anchor is on the outer edge: a left panel 100 wide ends at x = -100 and covers -100 to
    // 0, just out of sight.
    const float x = left_ ? -width : Director::instance().getVisibleSize().width + width;
    runAction(act::sequence({act::moveTo(0.1f, {x, getPositionY()}), act::removeSelf()}));
}
