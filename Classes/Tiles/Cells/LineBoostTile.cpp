/*
 * Fires the boosts that clear a row, a column or both. A table keyed by tile code tells the shared
 * methods which lines a tile sweeps and which arrows and sound it has, while playFiring() of each
 * subclass starts the look. The cells from getAffectedPoints() also feed the duration count, which
 * asks other tiles in the path and so can come back to this one; a flag cleared by init() ends
 * that circle. The arrows are a child of the tile's parent, not of the tile, so onEnter() and
 * onExit() have to add and remove them.
 */
#include "Tiles/Cells/LineBoostTile.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/BoardStateMachine.h"
#include "Items/BaseItem.h"
#include "Match/DisposeChainModel.h"
#include "platform/action/Actions.h"

#include <algorithm>

namespace {

struct LineKind {
    int code;
    BoostArrow::Kind arrows;
    bool row, column;
    const char *createSound;
    int mostCreateSounds; // in 100 ms
};
// Indexed by code minus RowTile, so the order must follow the tile codes, which have to be
// consecutive.
constexpr LineKind Kinds[] = {
    {RowTile, BoostArrow::LeftAndRight, true, false, "Music/Effect/LineCreate.mp3", 4},
    {ColumnTile, BoostArrow::UpAndDown, false, true, "Music/Effect/LineCreate.mp3", 4},
    {CrossTile, BoostArrow::AllFour, true, true, "Music/Effect/CrossCreate.mp3", 5},
};

const LineKind &kindOf(int code) { return Kinds[code - RowTile]; }

// Starts one step past the origin, so the origin is never added, and ends at the first cell
// outside the window.
void addSweep(std::vector<Vec2> &cells, Vec2 from, Vec2 step) {
    for (Vec2 cell = from + step; inWindow(cell); cell += step) cells.push_back(cell);
}

// Jam runs from cell to cell, over those that it can't lie on. Down and up it stops where pieces leave by a portal.
float spreadJam(Vec2 own, Vec2 step) {
    Board *board = Board::instance();
    const auto hasPortal = [&](Vec2 cell) {
        const BaseTile *tile = board->getTile(cell);
        return tile && ((step == Below && tile->getDropPortalOutTile(true)) ||
                        (step == Above && tile->getDropPortalInTile(true)));
    };
    float longest = 0;
    // The portal test looks at the cell being left, so a portal's own cell still gets jam and the
    // cells behind it don't.
    for (Vec2 cell = own; !hasPortal(cell) && inWindow(cell + step);) {
        cell += step;
        // Walks back to the nearest cell that can hold jam. With the tile in column 2 and column 3
        // ignored, the source for column 4 is column 2. It stops at the tile's own cell even if
        // that is ignored too.
        Vec2 source = cell - step;
        while (source != own && board->isIgnorePosForJamDecoration(source)) source -= step;
        if (board->isValidJamSourcePos(source))
            longest = std::max(longest, board->addJamDecoration(int(cell.x), int(cell.y), 0));
    }
    return longest;
}

} // namespace

bool LineBoostTile::init(int x, int y, int code) {
    durationReported_ = false;
    boostArrows_ = BoostArrow::create(kindOf(code).arrows, false);
    return BoostTile::init(x, y, code);
}

void LineBoostTile::updateContent() {
    BoostTile::updateContent();
    showPicture(getResourceName(getTileCode()).c_str());
}

// The arrows lie over the pieces, so on the board that owns the cell.
void LineBoostTile::onEnter() {
    BoostTile::onEnter();
    // Cancels the removal that onExit() has queued, so a tile that leaves and returns at once
    // keeps its arrows.
    boostArrows_->stopAllActions();
    boostArrows_->setPosition(getPosition() + Vec2(CellSize, CellSize) / 2);
    if (!boostArrows_->getParent()) getParent()->addChild(boostArrows_);
}

void LineBoostTile::onExit() {
    // The short wait gives onEnter() the chance to call the removal off.
    boostArrows_->runAction(act::sequence({act::wait(0.01f), act::removeSelf()}));
    BoostTile::onExit();
}

std::vector<Vec2> LineBoostTile::getAffectedPoints() const {
    const LineKind &kind = kindOf(getTileCode());
    std::vector<Vec2> cells;
    // Only a single line lists its own cell; a cross returns just its arms.
    if (!kind.row || !kind.column) cells.push_back(getPoint());
    if (kind.row)
        for (Vec2 step : {ToLeft, ToRight}) addSweep(cells, getPoint(), step);
    if (kind.column)
        for (Vec2 step : {Above, Below}) addSweep(cells, getPoint(), step);
    return cells;
}

float LineBoostTile::splatterJamDecoration() {
    // spreadJam() uses the board unchecked, so this test has to come before it.
    if (!Board::instance()) return 0;
    const LineKind &kind = kindOf(getTileCode());
    float longest = 0;
    if (kind.row)
        for (Vec2 step : {ToLeft, ToRight}) longest = std::max(longest, spreadJam(getPoint(), step));
    if (kind.column)
        for (Vec2 step : {Below, Above}) longest = std::max(longest, spreadJam(getPoint(), step));
    return longest;
}

float LineBoostTile::onBoostCreated() {
    BoostTile::onBoostCreated(); // first, as it shows the picture at once
    const LineKind &kind = kindOf(getTileCode());
    const Board *board = Board::instance();
    // While the extra bonus is generated the creation film is left out, but stars and sound still
    // come.
    if (!board || board->getStateMachine()->getCurState() != StateGenerateExtraBonus) playBoostCreateAnimation();
    runLinePlusOneAnimation(getPoint(), kind.row, kind.column);
    SoundModel::instance()->playEffectWithNumLimit(kind.createSound, kind.mostCreateSounds, 100);
    return 0;
}

float LineBoostTile::onDisposed(Ref *cause) {
    playFiring();
    SoundModel::instance()->playEffectWithNumLimit("Music/Effect/LineUse.mp3", 3, 100);
    return BoostTile::onDisposed(cause);
}

float LineBoostTile::onSpecialDisposed(Ref *cause) {
    // Under weed the hit ends here: no look, no sound, and the base class isn't told.
    if (isUnderWeed()) return 0;
    playFiring();
    SoundModel::instance()->playEffectWithNumLimit("Music/Effect/LineUse.mp3", 3, 100);
    return BoostTile::onSpecialDisposed(cause);
}

void LineBoostTile::onTraverse(Ref *cause) {
    if (getItem()) BoostTile::onTraverse(cause);
}

float LineBoostTile::getSpecialDisposedDuration() {
    const Board *board = Board::instance();
    if (isUnderWeed() || durationReported_ || !board) return 0;
    // Set before the loop, because a row and a column tile in each other's path would otherwise
    // ask each other without end. The second question gets 0.
    durationReported_ = true;
    const DisposeChainModel *chain = DisposeChainModel::getInstance();
    float longest = 0;
    for (Vec2 cell : getAffectedPoints()) {
        BaseTile *tile = board->getTile(cell);
        const BaseItem *item = tile ? tile->getItem() : nullptr;
        if (!item || item->isFalling() || chain->checkIsChild(cell, getPoint())) continue;
        const bool isLaterStorm = tile->getTileCode() == StormTile && chain->checkHasStormParent(getPoint());
        longest =
            std::max(longest, isLaterStorm ? tile->getHitAnimationDuration(-1) : tile->getSpecialDisposedDuration());
    }
    // A row or column finds its own cell among the points, but the flag makes that answer 0, so
    // the piece on it is asked directly.
    if (const RefPtr<BaseItem> own = restingItem()) longest = std::max(longest, own->getSpecialDisposedDuration());
    return longest;
}

RowBoostTile *RowBoostTile::create(int x, int y) { return createRef<RowBoostTile>(x, y, RowTile); }

ColumnBoostTile *ColumnBoostTile::create(int x, int y) { return createRef<ColumnBoostTile>(x, y, ColumnTile); }

CrossBoostTile *CrossBoostTile::create(int x, int y) { return createRef<CrossBoostTile>(x, y, CrossTile); }

bool CrossBoostTile::init(int x, int y, int code) {
    // A tile set up again must not keep showing only the arms of its former use.
    direction_ = AllArms;
    return LineBoostTile::init(x, y, code);
}
