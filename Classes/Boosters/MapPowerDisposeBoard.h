#pragma once

#include "Boosters/StartGift.h"
#include "platform/scene/Node.h"

#include <functional>
#include <string>

// Brings onto the board what the player took along, then what a run of wins has earned, and goes. What is brought
// counts on this node's clock; the flights are only for show.
class MapPowerDisposeBoard : public Node {
public:
    // Null when there is nothing to bring. It begins when it enters the scene.
    static MapPowerDisposeBoard *create(std::function<void()> onEnd);
    bool init(std::function<void()> onEnd);
    void onEnter() override;

private:
    void disposePowers();
    // Each begins its show and tells how long it takes.
    float playBeanPowerAnimation();
    float playDoublePlaneAnimation();
    float playInspireComboAnimation();
    float flyBooster(int id, int index, Vec2 rest, float from);
    float flyReward(int id, Vec2 cake, Vec2 offset);
    void playTileShineAnimation(Vec2 point, float lower, float scale);

    void after(float seconds, std::function<void()> call);
    Vec2 claimCell(const StartGift &gift);
    Vec2 placeOf(const StartGift &gift, Vec2 cell) const;

    std::function<void()> onEnd_;
    std::vector<int> boosters_, rewards_;
    bool doublePlane_ = false;
    std::vector<Vec2> taken_;
};
