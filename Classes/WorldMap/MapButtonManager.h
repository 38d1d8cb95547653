#pragma once

#include "platform/base/Geometry.h"
#include "platform/base/Ref.h"

#include <map>
#include <set>
#include <vector>

// Where on the map a button belongs.
enum MapButtonArea {
    LeftColumn = 0,
    RightColumn = 1,
    BottomRow = 2,
    BottomLeftCorner = 3,
    BottomRightCorner = 4,
    LeftPopupMenu = 5,
    RightPopupMenu = 6,
    TopCentre = 8
};

// The map's own buttons; those of its features are in WorldMap/MapEnrolment.h.
enum MapMenuTag {
    EffectSwitchTag = 10007,
    LeftMenuButtonTag = 10016,
    RightMenuButtonTag = 10018,
    MusicSwitchTag = 10026,
    VibrationSwitchTag = 10027
};

// What is known of one button: whether its feature wants it, and where it stands.
struct ButtonData {
    ButtonData() = default;
    ButtonData(int area, int order, bool shown, bool mainWorld)
        : mainWorld(mainWorld), shown(shown), area(area), order(order) {}
    // Buttons of the main world don't show in the other, and the reverse.
    bool isVisible(const std::set<int> &areas, bool anyWorld) const;

    bool mainWorld = true, shown = false, highlight = false;
    int area = 0, order = 0;
    Vec2 position;
    float scale = 1; // less where a column is too short
};

// Reckons where the map's buttons stand. It has no nodes.
class MapButtonManager : public Ref {
public:
    static constexpr Size MENU_GRID_SIZE{120, 105};

    static MapButtonManager *getInstance();
    MapButtonManager();

    ButtonData *getButtonData(int tag); // null for an unknown tag
    const std::map<int, ButtonData> &getButtons() const { return buttons_; }
    std::vector<int> getButtonsInOneArea(int area) const; // visible ones, in order
    void update();                                        // asks every feature anew
    void arrangeLayerButtons();
    void arrangePopupButtons(bool left); // in the menu's own space

private:
    template <class Place> int placeArea(int area, Place place);
    std::map<int, ButtonData> buttons_; // by tag
};
