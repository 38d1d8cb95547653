#include "Tiles/Enrol.h"

#include "App/ItemCodes.h"
#include "Board/TilePool.h"
#include "Tiles/BaseTile.h"

void enrolTiles() {
    TilePool::enrol(0, [](int x, int y, int) { return NormalTile::create(x, y); });
    for (int code : {OpenHole, BlockedHole}) TilePool::enrol(code, EmptyTile::create);
    enrolBoosts();
}
