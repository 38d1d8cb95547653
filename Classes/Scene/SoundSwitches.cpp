/*
 * Puts three switches at the same height into a parent and returns them. A switch's category, its
 * row in the table and its index in the result are one number.
 */
#include "Scene/SoundSwitches.h"

#include "Engine/SwitchButton.h"

std::array<SwitchButton *, 3> addSoundSwitches(Node *centre, float y) {
    struct Row {
        const char *on, *off;
        float x;
    };
    // By category.
    constexpr Row rows[] = {
        {"window/pause/game_music1.png", "window/pause/game_music2.png", -180},
        {"window/pause/game_soud1.png", "window/pause/game_soud2.png", 180},
        {"window/pause/game_vibrate1.png", "window/pause/game_vibrate2.png", 0.5f},
    };
    std::array<SwitchButton *, 3> switches{};
    for (int i = 0; i < 3; ++i) {
        SwitchButton *button = SwitchButton::create(i, rows[i].on, rows[i].off);
        // The slot stays null, so the later switches keep their index.
        if (!button) continue;
        button->showSetting();
        button->setPosition(rows[i].x, y);
        centre->addChild(button);
        switches[std::size_t(i)] = button;
    }
    return switches;
}
