#pragma once

#include "platform/base/Ref.h"

#include <functional>
#include <map>
#include <vector>

class BaseTile;

// Makes cells by tile code, and uses again those that nobody else holds any more.
class TilePool {
public:
    using Maker = std::function<BaseTile *(int x, int y, int code)>;

    static TilePool *instance();
    static void enrol(int tileCode, Maker maker);

    BaseTile *createTile(int x, int y, int code);
    BaseTile *createNewTile(int x, int y, int code); // null for a code without a class
    BaseTile *findAvailableTileFromPool(const std::vector<RefPtr<BaseTile>> &tiles) const;
    void clear();

private:
    std::map<int, std::vector<RefPtr<BaseTile>>> tiles_; // by tile type
};
