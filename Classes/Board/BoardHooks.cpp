/*
 * Keeps one list of hooks for each moment and runs them in the order they enrolled. Actions and
 * questions are wrapped so that every hook answers with a number.
 */
#include "Board/BoardHooks.h"

#include <algorithm>
#include <array>
#include <vector>

namespace {

std::vector<BoardHooks::Hook> &hooksOf(BoardMoment moment) {
    static std::array<std::vector<BoardHooks::Hook>, std::size_t(BoardMoment::Count)> hooks;
    return hooks[std::size_t(moment)];
}

} // namespace

void BoardHooks::enrol(BoardMoment moment, Hook hook) { hooksOf(moment).push_back(std::move(hook)); }

void BoardHooks::act(BoardMoment moment, std::function<void()> action) {
    enrol(moment, [action = std::move(action)] {
        action();
        return 0.f;
    });
}

// Yes becomes 1 and no becomes 0, which is what any() tests for.
void BoardHooks::ask(BoardMoment moment, std::function<bool()> question) {
    enrol(moment, [question = std::move(question)] { return question() ? 1.f : 0.f; });
}

// No hook is skipped once one has answered, and any() comes through here too, so asking about a
// moment calls all its hooks. Answers of 0.2 and 0.5 give 0.5; negative ones count as 0.
float BoardHooks::run(BoardMoment moment) {
    float longest = 0;
    for (const Hook &hook : hooksOf(moment)) longest = std::max(longest, hook());
    return longest;
}
