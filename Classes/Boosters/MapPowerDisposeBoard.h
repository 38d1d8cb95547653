#pragma once

#include "Boosters/StartGift.h"
#include "platform/scene/Node.h"

#include <functional>
#include <string>

// Brings onto the board what the player took along, then what a run of wins has earned, and goes. What is brought
// counts on this node's clock; the flights are only for show.
class MapPowerDisposeBoard : public Node {
public:
    static MapPowerDisposeBoard *create();
    bool init();
    void DisposePowers(); // begins, in the level's scene
    // Each begins its show and tells how long it takes.
    float playBeanPowerAnimation();
    float playDoublePlaneAnimation();
    float playInspireComboAnimation();
    void onPreAnimationFinished(); // the level goes on

    // Where on the screen a booster goes, and the cell is its own from now on; NoCell: the board has no room for it.
    Vec2 getDestPos(int id);
    Vec2 getInspireComboPos(int id); // the same for a reward
    // Cells for what fires or for a boost; taken as well.
    Vec2 getMapCrossBoosterPos();
    Vec2 getBoostItemPos(bool forRainbow);

    // Arrivals, at a place on the screen.
    void onDispose(int id, Vec2 place);
    void onInspireBoostDispose(int id, Vec2 place);
    void onCreateBooster(int tileCode, Vec2 place, bool fireNow);
    void onCreateCrossBooster(Vec2 place);
    void onCreateItem(int itemCode, Vec2 place);
    void onPlusStep(int moves);
    void onUseDoublePlane();
    void playTileShineAnimation(Vec2 point, float lower, float scale);

private:
    float flyBooster(int id, int index, Vec2 rest, float from);
    float flyReward(int id, Vec2 cake, Vec2 offset);
    void after(float seconds, std::function<void()> call);
    Vec2 claimCell(const StartGift &gift);
    Vec2 claimPlace(const StartGift &gift);

    std::vector<int> boosters_, rewards_;
    bool doublePlane_ = false;
    std::vector<Vec2> taken_;
};
