/*
 * Reads a level's portals, tells where a piece that goes in comes out, and checks portals against
 * the board. A portal is either a bare pair of points or an object with a colour and perhaps two
 * sides; PortalRule keeps copies of them in one list. The lookups use that list alone, while
 * checkValid and the swap also read BoardPlayModel, whose board must be loaded by then.
 */
#include "Level/PortalRule.h"

#include "App/ItemCodes.h"
#include "App/Utils.h"
#include "Level/BoardPlayModel.h"
#include "Level/LevelRecord.h"
#include "Level/MapParser.h"

#include <algorithm>

namespace {

constexpr int Opposite[] = {0, 3, 4, 1, 2}; // by side; 0 for none
constexpr int SolidTile = 11, Wall = 2;

// "1" gives 3 and "4" gives 2. Any number outside 1 to 4 gives 0, which makes initWithJson refuse
// the portal.
int oppositeOf(const std::string &side) {
    const int number = str2num(side);
    return number >= 1 && number <= 4 ? Opposite[number] : 0;
}

// Could a piece stand in (x, y) and cross the horizontal edge `edgeRow` of that column?
bool isPassable(int x, int y, int edgeRow) {
    // Edge row r lies between cell rows r - 1 and r. The contains test comes first, so a cell off
    // the board is impassable and is not looked up.
    const BoardPlayModel *level = BoardPlayModel::instance();
    return level->getTileCodes().contains(x, y) && level->getTileCodes().at(x, y) != SolidTile &&
           !isCannotRemoveItemCode(level->getItemCodes().at(x, y)) &&
           level->getHorizontalGridEdges().at(x, edgeRow) != Wall;
}

// Does a piece fall on from the entrance by itself?
bool fallsOn(Vec2 entrance, bool flipped, int flipRow) {
    const int x = static_cast<int>(entrance.x), y = static_cast<int>(entrance.y);
    if (!flipped) return isPassable(x, y + 1, y + 1);
    // On a flipped board, rows from flipRow on fall towards smaller y and the rows before it
    // towards larger y; neither half crosses the middle. With flipRow 5, a piece at y 7 moves on
    // to 6, while one at 5 or 4 stays.
    if (y >= flipRow) return y - 1 >= flipRow && isPassable(x, y - 1, y);
    return y + 1 < flipRow && isPassable(x, y + 1, y + 1);
}

// Does a piece fall into the exit by itself?
bool fallsInto(Vec2 exit, bool flipped, int flipRow) {
    const int x = static_cast<int>(exit.x), y = static_cast<int>(exit.y);
    // The piece comes from y + 1 in the flipped half and from y - 1 elsewhere. Either neighbour
    // lies in the same half as the exit, so no test against the middle is needed.
    return flipped && y >= flipRow ? isPassable(x, y + 1, y + 1) : isPassable(x, y - 1, y);
}

} // namespace

PortalData *PortalData::createWithJsonArray(Array *json) { return createRef<PortalData>(json); }
PortalData *PortalData::createWithJson(Dictionary *json) { return createRecord<PortalData>(json); }

bool PortalData::initWithJsonArray(Array *json) {
    // ["3,5", "3,8"] leads from (3, 5) to (3, 8); any other number of entries is refused.
    return json && json->size() == 2 && MapParser::parsePair(json->text(0), in_) &&
           MapParser::parsePair(json->text(1), out_);
}

bool PortalData::initWithJson(Dictionary *json) {
    if (!initWithJsonArray(BaseData::getArray(json, "point"))) return false;
    color_ = BaseData::getIntValue(json, "color");
    if (color_ == 0) color_ = 1;
    std::vector<std::string> sides;
    stringSplit(BaseData::getStringValue(json, "direction"), ",", sides);
    // Without exactly two sides the portal is accepted with its default type and sides.
    if (sides.size() != 2) return true;
    type_ = Belt;
    // The text names the exit side first, and both sides are turned round: "1,2" stores exit side
    // 3 and entrance side 4.
    exitSide_ = oppositeOf(sides[0]);
    entranceSide_ = oppositeOf(sides[1]);
    return exitSide_ != 0 && entranceSide_ != 0;
}

bool PortalData::checkValid() const {
    // Belts do not rely on falling, so the board is not consulted for them.
    if (type_ == Belt) return true;
    const BoardPlayModel *level = BoardPlayModel::instance();
    const bool flipped = level->getFlipY();
    const int flipRow = level->getFlipYMiddle();
    // The entrance must be a place where pieces come to rest, and the exit one that no piece falls
    // into from its neighbour.
    if (fallsOn(in_, flipped, flipRow) || fallsInto(out_, flipped, flipRow)) return false;
    // A spawn tile of type 1 on the exit would feed the same cell as the portal.
    return std::ranges::none_of(level->getCurrentSpawnTileDefinitions(), [this](const SpawnTileData &tile) {
        return tile.getType() == 1 && tile.getX() == static_cast<int>(out_.x) &&
               tile.getY() == static_cast<int>(out_.y);
    });
}

bool PortalData::swapInPointAndOutPoint() {
    // Tested with the points as they stand before the swap; on failure they stay unchanged.
    if (!checkValid()) return false;
    std::swap(in_, out_);
    return true;
}

PortalRule *PortalRule::createWithJson(Dictionary *json) { return createRecord<PortalRule>(json); }

// One faulty portal, and the level has none.
bool PortalRule::initWithJson(Dictionary *json) {
    portals_.clear();
    Array *points = getArray(json, "points");
    // "door" is read only when "points" is absent, so the two forms are not combined.
    Array *doors = points ? nullptr : getArray(json, "door");
    // Entries of another kind are skipped; a pair that cannot be read, or that forms a ring,
    // refuses the whole rule.
    for (int i = 0; points && i < points->size(); ++i)
        if (points->array(i) && !add(PortalData::createWithJsonArray(points->array(i)))) return false;
    for (int i = 0; doors && i < doors->size(); ++i)
        if (doors->dictionary(i) && !add(PortalData::createWithJson(doors->dictionary(i)))) return false;
    // An empty list is refused too, so a rule that loads has at least one portal.
    return !portals_.empty();
}

bool PortalRule::add(const PortalData *portal) {
    if (!portal || portal->isRing()) return false;
    // Stored by value, so the list does not depend on the pooled object staying alive.
    portals_.push_back(*portal);
    return true;
}

Vec2 PortalRule::getPortalOutPoint(Vec2 cell, int side, int &sideOut, bool drop) const {
    for (const PortalData &portal : portals_) {
        // The cell alone is not enough: portals of different kinds or sides may share it, and the
        // first full match wins.
        if (portal.getInPoint() != cell || portal.getEntranceSide() != side) continue;
        if ((portal.getPortalType() == PortalData::Drop) != drop) continue;
        sideOut = portal.getExitSide();
        return portal.getOutPoint();
    }
    // Stands for no portal; sideOut is then left as it was.
    return {-1, -1};
}

// The reverse of getPortalOutPoint: from an exit cell and side back to the entrance.
Vec2 PortalRule::getPortalInPoint(Vec2 cell, int side, int &sideOut, bool drop) const {
    for (const PortalData &portal : portals_) {
        if (portal.getOutPoint() != cell || portal.getExitSide() != side) continue;
        if ((portal.getPortalType() == PortalData::Drop) != drop) continue;
        sideOut = portal.getEntranceSide();
        return portal.getInPoint();
    }
    return {-1, -1};
}

int PortalRule::getPortalDirection(Vec2 cell, bool entrance) const {
    for (const PortalData &portal : portals_) {
        // Returns the side at the other end: asking about an entrance gives the exit side. The
        // first portal at the cell decides, whatever its type.
        if (entrance && portal.getInPoint() == cell) return portal.getExitSide();
        if (!entrance && portal.getOutPoint() == cell) return portal.getEntranceSide();
    }
    return 0;
}

bool PortalRule::swapPortalData(Vec2 entrance, Vec2 exit) {
    // Belts are passed over. The first drop portal with both points decides the result, so false
    // can mean either no match or a failed check.
    for (PortalData &portal : portals_)
        if (portal.getPortalType() == PortalData::Drop && portal.getInPoint() == entrance &&
            portal.getOutPoint() == exit)
            return portal.swapInPointAndOutPoint();
    return false;
}

bool PortalRule::checkPortalDataValid() const { return std::ranges::all_of(portals_, &PortalData::checkValid); }
