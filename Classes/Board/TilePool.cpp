/*
 * Keeps a reference to the tiles that createTile makes, grouped by tile type, and hands one out
 * again when that reference is the only one left. When none is free, createTile turns to the maker
 * enrolled for the code, so enrol must come first.
 */
#include "Board/TilePool.h"

#include "Tiles/BaseTile.h"

namespace {

std::map<int, TilePool::Maker> &makers() {
    // Built on first use, so enrol works however early it is called.
    static std::map<int, TilePool::Maker> table;
    return table;
}

} // namespace

TilePool *TilePool::instance() {
    static auto *pool = new TilePool();
    return pool;
}

void TilePool::enrol(int tileCode, Maker maker) { makers()[tileCode] = std::move(maker); }

BaseTile *TilePool::createTile(int x, int y, int code) {
    if (!makers().contains(code)) return nullptr;
    std::vector<RefPtr<BaseTile>> &tiles = tiles_[BaseTile::getTileTypeFromCode(code)];
    if (BaseTile *tile = findAvailableTileFromPool(tiles)) {
        tile->retain(); // its caller's until the end of the frame, as if it were new
        AutoreleasePool::add(tile);
        // The tile may have had another code of the same type until now.
        tile->init(x, y, code);
        return tile;
    }
    BaseTile *tile = createNewTile(x, y, code);
    if (tile) tiles.emplace_back(tile);
    return tile;
}

BaseTile *TilePool::createNewTile(int x, int y, int code) {
    const auto maker = makers().find(code);
    return maker == makers().end() ? nullptr : maker->second(x, y, code);
}

BaseTile *TilePool::findAvailableTileFromPool(const std::vector<RefPtr<BaseTile>> &tiles) const {
    for (const RefPtr<BaseTile> &tile : tiles)
        if (tile->refCount() == 1) return tile;
    return nullptr;
}

void TilePool::clear() { tiles_.clear(); }
