/*
 * Loads the settings of four level mechanics from JSON and answers what play asks of them. The
 * crystal and piggy bank rules change their own state whenever they grant a request, and the
 * basket rule moves on at each call, so none of these calls is a mere query. The pop rocks rule
 * only looks up what it loaded.
 */
#include "Level/ItemRules.h"

#include "App/ItemCodes.h"
#include "Level/LevelRecord.h"
#include "Level/MapParser.h"
#include "Level/RandomGenerator.h"

#include <algorithm>

namespace {

constexpr int DefaultJumpWeight = 5;

constexpr int MostBombs = 9999;

int bombs(Dictionary *json, const char *key) { return std::clamp(BaseData::getIntValue(json, key), 0, MostBombs); }

} // namespace

CrystalRule *CrystalRule::createWithJson(Dictionary *json) { return createRecord<CrystalRule>(json); }

bool CrystalRule::initWithJson(Dictionary *json) {
    if (!json) return false;
    changeStep_ = getIntValue(json, "changeStep");
    colorOrder_ = MapParser::parseNumbers(getArray(json, "colorOrder"));
    return true;
}

bool CrystalRule::tryToActivate(int step) {
    // With changeStep 3 and a last change at move 4, move 7 is the first to pass. The equality
    // test still limits changes to one per move when changeStep is 0.
    if (step == lastStep_ || step - lastStep_ < changeStep_) return false;
    lastStep_ = step;
    return true;
}

PiggyBankRule *PiggyBankRule::createWithJson(Dictionary *json, const RuleDefinitions &definitions) {
    return createRecord<PiggyBankRule>(json, definitions);
}

bool PiggyBankRule::initWithJson(Dictionary *json, const RuleDefinitions &definitions) {
    if (!json) return true; // every level has one
    possibility_ = BaseData::getFloatValue(json, "possibility");
    maxDropOneStep_ = BaseData::getIntValue(json, "maxDropOneStep");
    maxDrop_ = BaseData::getIntValue(json, "maxDrop");
    midStep_ = BaseData::getIntValue(json, "midStep");
    otherSpawnTilesRule_ = BaseData::getStringValue(json, "otherSpawnTilesRule");
    if (otherSpawnTilesRule_.empty()) return true;
    // An unknown rule name fails the load, while an empty name is accepted above and leaves
    // tileUnder_ unfilled.
    if (!definitions.contains(otherSpawnTilesRule_)) return false;
    MapParser::loadSpawnSetting(json, tileUnder_, definitions);
    return true;
}

bool PiggyBankRule::tryToGenerateACoin(int step) {
    // The wait runs from the last earlier move with a coin, not from coins of this move, so one
    // move can give several. With midStep 2 and coins at move 5, stepMark_ becomes 5 at move 6,
    // and move 8 is the first that can give another.
    if (lastCoinStep_ < step) {
        coinsThisStep_ = 0;
        stepMark_ = std::max(stepMark_, lastCoinStep_);
    }
    if (stepMark_ == step || (lastCoinStep_ == step && coinsThisStep_ >= maxDropOneStep_)) return false;
    if (coinsInAll_ >= maxDrop_ || step - stepMark_ <= midStep_) return false;
    // Drawn after the limits, so a request they refuse uses up no random number.
    if (RandomGenerator::getInstance()->getRandom01() > possibility_) return false;
    lastCoinStep_ = step;
    ++coinsThisStep_;
    ++coinsInAll_;
    return true;
}

BalloonBasketRule *BalloonBasketRule::createWithArray(Array *json) { return createRecord<BalloonBasketRule>(json); }

bool BalloonBasketRule::initWithJson(Array *json) {
    colorSets_.clear();
    for (int i = 0; json && i < json->size(); ++i) {
        auto colors = MapParser::parseNumbers(json->array(i));
        // A set left empty by this filter still takes its turn in the cycle.
        std::erase_if(colors, [](int color) { return color > LastColor; });
        colorSets_.push_back(std::move(colors));
    }
    return true;
}

std::vector<int> BalloonBasketRule::getNextBalloonTargetColors() {
    if (colorSets_.empty()) return {1, 2, 3, 4, 5, 6};
    if (next_ >= colorSets_.size()) next_ = 0;
    return colorSets_[next_++];
}

PopRocksRule *PopRocksRule::createWithJson(Dictionary *json) { return createRecord<PopRocksRule>(json); }

bool PopRocksRule::initWithJson(Dictionary *json) {
    if (!json) return false;
    totalBombNum_ = bombs(json, "splitNum");
    bombNumInOneGroup_ = bombs(json, "groupNum");
    Array *cells = getArray(json, "pos");
    for (int i = 0; cells && i < cells->size(); ++i) {
        Dictionary *cell = cells->dictionary(i);
        if (!cell) return false;
        const Vec2 point = MapParser::parseCell(cell);
        // Column 2, row 3 gets key 21. Keys are unique only for rows 0 to 8, and a cell listed
        // twice keeps its last weight.
        weights_[9 * static_cast<int>(point.x) + static_cast<int>(point.y)] =
            cell->has("weight") ? getIntValue(cell, "weight") : DefaultJumpWeight;
    }
    return true;
}

int PopRocksRule::getGroupNum() const {
    // Rounds up: 10 bombs in groups of 4 give 9 / 4 + 1 = 3 groups, and 8 bombs give 2. A group
    // size of 0 means one group and avoids the division.
    return bombNumInOneGroup_ == 0 ? 1 : (totalBombNum_ - 1) / bombNumInOneGroup_ + 1;
}

int PopRocksRule::getPointWeight(int x, int y) const {
    const auto found = weights_.find(9 * x + y);
    return found == weights_.end() ? DefaultJumpWeight : found->second;
}
