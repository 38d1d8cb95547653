#pragma once

#include "Level/BubbleRules.h"
#include "Level/ItemRules.h"
#include "Level/MapParser.h"

#include <set>

// Numbers that the conditions of a difficulty adjustment test.
class PropertyManager {
public:
    static float getValue(const std::string &name); // 0 for an unknown name
    static float getGap() { return 0; }
    static float getObstacles() { return 0; }
    static float getRealStep();
    static float getRetryNum();
    static float getBeatenWitchPoint();
};

// Such as "rs >= 5".
class Condition {
public:
    bool parse(const std::string &text);
    bool isValid() const; // does it hold now?
    bool getIsValid() const { return isValid(); }
    const std::string &getProperty() const { return property_; }
    const std::string &getOperator() const { return operator_; }
    const std::string &getValue() const { return value_; }
    static bool isValidProperty(const std::string &text);
    static bool isValidOperator(const std::string &text);
    static bool isValidValue(const std::string &text);

private:
    std::string property_, operator_, value_;
};

class AdjustRule : public Ref {
public:
    static AdjustRule *create(Dictionary *json);
    bool init(Dictionary *json);
    bool isValid() const; // do all conditions hold?
    bool isValid(const std::string &checkPoint) const { return checkPoint == checkPoint_ && isValid(); }
    const std::string &getName() const { return name_; }
    const std::string &getCheckPoint() const { return checkPoint_; }
    const std::string &getActionName() const { return actionName_; }
    const std::vector<Condition> &getConditions() const { return conditions_; }

private:
    std::string name_, checkPoint_, actionName_;
    std::vector<Condition> conditions_;
};

// Parts of a level that replace the level's own. Only what IsKeyExists confirms means anything.
class AdjustAction : public Ref {
public:
    static AdjustAction *create(Dictionary *json);
    bool init(Dictionary *json);
    bool IsKeyExists(const std::string &key) const { return keys_.contains(key); }

    GingerRule *getGingerRule() const { return gingerRule_; }
    BubbleNormalRule *getBubbleNormalRule() const { return bubbleNormalRule_; }
    BubbleGumRule *getBubbleGumRule() const { return bubbleGumRule_; }
    CrystalRule *getCrystalRule() const { return crystalRule_; }
    int getVersion() const { return version_; }
    const std::vector<SpawnTileData> &getSpawnTileDefinitions() const { return spawnTiles_; }
    int getWitchHitPoints() const { return witchHitPoints_; }
    int getWitchFirstMagicStep() const { return witchFirstMagicStep_; }
    int getWitchMagicRound() const { return witchMagicRound_; }
    float getWitchDizzyPercent() const { return witchDizzyPercent_; }
    int getWitchMagicItemNum() const { return witchMagicItemNum_; }
    const Matrix<int> &getItemCodes() const { return itemCodes_; } // empty when the layer was rejected
    RuleDefinitions &getRuleDefinitions() { return ruleDefinitions_; }
    const RandomItems &getRandomItems() const { return randomItems_; }

private:
    std::set<std::string> keys_;
    std::vector<SpawnTileData> spawnTiles_;
    Matrix<int> itemCodes_;
    RuleDefinitions ruleDefinitions_;
    RandomItems randomItems_;
    RefPtr<GingerRule> gingerRule_;
    RefPtr<BubbleNormalRule> bubbleNormalRule_;
    RefPtr<BubbleGumRule> bubbleGumRule_;
    RefPtr<CrystalRule> crystalRule_;
    int version_ = 0, witchHitPoints_ = 0, witchFirstMagicStep_ = 0, witchMagicRound_ = 0, witchMagicItemNum_ = 0;
    float witchDizzyPercent_ = 0;
};

// The level's difficulty adjustment: rules that pick an action at the check points "gs" (game start),
// "sd" (a drop starts) and "se" (a move ends). One fault in the block, and the level has none.
class AdjustManager : public Ref {
public:
    enum Finding { Found, NoSuchCheckPoint, NoneHolds };

    static AdjustManager *create(Dictionary *level);
    bool init(Dictionary *level);
    int findActiveRuleForCheckPoint(const std::string &checkPoint, AdjustRule *&rule) const;
    AdjustRule *getRule(const std::string &checkPoint) const;
    AdjustRule *getValidRule(const std::string &checkPoint) const;
    AdjustAction *getAdjustActionByName(const std::string &name) const;
    const std::vector<int> &getObstacleCodes() const { return obstacleCodes_; }

private:
    std::vector<int> obstacleCodes_;
    float speed_ = 0;
    std::vector<RefPtr<AdjustRule>> rules_;
    std::map<std::string, RefPtr<AdjustAction>> actions_;
};
