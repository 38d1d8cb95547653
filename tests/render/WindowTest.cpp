/*
 * Pushes made-up SDL events into the queue and checks what the window makes of them. Touches take
 * two stages: pump() turns events into touches for the Director, and the next step hands them to
 * listeners, which is why deliver() does both. Going to the background and back is told by
 * callbacks during pump() itself.
 */
#include "SceneFixture.h"

#include "platform/app/Window.h"

#include <SDL2/SDL.h>

#include <cstdlib>
#include <map>

// What the device reports reaches the game.
class WindowTest : public SceneTest {
protected:
    void SetUp() override {
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        window = Window::open("test", {100, 100});
        ASSERT_NE(window, nullptr);
        // Comes after the window is open, so the counting renderer is the one that stays with the
        // Director.
        SceneTest::SetUp();
        window->pump(); // what its opening caused
    }
    // SDL gives finger positions as shares of the window from 0 to 1 with y down, while the game
    // has y up: (0.25, 0.25) arrives as (25, 75).
    static void finger(SDL_EventType type, SDL_FingerID name, float x, float y, SDL_TouchID device = 7) {
        SDL_Event event{};
        event.type = type;
        event.tfinger.touchId = device;
        event.tfinger.fingerId = name;
        event.tfinger.x = x;
        event.tfinger.y = y;
        SDL_PushEvent(&event);
    }
    static void mouse(SDL_EventType type, Uint32 which) {
        SDL_Event event{};
        event.type = type;
        event.button.which = which;
        event.button.button = SDL_BUTTON_LEFT;
        SDL_PushEvent(&event);
    }
    void deliver() {
        window->pump();
        step();
    }
    std::unique_ptr<Window> window;
};

TEST_F(WindowTest, FingersAreNumberedAndCountOnce) {
    std::map<int, Vec2> down;
    TouchListener *listener = TouchListener::create();
    // emplace refuses a number that is already down, so a listener told twice wouldn't claim the
    // second touch.
    listener->onBegan = [&](const Touch &touch) { return down.emplace(touch.id, touch.location).second; };
    listener->onMoved = [&](const Touch &touch) { down[touch.id] = touch.location; };
    listener->onEnded = [&](const Touch &touch) { down.erase(touch.id); };
    director.touches().add(listener, scene);

    finger(SDL_FINGERDOWN, 501, 0.25f, 0.25f);
    mouse(SDL_MOUSEBUTTONDOWN, SDL_TOUCH_MOUSEID); // the same finger, told again as a mouse
    finger(SDL_FINGERDOWN, 502, 0.5f, 1);
    finger(SDL_FINGERMOTION, 502, 0.75f, 1);
    deliver();
    EXPECT_EQ(down, (std::map<int, Vec2>{{0, {25, 75}}, {1, {75, 0}}}));

    finger(SDL_FINGERUP, 501, 0.25f, 0.25f);
    // 501 has just given up number 0, so 503 gets it, while 502 keeps 1 throughout.
    finger(SDL_FINGERDOWN, 503, 0, 0);
    deliver();
    EXPECT_EQ(down, (std::map<int, Vec2>{{0, {0, 100}}, {1, {75, 0}}})) << "a free number is given again";

    finger(SDL_FINGERUP, 502, 0, 0);
    finger(SDL_FINGERUP, 503, 0, 0);
    deliver();
    mouse(SDL_MOUSEBUTTONDOWN, 0);
    finger(SDL_FINGERDOWN, 1, 0, 0, SDL_MOUSE_TOUCHID); // and a mouse told again as a finger
    deliver();
    // Counting both would leave two entries, as the last fingers were lifted before.
    EXPECT_EQ(down.size(), 1u);
}

TEST_F(WindowTest, TheDeviceSendsTheGameAwayAndBack) {
    std::string told;
    window->onBackground = [&] { told += "away "; };
    window->onForeground = [&] { told += "back "; };
    // Each change comes as a pair of events, but the game may hear of it only once.
    for (const SDL_EventType type : {SDL_APP_WILLENTERBACKGROUND, SDL_APP_DIDENTERBACKGROUND,
                                     SDL_APP_WILLENTERFOREGROUND, SDL_APP_DIDENTERFOREGROUND}) {
        SDL_Event event{};
        event.type = type;
        SDL_PushEvent(&event);
    }
    window->pump();
    EXPECT_EQ(told, "away back ");
}
