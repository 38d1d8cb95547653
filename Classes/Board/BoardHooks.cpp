#include "Board/BoardHooks.h"

#include <algorithm>
#include <array>
#include <string>
#include <vector>

namespace {

struct Entry {
    std::string key;
    BoardHooks::Hook hook;
};

std::vector<Entry> &hooksOf(BoardMoment moment) {
    static std::array<std::vector<Entry>, std::size_t(BoardMoment::Count)> hooks;
    return hooks[std::size_t(moment)];
}

} // namespace

void BoardHooks::enrol(BoardMoment moment, const char *key, Hook hook) {
    std::vector<Entry> &hooks = hooksOf(moment);
    for (Entry &entry : hooks) {
        if (entry.key == key) {
            entry.hook = std::move(hook);
            return;
        }
    }
    hooks.push_back({key, std::move(hook)});
}

float BoardHooks::run(BoardMoment moment) {
    float longest = 0;
    for (const Entry &entry : hooksOf(moment)) longest = std::max(longest, entry.hook());
    return longest;
}
