#pragma once

#include <vector>

// The one table that every choice of play draws from. Looks roll Dice instead.
class RandomGenerator {
public:
    static RandomGenerator *getInstance();

    void init(int seed, int count);

    int getRand();                   // 0 to 2^31 - 1; 0 from an empty table
    float getRandom01();             // [0, 1], 1 included
    int randomArrayIndex(int count); // 0 to count - 1; -1 for an empty list

private:
    std::vector<int> table_;
    std::size_t index_ = 0;
};
