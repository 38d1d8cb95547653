/*
 * Turns one belt's codes in the level matrix into an ordered path and answers where pieces go
 * along it. Set-up runs in a fixed order: collect the cells, check that they connect, note the
 * exits, then derive directions from both. Later queries step from code to code, wrapping from the
 * last to the first. Scrolling changes only the window positions; the map positions stay as the
 * base for the next shift.
 */
#include "Level/ConveyorBeltRule.h"

#include "App/ItemCodes.h"
#include "Level/BoardPlayModel.h"
#include "Level/BoardView.h"
#include "Level/PortalRule.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int MostCells = WindowSize * WindowSize, HighestId = 9999;
constexpr Vec2 SideOffsets[] = {{1, 0}, {0, 1}, {1, 0}, {0, -1}, {-1, 0}}; // by portal side; 0 for none

// Diagonal neighbours give 2 and the same cell gives 0, so neither counts.
bool areAdjacent(Vec2 a, Vec2 b) { return static_cast<int>(std::abs(a.x - b.x) + std::abs(a.y - b.y)) == 1; }

// (0, 0) is also a real cell, so the result alone doesn't tell whether the code was found.
Vec2 find(const std::map<int, Vec2> &cells, int code) {
    const auto found = cells.find(code);
    return found == cells.end() ? Vec2() : found->second;
}

// Directions have y up: from right (1, 0) to down (0, -1) is 1, to up (0, 1) is 2. Straight on and
// full reversal both give 0.
int turn(Vec2 from, Vec2 to) {
    if (to == Vec2(from.y, -from.x)) return 1;
    return to == Vec2(-from.y, from.x) ? 2 : 0;
}

} // namespace

ConveyorBeltData *ConveyorBeltData::create(Dictionary *json, const Matrix<int> &codes) {
    return createRef<ConveyorBeltData>(json, codes);
}

bool ConveyorBeltData::init(Dictionary *json, const Matrix<int> &codes) {
    if (!json || BaseData::getIntValue(json, "water") >= 1) return false;
    type_ = BaseData::getIntValue(json, "type");
    id_ = BaseData::getIntValue(json, "id");
    stepMoveNum_ = BaseData::getIntValue(json, "step_move");
    if ((type_ != Open && type_ != Closed) || id_ < 0 || id_ > HighestId) return false;
    // readCodes() must come first because it sets endCode_. A step must be shorter than the belt:
    // codes 101 to 105 allow at most 4, so a piece never returns to its own cell within one step.
    if (!readCodes(codes) || stepMoveNum_ < 1 || endCode_ - startCode_ < stepMoveNum_) return false;
    if (!checkValidation()) return false;
    findDirections();
    return true;
}

// The codes must follow one another without a gap.
bool ConveyorBeltData::readCodes(const Matrix<int> &codes) {
    startCode_ = id_ * CodesPerBelt + 1;
    // A provisional upper bound that lets holds() accept candidates during the scan; the highest
    // code found replaces it below.
    endCode_ = startCode_ + MostCells - 1;
    positions_.clear();
    for (int x = 0; x < codes.columns(); ++x)
        for (int y = 0; y < codes.rows(); ++y)
            if (holds(codes.at(x, y))) positions_[codes.at(x, y)] = {static_cast<float>(x), static_cast<float>(y)};
    if (positions_.empty()) return false;
    initialPositions_ = positions_;
    endCode_ = positions_.rbegin()->first;
    // Gaps show up as a count that is too small: codes 202 to 204 are three cells, but 204 - 201 +
    // 1 is 4. A missing first code fails in the same way.
    return static_cast<int>(positions_.size()) == endCode_ - startCode_ + 1;
}

bool ConveyorBeltData::checkValidation() {
    exits_.clear();
    return (type_ == Closed ? followClosedBelt() : followOpenBelt()) && liesOnCells();
}

bool ConveyorBeltData::followClosedBelt() {
    exits_[endCode_] = {-1, -1};
    // The predecessor of the first code is the last one, so this also checks that the ring closes.
    return std::ranges::all_of(positions_, [this](const auto &cell) {
        return areAdjacent(cell.second, positions_[getLastBeltCode(cell.first)]);
    });
}

// Where two codes lie apart, pieces pass a portal; the belt then leaves its section straight on.
bool ConveyorBeltData::followOpenBelt() {
    const PortalRule *portals = BoardPlayModel::instance()->getPortalRule();
    // Even an unbroken open belt needs the portal rule, so that rule must be in the model before
    // belts are created.
    if (!portals) return false;
    for (int code = startCode_ + 1; code <= endCode_; ++code) {
        const Vec2 cell = positions_[code], previous = positions_[code - 1];
        const bool jumps = !areAdjacent(cell, previous);
        if (jumps) {
            // Cells (3, 4) and (4, 4) followed by a jump give the exit (5, 4). A section of one
            // cell has no direction of its own and takes the portal's side. The first test keeps
            // positions_[code - 2] from adding an entry before the start.
            const bool straight = code - 1 != startCode_ && areAdjacent(previous, positions_[code - 2]);
            exits_[code - 1] = previous + (straight ? previous - positions_[code - 2]
                                                    : SideOffsets[portals->getPortalDirection(previous, true)]);
        }
        // The last cell leaves straight on too, or to the right if it forms a section alone.
        if (code == endCode_) exits_[code] = cell + (jumps ? Vec2(1, 0) : cell - previous);
    }
    return true;
}

// The model's tile codes must be loaded by now, and positions_ must still hold map cells.
bool ConveyorBeltData::liesOnCells() const {
    const Matrix<int> &tiles = BoardPlayModel::instance()->getTileCodes();
    return std::ranges::none_of(positions_, [&tiles](const auto &cell) { return isHole(tiles.at(cell.second)); });
}

void ConveyorBeltData::findDirections() {
    directions_.clear();
    for (const auto &[code, cell] : positions_) {
        const bool leaves = type_ == Open && exits_.contains(code);
        // The last cell of a section points to its exit, not to the next code, which may be far
        // across the board.
        const Vec2 step = (leaves ? exits_[code] : positions_[getNextBeltCode(code)]) - cell;
        // Map rows grow downwards, so y is negated: a step of (0, 1) becomes (0, -1).
        directions_[code] = {step.x, -step.y};
    }
}

Vec2 ConveyorBeltData::getTilePosByBeltCode(int code) const { return find(positions_, code); }
Vec2 ConveyorBeltData::getInitTilePosByBeltCode(int code) const { return find(initialPositions_, code); }
Vec2 ConveyorBeltData::getBeltDirectByBeltCode(int code) const { return find(directions_, code); }

int ConveyorBeltData::getBeltCodeByTilePos(Vec2 cell) const {
    // A scrolled belt may have a cell at exactly this position, so the value is turned away before
    // the search.
    if (cell == Vec2(-1, -1)) return 0;
    const auto found = std::ranges::find_if(positions_, [cell](const auto &entry) { return entry.second == cell; });
    return found == positions_.end() ? 0 : found->first;
}

CellSet ConveyorBeltData::getAllTilePos() const {
    CellSet cells;
    for (const auto &entry : positions_) cells.insert(entry.second);
    return cells;
}

bool ConveyorBeltData::isBeginPoint(Vec2 cell) const {
    const int code = getBeltCodeByTilePos(cell);
    // A section begins where the preceding code ends one. The first code qualifies too, because
    // its predecessor wraps to the last code, which has an exit.
    return type_ == Open && holds(code) && isEndPoint(getTilePosByBeltCode(getLastBeltCode(code)));
}

bool ConveyorBeltData::isEndPoint(Vec2 cell) const {
    return type_ == Open &&
           std::ranges::any_of(exits_, [&](const auto &exit) { return getTilePosByBeltCode(exit.first) == cell; });
}

bool ConveyorBeltData::isTurnPoint(Vec2 cell) const {
    const int code = getBeltCodeByTilePos(cell);
    const Vec2 previous = getTilePosByBeltCode(getLastBeltCode(code));
    const Vec2 next = getTilePosByBeltCode(getNextBeltCode(code));
    // The distance tests rule out portal jumps. With neighbours (3, 4) and (4, 5), cell (4, 4) is
    // a turn because both coordinates differ.
    return previous.distance(cell) <= 1 && next.distance(cell) <= 1 && previous.x != next.x && previous.y != next.y;
}

bool ConveyorBeltData::isTwoSectionPoint(Vec2 cell) const {
    const int code = getBeltCodeByTilePos(cell);
    if (isBeginPoint(cell)) return isEndPoint(getTilePosByBeltCode(getNextBeltCode(code)));
    return isEndPoint(cell) && isBeginPoint(getTilePosByBeltCode(getLastBeltCode(code)));
}

// Lists the cells entered during one move, without the starting cell: with step_move 2, code 103
// gives the cells of 104 and 105. A code that doesn't match the cell gives an empty path.
std::vector<Vec2> ConveyorBeltData::getItemStepMovePath(Vec2 cell, int code) const {
    if (!holds(code) || getTilePosByBeltCode(code) != cell) return {};
    std::vector<Vec2> path;
    for (int i = 0; i < stepMoveNum_; ++i) {
        code = getNextBeltCode(code);
        const Vec2 next = getTilePosByBeltCode(code);
        const bool reenters = type_ == Open && code == startCode_;
        // A gap is allowed only where a section ends or the belt starts over; elsewhere the whole
        // path is dropped, not cut short.
        if (!areAdjacent(cell, next) && !isEndPoint(cell) && !reenters) return {};
        path.push_back(next);
        cell = next;
    }
    return path;
}

std::vector<int> ConveyorBeltData::getItemStepMoveDirectChanges(int code) const {
    if (!holds(code)) return {};
    std::vector<int> turns;
    // The first code is compared with itself, so its own entry is 0.
    Vec2 before = getBeltDirectByBeltCode(code == startCode_ ? code : code - 1);
    // One entry more than the cells moved, since the starting cell's turn is included.
    for (int i = 0; i <= stepMoveNum_; ++i) {
        const Vec2 direction = getBeltDirectByBeltCode(code);
        turns.push_back(turn(before, direction));
        before = direction;
        code = getNextBeltCode(code);
    }
    return turns;
}

void ConveyorBeltData::adjustAfterScroll() {
    const BoardView *board = BoardView::current();
    if (!board) return;
    const Vec2 offset(static_cast<float>(board->getTileOffsetH()), static_cast<float>(board->getTileOffsetV()));
    // Computed from the map positions each time, so repeated calls don't add up: (5, 9) with
    // offset (0, 3) is (5, 6). Directions stay valid because all cells shift alike.
    for (auto &[code, cell] : positions_) cell = initialPositions_[code] - offset;
}
