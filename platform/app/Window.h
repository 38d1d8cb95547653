#pragma once

#include "platform/base/Geometry.h"
#include "platform/render/Renderer.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

// A window with a GL context, which feeds the director: fingers count from 0, the mouse is finger 0, the
// wheel pinches, Escape is the back key. Machines without a display use SDL_VIDEODRIVER=offscreen.
class Window {
public:
    static std::unique_ptr<Window> open(const std::string &title, Size pixels); // null without a screen
    ~Window();
    void pump();    // posts what happened since to the director's touches
    void present(); // shows the last frame
    // Runs the main loop at the display's rate until the director is asked to quit.
    void run();
    // The device sends the game away, and back.
    std::function<void()> onBackground, onForeground;

private:
    Window() = default;
    void resized();
    Vec2 toDesign(int x, int y) const;
    int fingerNumber(std::int64_t name);
    struct Handles;
    std::unique_ptr<Handles> handles_;
    std::unique_ptr<Renderer> renderer_;
    std::vector<std::int64_t> fingers_; // the device's names for those that are down; -1: a free place
};
