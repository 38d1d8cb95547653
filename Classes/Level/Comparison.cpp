/*
 * Pairs each operator's text with a float test in one table, so the validity check and the
 * comparison accept the same operators.
 */
#include "Level/Comparison.h"

#include <algorithm>

namespace {

struct Comparison {
    const char *text;
    bool (*holds)(float left, float right);
};

// Equality is exact, without tolerance, and a NaN on either side makes all of these tests false.
constexpr Comparison Comparisons[] = {
    {"=", [](float left, float right) { return left == right; }},
    {">", [](float left, float right) { return left > right; }},
    {">=", [](float left, float right) { return left >= right; }},
    {"<", [](float left, float right) { return left < right; }},
    {"<=", [](float left, float right) { return left <= right; }},
};

// The whole text must match: "==" or a trailing space finds nothing.
const Comparison *find(const std::string &text) {
    const auto found = std::ranges::find_if(Comparisons, [&](const Comparison &row) { return text == row.text; });
    return found == std::end(Comparisons) ? nullptr : found;
}

} // namespace

bool isComparison(const std::string &text) { return find(text) != nullptr; }

bool compareBy(const std::string &comparison, float left, float right) {
    const Comparison *row = find(comparison);
    return row && row->holds(left, right);
}
