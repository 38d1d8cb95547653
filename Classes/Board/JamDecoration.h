#pragma once

#include "Level/ParseScore.h"
#include "platform/scene/Node.h"

class Sprite;

// Jam on a cell, under its item, and the rules of where it may lie and spread.
class JamDecoration : public Node, public ScoredObject {
public:
    static JamDecoration *create();
    bool init();
    int getExtraScore(const ParseScore &) const override { return ParseScore::JamScore; }
    Sprite *getJam() const { return jam_; } // null when its picture is missing

    static bool canSpreadJamDecorationWithItemTypeOnTop(int itemType);
    static bool canAddJamDecorationUnderItemType(int itemType);
    static bool canSpreadJamOnPosition(Vec2 cell);
    static bool canAddJamDecoration(int x, int y);

    // Direction the jam moves in: 0 none, 1 up, 2 down, 3 right, 4 left.
    void playJamBurstAnimation(Node *layer, int direction);
    void playJamSpreadAnimation(Node *layer, int direction);

private:
    Sprite *jam_ = nullptr; // child
};
