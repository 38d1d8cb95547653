/*
 * Searches the .cpp files below Classes for text keys and checks that the English JSON file has
 * each one. Two patterns find them: a literal passed to one of the getText calls, and a quoted
 * lower-case word with an ending such as _btn. The paths are relative, so the working directory
 * matters.
 */
#include "App/GameTextModel.h"
#include "platform/base/Containers.h"
#include "platform/base/Files.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <regex>

// Words that name a text wherever they stand in the code. Those of other shapes are found where getText asks.
static const std::regex Asked(R"re((?:getText(?:WithParameter|WithSingleInt)?|gameText)\(\s*"([a-z0-9_]+)")re"),
    Named(R"re("([a-z0-9]+(?:_[a-z0-9]+)*_(?:btn|title|desc|name|tip|text|on|off))")re");

TEST(TextKeys, EveryKeyInTheCodeHasAnEnglishText) {
    const auto json = Files::read(std::filesystem::absolute("art/text/Data/game_text_en.json").string());
    ASSERT_TRUE(json);
    int count = 0;
    for (const auto &entry : std::filesystem::recursive_directory_iterator("Classes")) {
        if (entry.path().extension() != ".cpp") continue;
        const auto code = Files::read(std::filesystem::absolute(entry.path()).string());
        // Files that never ask for a text are skipped, since a word ending in _on or _name need
        // not be a key there.
        if (!code || !std::regex_search(*code, std::regex("getText|gameText"))) continue;
        for (const std::regex &pattern : {Asked, Named})
            for (std::sregex_iterator match(code->begin(), code->end(), pattern), end; match != end; ++match, ++count) {
                const std::string key = (*match)[1];
                EXPECT_NE(json->find('"' + key + "\":"), std::string::npos) << key << " in " << entry.path();
            }
    }
    // Without this, a search that finds nothing would pass.
    EXPECT_GT(count, 10) << "run it in the root folder";
}
