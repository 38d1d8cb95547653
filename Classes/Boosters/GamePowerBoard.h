#pragma once

#include "Scene/BoosterBar.h"

#include <map>
#include <vector>

class BaseGamePower;
class TouchListener;
struct Touch;

// The bar of a level's boosters. A tap chooses one, uses it at once, or offers more of it.
class GamePowerBoard : public BoosterBar {
public:
    static GamePowerBoard *create();
    bool init();

    int getChoosePowerID() const override { return chosen_; }
    void setChoosePowerID(int id) { chosen_ = id; }
    void choosePower(int id) override;
    void unChoosePower() override;
    bool usePower(int id, bool freeUse, bool stockCheck) override;
    bool usePower(int id, Vec2 cell, bool freeUse, bool stockCheck) override;
    void updatePowerNum(int id) override;
    void remindOf(int id, bool on) override;
    BaseGamePower *getGamePower(int id) const override;
    // A booster that acts at once has the board for that long, and a moment more.
    void holdBoard(int id, float seconds);

    bool changeTmpPowerNum(int id, int change) override;
    void addOneTmpPowerOnPos(Vec2 slot) override;
    Vec2 tile2OrdinaryPos(Vec2 slot) const override; // (0, 0) for an empty one
    // Tints it, and makes it that part of its own size; the seconds that takes.
    float setPowerBright(BaseGamePower *booster, Color color, float size) const;
    // Where a square board of the screen's width ends above the bar.
    static float getBoardBottomOffset(float bottom);

private:
    void addBooster(int slot, int id, Vec2 place);
    void listen();
    void onClick(Vec2 start, Vec2 point);
    BaseGamePower *findBooster(Vec2 start, Vec2 point) const;
    void offerMore(int id);
    BaseGamePower *boosterIn(Vec2 slot) const;

    int chosen_ = -1;
    float boosterScale_ = 1;
    std::vector<BaseGamePower *> boosters_; // children, left to right
    std::map<int, BaseGamePower *> bySlot_;
};
