#pragma once

#include "App/SingletonTemplate.h"
#include "Items/NearBreak.h"
#include "Match/PointGroup.h"
#include "platform/base/Ref.h"

#include <cstdint>
#include <deque>
#include <functional>
#include <map>

// Clearing is staged in time: what happens to a cell later is queued here and runs in order of time,
// on a clock of its own that starts with the level.
class ItemDisposeHelper : public Ref {
public:
    static ItemDisposeHelper *getInstance() { return SingletonTemplate<ItemDisposeHelper>::getInstance(); }
    ~ItemDisposeHelper() override;

    void gameStart(); // restarts the clock and keeps what is queued
    void gameEnd();   // forgets what is queued

    // Dropped unless the queue runs.
    void insert(float delay, std::function<void()> action);

    void disposeItemAfterSomeTime(float delay, Vec2 cell);
    void unlockTileDropAfterSomeTime(float delay, Vec2 cell);
    void boardDropAfterSomeTime(float delay, Vec2 cell);
    // `group` was cleared together with the cell.
    void nearByDisposeItemAfterSomeTime(float delay, Vec2 cell, const PointGroup &group, NearDisposeType kind);
    void addJamAfterSomeTime(float delay, Vec2 cell);
    void disposeGridAfterSomeTime(float delay, Vec2 cell, int edgeType);

    void update(float dt);

private:
    bool started_ = false;
    float clock_ = 0;
    std::map<std::int64_t, std::deque<std::function<void()>>> actions_; // by whole milliseconds
};
