/*
 * Builds a level's difficulty adjustment from its JSON and answers which rule applies at a check
 * point. AdjustManager::init fills the rules and the named actions once. Later a caller asks
 * findActiveRuleForCheckPoint, takes the action name from the rule and fetches the action by it.
 * Conditions store only their three words; each test reads the current game numbers through
 * PropertyManager, so the answer can change from call to call.
 */
#include "Level/AdjustManager.h"

#include "App/UserModel.h"
#include "App/Utils.h"
#include "Level/BoardPlayModel.h"
#include "Level/Comparison.h"
#include "Level/LevelWitchModel.h"
#include "Level/WinConditionManager.h"
#include "platform/base/Log.h"

#include <algorithm>

namespace {

struct Property {
    const char *name;
    float (*read)();
    bool inConditions; // others work too, but are reported
};
// A name missing here is read as 0 rather than refused, so a condition on it compares 0 with its
// value.
constexpr Property Properties[] = {
    {"gap", &PropertyManager::getGap, true},
    {"rs", &PropertyManager::getRealStep, true},
    {"bwp", &PropertyManager::getBeatenWitchPoint, true},
    {"retry", &PropertyManager::getRetryNum, false},
};

const Property *findProperty(const std::string &name) {
    const auto found = std::ranges::find_if(Properties, [&](const Property &row) { return name == row.name; });
    return found == std::end(Properties) ? nullptr : found;
}

// A null of the file arrives as an empty text.
bool isNull(const Ref *value) {
    // A value that is not text, such as a number or a dictionary, counts as present.
    auto *text = dynamic_cast<const Text *>(value);
    return !value || (text && text->value().empty());
}

// Only writes to the log; the caller goes on with the word as it is.
void reportUnless(bool valid, const std::string &word, const char *kind) {
    if (!valid) logText("[ConditionParser]: %s is not a valid %s", word, kind);
}

} // namespace

float PropertyManager::getValue(const std::string &name) {
    const Property *property = findProperty(name);
    return property ? property->read() : 0;
}

float PropertyManager::getRealStep() { return static_cast<float>(WinConditionManager::instance()->getRealStep()); }
float PropertyManager::getRetryNum() { return static_cast<float>(UserModel::instance()->getRetryNum()); }

float PropertyManager::getBeatenWitchPoint() {
    // Outside play mode 1 the result is 0. Inside it, 10 points in the witch model and 4 in the
    // win condition manager give 6.
    if (BoardPlayModel::instance()->getPlayMode() != 1) return 0;
    return static_cast<float>(LevelWitchModel::getInstance()->getWitchHitPoints() -
                              WinConditionManager::instance()->getHitPoints());
}

// Fails only when the text does not split into three words, and then leaves the fields as they
// were. Words that look wrong are reported but still stored.
bool Condition::parse(const std::string &text) {
    std::vector<std::string> words;
    stringSplit(text, " ", words);
    if (words.size() != 3) {
        logText("[ConditionParser]: rgResults.size() = %d", words.size());
        return false;
    }
    reportUnless(isValidProperty(words[0]), words[0], "property");
    reportUnless(isValidOperator(words[1]), words[1], "operator");
    reportUnless(isValidValue(words[2]), words[2], "value");
    property_ = words[0];
    operator_ = words[1];
    value_ = words[2];
    return true;
}

bool Condition::isValid() const {
    return compareBy(operator_, PropertyManager::getValue(property_), str2float(value_));
}

bool Condition::isValidProperty(const std::string &text) {
    const Property *property = findProperty(text);
    return property && property->inConditions;
}

bool Condition::isValidOperator(const std::string &text) { return isComparison(text); }
// Allows digits and points only: "12.5" passes, while "-1" is reported for its sign.
bool Condition::isValidValue(const std::string &text) {
    return text.find_first_not_of("0123456789.") == std::string::npos;
}

AdjustRule *AdjustRule::create(Dictionary *json) { return createRef<AdjustRule>(json); }

bool AdjustRule::init(Dictionary *json) {
    conditions_.clear();
    Array *texts = BaseData::getArray(json, "condition");
    for (int i = 0; texts && i < texts->size(); ++i) {
        // Entries that are not text are skipped, but a text that fails to parse rejects the whole
        // rule.
        if (!dynamic_cast<Text *>(texts->at(i))) continue;
        if (!conditions_.emplace_back().parse(texts->text(i))) return false;
    }
    checkPoint_ = BaseData::getStringValue(json, "check");
    actionName_ = BaseData::getStringValue(json, "action");
    // A rule without conditions is refused, because all_of is true for an empty list and the rule
    // would hold every time.
    return !conditions_.empty();
}

bool AdjustRule::isValid() const { return std::ranges::all_of(conditions_, &Condition::isValid); }

AdjustAction *AdjustAction::create(Dictionary *json) { return createRef<AdjustAction>(json); }

bool AdjustAction::init(Dictionary *json) {
    if (!json) return false;
    // Records which keys carry a value, since the getters return defaults for the others.
    for (const auto &[key, value] : *json)
        if (!isNull(value)) keys_.insert(key);
    // Has to run first: the spawn settings are loaded with the rule definitions filled here.
    MapParser::loadRuleSettings(json, ruleDefinitions_);
    MapParser::loadSpawnSetting(json, spawnTiles_, ruleDefinitions_);
    MapParser::parseRandomItems(json, randomItems_);
    // A rejected layer also loses its key, so IsKeyExists("items") tells callers not to use the
    // empty matrix. The results of the other loaders are not checked.
    if (!MapParser::parseMatrix(json->array("items"), itemCodes_)) keys_.erase("items");
    MapParser::loadGingerRule(json, gingerRule_);
    MapParser::loadBubbleNormalRule(json, bubbleNormalRule_);
    MapParser::loadBubbleGumRule(json, bubbleGumRule_);
    MapParser::loadCrystalRule(json, crystalRule_);
    version_ = BaseData::getIntValue(json, "version");
    witchHitPoints_ = BaseData::getIntValue(json, "witchHitPoints");
    witchFirstMagicStep_ = BaseData::getIntValue(json, "witchFirstMagicStep");
    witchMagicRound_ = BaseData::getIntValue(json, "witchMagicRound");
    witchDizzyPercent_ = BaseData::getFloatValue(json, "witchDizzyPercent");
    witchMagicItemNum_ = BaseData::getIntValue(json, "witchMagicItemNum");
    return true;
}

AdjustManager *AdjustManager::create(Dictionary *level) { return createRef<AdjustManager>(level); }

bool AdjustManager::init(Dictionary *level) {
    Dictionary *monitors = BaseData::getDictionary(level, "monitors");
    Dictionary *actions = BaseData::getDictionary(level, "actions");
    if (!monitors || !actions) return false;
    speed_ = BaseData::getFloatValue(monitors, "speed");
    Array *rules = monitors->array("rules");
    for (int i = 0; rules && i < rules->size(); ++i) {
        AdjustRule *rule = AdjustRule::create(rules->dictionary(i));
        if (!rule) return false;
        rules_.emplace_back(rule);
    }
    Array *codes = monitors->array("obstacle_define");
    obstacleCodes_ = MapParser::parseNumbers(codes);
    // A shorter result means that some entry was not taken as a number: 5 entries with 4 numbers
    // reject the block. The list itself may be absent.
    if (codes && static_cast<int>(obstacleCodes_.size()) != codes->size()) return false;
    for (const auto &[name, value] : *actions) {
        // A value that is not a dictionary becomes null in the cast, which AdjustAction::init
        // refuses, so the whole block fails.
        AdjustAction *action = AdjustAction::create(dynamic_cast<Dictionary *>(value.get()));
        if (!action) return false;
        actions_[name] = action;
    }
    return true;
}

// Tells a check point that no rule mentions from one whose rules do not hold at present. The rule
// argument is written only for Found.
int AdjustManager::findActiveRuleForCheckPoint(const std::string &checkPoint, AdjustRule *&rule) const {
    if (!getRule(checkPoint)) return NoSuchCheckPoint;
    AdjustRule *valid = getValidRule(checkPoint);
    if (!valid) return NoneHolds;
    rule = valid;
    return Found;
}

AdjustRule *AdjustManager::getRule(const std::string &checkPoint) const {
    const auto found =
        std::ranges::find_if(rules_, [&](const auto &rule) { return rule->getCheckPoint() == checkPoint; });
    return found == rules_.end() ? nullptr : found->get();
}

// Rules are tried in the order of the file, so the first that holds wins.
AdjustRule *AdjustManager::getValidRule(const std::string &checkPoint) const {
    const auto found = std::ranges::find_if(rules_, [&](const auto &rule) { return rule->isValid(checkPoint); });
    return found == rules_.end() ? nullptr : found->get();
}

// init does not match the action names in the rules against this map, so callers must expect null.
AdjustAction *AdjustManager::getAdjustActionByName(const std::string &name) const {
    const auto found = actions_.find(name);
    return found == actions_.end() ? nullptr : found->second.get();
}
