#pragma once

#include "platform/base/Geometry.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

class BoosterBar;
class LevelTutorial;
class Node;
class PropertyData;
class Scene;
class Sprite;
class TutorialSource;
class VideoService;

// The player's run of wins: at stake while a level is played.
class StreakService {
public:
    virtual ~StreakService() = default;
    virtual bool getIsActivityOpen() const = 0;
    virtual void interruptCombo() = 0; // parks the run until the level ends
    virtual int getComboCount() const = 0;
    virtual int getComboCountStorage() const = 0;
    virtual void clearComboCountStorage() = 0;
    virtual std::vector<int> getCurrentComboPowers() const = 0;   // boost kinds that the level begins with
    virtual std::vector<int> getComboReward(int level) const = 0; // boost kinds
    virtual std::string getPowerImage(int kind) const = 0;
    virtual std::string getCrownIconRes(int level) const = 0;
};

// An entry of the gold shop.
struct ShopOffer {
    int shopId = 0, cost = 0;
};

// What the level scene and its windows ask of later packages; each owner fills in its rows from its enrol
// function. An empty row is skipped, or answers null, false or nothing.
struct SceneEnrolment {
    // Tutorials
    std::function<TutorialSource *()> tutorials;
    std::function<LevelTutorial *()> tutorialLayer; // plays what TutorialModel holds

    // Blockers: new sprites at board positions
    std::function<std::vector<Sprite *>()> gingerMarkers, bagArrows;
    std::function<Node *(int code)> flowerIcon; // a colour-changing flower as a goal's picture

    // Boosters
    std::function<BoosterBar *()> boosterBar; // without one the bar is empty
    std::function<void()> boosterPlayIn; // brings the chosen boosters onto the board, then calls GameLayer::startPlay
    // A small board on which the slot's booster shows itself, or an empty one for slot -1; null: it can't.
    std::function<Node *(int slot, Color frame)> boosterDemo;

    // WorldMap
    std::function<std::string(int level)> levelFile; // "" when there is no such level
    std::function<Scene *()> mapScene;               // where a left level leads
    std::function<bool()> isMapOpen;
    std::function<void()> goToGameLayer;              // from the map into the level that the play model holds
    std::function<void(int change)> showEnergyChange; // at the map's counter
    std::function<bool()> loadNextLevel; // a win leads straight on: loads that level; false: the map comes first

    // Progress
    std::function<StreakService *()> streak;
    std::function<Node *()> energyWindow;                                     // where energy is short
    std::function<void(const std::vector<PropertyData> &goods)> presentGoods; // credits them and shows them fly
    std::function<void(const std::vector<PropertyData> &goods)> oweGoods, settleGoods; // in between, a death pays them
    std::function<int(int type, int id)> limitedGoodsEnd; // second at which the first of them expires; 0: none

    // Store
    std::function<std::optional<ShopOffer>(int boosterId)> boosterOffer;
    std::function<std::optional<ShopOffer>()> wheelOffer;           // a spin of the lucky wheel
    std::function<std::optional<ShopOffer>(int entry)> energyOffer; // 1: all of it, 2: two endless hours
    std::function<Node *(int boosterId)> boosterShop;               // a window that sells it
    std::function<Node *(int shopId)> boosterShopById;              // the same for an entry of the gold shop
    std::function<bool(int shopId, int count, int price, int source, int level)> buyGoods;
    std::function<Node *()> goldShop;                                   // a window
    std::function<VideoService *()> videos;                             // asked by Scene/VideoRequest.h
    std::function<void(Node *level, Vec2 from, Vec2 to)> dropAdGiftBox; // after a move; most builds have none
    std::function<void(int place)> showBanner, showInterstitial;
};

SceneEnrolment &sceneEnrolment();
