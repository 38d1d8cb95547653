#pragma once

#include "Level/RandomGenerator.h"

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
