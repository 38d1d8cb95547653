/*
 * Builds small level files as text and loads them through the model's own file path, for tests
 * that share process-wide state. The constructor clears what an earlier test left before it enrols
 * anew, and the destructor empties the enrolment again.
 */
#include "Level/LevelFixture.h"

#include "Level/BaseDropRule.h"

#include <algorithm>

std::string layer(int columns, int rows, int value, std::vector<CellValue> cells) {
    std::string text = "[";
    for (int y = 0; y < rows; ++y) {
        text += y ? ",[" : "[";
        for (int x = 0; x < columns; ++x) {
            const auto own = std::ranges::find_if(cells, [x, y](CellValue cell) { return cell.x == x && cell.y == y; });
            text += (x ? "," : "") + std::to_string(own == cells.end() ? value : own->value);
        }
        text += "]";
    }
    return text + "]";
}

LevelTest::LevelTest() {
    levelEnrolment() = {};
    WorldRewards::current() = {};
    BaseDropRule::markBoostTileX(-1);
    enrolLevel();
}

LevelTest::~LevelTest() { levelEnrolment() = {}; }

std::string LevelTest::plainLevel(const std::string &more) {
    return "{'stepLimit':20,'tile':" + layer(9, 9, 0) + ",'items':" + layer(9, 9, 0) + (more.empty() ? "" : ",") +
           more + "}";
}

bool LevelTest::loadText(const std::string &text) {
    writeSaved("level.json", json(text));
    return model().loadMap((folder / "saved" / "level.json").string());
}

void LevelTest::drawAlways(double part) {
    // The seed from which one step of the table's formula leads to the wanted number.
    constexpr std::uint32_t Inverse = 3115528533u; // of 214013
    // Part 1 would give 2^31, one more than the largest 31-bit draw, so it is capped at
    // 2147483647.
    const auto wanted = static_cast<std::uint32_t>(std::min(part * 0x1p31, 0x1p31 - 1));
    // Unsigned arithmetic wraps modulo 2^32, which makes the inverse exact; a table of length 1
    // then repeats its only number.
    RandomGenerator::getInstance()->init(static_cast<int>((wanted - 2531011u) * Inverse), 1);
}
