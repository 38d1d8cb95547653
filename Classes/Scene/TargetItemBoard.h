/*
 * Declares a panel that fills itself in init and then hands out its icons and labels.
 */
#pragma once

#include "platform/scene/Node.h"

#include <vector>

class GameTargetNode;
class Label;
class Sprite;

// The level's first four goals in a window.
class TargetItemBoard : public Node {
public:
    // The values are indexes into a table in the .cpp, and init checks the range by the first and
    // last.
    enum Kind { BeforeLevel = 1, OutOfMoves, Won, WonWithGold };
    static TargetItemBoard *create(int kind); // null without its picture
    bool init(int kind);
    void updateContent();
    int getType() const { return kind_; }
    const std::vector<GameTargetNode *> &getGameTargets() const { return icons_; }
    const std::vector<Label *> &getTargetNumLabels() const { return numbers_; }

private:
    void addCount(Vec2 place, int number, int left);
    void addGold();
    int kind_ = 0;
    // An icon that can't be made is left out, so indexes may differ from the goals'.
    std::vector<GameTargetNode *> icons_; // children
    std::vector<Label *> numbers_;
};
