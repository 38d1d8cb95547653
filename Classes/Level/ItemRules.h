/*
 * Describes the level's crystals, piggy bank, balloon baskets and pop rocks, with two small value
 * classes beside them. Each rule is built by its static create function, which takes the parsed
 * JSON; play then queries it, and some of the answers advance counters kept in the rule.
 */
#pragma once

#include "App/BaseData.h"
#include "Level/SpawnTileData.h"
#include "platform/base/Geometry.h"

#include <map>
#include <vector>

class ItemSpawnRule;

// Settings of single mechanics, none of which takes part in choosing new items.

class CrystalRule : public BaseData {
public:
    static CrystalRule *createWithJson(Dictionary *json);
    bool initWithJson(Dictionary *json) override;
    int getCrystalChangeStep() const { return changeStep_; }
    const std::vector<int> &getCrystalColorOrder() const { return colorOrder_; }
    // True at most once per move; a true answer restarts the wait. As lastStep_ starts at 0, the
    // first change also waits for changeStep_ moves.
    bool tryToActivate(int step); // `step` is the number of moves made

private:
    int changeStep_ = 0, lastStep_ = 0;
    std::vector<int> colorOrder_;
};

class PiggyBankRule : public Ref {
public:
    static PiggyBankRule *createWithJson(Dictionary *json, const std::map<std::string, ItemSpawnRule> &definitions);
    bool initWithJson(Dictionary *json, const std::map<std::string, ItemSpawnRule> &definitions);
    const std::vector<SpawnTileData> &getTileUnderDefinitions() const { return tileUnder_; }
    const std::string &getOtherSpawnTilesRule() const { return otherSpawnTilesRule_; }
    // A true answer has already counted the coin against both limits, so ask only when a coin can
    // really be placed.
    bool tryToGenerateACoin(int step);

private:
    float possibility_ = 0;
    int maxDropOneStep_ = 0, maxDrop_ = 0, midStep_ = 0;
    std::string otherSpawnTilesRule_;
    std::vector<SpawnTileData> tileUnder_;
    // coinsThisStep_ belongs to move lastCoinStep_ and is reset only when a later move asks.
    // stepMark_ is the last earlier move with a coin, from which midStep_ is counted.
    int coinsThisStep_ = 0, coinsInAll_ = 0, stepMark_ = 0, lastCoinStep_ = 0;
};

// The colour sets of the balloon baskets, handed out in a cycle, one to a basket.
class BalloonBasketRule : public Ref {
public:
    static BalloonBasketRule *createWithArray(Array *json);
    bool initWithJson(Array *json);
    // Ask once per basket, since each call moves the cycle on. Without any sets the answer is
    // colours 1 to 6.
    std::vector<int> getNextBalloonTargetColors();

private:
    std::vector<std::vector<int>> colorSets_;
    // May equal the number of sets after the last one is handed out; the next call wraps it.
    std::size_t next_ = 0;
};

class BalloonSpriteData : public Ref {
public:
    BalloonSpriteData(int color, bool hasBomb) : color_(color), hasBomb_(hasBomb) {}
    bool getHasBomb() const { return hasBomb_; }
    int getBalloonColor() const { return color_; }

private:
    int color_;
    bool hasBomb_;
};

class PopRocksRule : public BaseData {
public:
    static PopRocksRule *createWithJson(Dictionary *json);
    bool initWithJson(Dictionary *json) override;
    int getTotalBombNum() const { return totalBombNum_; }
    int getBombNumInOneGroup() const { return bombNumInOneGroup_; }
    int getGroupNum() const;
    // A cell that the level does not list weighs 5.
    int getPointWeight(int x, int y) const;

private:
    int totalBombNum_ = 0, bombNumInOneGroup_ = 0;
    std::map<int, int> weights_; // by 9 * column + row
};

class PopRocksPosData {
public:
    PopRocksPosData(Vec2 point, int weight) : point_(point), weight_(weight) {}
    Vec2 getPoint() const { return point_; }
    int getWeight() const { return weight_; }

private:
    Vec2 point_;
    int weight_;
};
