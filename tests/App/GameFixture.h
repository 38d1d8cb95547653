#pragma once

#include "App/Enrolment.h"
#include "App/SingletonTemplate.h"
#include "platform/app/Director.h"
#include "platform/base/Clock.h"
#include "platform/base/Containers.h"
#include "platform/base/Files.h"
#include "platform/base/UserDefaults.h"
#include "platform/host/Host.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <string>
#include <unistd.h>
#include <vector>

// A game that was never started: empty folders, no models, nothing enrolled, a clock set by hand.
class GameTest : public testing::Test {
protected:
    static constexpr int StartTime = 1700000000;

    GameTest() {
        // In memory where there is such a folder: the game waits for the disk at each save.
        const std::filesystem::path memory = "/dev/shm";
        folder = (access(memory.c_str(), W_OK) == 0 ? memory : std::filesystem::temp_directory_path()) /
                 ("plumegrove-" + std::to_string(getpid()));
        std::filesystem::remove_all(folder);
        Files::setWritableDir(folder / "saved");
        Files::setAssetsDir(folder / "assets");
        auto standIn = std::make_unique<StandInHost>();
        host = standIn.get();
        Host::use(std::move(standIn));
        Clock::useManual(StartTime);
        forgetModels();
        enrolment() = {};
    }
    ~GameTest() override {
        forgetModels();
        enrolment() = {};
        Clock::useSystem();
        std::filesystem::remove_all(folder);
    }

    // As after a restart of the app.
    void forgetModels() {
        Singletons::forgetAll();
        Director::instance().events().ignoreAll(this);
        Director::instance().reset();
        UserDefaults::reload();
        events.clear();
    }

    // The device dies before each single change of a file that `act` causes, then the app starts again.
    // `check` is told whether all changes were made; the result is their number.
    int dieAtEveryStep(const std::function<void()> &prepare, const std::function<void()> &act,
                       const std::function<void(bool)> &check) {
        for (int steps = 0;; ++steps) {
            std::filesystem::remove_all(folder / "saved");
            std::filesystem::create_directories(folder / "saved");
            forgetModels();
            prepare();
            int left = steps;
            Files::mayChange = [&left](const std::string &) { return left-- > 0; };
            act();
            forgetModels();
            Files::mayChange = nullptr;
            check(left >= 0);
            if (left >= 0 || testing::Test::HasFailure()) return steps;
        }
    }

    void writeAsset(const std::string &name, std::string_view text) { write(folder / "assets" / name, text); }
    void writeSaved(const std::string &name, std::string_view text) { write(folder / "saved" / name, text); }
    std::string readSaved(const std::string &name) {
        return Files::read((folder / "saved" / name).string()).value_or("(none)");
    }

    // From now on `events` notes each post of that name, with the number it carries.
    void listen(const std::string &name) {
        Director::instance().events().observe(this, name, [this, name](Ref *object) {
            const auto *number = dynamic_cast<Integer *>(object);
            events.push_back(number ? name + " " + std::to_string(number->value()) : name);
        });
    }
    std::vector<std::string> takeEvents() { return std::exchange(events, {}); }

    std::filesystem::path folder;
    StandInHost *host;
    std::vector<std::string> events;

private:
    static void write(const std::filesystem::path &path, std::string_view text) {
        std::filesystem::create_directories(path.parent_path());
        std::ofstream(path, std::ios::binary) << text;
    }
};
