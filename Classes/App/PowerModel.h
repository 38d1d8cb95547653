/*
 * Describes the two sorts of boosters and the model that owns their lists. The data objects are
 * filled by their constructors and offer no setters, so a row stays as init wrote it. Readers
 * either look up one row by id, which gives a pointer into the model, or take a copy of a whole
 * list.
 */
#pragma once

#include "App/BaseData.h"

#include <string>
#include <vector>

// An in-level booster.
class GamePowerData : public BaseData {
public:
    // Texts are taken by value and moved into place, so the temporaries in the tables aren't
    // copied a second time.
    GamePowerData(int powerID, std::string name, std::string resourceName, int consumeThreshold)
        : powerID_(powerID), name_(std::move(name)), resourceName_(std::move(resourceName)),
          consumeThreshold_(consumeThreshold) {}
    int getPowerID() const { return powerID_; }
    std::string getName() const { return name_; }
    std::string getResouceName() const { return resourceName_; }
    int getConsumeThreshold() const { return consumeThreshold_; } // most uses in one level

private:
    int powerID_;
    std::string name_, resourceName_;
    int consumeThreshold_;
};

// A pre-level booster.
class MapPowerData : public BaseData {
public:
    // Cost comes before unlock level, and both are plain ints, so the compiler won't notice a
    // swap.
    MapPowerData(int mapPowerID, std::string name, std::string resourceName, std::string bigResourceName, int beanCost,
                 int unlockLevel)
        : mapPowerID_(mapPowerID), name_(std::move(name)), resourceName_(std::move(resourceName)),
          bigResourceName_(std::move(bigResourceName)), beanCost_(beanCost), unlockLevel_(unlockLevel) {}
    int getMapPowerID() const { return mapPowerID_; }
    std::string getName() const { return name_; }
    std::string getResouceName() const { return resourceName_; }
    std::string getBigResourceName() const { return bigResourceName_; }
    int getBeanCost() const { return beanCost_; } // paid in hard currency
    int getUnlockLevel() const { return unlockLevel_; }

private:
    int mapPowerID_;
    std::string name_, resourceName_, bigResourceName_;
    int beanCost_, unlockLevel_;
};

class PowerModel : public Ref {
public:
    static PowerModel *instance();
    bool init(); // once, at launch

    const GamePowerData *getGamePowerData(int id) const; // null when there is none
    const MapPowerData *getMapPowerData(int id) const;
    // A copy: sorting or erasing in it leaves the model alone, and its elements aren't those that
    // getGamePowerData points to.
    std::vector<GamePowerData> getGamePowerDataArray() const { return gamePowers_; }
    std::vector<MapPowerData> getMapPowerDataArray() const { return mapPowers_; }

private:
    std::vector<GamePowerData> gamePowers_;
    std::vector<MapPowerData> mapPowers_;
};
