#include "App/AppDelegate.h"
#include "Game.h"
#include "platform/app/Director.h"
#include "platform/app/Window.h"
#include "platform/audio/Audio.h"
#include "platform/base/Clock.h"
#include "platform/base/Files.h"
#include "platform/host/Host.h"

#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <iostream>

namespace {

constexpr Size WindowPixels{450, 800};

std::string savesFolder() {
    const char *data = std::getenv("XDG_DATA_HOME"), *home = std::getenv("HOME");
    if (data && *data) return std::string(data) + "/plumegrove";
    return std::string(home && *home ? home : ".") + "/.local/share/plumegrove";
}

} // namespace

int main(int, char **words) {
    Files::setAssetsDir((std::filesystem::absolute(words[0]).parent_path() / "Resources").string());
    Files::setWritableDir(savesFolder());
    Dice::seed(static_cast<std::uint32_t>(std::time(nullptr)));

    const std::unique_ptr<Window> window = Window::open(AppDelegate::ViewTitle, WindowPixels);
    if (!window) {
        std::cerr << "No window could be opened.\n";
        return 1;
    }
    auto host = std::make_unique<StandInHost>();
    host->oblige();
    host->setCallback(&AppDelegate::onHostAction);
    Host::use(std::move(host));

    if (!Audio::open()) std::cerr << "No sound device: the game plays silently.\n";
    enrolGame();
    AppDelegate::launchFinished();
    window->run();
    Audio::close();
    return 0;
}
