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
#include "Tiles/Portals/Portal.h"

namespace {

// Their items, and their part in a turn.
void enrolBoosts() {
    ItemPool::enrol(BoostItemType, [](int code, BaseTile *, Ref *) { return BoostItem::create(code); });
    boardEnrolment().landBoostPlane = BoostItem::disposeBoostPlane;

    using enum BoardMoment;
    const auto act = [](BoardMoment moment, auto action) {
        BoardHooks::enrol(moment, "boosts", [action] {
            action();
            return 0.f;
        });
    };
    const auto ask = [](BoardMoment moment, auto question) {
        BoardHooks::enrol(moment, "boosts", [question] { return question() ? 1.f : 0.f; });
    };
    act(LevelBuild, BoostItem::clearAllReadyStormItems);
    act(BeforeGameStart, BoostItem::clearAllReadyStormItems);
    act(SuperItemsArm, BaseSuperItem::armLastMove);
    BoardHooks::enrol(LevelBuild, "boost looks", [] {
        BoostLooks::preload();
        return 0.f;
    });
    ask(SuperItemsReady, BaseSuperItem::checkReadyToDispose);
    BoardHooks::enrol(SuperItemsClear, "boosts", BaseSuperItem::disposeBySwamp);
    ask(SuperItemTouch, BaseSuperItem::hasTouchDisposeItem);
    act(SuperItemsForget, BaseSuperItem::cancelAllTouched);
    ask(StormReady, BoostItem::isCurrentStormReady);
    ask(StormShown, BoostItem::isCurrentStormAnimationOver);
    BoardHooks::enrol(StormClears, "boosts", BoostItem::disposeStormItems);
    ask(PlanesFlying, [] { return BoostItem::hasFlyingPlanes() || BoostItem::hasBombAndNotTakeOffPlanes(); });
}

void enrolBoostTiles() {
    TilePool::enrol(RowTile, [](int x, int y, int) { return RowBoostTile::create(x, y); });
    TilePool::enrol(ColumnTile, [](int x, int y, int) { return ColumnBoostTile::create(x, y); });
    TilePool::enrol(CrossTile, [](int x, int y, int) { return CrossBoostTile::create(x, y); });
    TilePool::enrol(StormTile, [](int x, int y, int) { return StormBoostTile::create(x, y); });
    BoardHooks::enrol(BoardMoment::StormColorsForgotten, "boost tiles", [] {
        StormBoostTile::clearAffectedColors();
        return 0.f;
    });
}

void enrolBelts() {
    boardEnrolment().band = ConveyerBand::create;
    // A fall moves them, so the turn only needs to start one.
    BoardHooks::enrol(BoardMoment::BeltsReady, "belts", [] { return ConveyerBand::canConveyorBeltMove() ? 1.f : 0.f; });
    BoardHooks::enrol(BoardMoment::BeltsAdjust, "belts", [] {
        ConveyorBelt::adjustAfterScroll();
        return 0.f;
    });
}

} // namespace

void enrolTiles() {
    TilePool::enrol(0, [](int x, int y, int) { return NormalTile::create(x, y); });
    for (int code : {OpenHole, BlockedHole}) TilePool::enrol(code, EmptyTile::create);
    enrolBoosts();
    enrolBoostTiles();
    boardEnrolment().portal = Portal::create;
    enrolBelts();
}
