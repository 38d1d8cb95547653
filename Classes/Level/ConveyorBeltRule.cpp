/*
 * Loads a level's belts with their shared code matrix and answers questions about single cells. A
 * cell's code leads to its belt by division, and the belt then decides about section ends. Belts
 * are stored by value, so pointers handed out last only until the rule is parsed again.
 */
#include "Level/ConveyorBeltRule.h"

#include "Level/LevelRecord.h"
#include "Level/MapParser.h"

#include <algorithm>

namespace {

constexpr int FarthestLook = 3;

} // namespace

ConveyorBeltRule *ConveyorBeltRule::createWithJson(Dictionary *json) { return createRecord<ConveyorBeltRule>(json); }

bool ConveyorBeltRule::initWithJson(Dictionary *json) {
    Array *belts = getArray(json, "config");
    if (!belts || !MapParser::parseMatrix(getArray(json, "beltCode"), codes_)) return false;
    belts_.clear();
    for (int i = 0; i < belts->size(); ++i) {
        if (!belts->dictionary(i)) return false;
        // A belt that fails its checks is left out while the others load, but its codes stay in
        // the matrix, so its cells still count as conveyor cells.
        if (const auto *belt = ConveyorBeltData::create(belts->dictionary(i), codes_)) belts_.push_back(*belt);
    }
    return true;
}

ConveyorBeltData *ConveyorBeltRule::getBeltDataByID(int id) {
    const auto found = std::ranges::find(belts_, id, &ConveyorBeltData::getConveyorBeltID);
    return found == belts_.end() ? nullptr : &*found;
}

const ConveyorBeltData *ConveyorBeltRule::findOpenBelt(int code) const {
    const auto found = std::ranges::find_if(belts_, [code](const ConveyorBeltData &belt) {
        return belt.getConveyorBeltType() == ConveyorBeltData::Open &&
               belt.getConveyorBeltID() == code / ConveyorBeltData::CodesPerBelt;
    });
    // Code 305 belongs to belt 3. Code 0 means no belt and must be excluded, because division
    // would assign it to belt 0.
    return code == 0 || found == belts_.end() ? nullptr : &*found;
}

bool ConveyorBeltRule::isPointOnOpenBeltEndPoint(Vec2 cell) const {
    const ConveyorBeltData *belt = findOpenBelt(codes_.at(cell));
    return belt && belt->isEndPoint(cell);
}

bool ConveyorBeltRule::isPointOnOpenBeltBeginPoint(Vec2 cell) const {
    const int code = codes_.at(cell);
    const ConveyorBeltData *belt = findOpenBelt(code);
    // The start code's predecessor is the end code, so the belt's first cell counts as a
    // beginning.
    return belt && isPointOnOpenBeltEndPoint(belt->getTilePosByBeltCode(belt->getLastBeltCode(code)));
}

bool ConveyorBeltRule::isPointReadyToPassBeltPortal(Vec2 cell) const {
    const int code = codes_.at(cell);
    const ConveyorBeltData *belt = findOpenBelt(code);
    if (!belt) return false;
    // The cell itself counts as the first one looked at: with a step of 4, code 105 checks 105 to
    // 107. The end code caps the range, so the search doesn't wrap to the start.
    const int last = std::min(code + std::min(belt->getStepMoveNum(), FarthestLook) - 1, belt->getEndCode());
    for (int ahead = code; ahead <= last; ++ahead)
        if (belt->isEndPoint(belt->getTilePosByBeltCode(ahead))) return true;
    return false;
}
