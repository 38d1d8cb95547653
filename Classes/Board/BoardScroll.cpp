/*
 * Shows a map larger than the window and moves the window across it. tileOffsetH_ and tileOffsetV_
 * tell which map cell stands in the window's first cell, and updateBoardElement refills the window
 * matrices from the map by them. previewScrollAnimation travels over the map; in play,
 * getAdjustTileForHomeBoard names the next scroll, disposeScrollBlockItems clears items from its
 * way and adjustTileForHomeBoard carries it out. onScrollMapFinished then settles nodes and view
 * and enters the next state, so the offsets must be final before it runs.
 */
#include "Board/Board.h"

#include "App/ItemCodes.h"
#include "App/Utils.h"
#include "Board/BoardBackground.h"
#include "Board/BoardHooks.h"
#include "Board/BoardPieces.h"
#include "Board/BoardStateMachine.h"
#include "Board/LevelStage.h"
#include "Board/MatchHintFrame.h"
#include "Items/ImprisonBaseItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/SpecialItemDropRule.h"
#include "Level/TicketRule.h"
#include "Level/WinConditionManager.h"
#include "Tiles/BaseBottomElement.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float PreviewPerCell = 0.2f, ScrollPerCell = 0.4f, LongestScroll = 2, AfterScroll = 0.3f;
constexpr float ArrowsEvery = 8;
constexpr int HitsBeforeScroll = 6;
constexpr float ShortestHit = 0.1f;

// The goal's type decides how strict the match is: pieces, boosts and smoothies must have the very
// code, while for other types any code of the same type will do.
bool isSameKind(int code, int goalCode) {
    const int type = itemCode2ItemType(goalCode);
    if (type == PieceType || type == BoostItemType || type == SmoothieType) return code == goalCode;
    return itemCode2ItemType(code) == type;
}

// Looks at what lies beneath an item. An ImprisonBaseItem is left out, even if it has a bottom
// item.
bool hidesKind(const BaseItem *item, int goalCode) {
    if (!item->getBottomItem() || dynamic_cast<const ImprisonBaseItem *>(item)) return false;
    if (itemCode2ItemType(goalCode) == PieceType) return item->getBottomCode() == goalCode;
    return itemCode2ItemType(item->getBottomCode()) == itemCode2ItemType(goalCode);
}

// The rule's matrix gives the ticket's number for a map cell. The ticket counts only if its own
// position does not lie before the window's first column or row.
bool coversTicket(const Board &board, Vec2 mapCell) {
    const TicketRule *rule = BoardPlayModel::instance()->getTicketRule();
    const TicketPiece *ticket = rule ? board.getTicketItem(rule->getTicketMatrix().at(mapCell)) : nullptr;
    if (!ticket) return false;
    const Vec2 cell = board.mapToWindow(ticket->getBoardPos());
    return cell.x >= 0 && cell.y >= 0;
}

// Tells whether a goal still has something to do on this tile. Item and floor goals look for what
// is still there; a jam goal looks for a cell where jam is still missing.
bool needsWork(const Board &board, const TargetData &goal, const BaseTile *tile) {
    const int code = goal.getCode();
    const bool hasFloor = tile->getBottomElementByBottomType(bottomEle2BottomEleType(code)) != nullptr;
    const BaseItem *item = tile->getItem();
    switch (goal.getType()) {
    case TargetData::Item:
        if (hasFloor || (item && (isSameKind(item->getItemCode(), code) || hidesKind(item, code)))) return true;
        return code == TicketCode && coversTicket(board, tile->getMapPoint());
    case TargetData::Jam: return tile->getTileType() != HoleTileType && !board.getMapJamDecoration(tile->getMapPoint());
    case TargetData::Floor: return hasFloor;
    default: return false;
    }
}

// Part of the way across the map that is left to show; whole numbers, so it jumps from 0 to 1.
float part(int done, int all) { return all == 0 ? 0 : float(done / all); }

} // namespace

float Board::previewScrollAnimation() {
    BoardPlayModel *model = BoardPlayModel::instance();
    // How far the map reaches beyond the window. On a map of window size both are 0, total is 0
    // and the loops below make no moves.
    const int extraColumns = mapTiles_.columns() - WindowSize, extraRows = mapTiles_.rows() - WindowSize;
    const int total = extraColumns + extraRows;
    // 3 extra columns and 2 extra rows take 5 * 0.2 = 1.
    const float length = std::max(0.f, PreviewPerCell * float(total));
    const Vec2 least = minContainerOffset();
    std::vector<Action *> moves;

    if (const std::vector<Vec2> order = model->getScrollOrder(); !order.empty()) {
        // The first step is where play begins, so it sets the offsets, kept within the map.
        tileOffsetH_ = std::clamp(int(order[0].x), 0, std::max(0, extraColumns));
        tileOffsetV_ = std::clamp(int(order[0].y), 0, std::max(0, extraRows));
        Vec2 sum;
        for (Vec2 step : order) sum += step;
        // The view starts where all the steps together lead. If they cover the whole overhang,
        // that is least.x across and 0 down.
        setContentOffset({(float(extraColumns) - sum.x) * CellSize + least.x, (float(extraRows) - sum.y) * -CellSize});
        float duration = 0;
        // Walks the steps backwards and leaves out the first, since the preview is to end where
        // that one leads. Of three steps it plays the third and then the second; a single step
        // gives no move and a duration of 0.
        for (std::size_t i = order.size(); total != 0 && --i > 0;) {
            const Vec2 step = order[i];
            // Each step gets its share of the time by its cells, which comes to PreviewPerCell for
            // each: a step of 2 columns takes 0.4.
            const float time = length * (std::abs(step.x) + std::abs(step.y)) / float(total);
            moves.push_back(act::moveBy(time, {extraColumns ? -step.x / float(extraColumns) * least.x : 0,
                                               extraRows ? step.y / float(extraRows) * least.y : 0}));
            duration += time;
        }
        if (!moves.empty()) getContainer()->runAction(act::sequence(moves));
        model->onMovePointSucceed();
        return duration;
    }

    std::vector<Vec2> targets = model->getMovePointData();
    if (!targets.empty()) { // the last one leads to the end, whatever it says
        targets.pop_back();
        Vec2 rest{float(extraColumns), float(extraRows)};
        // Whatever the other targets leave of the overhang becomes the last one. With 5 extra
        // columns and a first target of 2, the last is 3.
        for (Vec2 target : targets) rest -= target;
        targets.push_back(rest);
    } else if (extraRows > 0 && model->getAdjustRow() > 0)
        targets.emplace_back(0.f, float(extraRows));
    int columns = extraColumns, rows = 0;
    for (std::size_t i = targets.size(); total != 0 && i-- > 0;) {
        const Vec2 target = targets[i];
        columns = int(float(columns) - target.x);
        rows = int(float(rows) + target.y);
        const float time = length * (std::abs(float(extraColumns) - target.x) + std::abs(target.y)) / float(total);
        moves.push_back(act::moveTo(time, {least.x * part(columns, extraColumns), least.y * part(rows, extraRows)}));
    }
    if (!moves.empty()) getContainer()->runAction(act::sequence(moves));
    return length;
}

void Board::onScrollMapFinished() {
    BoardPlayModel *model = BoardPlayModel::instance();
    LevelStage &stage = LevelStage::instance();
    isScrollingMap_ = false;
    // Refills the window matrices first, since the steps below work on the window as it now lies.
    updateBoardElement();
    checkSpecialItem();
    updateBoardOpacityForScrollMap(true);

    // StateNone means that play has not begun and it is the preview that has ended; in any other
    // state this was a scroll during play.
    if (stateMachine_->getCurState() != StateNone) {
        // No shift is needed, because adjustTileForHomeBoard has already moved the nodes to their
        // new places.
        fitChildrenToWindow({});
        // Set before the state changes, so that the drop state can already see it.
        justScrollFinished_ = true;
        stateMachine_->setState(StateDrop);
    } else {
        // Stops what is left of the preview's moves, which would otherwise pull the container away
        // from the offset set next.
        getContainer()->stopAllActions();
        setContentOffset({});
        setInnerSize(getViewSize());
        // After the preview the nodes still stand by map cells and are brought to the window here.
        // Rows count from the top but y grows upwards, so the rows below the window matter: with 3
        // extra rows and an offset of 1, the nodes move down by 2 cells.
        fitChildrenToWindow(Vec2(float(-tileOffsetH_), float(-(mapTiles_.rows() - tileOffsetV_ - WindowSize))) *
                            CellSize);
        stateMachine_->setState(StateBeforeGameStart);
    }

    if (model->getSpecialItemDropRule()) stage.updateSpecialDropTileNotice(false);
    delayJamFlags_.resize(WindowSize, WindowSize);
    if (model->getGingerRule()) stage.updateGingerCreamAndArrow();
    if (!model->getDropDirectionCodes().empty()) {
        BaseTile::manageTilesDropDirection();
        schedule(
            "dropDirections", [this](float dt) { showTilesDropDirectionAnimation(dt); }, ArrowsEvery);
    }
    stage.refreshTargetCountDisplay();
    WinConditionManager::instance()->refreshTargetCount();
}

// Moves the container's nodes by shift and hides those that end up outside the window. It does not
// show any again: a node inside keeps the visibility it had.
void Board::fitChildrenToWindow(Vec2 shift) {
    const float end = getTileEdgePixel() + CellSize * WindowSize;
    const auto children = getContainer()->getChildren(); // a copy: portals may add some
    for (const RefPtr<Node> &child : children) {
        if (auto *portal = dynamic_cast<PortalPiece *>(child.get())) portal->updatePortalVisibleAfterBoardScrolled();
        const Vec2 position = child->getPosition() + shift;
        child->setPosition(position);
        // The far end is exclusive: a node exactly at end belongs to the next cell and is hidden.
        const bool inside = position.x >= 0 && position.y >= 0 && position.x < end && position.y < end;
        if (!inside && !dynamic_cast<ShownOutsideWindow *>(child.get())) child->setVisible(false);
    }
}

// Works in passes, because the later ones look things up by window cell: tiles first, then jam and
// tile contents, then edges, clay and wafers.
void Board::updateBoardElement() {
    // -1 stands for not found yet, and it stays so if the window holds nothing but holes.
    leftEdge_ = rightEdge_ = topEdge_ = bottomEdge_ = -1;
    for (Vec2 cell : WindowCells) {
        const int x = int(cell.x), y = int(cell.y);
        BaseTile *tile = getMapTile(windowToMap(cell));
        // Written even when there is no tile, so that none from before the scroll stays behind.
        tiles_.set(x, y, tile);
        if (!tile) continue;
        tile->updateTilePos(x, y);
        if (tile->getTileType() == HoleTileType) continue;
        // The cells come column by column, so the first x found is the leftmost and the last one
        // the rightmost. Rows start over in each column and need min and max.
        if (leftEdge_ < 0) leftEdge_ = x;
        rightEdge_ = x;
        topEdge_ = topEdge_ < 0 ? y : std::min(topEdge_, y);
        bottomEdge_ = std::max(bottomEdge_, y);
    }
    // A second pass, so that a tile refreshing its content finds all its neighbours and its own
    // jam in place.
    for (Vec2 cell : WindowCells) {
        const int x = int(cell.x), y = int(cell.y);
        jamDecorations_.set(x, y, mapJamDecorations_.at(windowToMap(cell)));
        if (BaseTile *tile = getTile(x, y)) tile->updateContent();
    }
    // Edges lie between cells, so there is one more line of them than there are cells in each
    // direction.
    for (int x = 0; x <= WindowSize; ++x) {
        for (int y = 0; y <= WindowSize; ++y) {
            horizontalGridEdges_.set(x, y, mapHorizontalGridEdges_.at(x + tileOffsetH_, y + tileOffsetV_));
            verticalGridEdges_.set(x, y, mapVerticalGridEdges_.at(x + tileOffsetH_, y + tileOffsetV_));
        }
    }
    for (Vec2 cell : WindowCells) {
        const int x = int(cell.x), y = int(cell.y);
        if (ClayPiece *clay = getClayItem(x, y)) clay->changeTilePt(x, y);
        if (BaseBottomElement *wafer = getWaferItem(x, y)) wafer->changeTilePt(x, y);
    }
    BoardHooks::run(BoardMoment::BeltsAdjust);
    updateAdjacentTileLink();
    BoardPlayModel::instance()->getPowerGuideDefaultFile(); // by what can be seen
}

void Board::checkSpecialItem() { BoardHooks::run(BoardMoment::PositionsChecked); }

void Board::updateBoardOpacityForScrollMap(bool finished) {
    if (boardBackground_) boardBackground_->updateForScrollMap(finished);
}

void Board::showTilesDropDirectionAnimation(float) {
    // Arrows are shown only while the board rests or hints, so they do not run into a move.
    const int state = stateMachine_->getCurState();
    if (state != StateStable && state != StatePrompt) return;
    const float length = BaseTile::showTilesDropDirectionAnimation();
    if (length <= 0) return;
    // The hint makes room for the arrows and comes back afterwards, but only if the board is still
    // in the hint state by then.
    stopPrompt();
    runAction(act::sequence({act::wait(length + 0.2f), act::call([this] {
                                 if (stateMachine_->getCurState() == StatePrompt) showPrompt();
                             })}));
}

// Gives the next scroll in cells, or a zero vector if the map is to stay where it is.
Vec2 Board::getAdjustTileForHomeBoard() {
    const BoardPlayModel *model = BoardPlayModel::instance();
    if (model->getScrollOrder().empty()) return {};

    // The whole window is examined unless the level names an area. Its two corners are window
    // cells, and both belong to the area.
    Vec2 first{0, 0}, last{WindowSize - 1, WindowSize - 1};
    if (const auto &areas = model->getReferencePos(); !areas.empty() && areas[0].size() >= 2) {
        first = areas[0][0];
        last = areas[0][1];
    }
    for (Vec2 cell : WindowCells) {
        if (cell.x < first.x || cell.y < first.y || cell.x > last.x || cell.y > last.y) continue;
        const Vec2 mapCell = windowToMap(cell);
        // A single cell with work left is enough to hold the map.
        if (getOnePointRefItemCountForHomeBoard(model->getReferenceItem(), int(mapCell.x), int(mapCell.y))) return {};
    }
    // No conditions at all means that the scroll is free; otherwise the first one has to be valid.
    const auto &conditions = model->getScrollTargetConditions();
    return conditions.empty() || conditions[0].isValid() ? model->getScrollOrder()[0] : Vec2();
}

// Answers whether any goal has work on the map cell, not how much. A cell without a tile has none.
bool Board::getOnePointRefItemCountForHomeBoard(const std::vector<TargetData> &goals, int mapX, int mapY) const {
    const BaseTile *tile = getMapTile(mapX, mapY);
    return tile && std::ranges::any_of(goals, [&](const TargetData &goal) { return needsWork(*this, goal, tile); });
}

// Hits the listed items in rows 0 to lastRow and returns the time to wait. A lastRow of 0, or one
// beyond the window, turns this off.
float Board::disposeScrollBlockItems() {
    const BoardPlayModel *model = BoardPlayModel::instance();
    const std::vector<int> codes = model->getScrollDisposeItems();
    const int lastRow = model->getReferenceRow();
    if (codes.empty() || lastRow == 0 || lastRow >= WindowSize) return 0;

    float longest = 0;
    for (Vec2 cell : WindowCells) {
        // Held by a RefPtr because a hit may remove the item from the board, and the loop still
        // compares the cell with it afterwards.
        const RefPtr<BaseItem> item = getItem(cell);
        if (cell.y > float(lastRow) || !item || std::ranges::find(codes, item->getItemCode()) == codes.end()) continue;
        // Goes on only while the same item stands there, up to six hits. ShortestHit makes the
        // result positive once anything was hit, which is how the caller knows that it must wait.
        for (int hit = 0; hit < HitsBeforeScroll && getItem(cell) == item; ++hit)
            longest = std::max({longest, ShortestHit, item->onScrolledAway()});
    }
    return longest;
}

void Board::adjustTileForHomeBoard(Vec2 &scroll) {
    // Keeps the window on the map. With 3 extra columns and an offset of 2, a step of 4 becomes 1
    // and a step of -5 becomes -2.
    auto clamp = [](float step, int offset, int size) {
        return std::max(std::min(step, float(size - offset - WindowSize)), float(-offset));
    };
    scroll = {clamp(scroll.x, tileOffsetH_, mapTiles_.columns()), clamp(scroll.y, tileOffsetV_, mapTiles_.rows())};
    // The caller's vector is now zero too, which tells it that nothing moves and that it must
    // choose the next state itself.
    if (scroll == Vec2()) return;
    // While this is set, the stable state takes it that a move exists and does not reshuffle.
    isScrollingMap_ = true;
    updateBoardOpacityForScrollMap(false);

    // Everything takes its new place; the view moves back by as much, then glides there.
    const Vec2 way = Vec2(-scroll.x, scroll.y) * CellSize;
    const float edge = getTileEdgePixel(), side = CellSize * WindowSize;
    for (const RefPtr<Node> &child : getContainer()->getChildren()) {
        const Vec2 position = child->getPosition() + way;
        child->setPosition(position);
        // Uses the offset from before the scroll, so this loop has to run before the offsets
        // change below.
        const bool outside = position.x > edge + float(tileOffsetH_) * CellSize + side || position.y < edge - side;
        if (outside) {
            if (!dynamic_cast<ShownOutsideWindow *>(child.get())) child->setVisible(false);
        } else if (!dynamic_cast<PortalPiece *>(child.get())) {
            const auto *item = dynamic_cast<BaseItem *>(child.get());
            // Nodes that come into view are shown here. Portals are left to their own update after
            // the scroll, and a falling item keeps its visibility.
            if (!item || !item->isFalling()) child->setVisible(true);
        }
    }
    hideSelectedTile(); // shown again with the rest
    setInnerSize({getViewSize().width + std::abs(way.x), getViewSize().height + std::abs(way.y)});
    // Exactly undoes the shift of the nodes, so the picture does not jump; the glide to zero then
    // shows the movement. The inner size was enlarged by the same distance to make room for it.
    setContentOffset(-way);

    LevelStage &stage = LevelStage::instance();
    stage.updateSpecialDropTileNotice(true);
    stage.clearGingerCreamAndArrow();

    // The longer axis sets the time: 3 cells take 1.2, while 6 would take 2.4 and are held to 2.
    const float time =
        std::min(std::floor(std::max(std::abs(scroll.x), std::abs(scroll.y))) * ScrollPerCell, LongestScroll);
    setContentOffsetInDuration({}, time);
    // The offsets change at once, while the glide is only starting. The window matrices follow
    // when onScrollMapFinished runs, AfterScroll later than the end of the glide.
    tileOffsetH_ += int(scroll.x);
    tileOffsetV_ += int(scroll.y);
    runAction(act::sequence({act::wait(time + AfterScroll), act::call([this] { onScrollMapFinished(); })}));
    BoardPlayModel::instance()->onMovePointSucceed();
}
