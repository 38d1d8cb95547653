/*
 * Represents one cell, with at most one item and its floor elements keyed by bottom type, and
 * passes the board's events on to them. Disposals and hits reach only an item at rest, while
 * shocks and preparation reach a falling one too. The end-of-step calls and the duration queries
 * also ask the floor and return the longest answer. Attaching sets the link back to the tile, and
 * emptying a cell of the board may bring in a new item.
 */
#include "Tiles/BaseTile.h"

#include "App/ItemCodes.h"
#include "Board/Board.h"
#include "Items/DroppableItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Match/DisposeChainModel.h"
#include "Match/MatchPattern.h"
#include "Tiles/BaseBottomElement.h"
#include "Tiles/DropDirection.h"

#include <algorithm>

namespace {

constexpr int TileZ = -7;
constexpr int RoadFloor = 11;
// Floors that still go under a lid.
constexpr int UnderLid[] = {MeltedChocolateFloor, CloudFloor, CloudChildFloor, WeedFloor};

// The longest of what the item and each floor element answer; any of them may leave the cell meanwhile.
template <class ItemHook, class FloorHook> float longest(const BaseTile &tile, ItemHook askItem, FloorHook askFloor) {
    // Item and floor are copied before the first hook runs. A hook may erase from the tile's map,
    // which would break a loop over the map itself, or drop the last reference to an element whose
    // turn is still to come.
    const RefPtr<BaseItem> item = tile.getItem();
    std::vector<RefPtr<BaseBottomElement>> floor;
    for (BaseBottomElement *element : tile.getBottomElements(false)) floor.emplace_back(element);
    // An item that answers 0.3 over floors with 0.5 and 0.2 gives 0.5. Negative answers count as
    // 0, and so does a missing item.
    float duration = item ? std::max(0.f, askItem(*item)) : 0;
    for (const auto &element : floor) duration = std::max(duration, askFloor(*element));
    return duration;
}

} // namespace

BaseTile::BaseTile() = default;

BaseTile::~BaseTile() = default;

bool BaseTile::init(int x, int y, int code) {
    // The old contents go first, because updateTilePos() ends in updateContent(), which would
    // otherwise still find them.
    item_ = nullptr;
    bottomElements_.clear();
    tileCode_ = code;
    orphan_ = selectedBySpecialItem_ = false;
    updateTilePos(x, y);
    setPosition(cellCorner(getPoint()));
    setLocalZOrder(TileZ);
    return true;
}

int BaseTile::getTileTypeFromCode(int code) {
    if (isHole(code)) return HoleTileType;
    // RowTile gives 3 and each following code one more, up to StormTile. The caller type below
    // covers the same codes but starts at 1, so type 5 goes with caller type 3; do not mix the
    // two.
    return code >= RowTile && code <= StormTile ? code - RowTile + 3 : 0;
}

int BaseTile::getTileCallerTypeFromCode(int code) {
    return code >= RowTile && code <= StormTile ? code - RowTile + 1 : 0;
}

int BaseTile::getColor() const { return item_ ? item_->getColor() : -1; }

std::string BaseTile::describe() const { return "Tile " + std::to_string(tileCode_); }

void BaseTile::updateTilePos(int x, int y) {
    const Board *board = Board::instance();
    x_ = x;
    y_ = y;
    // x_ and y_ count within the board's window, mapX_ and mapY_ within the whole level: with an
    // offset of 4, column 2 is map column 6. Without a board both are the same.
    mapX_ = x + (board ? board->getTileOffsetH() : 0);
    mapY_ = y + (board ? board->getTileOffsetV() : 0);
    updateFlipYStatusForHomeBoard();
}

void BaseTile::updateFlipYStatusForHomeBoard() {
    const BoardPlayModel &level = *BoardPlayModel::instance();
    flipY_ = level.getFlipY() && y_ >= level.getFlipYMiddle();
    // In the flipped part the level's code isn't read and 0 is used. A code outside the known
    // range becomes 0 as well, so dropDirection_ is always below drop::CodeCount.
    const int direction = flipY_ ? 0 : level.getDropDirectionCodes().at(mapX_, mapY_);
    dropDirection_ = direction >= 0 && direction < drop::CodeCount ? direction : 0;
    updateContent();
}

void BaseTile::attachItem(BaseItem *item) {
    if (item) return setItem(item);
    // Noted before the item is cleared, so that emptying a cell which is already empty doesn't ask
    // for another item.
    const bool hadItem = item_;
    item_ = nullptr;
    const Board *board = Board::instance();
    // Only a tile two levels below the current board gets a replacement; one that stands elsewhere
    // merely loses its item.
    const bool onBoard = board && getParent() && getParent()->getParent() == board;
    if (hadItem && onBoard) DroppableItem::createNewItemIfNecessary(this);
}

void BaseTile::setItem(BaseItem *item) {
    // The item that was here keeps its tile_, so having a tile_ doesn't prove that an item still
    // stands there; BaseSuperItem::standsOnCell() compares the other way for this. Unlike
    // attachItem(), a null here brings no new item.
    item_ = item;
    if (item) item->tile_ = this;
}

void BaseTile::attachBottomElement(BaseBottomElement *element, int type) {
    if (!element) {
        bottomElements_.erase(type);
        return updateContent();
    }
    // Under a lid other floor types are refused silently: the element isn't stored and gets no
    // tile_ from here.
    if (getBottomElementByBottomType(LidFloor) && !isOneOf(UnderLid, type)) return;
    BaseBottomElement *old = getBottomElementByBottomType(type);
    bottomElements_[type] = element;
    element->tile_ = this;
    // A replaced element of another type stays in the scene. When it goes later, it finds the slot
    // taken by its successor and leaves that alone.
    if (type == RoadFloor && old && old != element) old->removeFromParent();
    element->updateContent();
    updateContent();
}

BaseBottomElement *BaseTile::getBottomElementByBottomType(int type) const {
    const auto found = bottomElements_.find(type);
    return found == bottomElements_.end() ? nullptr : found->second;
}

std::vector<BaseBottomElement *> BaseTile::getBottomElements(bool leaveOutTop) const {
    std::vector<BaseBottomElement *> elements;
    for (const auto &[type, element] : bottomElements_)
        if (!leaveOutTop || !element->getIsTopElement()) elements.push_back(element);
    return elements;
}

std::vector<RefPtr<BaseBottomElement>> BaseTile::getBareFloor() const {
    // Melted chocolate covers the rest, so it is returned alone. Otherwise the oil comes before
    // the wafer, and the result may be empty.
    if (BaseBottomElement *chocolate = getBottomElementByBottomType(MeltedChocolateFloor)) return {chocolate};
    std::vector<RefPtr<BaseBottomElement>> floor;
    for (int type : {OilFloor, WaferFloor})
        if (BaseBottomElement *element = getBottomElementByBottomType(type)) floor.emplace_back(element);
    return floor;
}

bool BaseTile::isUnderWeed() const { return getBottomElementByBottomType(WeedFloor); }

// An empty cell doesn't block.
bool BaseTile::isBlockDrop() const { return item_ && !item_->canDrop(); }

RefPtr<BaseItem> BaseTile::restingItem() const { return item_ && !item_->isFalling() ? item_ : nullptr; }

float BaseTile::onDisposed(Ref *cause) {
    // The local reference keeps the item alive while its own onDisposed() may take it off the
    // tile. The score has to come before that call, since addScoreForMatchPattern() reads item_
    // and gives nothing for an empty cell.
    const RefPtr<BaseItem> item = restingItem();
    if (!item) return 0;
    addScoreForMatchPattern(cause);
    return item->onDisposed(cause);
}

float BaseTile::onSpecialDisposed(Ref *cause) {
    const RefPtr<BaseItem> item = restingItem();
    return item ? item->onSpecialDisposed(cause) : 0;
}

float BaseTile::onHit(int count) {
    const RefPtr<BaseItem> item = restingItem();
    return item ? item->onHit(count) : 0;
}

float BaseTile::onShocked(Ref *cause) {
    const RefPtr<BaseItem> item = item_; // falling or not
    return item ? item->onShocked(cause) : 0;
}

void BaseTile::onPreparation() {
    if (const RefPtr<BaseItem> item = item_) item->onPreparation();
}

void BaseTile::onTraverse(Ref *) { DisposeChainModel::getInstance()->setAsVisited(getPoint()); }

float BaseTile::onStepEnd() {
    return longest(
        *this, [](BaseItem &item) { return item.onStepEnd(); },
        [](BaseBottomElement &floor) { return floor.onStepEnd(); });
}

float BaseTile::onUsePowerEnd() {
    return longest(
        *this, [](BaseItem &item) { return item.onUsePowerEnd(); },
        [](BaseBottomElement &floor) { return floor.onUsePowerEnd(); });
}

float BaseTile::getHitAnimationDuration(int count) {
    // A falling item makes the whole answer 0, even if the floor would have asked for time. The
    // end-of-step calls above have no such exception.
    if (item_ && item_->isFalling()) return 0;
    return longest(
        *this, [&](BaseItem &item) { return item.getHitAnimationDuration(count); },
        [](BaseBottomElement &floor) { return floor.getSpecialDisposedDuration(); });
}

float BaseTile::getSpecialDisposedDuration() {
    if (item_ && item_->isFalling()) return 0;
    return longest(
        *this, [](BaseItem &item) { return item.getSpecialDisposedDuration(); },
        [](BaseBottomElement &floor) { return floor.getSpecialDisposedDuration(); });
}

void BaseTile::addScoreForMatchPattern(Ref *cause) {
    // Only a match scores here. A null cause, or one of another kind, turns into null in the cast
    // and ends the method below.
    const auto *pattern = dynamic_cast<MatchPattern *>(cause);
    const ParseScore *score = BoardPlayModel::instance()->getScoreParser();
    if (!item_ || !score || !pattern) return;
    score->handlerMatchPattternDisposed(item_, pattern->getPattern(),
                                        WinConditionManager::instance()->getDisposeCombo());
}

NormalTile *NormalTile::create(int x, int y) { return createRef<NormalTile>(x, y, 0); }

EmptyTile *EmptyTile::create(int x, int y, int code) { return createRef<EmptyTile>(x, y, code); }
