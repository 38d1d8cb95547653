/*
 * Registers the makers of the cover items with the pool by item type, and ties their work to
 * moments of the board: building a level, laying covers, recolouring and doubling matches. Rope
 * has a maker of its own, since a piece needs to know its cell.
 */
#include "Blockers/Enrol.h"

#include "Blockers/Covers/CherryCoverItem.h"
#include "Blockers/Covers/CrystalItem.h"
#include "Blockers/Covers/DoubleItem.h"
#include "Blockers/Covers/MagicRopeItem.h"
#include "Blockers/Covers/MirrorItem.h"
#include "Blockers/Covers/PrisonItem.h"
#include "Board/BoardHooks.h"
#include "Board/ItemPool.h"
#include "Level/BoardPlayModel.h"
#include "Level/ItemRules.h"
#include "Tiles/BaseTile.h"
#include "platform/base/Containers.h"

namespace {

// A piece of rope has to know where it lies: on a cell, or at a column and row.
BaseItem *makeRope(int code, BaseTile *tile, Ref *place) {
    if (tile) return MagicRopeItem::create(code, tile->getMapX(), tile->getMapY());
    // Without a tile, place must be an array of at least two numbers, column then row; otherwise
    // no rope is made.
    const auto *cell = dynamic_cast<Array *>(place);
    if (!cell || cell->size() < 2) return nullptr;
    return MagicRopeItem::create(code, int(cell->integer(0)), int(cell->integer(1)));
}

} // namespace

void enrolCovers() {
    ItemPool::enrol<CherryCoverItem>(CherryCoverType);
    ItemPool::enrol<CherryCoverItem>(SpreadingCherryCoverType);
    ItemPool::enrol<CherryItem>(CherryType);
    ItemPool::enrol<CrystalItem>(CrystalType);
    ItemPool::enrol<DarkCloudsItem>(DarkCloudsType);
    ItemPool::enrol<DoubleItem>(DoubleType);
    ItemPool::enrol<MirrorItem>(MirrorType);
    ItemPool::enrol(MagicRopeType, makeRope);

    using enum BoardMoment;
    // The map of turning mirrors is static and would outlive its level, so its entries and their
    // drop locks are cleared when a level is built.
    BoardHooks::act(LevelBuild, MirrorItem::clearSimultaneouslyDisposeInfo);
    BoardHooks::act(CoversCreation, CherryCoverItem::createCherryCoverItems);
    BoardHooks::enrol(CrystalsRecolour, CrystalItem::recolourNextMatch);
    BoardHooks::enrol(DoublesWork, DoubleItem::doubleNextMatch);
    BoardHooks::ask(ActsAtRest, [] { return BoardPlayModel::instance()->getCrystalRule() != nullptr; });
    BoardHooks::enrol(CrystalsChange, CrystalItem::changeCrystalColor);
}
