/*
 * Passes clearings on to the breakable items beside them. NearHits looks at the neighbours of each
 * cleared cell and only raises a counter there, returning at once how long a break will last. The
 * item's own update later turns its counters into breaks and sets them back to zero. Several hits
 * that arrive between two updates are therefore weighed together, and a caller must not expect the
 * neighbour to be gone when the call returns.
 */
#include "Items/NearBreak.h"

#include "App/ItemCodes.h"
#include "Board/Board.h"
#include "Items/DisposeNearItem.h"
#include "Items/DropAbleAndNearByItem.h"
#include "Match/PointGroup.h"

#include <algorithm>

template <class Kind>
float NearHits<Kind>::tryToBreakNearItem(Vec2 cleared, const PointGroup &together, NearDisposeType kind) {
    const Board *board = Board::instance();
    if (!board) return 0;
    const BaseItem *item = board->getItem(cleared);
    // Except for Blast the cleared item itself is asked, so the call has to come before its cell
    // is emptied.
    if (kind != NearDisposeType::Blast && !(item && NearBreakable::checkWillDisposeNearByItem(item->getItemCode())))
        return 0;
    float duration = 0;
    for (Vec2 offset : NearOffsets) {
        const Vec2 cell = cleared + offset;
        if (together.contain(cell) || board->getEdgeBeside(cleared, offset)) continue;
        if (auto *near = dynamic_cast<Kind *>(board->getItem(cell)))
            duration = std::max(duration, near->countNearBy(kind));
    }
    return duration;
}

template <class Kind> float NearHits<Kind>::tryToBreakNearItem(const std::vector<Vec2> &cleared, NearDisposeType kind) {
    const PointGroup together(cleared);
    float duration = 0;
    // A neighbour that touches two of the cells is counted twice, but boost = 2 still gives a
    // single break.
    for (Vec2 cell : cleared) duration = std::max(duration, tryToBreakNearItem(cell, together, kind));
    return duration;
}

template <class Kind> float NearHits<Kind>::getDisposeNearItemDuring(Vec2 cell) {
    const Board *board = Board::instance();
    // Nothing is counted here, so the time can be asked for before the clearing, while the item is
    // still in its cell.
    const BaseItem *item = board ? board->getItem(cell) : nullptr;
    if (!item || !NearBreakable::checkWillDisposeNearByItem(item->getItemCode())) return 0;
    float duration = 0;
    for (Vec2 offset : NearOffsets)
        if (auto *near = dynamic_cast<Kind *>(board->getItem(cell + offset)))
            duration = std::max(duration, near->getDisposeTime());
    return duration;
}

template <class Kind> float NearHits<Kind>::tryToBreakNearItem(Vec2 cleared, NearDisposeType kind) {
    return tryToBreakNearItem(cleared, PointGroup(), kind);
}

// The templates are defined in this source file, so another class can use them only if it gets its
// own line here.
template class NearHits<DisposeNearItem>;
template class NearHits<DropAbleAndNearByItem>;

float breakNearItems(Vec2 cleared, const PointGroup &together, NearDisposeType kind) {
    const float fixed = DisposeNearItem::tryToBreakNearItem(cleared, together, kind);
    return std::max(fixed, DropAbleAndNearByItem::tryToBreakNearItem(cleared, together, kind));
}

bool NearBreakable::checkWillDisposeNearByItem(int code) { return hasTrait(itemCode2ItemType(code), BreaksNear); }

float NearBreakable::count(int Hits::*counter) {
    if (ignoresHits()) return 0;
    ++(hits_.*counter);
    return getDisposeTime();
}

float NearBreakable::countNearBy(NearDisposeType kind) {
    switch (kind) {
    case NearDisposeType::Near:
    // Both kinds share one counter, so a match and a bomb before the same update break the item
    // once.
    case NearDisposeType::Blast: return count(&Hits::boost);
    case NearDisposeType::Storm: return count(&Hits::storm);
    case NearDisposeType::Spoon: return count(&Hits::spoon);
    case NearDisposeType::Lightning: return count(&Hits::lightning);
    case NearDisposeType::Dragon: return count(&Hits::dragon);
    }
    return 0;
}

float NearBreakable::countSpecialDispose() { return count(&Hits::special); }

float NearBreakable::countShock() { return count(&Hits::shock); }

// Clears of the item itself all count; any other way counts once, and the weaker ones only alone.
int NearBreakable::Hits::breaks() const {
    // special = 2, storm = 1, boost = 1 gives 3 breaks, as boost is dropped beside special. shock
    // = 1, lightning = 1, boost = 1 gives 1: shock silences lightning, and lightning still
    // silences boost.
    int total = special + (shock > 0) + (storm > 0) + (spoon > 0) + (dragon > 0);
    if (special <= 0 && lightning <= 0) total += boost > 0;
    if (special <= 0 && shock <= 0) total += lightning > 0;
    return total;
}

bool NearBreakable::anyIsHit() {
    const Board *board = Board::instance();
    // The tests are those of resolveHits, so an item that wouldn't break there can't hold up the
    // turn here.
    return board && std::ranges::any_of(WindowCells, [board](Vec2 cell) {
               const BaseItem *item = board->getItem(cell);
               const auto *near = dynamic_cast<const NearBreakable *>(item);
               return near && item->isRunning() && near->countBreaks() > 0;
           });
}

void NearBreakable::resolveHits(BaseItem *self) {
    const int breaks = countBreaks();
    if (breaks <= 0 || !self->isRunning()) return;
    // A break may take the item off the board, and this reference keeps it alive until the loop
    // and clearStatus are done.
    const RefPtr<BaseItem> alive = self;
    for (int i = 0; i < breaks; ++i) {
        if (guideBoard_)
            self->onSpecialDisposedForGuideBoard(guideBoard_);
        else
            disposeItem(nullptr);
    }
    // Cleared after the loop, so hits the item receives during its own breaks are dropped as well.
    clearStatus();
}

bool DisposeNearItem::reset(int code) {
    // A reused item must not start with old hits or an old demonstration board. setGuideBoard
    // therefore has to be called after reset, not before.
    if (!BaseItem::reset(code)) return false;
    clearStatus();
    setGuideBoard(nullptr);
    scheduleUpdate();
    return true;
}

void DisposeNearItem::update(float dt) {
    BaseItem::update(dt);
    resolveHits(this);
}

bool DropAbleAndNearByItem::reset(int code) {
    // The same steps as in DisposeNearItem::reset on another base class; keep the two in line.
    if (!DroppableItem::reset(code)) return false;
    clearStatus();
    setGuideBoard(nullptr);
    scheduleUpdate();
    return true;
}

void DropAbleAndNearByItem::update(float dt) {
    BaseItem::update(dt);
    resolveHits(this);
}
