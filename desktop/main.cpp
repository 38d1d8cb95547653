/*
 * Starts the game on a desktop, where StandInHost answers what a phone's host would. Pairs of
 * words on the command line choose how purchases and videos end; a bad pair prints the usage and
 * returns 2 before any folder or window is set up. After that come the folders, the window, the
 * host, the sound and the game's enrolment, and launchFinished hands over to the window's loop,
 * which holds main until it ends.
 */
#include "App/AppDelegate.h"
#include "Game.h"
#include "platform/app/Director.h"
#include "platform/app/Window.h"
#include "platform/audio/Audio.h"
#include "platform/base/Files.h"
#include "platform/host/Host.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <utility>

namespace {

constexpr Size WindowPixels{450, 800};

// How the host that isn't there ends what the game asks of it.
struct Option {
    std::string_view name;
    const char *method;
};
constexpr Option Options[] = {{"--purchases", "startPurchase"}, {"--videos", "showAdvertisement"}};

// False for an unknown option as well as for an ending the host doesn't list for that method; main
// answers both with the usage.
bool choose(StandInHost &host, std::string_view option, const std::string &ending) {
    for (const auto &[name, method] : Options) {
        if (name != option) continue;
        const std::vector<std::string> known = StandInHost::endings(method);
        if (std::find(known.begin(), known.end(), ending) == known.end()) return false;
        host.answer(method, ending);
        return true;
    }
    return false;
}

int usage() {
    std::cerr << "plumegrove";
    for (const auto &[name, method] : Options) {
        std::cerr << " [" << name;
        // A space goes before the first ending and a bar before the later ones, which gives the
        // form [--videos a|b].
        char before = ' ';
        for (const std::string &ending : StandInHost::endings(method))
            std::cerr << std::exchange(before, '|') << ending;
        std::cerr << ']';
    }
    std::cerr << '\n';
    return 2;
}

// An XDG_DATA_HOME that is set but empty counts as unset, and so does HOME; with neither, the
// folder is made relative to the current one.
std::string savesFolder() {
    const char *data = std::getenv("XDG_DATA_HOME"), *home = std::getenv("HOME");
    if (data && *data) return std::string(data) + "/plumegrove";
    return std::string(home && *home ? home : ".") + "/.local/share/plumegrove";
}

} // namespace

int main(int count, char **words) {
    auto host = std::make_unique<StandInHost>();
    host->oblige();
    host->setCallback(&AppDelegate::onHostAction);
    // Options are read two words at a time, so a last word without a partner is an error.
    for (int i = 1; i < count; i += 2)
        if (i + 1 == count || !choose(*host, words[i], words[i + 1])) return usage();

    Files::setAssetsDir((std::filesystem::absolute(words[0]).parent_path() / "Resources").string());
    Files::setWritableDir(savesFolder());

    const std::unique_ptr<Window> window = Window::open(AppDelegate::ViewTitle, WindowPixels);
    if (!window) {
        std::cerr << "No window could be opened.\n";
        return 1;
    }
    // Ownership passes on here, so the endings must have been chosen before.
    Host::use(std::move(host));

    if (!Audio::open()) std::cerr << "No sound device: the game plays silently.\n";
    enrolGame();
    AppDelegate::launchFinished();
    window->run();
    Audio::close();
    return 0;
}
