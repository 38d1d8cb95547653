/*
 * Opens an SDL window with an OpenGL ES context, translates its events and paces the main loop. In
 * each round run lets pump post input to the director's touches, calls step, which delivers it and
 * draws, and then presents the picture. Positions are converted to design units with the origin at
 * the bottom left, so the game doesn't see the window's real size in them. The window owns the
 * renderer and lends it to the director until it is destroyed.
 */
#include "platform/app/Window.h"

#include "platform/app/Director.h"
#include "platform/base/Log.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>

namespace {
constexpr float LongestFrame = 0.1f; // seconds; after a stall the game goes on where it was
constexpr float PinchReach = 100;    // how far each of the wheel's two fingers starts from the pointer
constexpr float PinchStep = 1.15f;   // what one notch of the wheel spreads them by
constexpr int Mouse = 0, PinchLeft = 1, PinchRight = 2;

using Phase = TouchDispatcher::Phase;
} // namespace

struct Window::Handles {
    SDL_Window *window = nullptr;
    SDL_GLContext context = nullptr;
};

// Any failure returns null; once the window object exists, its destructor clears away what was
// made so far.
std::unique_ptr<Window> Window::open(const std::string &title, Size pixels) {
    // The offscreen driver makes its context over EGL; the profile must be asked for before the window is made.
    if (SDL_InitSubSystem(SDL_INIT_VIDEO)) {
        logText("No screen: %s", SDL_GetError());
        return nullptr;
    }
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    for (const SDL_GLattr channel : {SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE, SDL_GL_ALPHA_SIZE})
        SDL_GL_SetAttribute(channel, 8);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    SDL_GL_LoadLibrary(nullptr); // stays loaded: drivers leak when they are unloaded
    std::unique_ptr<Window> window(new Window);
    // Set before anything can fail, for the destructor reads it without a test.
    window->handles_ = std::make_unique<Handles>();
    Handles &handles = *window->handles_;
    handles.window =
        SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, static_cast<int>(pixels.width),
                         static_cast<int>(pixels.height), SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE);
    if (handles.window) handles.context = SDL_GL_CreateContext(handles.window);
    if (!handles.context) {
        logText("No window: %s", SDL_GetError());
        return nullptr;
    }
    // Makes the swap wait for the display's refresh where the driver allows it; run sleeps where
    // it doesn't.
    SDL_GL_SetSwapInterval(1);
    window->renderer_ = std::make_unique<Renderer>();
    if (!window->renderer_->initGL()) return nullptr;
    // Gives the director the real size in pixels before it gets a renderer to draw with.
    window->resized();
    Director::instance().setRenderer(window->renderer_.get());
    return window;
}

Window::~Window() {
    Director &director = Director::instance();
    // Taken back if the director still holds this one; a renderer set later by someone else stays.
    if (renderer_ && director.renderer() == renderer_.get()) director.setRenderer(nullptr);
    renderer_.reset(); // while its context lives
    if (handles_->context) SDL_GL_DeleteContext(handles_->context);
    if (handles_->window) SDL_DestroyWindow(handles_->window);
}

void Window::resized() {
    // The design area stays as it is and is stretched.
    int width = 0, height = 0;
    // Drawable pixels, which may differ from the window units that mouse positions come in;
    // toDesign therefore asks for the other size.
    SDL_GL_GetDrawableSize(handles_->window, &width, &height);
    Director::instance().setFrameSize({static_cast<float>(width), static_cast<float>(height)});
}

// In a window of 360 by 640 with a design of 720 by 1280, the point (90, 160) becomes (180, 960):
// both are doubled, and y is counted from the bottom. The lower bound of 1 avoids a division by
// zero.
Vec2 Window::toDesign(int x, int y) const {
    int width = 1, height = 1;
    SDL_GetWindowSize(handles_->window, &width, &height);
    const Size design = Director::instance().getWinSize();
    return {static_cast<float>(x) * design.width / static_cast<float>(std::max(1, width)),
            design.height - static_cast<float>(y) * design.height / static_cast<float>(std::max(1, height))};
}

// A known finger keeps its number, and a new one gets the lowest free place or one more at the
// end. If fingers 0 and 1 are down and 0 lifts, the next to come is 0 while the other remains 1.
int Window::fingerNumber(std::int64_t name) {
    auto place = std::find(fingers_.begin(), fingers_.end(), name);
    if (place == fingers_.end()) place = std::find(fingers_.begin(), fingers_.end(), -1);
    if (place == fingers_.end()) place = fingers_.insert(place, name);
    *place = name;
    return static_cast<int>(place - fingers_.begin());
}

void Window::pump() {
    Director &director = Director::instance();
    TouchDispatcher &touches = director.touches();
    for (SDL_Event event; SDL_PollEvent(&event);) {
        switch (event.type) {
        case SDL_QUIT: director.requestQuit(); break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) resized();
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            // SDL also makes mouse events out of touches. These are left out, or one finger would
            // arrive twice.
            if (event.button.button == SDL_BUTTON_LEFT && event.button.which != SDL_TOUCH_MOUSEID)
                touches.post(event.type == SDL_MOUSEBUTTONDOWN ? Phase::Began : Phase::Ended, Mouse,
                             toDesign(event.button.x, event.button.y));
            break;
        case SDL_MOUSEMOTION:
            // Without the button held there is no touch to move.
            if (event.motion.state & SDL_BUTTON_LMASK && event.motion.which != SDL_TOUCH_MOUSEID)
                touches.post(Phase::Moved, Mouse, toDesign(event.motion.x, event.motion.y));
            break;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: {
            // The reverse case: touches that SDL makes out of the mouse, which is already handled
            // above.
            if (event.tfinger.touchId == SDL_MOUSE_TOUCHID) break;
            const Size design = director.getWinSize();
            const int finger = fingerNumber(event.tfinger.fingerId);
            // SDL gives finger positions as fractions of the window with y from the top: 0.25 in a
            // design 1280 high becomes 960.
            touches.post(event.type == SDL_FINGERDOWN ? Phase::Began
                         : event.type == SDL_FINGERUP ? Phase::Ended
                                                      : Phase::Moved,
                         finger, {event.tfinger.x * design.width, (1 - event.tfinger.y) * design.height});
            // Freed after the post, which still needed the number.
            if (event.type == SDL_FINGERUP) fingers_[static_cast<std::size_t>(finger)] = -1;
            break;
        }
        case SDL_APP_DIDENTERBACKGROUND:
            if (onBackground) onBackground();
            break;
        case SDL_APP_WILLENTERFOREGROUND:
            if (onForeground) onForeground();
            break;
        // One notch up moves the two fingers from 100 to 115 units either side of the pointer, one
        // notch down to about 87. The whole gesture is posted at once, from Began to Cancelled, so
        // no finger stays down.
        case SDL_MOUSEWHEEL: {
            int x = 0, y = 0;
            SDL_GetMouseState(&x, &y);
            const Vec2 at = toDesign(x, y), reach{PinchReach, 0},
                       spread = reach * std::pow(PinchStep, static_cast<float>(event.wheel.y));
            touches.post(Phase::Began, PinchLeft, at - reach);
            touches.post(Phase::Began, PinchRight, at + reach);
            touches.post(Phase::Moved, PinchLeft, at - spread);
            touches.post(Phase::Moved, PinchRight, at + spread);
            // Cancelled, so that no button under them counts as pressed.
            touches.post(Phase::Cancelled, PinchLeft, at - spread);
            touches.post(Phase::Cancelled, PinchRight, at + spread);
            break;
        }
        case SDL_KEYUP:
            if (event.key.keysym.sym == SDLK_ESCAPE || event.key.keysym.sym == SDLK_AC_BACK)
                touches.postKeyReleased(Key::Back);
            else if (event.key.keysym.sym == SDLK_MENU)
                touches.postKeyReleased(Key::Menu);
            break;
        default: break;
        }
    }
}

void Window::present() { SDL_GL_SwapWindow(handles_->window); }

void Window::run() {
    Director &director = Director::instance();
    const auto ticks = static_cast<double>(SDL_GetPerformanceFrequency());
    Uint64 last = SDL_GetPerformanceCounter();
    while (!director.quitRequested()) {
        pump();
        const Uint64 now = SDL_GetPerformanceCounter();
        // Measured from one round to the next, so the time spent presenting and sleeping counts.
        // After a stall of 2 seconds the step still gets 0.1.
        const double passed = static_cast<double>(now - last) / ticks;
        last = now;
        director.step(std::min(static_cast<float>(passed), LongestFrame));
        if (director.isAnimating()) present(); // in the background the surface is gone
        // A screen that doesn't wait for its refresh would burn a core.
        const double spent = static_cast<double>(SDL_GetPerformanceCounter() - now) / ticks;
        // Under 4 ms the swap can't have waited. After 2 ms it sleeps 14, the rest of a sixtieth
        // rounded down. In the background, where nothing is presented, this also keeps the loop
        // slow while it polls for the return.
        if (spent < 1 / 250.0) SDL_Delay(static_cast<Uint32>((1 / 60.0 - spent) * 1000));
    }
}
