/*
 * Tells the pools which function makes each kind of cell, item and floor, and ties static
 * functions of those classes to moments of a turn. enrolTiles runs all the groups, while
 * enrolBoosts can also be called alone. Only functions are handed over here, so this has to happen
 * before a board asks for these codes.
 */
#include "Tiles/Enrol.h"

#include "App/ItemCodes.h"
#include "Board/BoardEnrolment.h"
#include "Board/BoardHooks.h"
#include "Board/ItemPool.h"
#include "Board/TilePool.h"
#include "Tiles/BaseTile.h"
#include "Tiles/Belts/ConveyerBand.h"
#include "Tiles/Belts/ConveyorBelt.h"
#include "Tiles/BoostItem.h"
#include "Tiles/BoostLooks.h"
#include "Tiles/Cells/LineBoostTile.h"
#include "Tiles/Cells/StormBoostTile.h"
#include "Tiles/Floor/DyeBottomElement.h"
#include "Tiles/Floor/GrassBottomElement.h"
#include "Tiles/Floor/MeltedChocolateBottomElement.h"
#include "Tiles/Floor/OilBottomElement.h"
#include "Tiles/Floor/WaferItem.h"
#include "Tiles/Portals/Portal.h"

namespace {

// Their items, and their part in a turn.
void enrolBoosts() {
    ItemPool::enrol<BoostItem>(BoostItemType);
    boardEnrolment().landBoostPlane = BoostItem::disposeBoostPlane;

    using enum BoardMoment;
    BoardHooks::act(LevelBuild, BoostItem::clearAllReadyStormItems);
    BoardHooks::act(BeforeGameStart, BoostItem::clearAllReadyStormItems);
    BoardHooks::act(SuperItemsArm, BaseSuperItem::armLastMove);
    BoardHooks::act(LevelBuild, [] { BoostLooks::preload(); });
    BoardHooks::ask(SuperItemsReady, BaseSuperItem::checkReadyToDispose);
    BoardHooks::enrol(SuperItemsClear, BaseSuperItem::disposeBySwamp);
    BoardHooks::ask(SuperItemTouch, BaseSuperItem::hasTouchDisposeItem);
    BoardHooks::act(SuperItemsForget, BaseSuperItem::cancelAllTouched);
    BoardHooks::ask(StormReady, BoostItem::isCurrentStormReady);
    BoardHooks::ask(StormShown, BoostItem::isCurrentStormAnimationOver);
    BoardHooks::enrol(StormClears, BoostItem::disposeStormItems);
    // Either state is enough for a yes, so planes still to take off count as well.
    BoardHooks::ask(PlanesFlying,
                    [] { return BoostItem::hasFlyingPlanes() || BoostItem::hasBombAndNotTakeOffPlanes(); });
}

void enrolBoostTiles() {
    TilePool::enrol(RowTile, [](int x, int y, int) { return RowBoostTile::create(x, y); });
    TilePool::enrol(ColumnTile, [](int x, int y, int) { return ColumnBoostTile::create(x, y); });
    TilePool::enrol(CrossTile, [](int x, int y, int) { return CrossBoostTile::create(x, y); });
    TilePool::enrol(StormTile, [](int x, int y, int) { return StormBoostTile::create(x, y); });
    BoardHooks::act(BoardMoment::StormColorsForgotten, StormBoostTile::clearAffectedColors);
}

void enrolBelts() {
    boardEnrolment().band = ConveyerBand::create;
    // A fall moves them, so the turn only needs to start one.
    BoardHooks::ask(BoardMoment::BeltsReady, ConveyorBelt::canConveyorBeltMove);
    BoardHooks::act(BoardMoment::BeltsAdjust, ConveyorBelt::adjustAfterScroll);
}

// The maker drops the map cell, which the create of these floors does not take.
// enrolFloor<OilBottomElement>(OilFloor), for example, answers OilFloor with
// OilBottomElement::create(type, code, isMainBoard).
template <class T> void enrolFloor(int bottomType) {
    ItemPool::enrolBottomElement(
        bottomType, [](int type, int code, bool isMainBoard, Vec2) { return T::create(type, code, isMainBoard); });
}

void enrolFloors() {
    enrolFloor<MeltedChocolateBottomElement>(MeltedChocolateFloor);
    enrolFloor<GrassBottomElement>(GrassFloor);
    enrolFloor<DyeBottomElement>(DyePoolFloor);
    enrolFloor<OilBottomElement>(OilFloor);
    // The wafer works out its window cell and its ticket from its map cell, so the template above
    // does not fit it.
    ItemPool::enrolBottomElement(WaferFloor, [](int type, int code, bool isMainBoard, Vec2 mapCell) {
        return WaferItem::create(int(mapCell.x), int(mapCell.y), type, code, isMainBoard);
    });
    BoardHooks::ask(BoardMoment::DyeReady, DyeBottomElement::checkHaveDyeingBottomElement);
    // With true, pools that are built open are only marked as having had their turn and dye
    // nothing. The result is the time of the slowest pool.
    BoardHooks::enrol(BoardMoment::DyeWorks, [] { return DyeBottomElement::dyeItem(true); });
}

} // namespace

void enrolTiles() {
    TilePool::enrol(0, [](int x, int y, int) { return NormalTile::create(x, y); });
    // EmptyTile::create takes the code as its third argument, so one maker serves both holes.
    for (int code : {OpenHole, BlockedHole}) TilePool::enrol(code, EmptyTile::create);
    enrolBoosts();
    enrolBoostTiles();
    boardEnrolment().portal = Portal::create;
    enrolBelts();
    enrolFloors();
}
