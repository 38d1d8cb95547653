// What the rest of the game asks of the loaded level.

#include "Level/BoardPlayModel.h"

#include "App/BIModel.h"
#include "App/ItemCodes.h"
#include "App/SingletonTemplate.h"
#include "Level/AdjustManager.h"
#include "Level/BoardView.h"
#include "Level/BubbleRules.h"
#include "Level/GingerRule.h"
#include "Level/ItemRules.h"
#include "Level/LevelEnrolment.h"
#include "Level/MonsterRule.h"
#include "Level/ParseScore.h"
#include "Level/SpecialItemDropRule.h"
#include "Level/WinConditionManager.h"
#include "platform/app/Director.h"
#include "platform/base/Format.h"

#include <algorithm>

namespace {

constexpr float HighestScore = 1'000'000; // more is never counted
constexpr int HighestRow = -8;            // items enter from no higher above the board

// Seeds that take the colour of a piece the level can spawn.
struct ColoredSeed {
    // The seed to resolve, and the item type that the initialization rule is asked for.
    int seed, pieceType;
};
constexpr ColoredSeed ColoredSeeds[] = {{40, PieceType},    {60, PieceType},     {70, PieceType},
                                        {80, PieceType},    {90, SmallItemType}, {10060, PieceType},
                                        {10070, PieceType}, {10080, PieceType}};

// getRandomInitialzationNormalItemCode() tries them from left to right, so the order decides which
// type wins.
constexpr int PieceTypes[] = {PieceType, IceType, SmallItemType, 6}; // that count as pieces, the usual first

int gapNow() { return static_cast<int>(PropertyManager::getValue("gap")); }

void showDebugText(std::string text) {
    Director::instance().events().post("EventUpdateDebugLabel", Text::create(std::move(text)));
}

template <class List> void dropFirst(List &list) {
    if (!list.empty()) list.erase(list.begin());
}

} // namespace

BoardPlayModel *BoardPlayModel::instance() { return SingletonTemplate<BoardPlayModel>::getInstance(); }

// Without a manager or a known check point the active adjustment stays as it was. At a known check
// point it is replaced, and becomes null when no rule holds or no action is found for the rule;
// the result is then false.
bool BoardPlayModel::checkDynamicRules(const std::string &checkPoint) {
    if (!data_.adjustManager) return false;
    AdjustRule *rule = nullptr;
    const int finding = data_.adjustManager->findActiveRuleForCheckPoint(checkPoint, rule);
    if (finding == AdjustManager::NoSuchCheckPoint) return false;
    data_.activeAdjustAction = rule ? data_.adjustManager->getAdjustActionByName(rule->getActionName()) : nullptr;
    if (!rule) showDebugText(formatText("gap = %d. No Rules", gapNow()));
    if (!data_.activeAdjustAction) return false;
    showDebugText(formatText("gap = %d, Rule = %s. Action = %s", gapNow(), rule->getName(), rule->getActionName()));
    return true;
}

// Takes over just the keys that the action gives; for the others the values read from the level
// stay. It has to run after checkDynamicRules() has set the action.
void BoardPlayModel::dynamicAdjustLevelInfo() {
    AdjustAction *action = data_.activeAdjustAction;
    if (!action) return;
    const auto gives = [action](const char *key) { return action->IsKeyExists(key); };
    const Matrix<int> &items = action->getItemCodes();
    // For a 9 by 9 map an item layer of 8 by 9 is ignored, as the two must match cell by cell.
    const bool itemsFit = items.columns() == data_.tile.columns() && items.rows() == data_.tile.rows();
    if (gives("ruleDefinitions")) data_.ruleDefinitions = action->getRuleDefinitions();
    if (gives("spawnTiles")) data_.spawnTiles = action->getSpawnTileDefinitions();
    if (gives("version")) data_.version = action->getVersion();
    if (gives("items") && itemsFit) data_.items = items;
    if (gives("randomItems")) data_.randomItems = action->getRandomItems();
    if (gives("ginger")) data_.gingerRule = action->getGingerRule();
    if (gives("BubbleNormalItem")) data_.bubbleNormalRule = action->getBubbleNormalRule();
    if (gives("BubbleGumItem")) data_.bubbleGumRule = action->getBubbleGumRule();
    if (gives("crystal")) data_.crystalRule = action->getCrystalRule();
}

const std::vector<SpawnTileData> &BoardPlayModel::getCurrentSpawnTileDefinitions() const {
    const AdjustAction *action = data_.activeAdjustAction;
    // An active adjustment answers from its own list, even before dynamicAdjustLevelInfo() has
    // copied it.
    return action && action->IsKeyExists("spawnTiles") ? action->getSpawnTileDefinitions() : data_.spawnTiles;
}

bool BoardPlayModel::isSpawnTile(int x, int y) const {
    const BoardView *board = BoardView::current();
    // Row of the map at which the window begins; 0 without a board, so that window and map rows
    // are the same.
    const int top = std::max(0, board ? board->getTileOffsetV() : 0);
    return std::ranges::any_of(getCurrentSpawnTileDefinitions(), [&](const SpawnTileData &tile) {
        // Items of a spawn tile above a scrolled window enter through the window's top row.
        const bool above = top > 0 && data_.playMode != 4 && y == 0 && tile.getY() < top;
        // With top = 3, window cell y = 2 stands for map row 5. Cell y = 0 answers for row 3 and,
        // outside play mode 4, also for spawn tiles in rows 0 to 2.
        return tile.getX() == x && (tile.getY() == y + top || above);
    });
}

bool BoardPlayModel::isSpawnTileInHomeBoard(int x, int y) const {
    if (!data_.tile.contains(x, y)) return false;
    const bool spawns = std::ranges::any_of(getCurrentSpawnTileDefinitions(), [x, y](const SpawnTileData &tile) {
        return tile.getX() == x && tile.getY() == y;
    });
    // A cell counts as well when the special item rule answers for it with 0 or more.
    return spawns || (data_.specialItemDropRule && data_.specialItemDropRule->chooseSpecialItemDropPos(x, y, 0) >= 0);
}

// Looks from the most specific rule to the most general: active adjustment, sweet time once the
// level is won, the level's rule of that name, initialization rule. The result is never null, but
// it points into the level's data, so don't keep it across a load.
ItemSpawnRule *BoardPlayModel::getCurrentSpawnRule(const std::string &name) {
    const auto find = [](RuleDefinitions &rules, const std::string &wanted) {
        const auto found = rules.find(wanted);
        return found == rules.end() ? nullptr : &found->second;
    };
    ItemSpawnRule *rule = nullptr;
    if (data_.activeAdjustAction) rule = find(data_.activeAdjustAction->getRuleDefinitions(), name);
    if (!rule && WinConditionManager::instance()->isWin()) rule = find(data_.ruleDefinitions, "SweetTimeRule");
    if (!rule) rule = find(data_.ruleDefinitions, name);
    return rule ? rule : &data_.initializationRule;
}

// A cycle may hold seeds that ask for this very draw: those give no item.
int BoardPlayModel::drawInitialCode() {
    // The flag is still set when getGeneratedItemCode() leads back here, so the inner call ends at
    // once instead of recursing without end.
    if (drawingInitialCode_) return NoItem;
    drawingInitialCode_ = true;
    const int code = data_.initializationRule.getGeneratedItemCode();
    drawingInitialCode_ = false;
    return isRandomItemCodeSeed(code) ? NoItem : code;
}

int BoardPlayModel::getRandomItemForInitialization(int seedCode, int row) {
    if (row < HighestRow) return NoItem;
    for (const ColoredSeed &colored : ColoredSeeds) {
        if (colored.seed != seedCode) continue;
        const int piece = data_.initializationRule.getPossibleItemCodesWithType(colored.pieceType);
        // The last digit of a piece code is its colour: seed 40 with a piece code that ends in 3
        // gives 43. -1 means that the rule has no such type.
        return piece == -1 ? NoItem : seedCode + piece % 10;
    }
    switch (seedCode) {
    case 0:
    case 510: return drawInitialCode();
    case 10: return data_.monsterRule ? data_.monsterRule->getBoardInitItemCode() : NoItem;
    case 150: {
        const int code = drawInitialCode();
        // The drawn code is added whole: 150 with code 4 gives 154. A code without a type gives no
        // item.
        return code == NoItem || itemCode2ItemType(code) < 0 ? NoItem : seedCode + code;
    }
    case 200:
    case 210:
    case 480:
    case 660:
    case 800:
    case 830: return data_.bubbleGumRule ? data_.bubbleGumRule->getBoardInitItemCode() : NoItem;
    case 220: return data_.bubbleNormalRule ? data_.bubbleNormalRule->getBoardInitItemCode() : NoItem;
    default: return NoItem;
    }
}

int BoardPlayModel::getRandomInitialzationNormalItemCode() const {
    for (const int type : PieceTypes)
        if (const int code = data_.initializationRule.getPossibleItemCodesWithType(type); code != -1) return code;
    return -1;
}

bool BoardPlayModel::checkCanAddBoostItem(int x, int y) const {
    return !data_.noBoostItemAddPoints.contains(Vec2(static_cast<float>(x), static_cast<float>(y)));
}

bool BoardPlayModel::getWhetherDisableEffect(const std::string &name) const {
    const auto found = data_.disabledEffects.find(name);
    // An effect that the level doesn't list is not disabled.
    return found != data_.disabledEffects.end() && found->second;
}

int BoardPlayModel::getOneRestStepScore() const {
    if (!data_.scoreParser) return 0;
    // Clamped while still a float, as converting one beyond the range of int is undefined.
    return static_cast<int>(std::clamp(data_.scoreParser->getOneRestStepScore(), 0.f, HighestScore));
}

int BoardPlayModel::getMoveRow() const {
    if (data_.movePoints.empty()) return 0;
    const Vec2 step = data_.movePoints.front();
    // readMovePoints() leaves one positive part in each step and zero in the other: (0, 3) gives 3
    // rows, (2, 0) gives 2 columns.
    return static_cast<int>(step.x > 0 ? step.x : step.y);
}

bool BoardPlayModel::isMoveHorizontal() const { return !data_.movePoints.empty() && data_.movePoints.front().x > 0; }

// Moves the scroll lists on, so that their first entries describe the next step. On a test board
// before its first state, with three scroll orders and two reference positions, just the order
// moves; two of each are then left to go in step.
void BoardPlayModel::onMovePointSucceed() {
    const BoardView *board = BoardView::current();
    // The first entry may only say where the window starts: no reference position belongs to it then.
    if (data_.useTestBoard && board && board->isBeforeFirstState() &&
        data_.referencePos.size() < data_.scrollOrder.size())
        return dropFirst(data_.scrollOrder);
    // getMoveRow() and isMoveHorizontal() read the first step, so a level with a single step
    // repeats it for each move, while the other lists may run empty.
    if (data_.movePoints.size() > 1) dropFirst(data_.movePoints); // the last step stays
    dropFirst(data_.scrollTargets);
    dropFirst(data_.scrollOrder);
    dropFirst(data_.referencePos);
}

void BoardPlayModel::loadItemsTexture() const {
    if (const auto &load = levelEnrolment().loadItemResources)
        load(data_.itemTypes, data_.itemCodes, data_.disabledEffects);
}

void BoardPlayModel::logGameEnd() const {
    if (levelEnrolment().endDisposeQueue) levelEnrolment().endDisposeQueue();
    BIModel::instance()->logGameEnd();
}

void BoardPlayModel::getPowerGuideDefaultFile() {
    const auto &guideFile = levelEnrolment().guideFile;
    for (PowerConfig &power : data_.powers)
        if (guideFile && power.guideFile.empty()) power.guideFile = guideFile(power.powerID);
}
