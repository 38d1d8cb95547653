#pragma once

#include "Match/MatchPattern.h"

#include <vector>

struct BoardSnapshot;

// How good a move is: the level decides, then the weight.
struct SwapScore {
    int level = 0, weight = 0;
    int itemNum = 0;       // cells that the move matches
    int targetItemNum = 0; // of these, pieces of an open goal
    int bottomY = 0;       // lowest row that it reaches
    int obstacleNum = 0;   // walls between neighbouring cells of a match
    bool boostPrompt = false;

    bool betterThan(const SwapScore &o) const { return level != o.level ? level > o.level : weight > o.weight; }
};
// `shapes` are the matches once the pieces of a and b have changed places.
SwapScore scoreSwap(const BoardSnapshot &board, Cell a, Cell b, const MatchShapes &shapes);

// A move that the game offers. The first cell is (-1, -1) when there is none.
class swapObject {
public:
    swapObject() = default;
    swapObject(Vec2 from, Vec2 to) : first(from), second(to) {}

    bool exists() const { return first.x >= 0; }
    void analyze(); // scores it by its patterns, on the running board
    // The pieces to highlight.
    std::vector<Vec2> getMatchedPoints() const;
    bool isBoostPromp() const { return score.boostPrompt; }
    void setBoostPromp(bool on) { score.boostPrompt = on; }
    int getPrompLevel() const { return score.level; }
    int getPrompWeight() const { return score.weight; }
    int getItemNum() const { return score.itemNum; }
    int getTargetItemNum() const { return score.targetItemNum; }
    int getBottomY() const { return score.bottomY; }
    int getObstacleNum() const { return score.obstacleNum; }

    Vec2 first{-1, -1};  // the piece that moves
    Vec2 second{-1, -1}; // where it goes; the same cell for a boost that is tapped
    MatchPatterns patterns;
    SwapScore score;
};

class AIManager {
public:
    // 1 when a is the better move, else -1.
    static int compare(const swapObject &a, const swapObject &b) { return a.score.betterThan(b.score) ? 1 : -1; }
};
