/*
 * Keeps a record of each map button and works out places and scales from the screen's size, the
 * notch and the ad banner. update has to run before arrangeLayerButtons, since hidden buttons take
 * up no room and the others close the gap. The top centre is placed first because the side columns
 * begin below it. Callers read the results from the records, so this code touches no nodes.
 */
#include "WorldMap/MapButtonManager.h"

#include "App/MobileDevice.h"
#include "App/SingletonTemplate.h"
#include "App/Utils.h"
#include "WorldMap/MapEnrolment.h"
#include "WorldMap/WorldModel.h"
#include "platform/app/Director.h"

#include <algorithm>

namespace {

struct ButtonRow {
    int tag, area, order;
};
constexpr ButtonRow Buttons[] = {
    {OnlineRewardButtonTag, LeftColumn, 10}, {OfferButtonTag, LeftColumn, 20},
    {StreakButtonTag, LeftColumn, 30},       {CheckInButtonTag, RightColumn, 10},
    {WheelButtonTag, RightColumn, 20},       {RemoveAdsButtonTag, RightColumn, 30},
    {MissionButtonTag, TopCentre, 10},       {LeftMenuButtonTag, BottomLeftCorner, 10},
    {MusicSwitchTag, LeftPopupMenu, 10},     {VibrationSwitchTag, LeftPopupMenu, 10},
    {EffectSwitchTag, LeftPopupMenu, 20},
};

constexpr Size Large{200, 185}, Small{105, 105};
// One large button with its gap takes 190, a small one 110.
constexpr float Gap = 5, Pitch = Large.height + Gap, SmallPitch = Small.height + Gap;
constexpr float TopMargin = 100, TopMarginWithNotch = 150, BottomInsetWithNotch = 30;
constexpr float ColumnInset = Large.width / 2 + 2, SmallestScale = 0.5f;
constexpr float CornerInsetLeft = Small.width / 2 + 15, CornerInsetRight = Small.width / 2 + 2, CornerHeight = 15;
constexpr float TopCentrePitch = 130, TopCentreInset = 60, MissionDrop = 50;
constexpr float RowHeight = Large.height / 2 + 46, RowMargin = 244;
constexpr std::size_t MostInRow = 3;
constexpr int MapAdPlace = 1;

bool isMenu(int area) { return area == LeftPopupMenu || area == RightPopupMenu; }

} // namespace

// The world counts only if anyWorld is false; the pop-up menus pass true for their own buttons and
// so look the same in both worlds.
bool ButtonData::isVisible(const std::set<int> &areas, bool anyWorld) const {
    if (!shown || !areas.contains(area)) return false;
    return anyWorld || WorldModel::instance()->getActiveWorldType() == (mainWorld ? MainWorld : TranscriptWorld);
}

MapButtonManager *MapButtonManager::getInstance() { return SingletonTemplate<MapButtonManager>::getInstance(); }

MapButtonManager::MapButtonManager() {
    // Each button starts as shown and belonging to the main world; update then corrects the shown
    // flag for those that depend on a feature.
    for (const ButtonRow &row : Buttons) buttons_[row.tag] = {row.area, row.order, true, true};
}

ButtonData *MapButtonManager::getButtonData(int tag) {
    const auto found = buttons_.find(tag);
    return found == buttons_.end() ? nullptr : &found->second;
}

std::vector<int> MapButtonManager::getButtonsInOneArea(int area) const {
    std::vector<int> tags;
    for (const auto &[tag, button] : buttons_)
        if (button.isVisible({area}, isMenu(area))) tags.push_back(tag);
    // Equal orders keep the order of the map, which is by tag: music (10026) comes before
    // vibration (10027), though both have order 10.
    std::ranges::stable_sort(tags, {}, [this](int tag) { return buttons_.at(tag).order; });
    return tags;
}

void MapButtonManager::update() {
    for (auto &[tag, button] : buttons_) {
        if (tag == LeftMenuButtonTag || isMenu(button.area)) continue; // always there
        const auto &features = mapEnrolment().sideButtons;
        const auto feature = features.find(tag);
        const bool known = feature != features.end();
        // A button stays hidden if no feature is enrolled for its tag or the feature has no
        // isShown to ask.
        button.shown = known && feature->second.isShown && feature->second.isShown();
        button.highlight = known && feature->second.isHighlighted && feature->second.isHighlighted();
    }
}

// How many there are.
template <class Place> int MapButtonManager::placeArea(int area, Place place) {
    int i = 0;
    // The position in the sorted list is the slot number, so hidden buttons leave no holes.
    for (int tag : getButtonsInOneArea(area)) buttons_[tag].position = place(i++);
    return i;
}

void MapButtonManager::arrangeLayerButtons() {
    const Size screen = Director::instance().getVisibleSize();
    const bool notch = MobileDevice::isIPhoneX();
    const float banner = getAdBannerHeightInWinSize(MapAdPlace);
    const float top = screen.height - (notch ? TopMarginWithNotch : TopMargin) - 2 * Gap;

    float used = float(placeArea(
                     TopCentre,
                     [&](int i) { return Vec2(screen.width / 2, top - TopCentreInset - TopCentrePitch * float(i)); })) *
                 TopCentrePitch;
    // The mission button hangs 50 lower than its slot, and the columns must make way for that as
    // well: alone in the centre it uses 130 + 50 = 180.
    if (ButtonData &mission = buttons_[MissionButtonTag]; mission.isVisible({TopCentre}, false)) {
        mission.position.y -= MissionDrop;
        used += MissionDrop;
    }

    // What is left for a column between the top centre and the small corner button. At a height of
    // 1280, without notch, banner or top button, head is 1170 and room 1050.
    const float head = top - used, room = head - banner - Small.height - CornerHeight;
    for (int area : {LeftColumn, RightColumn}) {
        const std::vector<int> column = getButtonsInOneArea(area);
        // Three buttons need 570 at full size, so a room of 456 gives a scale of 0.8. The scale
        // never goes above 1 or below 0.5. An empty column places nothing, so its scale goes
        // unused.
        const float scale = std::clamp(room / (Pitch * float(column.size())), SmallestScale, 1.0f);
        const float inset = ColumnInset * scale, x = area == LeftColumn ? inset : screen.width - inset;
        // Places are middles, so the first lies half a button below head: at 0.8 that is 74, and
        // each further one 152 lower.
        placeArea(area, [&](int i) { return Vec2(x, head - (Large.height / 2 + Pitch * float(i)) * scale); });
        for (int tag : column) buttons_[tag].scale = scale;
    }

    // The first button of a corner is small and later ones are large, so they need different
    // distances from the edge.
    const auto placeCorner = [&](int area, float firstX, float laterX, float inset) {
        placeArea(area, [&](int i) {
            return i == 0 ? Vec2(firstX, banner + Small.height / 2 + inset + CornerHeight)
                          : Vec2(laterX, SmallPitch + inset + Large.height / 2 + CornerHeight + Pitch * float(i - 1));
        });
    };
    placeCorner(BottomLeftCorner, CornerInsetLeft, ColumnInset, notch ? BottomInsetWithNotch : 0);
    placeCorner(BottomRightCorner, screen.width - CornerInsetRight, screen.width - ColumnInset, 0);

    const std::size_t inRow = getButtonsInOneArea(BottomRow).size();
    if (inRow > MostInRow) return;
    // On a screen 720 wide two buttons stand 238 apart, at 241 and 479. A single one lands in the
    // middle, at 360, whatever the step.
    const float step = (screen.width - RowMargin) / (inRow == 2 ? 2 : 3);
    placeArea(BottomRow,
              [&](int i) { return Vec2(screen.width / 2 + step * (float(i) - float(inRow - 1) / 2), RowHeight); });
}

// Fills columns of three from the top down and leaves the lowest row free. With three buttons
// there are 4 rows, so the middles are at 367.5, 262.5 and 157.5, and nothing lies below 105.
void MapButtonManager::arrangePopupButtons(bool left) {
    const int area = left ? LeftPopupMenu : RightPopupMenu;
    const int count = int(getButtonsInOneArea(area).size());
    const int rows = std::min(count, 3) + 1, columns = count > 3 ? 2 : 1;
    placeArea(area, [&](int i) {
        const float column = float(i / 3) + 0.5f;
        // The right menu is mirrored, so its first column is the one at the screen's edge: with
        // four buttons the first stands at x = 180 and the fourth at 60, on the left the other way
        // round.
        return Vec2(MENU_GRID_SIZE.width * (left ? column : float(columns) - column),
                    MENU_GRID_SIZE.height * (float(rows - i % 3) - 0.5f));
    });
}
