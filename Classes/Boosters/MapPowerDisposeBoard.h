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

private:
    float flyBooster(int id, int index, Vec2 rest, float from);
    float flyReward(int id, Vec2 cake, Vec2 offset);
    void playTileShineAnimation(Vec2 point, float lower, float scale);

    void after(float seconds, std::function<void()> call);
    Vec2 claimCell(const StartGift &gift);
    Vec2 placeOf(const StartGift &gift, Vec2 cell) const;

    std::vector<int> boosters_, rewards_;
    bool doublePlane_ = false;
    std::vector<Vec2> taken_;
};
