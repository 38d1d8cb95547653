/*
 * Masks the game while a host's screen is up, and ends the wait if no answer comes. All state is
 * in the single wait and in the director's frame watcher, whose presence is what isOpen reports.
 * Only time passed in by frames counts.
 */
#include "Store/HostScreen.h"

#include "Store/MaskLayer.h"
#include "platform/app/Director.h"

#include <algorithm>
#include <utility>

namespace {

// A host's screen covers the game, which then has no frames. So whoever still sees it waits for nothing.
constexpr float Patience = 10, PatienceAfterReturn = 5, SeenAfter = 0.5f;
constexpr const char *Returns[] = {"EventEnterForeground", "InsideAdEventEnterForeground"};

struct Wait {
    float left = 0;
    std::function<void()> onSilence;
};
Wait wait;

} // namespace

bool HostScreen::isOpen() { return Director::instance().areFramesWatched(); }

void HostScreen::open(const std::string &text, std::function<void()> onSilence) {
    MaskLayer::show(text);
    wait = {Patience, std::move(onSilence)};
    Director &director = Director::instance();
    for (const char *back : Returns)
        director.events().observe(static_cast<const void *>(&wait), back,
                                  [](Ref *) { wait.left = std::min(wait.left, PatienceAfterReturn); });
    director.watchFrames([](float dt) {
        wait.left -= dt;
        if (wait.left < Patience - SeenAfter) MaskLayer::darken();
        if (wait.left > 0) return;
        // Copied because close empties wait. Closing first also lets the callback open a new
        // screen that isn't closed again here.
        const auto end = wait.onSilence;
        close();
        end();
    });
}

void HostScreen::close() {
    Director &director = Director::instance();
    director.watchFrames(nullptr);
    director.events().ignoreAll(static_cast<const void *>(&wait));
    wait = {};
    MaskLayer::hide();
    director.resume();
}
