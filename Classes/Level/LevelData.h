#pragma once

#include "App/Matrix.h"
#include "App/PropertyData.h"
#include "Level/EmitProbRule.h"
#include "Level/ItemSpawnRule.h"
#include "Level/PowerConfig.h"
#include "Level/SpawnTileData.h"
#include "Level/TargetData.h"

#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <vector>

// Who asks for a rule includes its header.
class AdjustAction;
class AdjustManager;
class BagRule;
class BalloonBasketRule;
class BubbleGumRule;
class BubbleNormalRule;
class CandyGeneratorRule;
class ConveyorBeltRule;
class CrystalRule;
class GingerRule;
class LargeFlowerRule;
class MonsterRule;
class ParseScore;
class PiggyBankRule;
class PopRocksRule;
class PortalRule;
class PreferDisposeRule;
class SpecialItemDropRule;
class SpreadHelper;
class SusliksRule;
class TicketRule;
class TreasureRule;

using PointPair = std::vector<Vec2>; // top left and bottom right cell

// All that one level file says. Loading replaces it whole.
struct LevelData {
    LevelData();
    ~LevelData();
    LevelData &operator=(LevelData &&) noexcept;

    std::string file;
    int seed = 0;
    int version = 0, playMode = -1, stepLimit = 0, roleIndex = 0, giftboxCnt = 0;
    bool flipY = false, useTestBoard = false, boardAdjustment = false, skipWinRabbit = false;
    bool isCloseLimitPowerUser = false, hasSweetTimeRule = false;
    bool isNewStorm = false, isStormShock = false, isStormOverDispose = false, useIExplodeableItem = false;

    // Layers over the whole map
    Matrix<int> tile, items, dropDirection, dropPromptOrders;
    Matrix<int> horizontalEdges, verticalEdges; // one row, one column more than the map
    Matrix<int> jam, bigGiftBox, bigTntBox, chain, cherryCover, explosive, rope;
    Matrix<std::uint8_t> fuse, ropeFuse;       // which neighbours belong to the same group
    int jamType = 0;                           // 0 jam, 1 snow
    std::map<int, Matrix<int>> bottomElements; // by bottom-element type

    std::vector<TargetData> targets;
    std::vector<PowerConfig> powers;

    // Entering items
    ItemSpawnRule initializationRule;
    RuleDefinitions ruleDefinitions;
    std::vector<SpawnTileData> spawnTiles;
    RandomItems randomItems;

    std::set<int> itemCodes, itemTypes; // all that the level can show
    CellSet noReshufflePoints, noBoostItemAddPoints;
    std::map<std::string, bool> disabledEffects;

    // The next steps of a scrolling board, the current one first
    int referenceRow = 0, adjustRow = 0;
    std::vector<TargetData> referenceItems;
    std::vector<ReferenceTargetData> scrollTargets;
    std::vector<int> scrollDisposeItems;
    std::vector<Vec2> movePoints, scrollOrder;
    std::vector<PointPair> referencePos;

    // Rules; null when the level has none
    RefPtr<TreasureRule> treasureRule;
    RefPtr<TicketRule> ticketRule;
    RefPtr<GingerRule> gingerRule;
    RefPtr<BubbleNormalRule> bubbleNormalRule;
    RefPtr<BubbleGumRule> bubbleGumRule;
    RefPtr<CrystalRule> crystalRule;
    RefPtr<BagRule> bagRule;
    RefPtr<PiggyBankRule> piggyBankRule;
    RefPtr<ConveyorBeltRule> conveyorBeltRule;
    RefPtr<LargeFlowerRule> largeFlowerRule;
    RefPtr<CandyGeneratorRule> candyGeneratorRule;
    RefPtr<PreferDisposeRule> preferDisposeRule;
    RefPtr<PopRocksRule> popRocksRule;
    RefPtr<SusliksRule> susliksRule;
    RefPtr<SpecialItemDropRule> specialItemDropRule;
    RefPtr<PortalRule> portalRule;
    RefPtr<BalloonBasketRule> balloonBasketRule;
    RefPtr<MonsterRule> monsterRule;
    EmitProbRule emitProbRule;

    RefPtr<ParseScore> scoreParser;
    RefPtr<SpreadHelper> soapBubbleHelper, oilHelper, imprisonParser;
    RefPtr<AdjustManager> adjustManager;
    RefPtr<AdjustAction> activeAdjustAction;

    // Set while the level is played
    bool inReplayMode = false, hasUsedDisposePower = false, useDoublePlane = false;
    int retryLevel = 0, flyAwayBubbleNum = 0;
    std::vector<int> watchVideoPowers, selectedPowers;
    std::vector<PropertyData> takenAlong;
};
