/*
 * Collects the sound names that the sources under Classes ask for and checks that a score in
 * art/sound has a heading for each. Paths are relative to the working folder.
 */
#include "platform/base/Files.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <regex>
#include <set>

TEST(SoundFiles, EverySoundInTheCodeIsComposed) {
    std::set<std::string> names{"Effect/cake_comb_muc", "Effect/cake_comb_muc1"}; // SoundModel joins these and stars
    for (int i = 1; i <= 6; ++i) names.insert("Effect/Combo" + std::to_string(i));
    for (int i = 1; i <= 3; ++i) names.insert("Effect/WinStar" + std::to_string(i));

    // Names with a % are skipped, since they are format strings; the loops above add what those
    // yield.
    const std::regex asked(R"re("Music/([^"%]+)\.mp3")re");
    for (const auto &entry : std::filesystem::recursive_directory_iterator("Classes")) {
        if (entry.path().string().find("/Dormant/") != std::string::npos) continue; // never heard yet
        const auto code =
            entry.is_regular_file() ? Files::read(std::filesystem::absolute(entry.path()).string()) : std::nullopt;
        if (!code || code->find("\"Music/") == std::string::npos) continue;
        for (std::sregex_iterator match(code->begin(), code->end(), asked), end; match != end; ++match)
            names.insert((*match)[1]);
    }
    // Eleven names are added by hand, so at least ten must come from the scan.
    EXPECT_GT(names.size(), 20u) << "run it in the root folder";

    std::string scores;
    for (const char *file : {"art/sound/effects.txt", "art/sound/music.txt"})
        scores += Files::read(std::filesystem::absolute(file).string()).value_or("");
    // The brackets keep "Effect/cake_comb_muc" from being found inside "[Effect/cake_comb_muc1]".
    for (const std::string &name : names) EXPECT_NE(scores.find("[" + name + "]"), std::string::npos) << name;
}
