#pragma once

#include "Items/BaseItem.h"

#include <string>
#include <vector>

// Fires a missile along one of eight directions, once a move. No item of the game is one.
class BaseAirItem : public BaseItem {
public:
    static bool isOnLevel();
    static float playAirItemFireAnimation(); // every one on the board that hasn't fired
    static std::vector<BaseAirItem *> getFireAirItem();

    void updateContent() override;
    int getColor() const override { return -1; }
    bool canBeSwapped() const override { return false; }
    bool canBeDisposed() const override { return false; }
    float onStepEnd() override;

    bool getAlreadyFire() const { return alreadyFire_; }
    virtual void setLevelAndDirection(int code) = 0;
    virtual void fireBoardItem(BaseItem *item, int x, int y) = 0;
    void onFire(bool again);
    Vec2 getDirectionOffsetPoint() const;
    static float playAirItemTurnAnimationForBeltMoving(const std::vector<int> &, float delay) { return delay; }
    void changeAirDirectionByRotation(float) {}

protected:
    void build() override { addContentSprite(); }
    bool reset(int code) override;

    std::string frameName_, particleName_;
    int level_ = 1, direction_ = 1; // 1 up, 2 down, 3 left, 4 right, 5 up-left, 6 up-right, 7 and 8 below

private:
    struct Range {
        std::vector<Vec2> cells;
        Vec2 flight; // in cells, y up
        bool blocked = false;
    };
    Range findRange() const;
    void emitParticle(const Range &range);
    bool alreadyFire_ = false;
};
