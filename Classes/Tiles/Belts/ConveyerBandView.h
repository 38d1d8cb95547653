#pragma once

#include "App/Matrix.h"
#include "platform/scene/Node.h"

#include <vector>

class BandArrow;

// The picture of all belts of a level, on the level's map: it scrolls with the board and never moves by itself.
class ConveyerBandView : public Node {
public:
    static ConveyerBandView *create();
    bool init();

    static Vec2 mapCentre(Vec2 mapCell);
    static float getRotation(Vec2 direction); // of a picture that points right; y up

private:
    void addBelt(Vec2 mapCell);
    void addPiece(const char *picture, float rotation, Vec2 position, int z);
    void startMoveArrows();
    void onArrowMoveEnd();

    CellSet cells_;                   // of all belts
    std::vector<BandArrow *> arrows_; // children
};
