#include "Store/HostScreen.h"

#include "platform/app/Director.h"

#include <algorithm>
#include <utility>

namespace {

constexpr float PatienceAfterReturn = 10;
constexpr const char *Returns[] = {"EventEnterForeground", "InsideAdEventEnterForeground"};

struct Wait {
    float left = 0;
    std::function<void()> onSilence;
};
Wait wait;

} // namespace

void HostScreen::open(float patience, std::function<void()> onSilence) {
    wait = {patience, std::move(onSilence)};
    Director &director = Director::instance();
    for (const char *back : Returns)
        director.events().observe(static_cast<const void *>(&wait), back,
                                  [](Ref *) { wait.left = std::min(wait.left, PatienceAfterReturn); });
    director.watchFrames([](float dt) {
        wait.left -= dt;
        if (wait.left > 0) return;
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
    director.resume();
}
