/*
 * Turns the forms that recur in level JSON into grids, cells, number lists and rule objects.
 * Numbers for cells and codes are read from text and clamped, so a huge one still lands in a known
 * range. The loaders replace whatever their out parameter held. loadRuleSettings has to run before
 * loadSpawnSetting, which drops tiles whose rule name is not among the loaded rules.
 */
#include "Level/MapParser.h"

#include "App/BaseData.h"
#include "App/Utils.h"
#include "Level/AdjustManager.h"
#include "Level/ConveyorBeltRule.h"
#include "Level/LevelEnrolment.h"
#include "Level/PortalRule.h"
#include "Level/PreferDisposeRule.h"

#include <algorithm>

namespace {

constexpr int SmallestSide = 9;
constexpr int FarthestCell = 9999; // what lies beyond is off every board
constexpr int LargestCode = 99999; // nothing has one beyond

// 123456 becomes 99999, and -123456 becomes -99999.
int code(const std::string &text) { return std::clamp(str2num(text), -LargestCode, LargestCode); }

float coordinate(const std::string &text) {
    return static_cast<float>(std::clamp(str2num(text), -FarthestCell, FarthestCell));
}

// Null when the object has no such key, or the rule refuses what it finds there.
template <class Rule> void load(Dictionary *json, const char *key, RefPtr<Rule> &rule) {
    // Assigned even when the result is null, so a rule from an earlier load cannot linger.
    rule = Rule::createWithJson(BaseData::getDictionary(json, key));
}

bool isScalar(const Ref *value) { return dynamic_cast<const Text *>(value) != nullptr; }

// Checks the whole grid before parseMatrix sizes or fills anything, so one bad row leaves no
// half-read matrix.
bool isRectangle(Array *json, int columns) {
    for (int y = 0; y < json->size(); ++y) {
        Array *row = json->array(y);
        if (!row || row->size() != columns || !std::all_of(row->begin(), row->end(), isScalar)) return false;
    }
    return true;
}

} // namespace

bool MapParser::parseMatrix(Array *json, Matrix<int> &matrix, bool anySize) {
    // Cleared before the checks, so the matrix is empty whenever the result is false.
    matrix.clear();
    if (!json || (!anySize && json->size() < SmallestSide)) return false;
    Array *first = json->array(0);
    // The first row sets the width that all the others must match.
    const int columns = first ? first->size() : 0;
    if ((!anySize && columns < SmallestSide) || !isRectangle(json, columns)) return false;
    matrix.resize(columns, json->size());
    // The outer list runs over y and the inner one over x: entry 5 of row 2 lands at (5, 2).
    for (int y = 0; y < json->size(); ++y)
        for (int x = 0; x < columns; ++x) matrix.set(x, y, code(json->array(y)->text(x)));
    return true;
}

Vec2 MapParser::parseCell(Dictionary *json, const char *xKey, const char *yKey) {
    return {coordinate(BaseData::getStringValue(json, xKey)), coordinate(BaseData::getStringValue(json, yKey))};
}

bool MapParser::parsePair(const std::string &text, Vec2 &pair) {
    std::vector<std::string> parts;
    stringSplit(text, ",", parts);
    // "3,5,7" splits into three parts and is refused; pair then keeps its old value.
    if (parts.size() != 2) return false;
    pair = {coordinate(parts[0]), coordinate(parts[1])};
    return true;
}

std::vector<Vec2> MapParser::parsePairs(Array *json) {
    std::vector<Vec2> result;
    for (int i = 0; json && i < json->size(); ++i)
        if (Vec2 pair; parsePair(json->text(i), pair)) result.push_back(pair);
    return result;
}

bool MapParser::parsePoint(Array *json, Vec2 &point) {
    if (!json || json->size() != 2 || !isScalar(json->at(0)) || !isScalar(json->at(1))) return false;
    point = {coordinate(json->text(0)), coordinate(json->text(1))};
    return true;
}

bool MapParser::parsePoints(Array *json, std::vector<Vec2> &points) {
    points.clear();
    // A null list gives true with no points, so a level may leave the key out.
    for (int i = 0; json && i < json->size(); ++i) {
        Array *point = json->array(i);
        // Points stored before the bad entry stay: [[1, 2], [3]] gives false with (1, 2) in the
        // list.
        if (!point || point->size() != 2) return false;
        // Two entries that are not both texts are skipped without failing the list.
        if (Vec2 cell; parsePoint(point, cell)) points.push_back(cell);
    }
    return true;
}

std::vector<int> MapParser::parseNumbers(Array *json) {
    std::vector<int> result;
    for (int i = 0; json && i < json->size(); ++i)
        if (isScalar(json->at(i))) result.push_back(code(json->text(i)));
    return result;
}

void MapParser::loadRuleSettings(Dictionary *json, RuleDefinitions &rules) {
    rules.clear();
    Dictionary *definitions = BaseData::getDictionary(json, "ruleDefinitions");
    if (!definitions) return;
    // A value that is not a list reaches ItemSpawnRule as null, yet its name still counts as known
    // when spawn tiles are filtered.
    for (const auto &[name, value] : *definitions) rules[name] = ItemSpawnRule(dynamic_cast<Array *>(value.get()));
}

void MapParser::loadSpawnSetting(Dictionary *json, std::vector<SpawnTileData> &tiles, const RuleDefinitions &rules) {
    tiles.clear();
    Array *entries = BaseData::getArray(json, "spawnTiles");
    for (int i = 0; entries && i < entries->size(); ++i) {
        const SpawnTileData tile(entries->dictionary(i));
        // Tiles with an unknown rule name are dropped, so a later lookup of a kept tile's rule
        // finds an entry.
        if (rules.contains(tile.getRuleName())) tiles.push_back(tile);
    }
    if (!tiles.empty()) return;
    // Reached when the key is absent or no tile survived: one tile for each x from 0 to 8. Their
    // rule name is not checked against the loaded rules.
    for (int x = 0; x < SmallestSide; ++x) tiles.emplace_back(x, 0, 0, "Initialization");
}

void MapParser::parseRandomItems(Dictionary *json, RandomItems &items) {
    items.clear();
    Dictionary *table = BaseData::getDictionary(json, "randomItems");
    if (!table) return;
    // Values that are not lists are skipped. Keys that read as the same number share one entry,
    // and the last one visited wins.
    for (const auto &[number, value] : *table)
        if (auto *codes = dynamic_cast<Array *>(value.get())) items[str2num(number)] = parseNumbers(codes);
}

void MapParser::loadGingerRule(Dictionary *json, RefPtr<GingerRule> &rule, bool reset) {
    rule = GingerRule::create(BaseData::getDictionary(json, "ginger"));
    // The hook may be unset, so it is tested before the call.
    if (reset && levelEnrolment().forgetSadGingers) levelEnrolment().forgetSadGingers();
}

void MapParser::loadBubbleNormalRule(Dictionary *json, RefPtr<BubbleNormalRule> &rule) {
    load(json, "BubbleNormalItem", rule);
}
void MapParser::loadBubbleGumRule(Dictionary *json, RefPtr<BubbleGumRule> &rule) { load(json, "BubbleGumItem", rule); }
void MapParser::loadCrystalRule(Dictionary *json, RefPtr<CrystalRule> &rule) { load(json, "crystal", rule); }
void MapParser::loadPreferDisposeRule(Dictionary *json, RefPtr<PreferDisposeRule> &rule) {
    load(json, "preferDisposeRule", rule);
}
// Portals stand under the key "transit", unlike the function's name.
void MapParser::loadPortalRule(Dictionary *json, RefPtr<PortalRule> &rule) { load(json, "transit", rule); }
void MapParser::loadConveyorBeltRule(Dictionary *json, RefPtr<ConveyorBeltRule> &rule) {
    load(json, "conveyorBeltRule", rule);
}

// Passes on the whole level object, not the value of one key.
void MapParser::loadAdjustManagerSettings(Dictionary *level, RefPtr<AdjustManager> &manager) {
    manager = AdjustManager::create(level);
}
