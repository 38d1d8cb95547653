#include "Tiles/Enrol.h"

#include "Board/TilePool.h"
#include "Tiles/BaseTile.h"

void enrolTiles() {
    TilePool::enrol(0, [](int x, int y, int) { return NormalTile::create(x, y); });
    for (int code : {10, 11}) TilePool::enrol(code, EmptyTile::create);
    enrolBoosts();
}
