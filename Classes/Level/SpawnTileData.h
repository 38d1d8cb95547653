#pragma once

#include "platform/base/Containers.h"

#include <string>

// A cell where new items enter, and the spawn rule that chooses them.
class SpawnTileData {
public:
    SpawnTileData() = default;
    SpawnTileData(int x, int y, int type, std::string ruleName)
        : x_(x), y_(y), type_(type), ruleName_(std::move(ruleName)) {}
    explicit SpawnTileData(Dictionary *json);

    int getX() const { return x_; }
    int getY() const { return y_; }
    int getType() const { return type_; } // 0 any cell, 1 where pieces fall down, 2 where they fall up
    const std::string &getRuleName() const { return ruleName_; }

private:
    int x_ = 0, y_ = 0, type_ = 0;
    std::string ruleName_;
};
