#pragma once

#include "platform/scene/Node.h"

#include <vector>

class Action;
class GameTargetNode;

// Shows at the start of a level what it asks for, sends the goals to the goal board, and hands over to
// GameLayer::disposePreSelectedPower.
class GameTargetDisplayBoard : public Node {
public:
    static constexpr float ShowTime = 2.6f; // until it hands over, unless the player taps it

    static GameTargetDisplayBoard *create(); // null without its picture: the level then waits as long
    bool init();
    void displayTarget();
    void playAnimationBoard2Target();
    static void board2TargetActionEnd();
    std::string getTargetDisplayTitle() const;

private:
    struct Goal {
        int index; // on the goal board
        GameTargetNode *icon;
    };
    void addGoals();
    void addOpponent();
    void listenForTap();
    void sendGoals();
    Action *closing();
    bool flyToGoal(int index, GameTargetNode *shown);
    std::vector<Goal> goals_; // children; those without a picture are left out
    bool canSkip_ = false;
};
