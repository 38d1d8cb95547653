/*
 * Tells the item pool which class stands for these item types, and the board what a plane does to
 * chocolate, which breaks the way it does beside a cleared piece instead of through an ordinary
 * clearing.
 */
#include "Blockers/Enrol.h"

#include "App/ItemCodes.h"
#include "Blockers/Layers/AddStepItem.h"
#include "Blockers/Layers/ChocolateItem.h"
#include "Blockers/Layers/HardCookieItem.h"
#include "Blockers/Layers/IceItem.h"
#include "Blockers/Layers/LemonItem.h"
#include "Blockers/Layers/MagicStoneItem.h"
#include "Blockers/Layers/PaperBoxItem.h"
#include "Blockers/Layers/StoneItem.h"
#include "Board/Board.h"
#include "Board/BoardEnrolment.h"
#include "Board/ItemPool.h"

namespace {

// No cell is handed over, so the new colour may come from any piece on the board. An item that is
// not chocolate is left alone and gives 0.
float breakChocolate(BaseItem &item) {
    auto *chocolate = dynamic_cast<ChocolateItem *>(&item);
    return chocolate ? chocolate->onNearByDispose(ChocolateItem::getRandomColor(NoCell), true, Board::instance()) : 0;
}

} // namespace

void enrolLayers() {
    ItemPool::enrol<AddStepItem>(AddStepType);
    ItemPool::enrol<ChocolateItem>(ChocolateType);
    ItemPool::enrol<HardCookieItem>(HardCookieType);
    ItemPool::enrol<IceItem>(IceType);
    ItemPool::enrol<IceBubbleGumItem>(IcedBubbleGumType);
    ItemPool::enrol<LemonItem>(LemonType);
    ItemPool::enrol<MagicStoneItem>(MagicStoneType);
    ItemPool::enrol<PaperBoxItem>(PaperBoxType);
    ItemPool::enrol<StoneItem>(StoneType);
    boardEnrolment().planeHits[ChocolateType] = breakChocolate;
}
