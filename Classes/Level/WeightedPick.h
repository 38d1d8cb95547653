#pragma once

#include "Level/RandomGenerator.h"

#include <vector>

// Draws one element by its whole-number weight. Takes one number of the play table, also from an empty
// list; -1 when the draw meets no element, which each caller settles in its own way.
template <class List, class WeightOf> int pickByWeight(const List &list, WeightOf weightOf) {
    long long total = 0;
    for (const auto &element : list) total += weightOf(element);
    const auto drawn =
        static_cast<long long>(RandomGenerator::getInstance()->getRandom01() * static_cast<float>(total));
    long long sum = 0;
    int index = 0;
    for (const auto &element : list) {
        const long long next = sum + weightOf(element);
        if (sum <= drawn && drawn < next) return index;
        sum = next;
        ++index;
    }
    return -1;
}

// That many different elements, in the order drawn; all of them when there are fewer.
template <class T> std::vector<T> RANDOM_SELECT_N(std::vector<T> elements, int count) {
    std::vector<T> drawn;
    while (static_cast<int>(drawn.size()) < count && !elements.empty()) {
        const int index = RandomGenerator::getInstance()->randomArrayIndex(static_cast<int>(elements.size()));
        drawn.push_back(elements[static_cast<std::size_t>(index)]);
        elements.erase(elements.begin() + index);
    }
    return drawn;
}
