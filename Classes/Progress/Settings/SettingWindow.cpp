/*
 * Puts a board with a title, a close button and the sound switches into a popup, and gives the map
 * a way to open it.
 */
#include "Progress/Settings/SettingWindow.h"

#include "Progress/Enrol.h"
#include "Scene/SoundSwitches.h"
#include "Scene/WindowParts.h"
#include "WorldMap/MapEnrolment.h"

namespace {

constexpr Vec2 BoardPlace{0, 50}, ClosePlace{255, 155}, TitlePlace{0, 180};
constexpr float SwitchHeight = -10;
constexpr TextStyle TitleText{55, styles::Cream, {182, 72, 39, 255}, 4, 0, 340};

} // namespace

bool SettingWindow::init() {
    if (!BasePopupWindow::init(Zoom)) return false;
    // The other parts are placed relative to this board and move with it.
    Node *centre = addWindowBoard(this, "window/pause/window_setting_board.png", BoardPlace);
    addCloseButton(this, centre, ClosePlace);
    addText(centre, gameText("setting_window_title"), TitlePlace, TitleText);
    addSoundSwitches(centre, SwitchHeight);
    return true;
}

void enrolSettings() {
    // Only the recipe is stored; a window is made each time it is called.
    mapEnrolment().settingWindow = [] { return SettingWindow::create(); };
}
