#pragma once

#include "App/Matrix.h"
#include "Level/GingerRule.h"
#include "Level/ItemSpawnRule.h"
#include "Level/SpawnTileData.h"

#include <string>
#include <vector>

class AdjustManager;
class BubbleGumRule;
class BubbleNormalRule;
class ConveyorBeltRule;
class CrystalRule;
class PortalRule;
class PreferDisposeRule;

// Forms that recur in level files.
class MapParser {
public:
    // Rows of whole numbers, all of one length; at least 9 x 9 unless `anySize`.
    static bool parseMatrix(Array *json, Matrix<int> &matrix, bool anySize = false);
    static Vec2 parseCell(Dictionary *json, const char *xKey = "x", const char *yKey = "y");
    static bool parsePair(const std::string &text, Vec2 &pair);      // "3,5"
    static std::vector<Vec2> parsePairs(Array *json);                // a list of such texts; others are skipped
    static bool parsePoint(Array *json, Vec2 &point);                // [3, 5]; false unless it is two texts
    static bool parsePoints(Array *json, std::vector<Vec2> &points); // [[3, 5], ...]; false for a malformed entry
    static std::vector<int> parseNumbers(Array *json);               // non-texts are skipped

    // These read the key of the same name from the object.
    static void loadRuleSettings(Dictionary *json, RuleDefinitions &rules);
    static void loadSpawnSetting(Dictionary *json, std::vector<SpawnTileData> &tiles, const RuleDefinitions &rules);
    static void parseRandomItems(Dictionary *json, RandomItems &items);
    // With `reset` the list of sad gingers is emptied too.
    static void loadGingerRule(Dictionary *json, RefPtr<GingerRule> &rule, bool reset = false);
    static void loadBubbleNormalRule(Dictionary *json, RefPtr<BubbleNormalRule> &rule);
    static void loadBubbleGumRule(Dictionary *json, RefPtr<BubbleGumRule> &rule);
    static void loadCrystalRule(Dictionary *json, RefPtr<CrystalRule> &rule);
    static void loadPreferDisposeRule(Dictionary *json, RefPtr<PreferDisposeRule> &rule);
    static void loadPortalRule(Dictionary *json, RefPtr<PortalRule> &rule);
    static void loadConveyorBeltRule(Dictionary *json, RefPtr<ConveyorBeltRule> &rule);
    static void loadAdjustManagerSettings(Dictionary *level, RefPtr<AdjustManager> &manager);
};
