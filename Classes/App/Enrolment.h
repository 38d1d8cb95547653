#pragma once

#include <array>
#include <functional>
#include <map>
#include <string>

class Scene;

// The steps of a login, in their order.
enum class LoginStep {
    OnlineReward,
    Energy,
    VideoAds,
    Promotions,
    GiftBox,
    FirstTenLevels,
    TimeLimitedOffers,
    LuckyWheel,
    WinStreak,
    Missions,
    Count
};

class EnergyService {
public:
    virtual ~EnergyService() = default;
    virtual float getEnergy() const = 0;
    virtual int getMaxEnergy() const = 0;
    virtual int getInfiniteEndTime() const = 0; // seconds left; below 1: none
    virtual bool inNewUserStage() const = 0;
    virtual void setInfiniteEndTimeIfNecessary() = 0; // a new player's first hour
    virtual bool subtractEnergy(int count) = 0;       // false when there is too little; free while energy is infinite
    virtual void addEnergy(int count) = 0;
    virtual void addInfiniteHours(int hours) = 0; // on top of what is left
    virtual void oweInfiniteHours(int hours) = 0; // they begin when the player has seen them arrive
    virtual void setEnergyWhenComingBack() = 0;
    virtual void stopEnergyTimer() = 0;
};

class LimitedGoodsService {
public:
    virtual ~LimitedGoodsService() = default;
    // A valid time other than 0 counts, or spends, only goods that expire at that second.
    virtual int getLimitedPropertyNum(int type, int id, int validTime = 0) = 0;
    virtual bool useLimitedProperty(int type, int id, int &count, int validTime = 0) = 0;
    virtual int getNextEnd(int type, int id) = 0; // the second at which the one spent next expires; 0 without one
    // Hours, or the second of expiry, as in PropertyData.
    virtual void addLimitedProperty(int type, int id, int count, int validTime) = 0;
};

// What this package asks of later ones. Each owner fills in its rows from its enrol function, which
// Classes/Game.cpp calls before the launch. An empty row is skipped, or answers 0, false or nothing.
struct Enrolment {
    // WorldMap
    std::function<void()> initAllWorlds;
    std::function<Scene *()> loadingScene;
    std::function<int()> currentWorldType;

    // Progress
    std::function<EnergyService *()> energy;
    std::function<LimitedGoodsService *()> limitedGoods;

    // Progress and Store
    std::array<std::function<void()>, static_cast<std::size_t>(LoginStep::Count)> login;
    std::function<void()> &loginStep(LoginStep step) { return login[static_cast<std::size_t>(step)]; }

    // Store: "videoAdAction" and "purchaseAction", with the host's parameter text
    std::map<std::string, std::function<void(const std::string &)>, std::less<>> hostActions;
    std::function<void()> showAppOpenAds;
    std::function<std::string(int boosterId)> boosterNameKey; // of the gold shop's entry

    // Engine
    std::function<void(const std::string &name, const std::string &file)> addGridAnimation;

    // Level: columns and rows of the loaded level's item codes; false without a level
    std::function<bool(int &columns, int &rows)> levelSize;
    std::function<int()> playedLevel;
    std::function<bool()> isWin, isFirstWin;

    // Where usage reports go: "startLevel", "finishLevel", "failLevel" or "event", and a name.
    // Without one they go to the log.
    std::function<void(const std::string &operation, const std::string &name)> usage;
};

Enrolment &enrolment();
