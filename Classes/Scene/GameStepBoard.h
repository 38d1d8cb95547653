#pragma once

#include "platform/scene/Node.h"

#include <functional>

class Label;
class Sprite;

// Shows the moves left, without those that still fly towards it.
class GameStepBoard : public Node {
public:
    static GameStepBoard *create();
    bool init();

    void updateContent();
    void runMinusOneStepAnimation(); // before the number changes
    void setStep(int moves, bool animate);

    void showAddStepAnimation(int moves); // they count already
    void showAddStepAnimationForGuideBoard(int moves);
    void addFlyingStep(int moves, float flightTime);
    void onFlyingStepArrived(int moves);
    // When the spirals have arrived.
    void onMainBoardSpiralParticleFinished(int moves);
    void onGuideBoardSpiralParticleFinished(int moves);
    void onSpiralParticleFinished(int moves);
    virtual float getRestFlyingTime() const { return restFlyingTime_; }
    void update(float dt) override;

    Vec2 getStepLabelWorldPosition() const;

private:
    void runSpirals(std::function<void()> arrive);
    float restFlyingTime_ = 0;
    int flyingSteps_ = 0;
    Sprite *background_ = nullptr; // children
    Label *label_ = nullptr;
};
