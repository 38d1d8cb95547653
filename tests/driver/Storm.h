#pragma once

#include "driver/Driver.h"
#include "driver/Screen.h"

#include "Tiles/BoostCodes.h"

#include <string>

// The most that a board may have to show: a full row and column of mixed boosts, all going off.
inline constexpr char StormLevel[] = "level Level/level008.json";

inline void setOffStorm(Driver &driver) {
    constexpr int Boosts[] = {RowBoost, BombBoost, PlaneBoost, ColumnBoost, RainbowBoost}, Middle = 4;
    driver.run(StormLevel);
    for (int i = 0; i < 600 && !isBoardStill(); ++i) driver.run("run 0.1");
    GameLayer::instance()->removeTutorialLayer();
    const auto put = [&](int x, int y, int code) {
        driver.run("put " + std::to_string(x) + ' ' + std::to_string(y) + ' ' + std::to_string(code));
    };
    for (int i = 0; i < 9; ++i) {
        put(i, Middle, Boosts[i % 5]);
        put(Middle, i, Boosts[(i + 2) % 5]);
    }
    put(Middle, Middle, BombBoost);
    driver.run("press 4 4");
}
