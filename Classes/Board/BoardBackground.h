#pragma once

#include "App/Matrix.h"
#include "Board/BoardPieces.h"
#include "platform/scene/Node.h"

#include <map>
#include <string>
#include <vector>

class Sprite;

// The checkered floor under the pieces and the frame around the cells. As a cut-out it erases the cells
// that hold items from what is drawn below it.
class BoardBackground : public Node, public ShownOutsideWindow {
public:
    static BoardBackground *create(bool cutOut); // null when a picture is missing
    bool init(bool cutOut);
    void updateForScrollMap(bool /*finished*/) {}
    const std::vector<Sprite *> &getPieces(const std::string &kind) const; // tileFrame, inside, outside, edge

private:
    std::map<std::string, std::vector<Sprite *>> pieces_; // children
};

// The plain floor of the boosters' demonstration board.
class GuideBoardBackground : public Node {
public:
    static GuideBoardBackground *create(const Matrix<int> &tileCodes);
    bool init(const Matrix<int> &tileCodes);
};
