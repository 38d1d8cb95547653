/*
 * Tracks living listeners and holds the shared win rewards. tellAll walks a copy of the list and
 * checks isEnrolled before each call, so a listener destroyed meanwhile is skipped.
 */
#include "Level/LevelListener.h"

#include <algorithm>

namespace {

std::vector<LevelListener *> &listeners() {
    // Never destroyed, so listeners that die during program exit can still remove themselves.
    static auto *list = new std::vector<LevelListener *>();
    return *list;
}

} // namespace

LevelListener::LevelListener() { listeners().push_back(this); }
LevelListener::~LevelListener() { std::erase(listeners(), this); }

std::vector<LevelListener *> LevelListener::snapshot() { return listeners(); }

bool LevelListener::isEnrolled(const LevelListener *listener) {
    return std::ranges::find(listeners(), listener) != listeners().end();
}

WorldRewards &WorldRewards::current() {
    static WorldRewards rewards;
    return rewards;
}
