/*
 * Fills a table of pseudo-random numbers from a seed and hands them out in turn, starting again at
 * the end. The same seed, count and order of calls give the same results.
 */
#include "Level/RandomGenerator.h"

#include "App/SingletonTemplate.h"

#include <algorithm>
#include <cstdint>

RandomGenerator *RandomGenerator::getInstance() { return SingletonTemplate<RandomGenerator>::getInstance(); }

void RandomGenerator::init(int seed, int count) {
    index_ = 0;
    table_.assign(static_cast<std::size_t>(std::max(count, 0)), 0);
    auto state = static_cast<std::uint32_t>(seed);
    for (int &value : table_) {
        state = state * 214013u + 2531011u;
        value = static_cast<int>(state & 0x7fffffffu);
    }
}

int RandomGenerator::getRand() {
    if (table_.empty()) return 0;
    const int value = table_[index_];
    index_ = (index_ + 1) % table_.size();
    return value;
}

float RandomGenerator::getRandom01() { return static_cast<float>(getRand()) * 0x1p-31f; }

int RandomGenerator::randomArrayIndex(int count) {
    // The draw comes before the check, so an empty list also advances the table.
    const float drawn = getRandom01() * static_cast<float>(count);
    if (count < 1) return -1;
    // Rounding to float can make the draw exactly 1; for 6 entries that gives 6, cut to 5.
    return static_cast<int>(std::min(static_cast<long long>(drawn), count - 1LL));
}
