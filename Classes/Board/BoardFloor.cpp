/*
 * Looks after what lies on or under the tiles: bottom elements, clay, treasures, tickets and
 * wafers. Bottom elements belong to their tile, clay and wafers sit in matrices over the whole
 * map, and treasures and tickets are plain lists searched by id or place. Callers mix window and
 * map coordinates, which differ by tileOffsetH_ and tileOffsetV_. The getters for single cells
 * mostly take window cells, while the setters and removers of clay and wafers take map cells.
 */
#include "Board/Board.h"

#include "App/ItemCodes.h"
#include "Board/BoardPieces.h"
#include "Level/BoardPlayModel.h"
#include "Level/TreasureRule.h"
#include "Tiles/BaseBottomElement.h"
#include "Tiles/BaseTile.h"

namespace {

constexpr int FloorZ = -10;

// Leaves the list first, so the list never holds a piece that is already out of the scene.
template <class T> void dropFrom(std::vector<T *> &list, T *piece) {
    std::erase(list, piece);
    piece->removeFromParent();
}

} // namespace

BaseBottomElement *Board::getMapBottomElementByBottomType(int mapX, int mapY, int type) const {
    const BaseTile *tile = getMapTile(mapX, mapY);
    return tile ? tile->getBottomElementByBottomType(type) : nullptr;
}

BaseBottomElement *Board::getBottomElementByBottomType(int x, int y, int type) const {
    return getMapBottomElementByBottomType(x + tileOffsetH_, y + tileOffsetV_, type);
}

std::vector<BaseBottomElement *> Board::getBottomElements(int x, int y, bool withoutTopElements) const {
    const BaseTile *tile = getMapTile(x + tileOffsetH_, y + tileOffsetV_);
    return tile ? tile->getBottomElements(withoutTopElements) : std::vector<BaseBottomElement *>();
}

// Covers the visible window only; elements elsewhere on the map are not reported.
std::vector<BaseBottomElement *> Board::getBottomElementsByBottomType(int type) const {
    std::vector<BaseBottomElement *> found;
    for (Vec2 cell : WindowCells)
        if (auto *element = getBottomElementByBottomType(int(cell.x), int(cell.y), type)) found.push_back(element);
    return found;
}

void Board::addBottomElement(Vec2 position, BaseTile *tile, BaseBottomElement *element) {
    tile->attachBottomElement(element, element->getBottomElementType());
    element->setPosition(position);
    // An order of 0 counts as not set; an element that brought its own keeps it.
    if (element->getLocalZOrder() == 0) element->setLocalZOrder(FloorZ);
    addChild(element);
    element->update(0); // it may lie deeper here
}

// Swaps in an element for the one of the same type on that tile; elements of other types stay.
// Without a tile or an element nothing changes.
void Board::changedBottomElement(int x, int y, BaseBottomElement *element) {
    BaseTile *tile = getTile(x, y);
    if (!tile || !element) return;
    if (BaseBottomElement *old = tile->getBottomElementByBottomType(element->getBottomElementType()))
        old->removeFromParent();
    addBottomElement(cellCorner(tile->getPoint()), tile, element);
}

ClayPiece *Board::getClayItem(int x, int y) const { return clayItems_.at(x + tileOffsetH_, y + tileOffsetV_); }

// Refuses cells outside the map and cells under a LidFloor element, and then the old entry stays.
// Null empties the cell and skips the rest.
void Board::setClayItem(int mapX, int mapY, ClayPiece *clay) {
    if (!clayItems_.contains(mapX, mapY) || getMapBottomElementByBottomType(mapX, mapY, LidFloor)) return;
    clayItems_.set(mapX, mapY, clay);
    if (!clay) return;
    // The rule is given the old place, read from the clay itself, and the new one, so this has to
    // come before changeTilePt.
    if (TreasureRule *rule = BoardPlayModel::instance()->getTreasureRule())
        rule->moveClay(Vec2(float(clay->getX()), float(clay->getY())), Vec2(float(mapX), float(mapY)));
    clay->changeTilePt(mapX - tileOffsetH_, mapY - tileOffsetV_);
}

void Board::removeClayItem(int mapX, int mapY) {
    if (ClayPiece *clay = clayItems_.at(mapX, mapY)) clay->removeFromParent();
    clayItems_.set(mapX, mapY, nullptr);
}

// An id of 0 never finds anything, even if a treasure carries it.
TreasurePiece *Board::getTreasureItem(int id) const {
    for (TreasurePiece *treasure : treasureItems_)
        if (id != 0 && treasure->getTreasureID() == id) return treasure;
    return nullptr;
}

// Finds a treasure from any cell it covers, not just its start: one of 2 by 3 cells starting at
// (4, 2) is found from (5, 3). Should two overlap, the earlier in the list wins.
TreasurePiece *Board::getTreasureItem(Vec2 mapPoint) const {
    for (TreasurePiece *treasure : treasureItems_) {
        const Vec2 start = treasure->getTreasureStartPoint();
        if (Rect{start.x, start.y, float(treasure->getWidth()), float(treasure->getHeight())}.contains(mapPoint))
            return treasure;
    }
    return nullptr;
}

void Board::removeTreasureItems(TreasurePiece *treasure) {
    if (treasure) dropFrom(treasureItems_, treasure);
}

TicketPiece *Board::getTicketItem(int id) const {
    for (TicketPiece *ticket : ticketItems_)
        if (id != 0 && ticket->getTicketID() == id) return ticket;
    return nullptr;
}

void Board::removeTicketItems(TicketPiece *ticket) {
    if (ticket) dropFrom(ticketItems_, ticket);
}

BaseBottomElement *Board::getWaferItem(int x, int y) const {
    return waferItems_.at(x + tileOffsetH_, y + tileOffsetV_);
}

// Stored by map cell, but the wafer is told its window cell: with an offset of 3, map column 5
// becomes column 2. For cells scrolled out on the low side that number is negative.
void Board::setWaferItem(int mapX, int mapY, BaseBottomElement *wafer) {
    if (!waferItems_.contains(mapX, mapY)) return;
    waferItems_.set(mapX, mapY, wafer);
    if (wafer) wafer->changeTilePt(mapX - tileOffsetH_, mapY - tileOffsetV_);
}

// An empty cell is fine here: nothing is detached and the entry stays null.
void Board::removeWaferItem(int mapX, int mapY) {
    if (BaseBottomElement *wafer = waferItems_.at(mapX, mapY)) wafer->removeFromParent();
    waferItems_.set(mapX, mapY, nullptr);
}
