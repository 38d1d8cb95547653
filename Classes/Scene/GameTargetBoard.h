#pragma once

#include "Engine/CollectedItemData.h"

#include <vector>

class GameTargetNode;
class Label;
class Sprite;

// One goal on the board: its picture, and the count or a tick. It only shows; WinConditionManager counts.
class GameTargetItem : public CollectGoal {
public:
    static GameTargetItem *create(int type, int code, int count, bool bigNumbers);
    bool init(int type, int code, int count, bool bigNumbers);

    Vec2 getTargetWorldPosition(Vec2 iconPoint) override; // also without an icon
    void playAnimation(Ref *record) override;             // a CollectedItemData
    void Board2TargetEndAnimation();
    void updateNumberDisplay(); // of goals that count what is on the board

private:
    int spreadingCount() const; // what is on the board now; -1 for goals that don't spread
    void react();               // of its own kind, or a bounce
    void bounce();
    int type_ = 0, code_ = 0, count_ = 0;
    bool countsDown_ = false;
    GameTargetNode *icon_ = nullptr; // children
    Label *label_ = nullptr;
    Sprite *tick_ = nullptr;
};

// The level's first four goals, in the top bar.
class GameTargetBoard : public Node {
public:
    static GameTargetBoard *create();
    bool init();
    GameTargetItem *getTargetItem(int index) const; // null outside
    void refreshTargetCountDisplay();
    Vec2 getBottleneckWorldPosition() const;

private:
    std::vector<GameTargetItem *> items_; // children
};
