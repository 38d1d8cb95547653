#pragma once

#include "platform/base/Geometry.h"

#include <map>
#include <vector>

// A piece of the frame around the board.
struct BoardLine {
    int png = 0;  // 1 inside corner, 2 outside corner, 3 edge
    int flip = 0; // 1 horizontally, 2 vertically, 3 both, 4 turned by 90 degrees, 5 turned and flipped horizontally
    Vec2 anchor, position;

    int getPng() const { return png; }
    int getFlp() const { return flip; }
    Vec2 getPosition() const { return position; }
    Vec2 getAnchorPoint() const { return anchor; }
};

class BoardUtil {
public:
    // 0 where there is a cell, 1 where there is none, over the board and one position around it.
    using CellMap = std::map<int, int>;
    static constexpr int keyOf(int x, int y, int width) { return (x + 2) + (y + 1) * (width + 2); }

    static BoardUtil *instance();
    std::vector<BoardLine> getTileBoardLine(const CellMap &cells, int width, int height);
    // Of the last board: a point of the grid between positions, or else the middle of the position of that key.
    Vec2 getPosition(bool gridPoint, int index) const;

private:
    int width_ = 0, height_ = 0;
};
