/*
 * Keeps the level's layer of blocker codes and lets dark clouds grow over neighbouring items.
 * getDarkCloudsItemSpread gathers the zones open to two-level clouds, then those open to one-level
 * clouds, draws from each and lets just one of the two grow. The cloud counters move only after
 * analyzeTargetHasDarkClouds has seen a cloud code among the goals, so the goals must be read
 * before the first cloud is marked.
 */
#include "Match/ParseImprison.h"

#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Items/ImprisonBaseItem.h"
#include "Level/MapParser.h"
#include "Level/RandomGenerator.h"
#include "Level/WinConditionManager.h"

#include <algorithm>

namespace {

constexpr int BareCloud = 260, OneLevel = 261, TwoLevels = 262;

// Calls `visit(zone, item on the target)` for each neighbour that a blocker may cover, of each cell that
// holds an item of that code.
template <class Visit> void visitNeighbours(int sourceCode, Visit visit) {
    const Board *board = Board::instance();
    if (!board) return;
    for (Vec2 source : WindowCells) {
        const BaseItem *cloud = board->getItem(source);
        if (!cloud || cloud->getItemCode() != sourceCode) continue;
        for (Vec2 step : SpreadSteps) {
            // A target between two clouds is visited once for each of them.
            const Vec2 target = source + step;
            const BaseItem *item = inWindow(target) ? board->getItem(target) : nullptr;
            if (item && ImprisonBaseItem::canBeImprisioned(int(target.x), int(target.y)))
                visit(SpreadZone{source, target}, *item);
        }
    }
}

void add(SpreadZones &zones, const SpreadZone &zone) {
    zones.emplace(spreadKey(int(zone.target.x), int(zone.target.y)), zone);
}

DarkCloudsSpreader *cloudAt(const SpreadZone &zone) {
    const Board *board = Board::instance();
    return board && zone.exists() ? dynamic_cast<DarkCloudsSpreader *>(board->getItem(zone.source)) : nullptr;
}

} // namespace

ParseImprison *ParseImprison::create() { return createRef<ParseImprison>(); }

void ParseImprison::parseData(Array *rows) {
    Matrix<int> codes;
    // Parsed into a local matrix first, so a layer that fails to parse leaves the old codes in
    // place.
    if (rows && MapParser::parseMatrix(rows, codes)) codes_ = std::move(codes);
}

bool ParseImprison::isImprisonItem(int x, int y) const {
    return ImprisonBaseItem::isImprisonItem(getImprisonCode(x, y));
}

bool ParseImprison::judgeHasImprisonItemInBoard() const {
    return std::any_of(codes_.begin(), codes_.end(), ImprisonBaseItem::isImprisonItem);
}

void ParseImprison::analyzeTargetHasDarkClouds(int itemCode) {
    if (itemCode >= BareCloud && itemCode <= TwoLevels) hasTarget_ = true;
}

void ParseImprison::markCreateDarkClouds(BaseItem *cloud) {
    if (!cloud || !hasTarget_) return;
    // maxCount_ keeps the highest count reached; removing a cloud lowers count_ alone.
    maxCount_ = std::max(maxCount_, ++count_);
    WinConditionManager::instance()->refreshTargetCount();
    LevelStage::instance().refreshTargetCountDisplay();
}

void ParseImprison::removeCreateDarkCloudsMark(BaseItem *cloud) {
    if (cloud && hasTarget_) --count_;
}

bool ParseImprison::findTowLevelSpreadZone(SpreadZones &zones) const {
    zones.clear();
    bool ontoClouds = false;
    visitNeighbours(TwoLevels, [&](const SpreadZone &zone, const BaseItem &item) {
        const bool ontoCloud = item.getItemCode() == OneLevel;
        // Growing onto a one-level cloud beats growing onto a plain item: the first such target
        // throws out the plain zones found so far, and later plain ones are skipped. Two plain
        // targets followed by a cloud leave one zone.
        if (ontoCloud && !ontoClouds) zones.clear();
        ontoClouds = ontoClouds || ontoCloud;
        if (ontoCloud || (!ontoClouds && !ImprisonBaseItem::isImprisonItem(item.getItemCode()))) add(zones, zone);
    });
    return ontoClouds;
}

void ParseImprison::findOneLevelSpreadZone(SpreadZones &zones, int exceptX, int exceptY) const {
    zones.clear();
    visitNeighbours(OneLevel, [&](const SpreadZone &zone, const BaseItem &item) {
        // The cell drawn for the two-level cloud is left out, so the two draws can't pick the same
        // target.
        const bool taken = zone.target == Vec2(float(exceptX), float(exceptY));
        if (!taken && !ImprisonBaseItem::isImprisonItem(item.getItemCode())) add(zones, zone);
    });
}

float ParseImprison::handlerTwoLevelSpread(bool ontoCloud, const SpreadZone &zone) {
    DarkCloudsSpreader *cloud = cloudAt(zone);
    if (!cloud) return 0;
    return ontoCloud ? cloud->spreadTwoLevelInOneLevelZone(zone) : cloud->spreadTwoLevelInNormalZone(zone);
}

float ParseImprison::handlerOneLevelSpread(const SpreadZone &zone) {
    DarkCloudsSpreader *cloud = cloudAt(zone);
    return cloud ? cloud->spreadOneLevelInNormalZone(zone) : 0;
}

float ParseImprison::getDarkCloudsItemSpread() {
    if (!canSpread_) return 0;
    // Used up even when nothing grows; setCanSpreadDarkClouds must allow the next growth.
    canSpread_ = false;
    SpreadZones zones;
    const bool ontoCloud = findTowLevelSpreadZone(zones);
    SpreadZone big = drawZone(zones);
    findOneLevelSpreadZone(zones, int(big.target.x), int(big.target.y));
    SpreadZone small = drawZone(zones);
    // Only one of the two grows in a move.
    if (big.exists() && small.exists()) (RandomGenerator::getInstance()->getRandom01() > 0.5f ? small : big) = {};

    // A zone that doesn't exist makes cloudAt give null, so its handler adds 0 to the sum.
    return handlerTwoLevelSpread(ontoCloud, big) + handlerOneLevelSpread(small);
}
