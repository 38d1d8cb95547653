// Reading a level file.

#include "Level/BoardPlayModel.h"

#include "App/DataManager.h"
#include "App/ItemCodes.h"
#include "App/SettingModel.h"
#include "Level/AdjustManager.h"
#include "Level/BagRule.h"
#include "Level/BoardElementGenerator.h"
#include "Level/BubbleRules.h"
#include "Level/ConveyorBeltRule.h"
#include "Level/GingerRule.h"
#include "Level/ItemRules.h"
#include "Level/LargeFlowerRule.h"
#include "Level/LevelEnrolment.h"
#include "Level/LevelWitchModel.h"
#include "Level/MapParser.h"
#include "Level/MonsterRule.h"
#include "Level/ParseScore.h"
#include "Level/PortalRule.h"
#include "Level/PreferDisposeRule.h"
#include "Level/RandomGenerator.h"
#include "Level/SpecialItemDropRule.h"
#include "Level/SusliksRule.h"
#include "Level/TicketRule.h"
#include "Level/TreasureRule.h"
#include "platform/base/Clock.h"

#include <algorithm>
#include <optional>

namespace {

constexpr int RandomNumbers = 1000;
constexpr int MostRows = 9999, MostMoves = 9999;
constexpr int FirstGiftBox = 170, LastGiftBox = 172;
constexpr const char *Initialization = "Initialization";

// What stands in for a layer that the file doesn't give.
enum class Absent { Refuse, Empty, MapSize, OneRowMore, OneColumnMore, ItemsSize };

struct LayerRow {
    const char *key;
    Matrix<int> LevelData::*layer;
    Absent absent;
};
// Read from top to bottom, and the order matters: tile comes first, as MapSize and the edge layers
// take their size from it, and items stands before explosive and rope, which take theirs from
// items.
constexpr LayerRow Layers[] = {
    {"tile", &LevelData::tile, Absent::Refuse},
    {"dropDirection", &LevelData::dropDirection, Absent::Empty},
    {"dropPrompOrder", &LevelData::dropPromptOrders, Absent::Empty},
    {"items", &LevelData::items, Absent::Empty},
    {"horizontalGridEdges", &LevelData::horizontalEdges, Absent::OneRowMore},
    {"verticalGridEdges", &LevelData::verticalEdges, Absent::OneColumnMore},
    {"explosive", &LevelData::explosive, Absent::ItemsSize},
    {"rope", &LevelData::rope, Absent::ItemsSize},
    {"chain", &LevelData::chain, Absent::Empty},
    {"cherryCover", &LevelData::cherryCover, Absent::Empty},
    {"bigGiftBox", &LevelData::bigGiftBox, Absent::MapSize},
    {"bigTntBox", &LevelData::bigTntBox, Absent::MapSize},
};

constexpr int DefaultPowers[] = {1, 3, 4, 14}; // by slot
constexpr const char *Effects[] = {"four", "five", "cross", "sweet"};

// Set for the whole process, not for one model; empty means that the clock gives the seed.
std::optional<int> fixedSeed;

// False refuses the level, which happens just for a missing tile layer; without a map there is
// nothing to size the others by.
bool standIn(LevelData &data, const LayerRow &row) {
    Matrix<int> &layer = data.*row.layer;
    const int columns = data.tile.columns(), rows = data.tile.rows();
    switch (row.absent) {
    case Absent::Refuse: return false;
    case Absent::Empty: layer.clear(); break;
    case Absent::MapSize: layer.resize(columns, rows); break;
    // Edges lie between cells and on both rims: 9 rows have 10 horizontal edges in each column.
    case Absent::OneRowMore: layer.resize(columns, rows + 1); break;
    case Absent::OneColumnMore: layer.resize(columns + 1, rows); break;
    case Absent::ItemsSize: layer.resize(data.items.columns(), data.items.rows()); break;
    }
    return true;
}

// One bit for each neighbour of the same group.
Matrix<std::uint8_t> linkGroups(const Matrix<int> &groups) {
    Matrix<std::uint8_t> links(groups.columns(), groups.rows());
    for (int x = 0; x < groups.columns(); ++x)
        for (int y = 0; y < groups.rows(); ++y) {
            const int group = groups.at(x, y);
            // 0 and below mean no group. Without this test, empty neighbours would count as
            // linked, as 0 equals 0.
            if (group <= 0) continue;
            // 1 for y + 1, 2 for x - 1, 4 for y - 1, 8 for x + 1. A cell with its group at x + 1
            // and y + 1 gets 9, one in the middle of a group 15. At the rim this asks for cells
            // outside the matrix, which at() has to answer.
            const int bits = (groups.at(x, y + 1) == group) * 1 + (groups.at(x - 1, y) == group) * 2 +
                             (groups.at(x, y - 1) == group) * 4 + (groups.at(x + 1, y) == group) * 8;
            links.set(x, y, static_cast<std::uint8_t>(bits));
        }
    return links;
}

CellSet readCells(Dictionary *level, const char *key) {
    const auto cells = MapParser::parsePairs(BaseData::getArray(level, key));
    return {cells.begin(), cells.end()};
}

std::vector<TargetData> readReferenceItems(Array *json) {
    std::vector<TargetData> items;
    for (int i = 0; json && i < json->size(); ++i) {
        Dictionary *goal = json->dictionary(i);
        // A bare text is short for a goal of type 1: "42" becomes one with code 42 and type 1. An
        // entry that is neither text nor object is skipped.
        if (dynamic_cast<Text *>(json->at(i))) {
            goal = Dictionary::create();
            goal->setText("code", json->text(i));
            goal->setText("type", "1");
        }
        if (goal) items.push_back(*TargetData::createWithJson(goal));
    }
    return items;
}

// One faulty condition, and there are none.
std::vector<ReferenceTargetData> readScrollTargets(Array *json) {
    std::vector<ReferenceTargetData> conditions;
    for (int i = 0; json && i < json->size(); ++i) {
        if (!json->dictionary(i)) continue;
        // An empty list rather than a shorter one: onMovePointSucceed() takes one condition for
        // each move, and a gap would shift the later ones.
        if (!conditions.emplace_back().parse(json->dictionary(i))) return {};
    }
    return conditions;
}

// Steps of some columns or some rows, never both.
std::vector<Vec2> readMovePoints(Dictionary *level) {
    if (Array *json = BaseData::getArray(level, "moveRow")) {
        auto points = MapParser::parsePairs(json);
        // A product other than 0 means a step in both directions, such as (2, 3). With one part 0
        // the sum is the other part, so (0, -1) and (0, 0) go too, while (0, 3) and (2, 0) stay.
        std::erase_if(points, [](Vec2 point) { return point.x * point.y != 0 || point.x + point.y <= 0; });
        return points;
    }
    const int rows = std::min(BaseData::getIntValue(level, "moveRow"), MostRows);
    // A plain number gives one step of that many rows, which onMovePointSucceed() never removes; 0
    // or less gives none.
    return rows > 0 ? std::vector<Vec2>{Vec2(0, static_cast<float>(rows))} : std::vector<Vec2>();
}

std::vector<PointPair> readRectangles(Array *json) {
    std::vector<PointPair> rectangles;
    for (int i = 0; json && i < json->size(); ++i) {
        const PointPair corners = MapParser::parsePairs(json->array(i));
        // The corners must come in order: (1, 2) and (4, 5) make a rectangle, (4, 5) and (1, 2)
        // are dropped and not turned round. Equal corners make a single cell.
        if (corners.size() == 2 && corners[0].x <= corners[1].x && corners[0].y <= corners[1].y)
            rectangles.push_back(corners);
    }
    return rectangles;
}

// A hook that nobody set gives a null helper, so users of the helpers have to test for null.
RefPtr<SpreadHelper> make(const std::function<SpreadHelper *()> &create) { return create ? create() : nullptr; }

} // namespace

LevelData::LevelData() = default;
LevelData::~LevelData() = default;
LevelData &LevelData::operator=(LevelData &&) noexcept = default;

void BoardPlayModel::fixSeed(int seed) { fixedSeed = seed; }
void BoardPlayModel::freeSeed() { fixedSeed.reset(); }

bool BoardPlayModel::loadMap(const std::string &path, bool) {
    // A copy, because resetDataStatus() empties data_.file, and a reference to it would then be an
    // empty path.
    const std::string file = path; // which may be getCuMap()
    resetDataStatus();
    data_.file = file;
    data_.seed = fixedSeed.value_or(static_cast<int>(Clock::wallSeconds()));
    // Filled before the file is read, so draws made while reading follow the same seed as those in
    // play.
    RandomGenerator::getInstance()->init(data_.seed, RandomNumbers);

    Dictionary *level = DataManager::instance()->file2Dict(file);
    if (!level) return false;
    readHeader(level);
    // Stops at the first part that fails; the layers come first, as the jam takes its size from
    // the map.
    if (!readLayers(level) || !readBottomElements(level) || !readJam(level)) return false;
    readTargets(level);
    readSpawning(level);
    readRules(level);
    readPowers(level);
    loadScrollableBoardSettings(level);
    // checkSusliks() goes after the rules, as it asks them for the run order and may add item
    // types.
    return checkSusliks() && validateData();
}

void BoardPlayModel::resetDataStatus() {
    const LevelEnrolment &later = levelEnrolment();
    // Drops the whole last level, rules and helpers included; that is why the score parser and the
    // helpers are made anew below.
    data_ = {};
    data_.scoreParser = ParseScore::create();
    data_.soapBubbleHelper = make(later.createSoapBubbleHelper);
    data_.oilHelper = make(later.createOilHelper);
    data_.imprisonParser = make(later.createImprisonParser);
    if (later.clearDropLocks) later.clearDropLocks();
}

void BoardPlayModel::readHeader(Dictionary *level) {
    const SettingModel *settings = SettingModel::instance();
    // The settings say what is closed, the level data what is on, hence the negations.
    data_.isNewStorm = !settings->getCloseNewStorm();
    data_.isStormShock = !settings->getCloseStormShock();
    data_.isStormOverDispose = !settings->getCloseStormOverDispose();
    data_.useIExplodeableItem = !settings->getCloseIExplodeable();

    data_.version = BaseData::getIntValue(level, "version");
    data_.playMode = BaseData::getIntValue(level, "playMode");
    data_.roleIndex = BaseData::getIntValue(level, "roleIndex");
    data_.stepLimit = std::clamp(BaseData::getIntValue(level, "stepLimit"), -MostMoves, MostMoves);
    data_.isCloseLimitPowerUser = BaseData::getBoolValue(level, "isClosePowerLimit");
    data_.skipWinRabbit = BaseData::getBoolValue(level, "skipWinRabbit");
    data_.boardAdjustment = BaseData::getBoolValue(level, "boardAdjustment");
    data_.useTestBoard = BaseData::getBoolValue(level, "useTestBoard");
    data_.flipY = BaseData::getBoolValue(level, "flipY");
    if (data_.flipY) flipYMiddle_ = BaseData::getIntValue(level, "flipYMiddle");
    LevelWitchModel::getInstance()->load(level);

    data_.noReshufflePoints = readCells(level, "noReshufflePoints");
    data_.noBoostItemAddPoints = readCells(level, "noBoostItemAddPoints");
    // Without this object the map stays empty, and getWhetherDisableEffect() answers false for
    // each name.
    if (Dictionary *effects = BaseData::getDictionary(level, "disableEffects"))
        for (const char *effect : Effects) data_.disabledEffects[effect] = BaseData::getBoolValue(effects, effect);
}

bool BoardPlayModel::readLayers(Dictionary *level) {
    for (const LayerRow &row : Layers) {
        Array *json = BaseData::getArray(level, row.key);
        // A key that is there but can't be parsed refuses the level; just a missing one is left to
        // standIn().
        if (!(json ? MapParser::parseMatrix(json, data_.*row.layer) : standIn(data_, row))) return false;
    }
    updateExplosiveFuseMatrix();
    updateRopeFuseMatrix();
    return true;
}

bool BoardPlayModel::readBottomElements(Dictionary *level) {
    // The index operator makes the entry, so bottomElements holds just the layers that the file
    // gives.
    for (const auto &[key, type] : bottomEleNames())
        if (Array *json = BaseData::getArray(level, key.c_str()))
            if (!MapParser::parseMatrix(json, data_.bottomElements[type])) return false;
    return true;
}

bool BoardPlayModel::readJam(Dictionary *level) {
    // A jam list wins: snow isn't looked at then, and jamType stays as it was.
    if (Array *jam = BaseData::getArray(level, "jam")) return MapParser::parseMatrix(jam, data_.jam);
    // With neither list a layer of map size is left, so cells can still be asked for.
    data_.jam.resize(data_.tile.columns(), data_.tile.rows());
    Array *snow = BaseData::getArray(level, "snow");
    if (!snow) return true;
    data_.jamType = 1;
    return MapParser::parseMatrix(snow, data_.jam);
}

void BoardPlayModel::readTargets(Dictionary *level) {
    // The jelly comes in before the targets, so the parser has its data when analyzeTarget() is
    // called.
    if (data_.imprisonParser) data_.imprisonParser->parseData(BaseData::getArray(level, "jelly"));
    Array *targets = BaseData::getArray(level, "targets");
    for (int i = 0; targets && i < targets->size(); ++i) {
        if (!targets->dictionary(i)) continue;
        data_.targets.push_back(*TargetData::createWithJson(targets->dictionary(i)));
        for (SpreadHelper *helper : {data_.imprisonParser.get(), data_.soapBubbleHelper.get(), data_.oilHelper.get()})
            if (helper) helper->analyzeTarget(data_.targets.back().getCode());
    }
}

void BoardPlayModel::readSpawning(Dictionary *level) {
    // Comes first, since it clears the item types that the loop at the end adds to.
    isContainSpecialItem(data_.items);
    MapParser::parseRandomItems(level, data_.randomItems);
    MapParser::loadRuleSettings(level, data_.ruleDefinitions);
    MapParser::loadSpawnSetting(level, data_.spawnTiles, data_.ruleDefinitions);
    data_.hasSweetTimeRule = data_.ruleDefinitions.contains("SweetTimeRule");
    const auto initial = data_.ruleDefinitions.find(Initialization);
    // A copy: its cycle advances apart from that of the rule in ruleDefinitions. Without an entry
    // named Initialization the default rule is used.
    data_.initializationRule =
        initial == data_.ruleDefinitions.end() ? ItemSpawnRule::getDefaultRule() : initial->second;
    // Items that may fall later count as well, not just those on the board at the start.
    for (const auto &[name, rule] : data_.ruleDefinitions) {
        for (const RuleEntry &entry : rule.getEntries()) addSpawnedItem(entry.getCode());
        for (const int code : rule.getCodeCycle()) addSpawnedItem(code);
    }
}

void BoardPlayModel::addSpawnedItem(int code) {
    data_.itemCodes.insert(code);
    data_.itemTypes.insert(itemCode2ItemType(code));
}

void BoardPlayModel::isContainSpecialItem(const Matrix<int> &items) {
    data_.itemTypes.clear();
    for (const int code : items) addSpawnedItem(code);
    data_.giftboxCnt = static_cast<int>(
        std::ranges::count_if(items, [](int code) { return code >= FirstGiftBox && code <= LastGiftBox; }));
}

// Runs after readSpawning(), whose rule definitions the piggy bank takes. A key that the file
// lacks hands null to the creating function.
void BoardPlayModel::readRules(Dictionary *level) {
    const auto object = [level](const char *key) { return BaseData::getDictionary(level, key); };
    const auto list = [level](const char *key) { return BaseData::getArray(level, key); };
    data_.monsterRule = MonsterRule::createWithJson(object("monster"));
    data_.specialItemDropRule = SpecialItemDropRule::createWithJson(list("specialdrop"));
    MapParser::loadGingerRule(level, data_.gingerRule, true);
    data_.susliksRule = SusliksRule::createWithJson(object("susliks"));
    data_.balloonBasketRule = BalloonBasketRule::createWithArray(list("balloonTarget"));
    MapParser::loadBubbleNormalRule(level, data_.bubbleNormalRule);
    MapParser::loadBubbleGumRule(level, data_.bubbleGumRule);
    MapParser::loadPreferDisposeRule(level, data_.preferDisposeRule);
    data_.bagRule = BagRule::createWithJson(object("bagRule"));
    data_.largeFlowerRule = LargeFlowerRule::createWithJson(object("largeFlowerRule"));
    data_.candyGeneratorRule = CandyGeneratorRule::createWithJson(object("candyGeneratorRule"));
    data_.piggyBankRule = PiggyBankRule::createWithJson(object("piggyBankRule"), data_.ruleDefinitions);
    MapParser::loadCrystalRule(level, data_.crystalRule);
    MapParser::loadPortalRule(level, data_.portalRule);
    MapParser::loadConveyorBeltRule(level, data_.conveyorBeltRule); // asks the portals
    data_.popRocksRule = PopRocksRule::createWithJson(object("popRocksRule"));
    parseTreasure(level);
    parseTicket(level);
    // Not tested for null, as resetDataStatus() makes the parser at the start of the load.
    data_.scoreParser->parseData(level);
    data_.emitProbRule.parse(list("emitProbRule"));
    MapParser::loadAdjustManagerSettings(level, data_.adjustManager);
}

void BoardPlayModel::parseTreasure(Dictionary *level) {
    // Play mode 4 has no treasure rule, even if the file gives treasure or clay.
    data_.treasureRule = data_.playMode == 4 ? nullptr
                                             : TreasureRule::create(BaseData::getArray(level, "treasure"),
                                                                    BaseData::getArray(level, "clay"));
}

void BoardPlayModel::parseTicket(Dictionary *level) {
    data_.ticketRule = TicketRule::create(BaseData::getArray(level, "ticket"), BaseData::getArray(level, "wafer"));
}

void BoardPlayModel::readPowers(Dictionary *level) {
    // Each default sits in the column of its slot: the size before the push gives 0, 1, 2, 3.
    for (const int id : DefaultPowers)
        data_.powers.push_back({id, Vec2(static_cast<float>(data_.powers.size()), 0), ""});
    Array *powers = BaseData::getArray(level, "powers");
    for (int i = 0; powers && i < powers->size(); ++i) {
        Dictionary *power = powers->dictionary(i);
        if (!power) continue;
        const Vec2 position = MapParser::parseCell(BaseData::getDictionary(power, "position"));
        // There are four slots, so x from 0 to 3 is taken and 4 is skipped; the file can replace a
        // default but not add a slot.
        if (position.x < 0 || position.x >= static_cast<float>(data_.powers.size())) continue;
        data_.powers[static_cast<std::size_t>(position.x)] = {BaseData::getIntValue(power, "type"), position,
                                                              BaseData::getStringValue(power, "file")};
    }
}

void BoardPlayModel::loadScrollableBoardSettings(Dictionary *level) {
    const auto list = [level](const char *key) { return BaseData::getArray(level, key); };
    data_.referenceRow = BaseData::getIntValue(level, "referenceRow");
    data_.referenceItems = readReferenceItems(list("referenceItem"));
    data_.scrollTargets = readScrollTargets(list("referenceTargets"));
    data_.scrollDisposeItems = MapParser::parseNumbers(list("scrollDisposeItem"));
    data_.adjustRow = BaseData::getIntValue(level, "adjustRow");
    data_.movePoints = readMovePoints(level);
    data_.scrollOrder = MapParser::parsePairs(list("scrollOrder"));
    data_.referencePos = readRectangles(list("referencePos"));
}

// Susliks live in grass: every one of them, and all the cells they run to.
bool BoardPlayModel::checkSusliks() {
    // Item types come from the spawn rules too, so a level whose susliks fall in later needs grass
    // as well.
    if (!hasItemType(SuslikType)) return true;
    const auto layer = data_.bottomElements.find(GrassFloor);
    if (layer == data_.bottomElements.end()) return false;
    const Matrix<int> &grass = layer->second, &items = data_.items;
    if (grass.columns() != items.columns() || grass.rows() != items.rows()) return true;
    for (int x = 0; x < items.columns(); ++x)
        for (int y = 0; y < items.rows(); ++y)
            if (itemCode2ItemType(items.at(x, y)) == SuslikType && grass.at(x, y) == 0) return false;
    if (!data_.susliksRule) return true;
    for (const Vec2 cell : data_.susliksRule->getRunOrderPoints())
        if (grass.at(cell) == 0) return false;
    // Keys 0 and 1 may each have a definition; the types of what it can release are added, so that
    // hasItemType() knows of them before they appear.
    for (const int key : {0, 1})
        if (const SusliksDefinition *definition = data_.susliksRule->getSusliksDefinition(key))
            for (const BoardElementData &element : definition->getGenerator().getAllElements())
                data_.itemTypes.insert(itemCode2ItemType(element.getCode()));
    return true;
}

bool BoardPlayModel::validateData() const {
    const auto hasSize = [](const Matrix<int> &layer, int columns, int rows) {
        return layer.columns() == columns && layer.rows() == rows;
    };
    const int columns = data_.tile.columns(), rows = data_.tile.rows();
    // For a 9 by 9 map the items must be 9 by 9, the horizontal edges 9 by 10 and the vertical
    // ones 10 by 9. The other layers aren't checked here.
    return !data_.tile.empty() && hasSize(data_.items, columns, rows) &&
           hasSize(data_.horizontalEdges, columns, rows + 1) && hasSize(data_.verticalEdges, columns + 1, rows);
}

// Builds the whole matrix anew, so the bits of cells that lost their group vanish.
void BoardPlayModel::updateExplosiveFuseMatrix() { data_.fuse = linkGroups(data_.explosive); }
void BoardPlayModel::updateRopeFuseMatrix() { data_.ropeFuse = linkGroups(data_.rope); }
