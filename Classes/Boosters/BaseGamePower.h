#pragma once

#include "Scene/PowerTray.h"

class BaseItem;
class GamePowerBoard;
class GuideBoard;
class Label;

// A booster of the level's bar: its tray, its count, and the ways to use it. A free use is the game's gift: it takes
// nothing. The stock check refuses a use of which the player has none.
class BaseGamePower : public PowerTray {
public:
    static BaseGamePower *create(int id);           // null when there is no such booster
    static BaseGamePower *createGuidePower(int id); // for the demonstration board; null when it has nothing to show
    bool init(int id);
    ~BaseGamePower() override;

    int getConsumeThreshold() const { return consumeThreshold_; }
    int getUsePowerNum() const { return useCount_; }     // in this level, free ones left out
    bool getIsNeedRecord() const { return needRecord_; } // the last use came from the player's stock
    const std::string &getSoundEffectName() const { return sound_; }
    const std::string &getShortDesc() const { return shortDesc_; }
    int getTmpNum() const { return tmpNum_; } // for this level only; spent first
    void setTmpNum(int count) { tmpNum_ = count; }

    Vec2 getBeginPoint() const { return beginPoint_; }
    void setBeginPoint(Vec2 point) { beginPoint_ = point; } // where the next use flies from; (-1, -1): as usual

    virtual bool needsCell() const { return false; } // the player points at one
    virtual bool canUsePowerOnItem(const BaseItem *item) const { return item != nullptr; }
    virtual bool usePower(bool freeUse, bool stockCheck) { return hasStock(freeUse, stockCheck); } // at once
    virtual bool usePower(Vec2 /*cell*/, bool /*freeUse*/, bool /*stockCheck*/) { return false; }
    virtual bool usePower(GuideBoard * /*board*/) { return true; } // shows itself there
    virtual void clear() {}                                        // the player has put it down again

    void updatePowerNum(int underway = 0); // so many uses will be paid when they strike
    bool isReachConsumeThreshold() const;  // says so to the player, too

protected:
    bool hasStock(bool freeUse, bool stockCheck) const;
    void charge(bool freeUse); // as it takes effect: a player who is gone by then has lost nothing
    void playSound() const;
    GamePowerBoard *bar() const;

private:
    void addCount();

    int consumeThreshold_ = 0, useCount_ = 0, tmpNum_ = 0;
    bool needRecord_ = false;
    std::string sound_, shortDesc_;
    Vec2 beginPoint_{-1, -1};
    Sprite *countBadge_ = nullptr; // children
    Label *countLabel_ = nullptr;
};

// A place in the bar that the level keeps shut.
class LockGamePower : public BaseGamePower {
public:
    static LockGamePower *create() { return createRef<LockGamePower>(); }
    bool init() { return BaseGamePower::init(0); }
};
