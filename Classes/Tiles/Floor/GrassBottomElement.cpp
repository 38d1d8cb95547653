/*
 * Puts one of two grass pictures on the floor, drawn a tenth wider than the cell.
 */
#include "Tiles/Floor/GrassBottomElement.h"

#include "App/Matrix.h"
#include "Level/RandomGenerator.h"

namespace {

constexpr int GrassZ = -18;
constexpr int Draws = 5, OtherDraws = 2;
constexpr float Overlap = 1.1f;

} // namespace

GrassBottomElement *GrassBottomElement::create(int type, int code, bool mainBoard) {
    return createRef<GrassBottomElement>(type, code, mainBoard);
}

bool GrassBottomElement::init(int type, int code, bool mainBoard) {
    BaseBottomElement::init(type, code, mainBoard);
    // A draw from 0 to 4 is compared with 2, so 0 and 1 give grass_1 and the other three grass_0,
    // about two cells in five.
    const bool other = RandomGenerator::getInstance()->randomArrayIndex(Draws) < OtherDraws;
    addContentSprite(Sprite::create(other ? "Item/susliks/grass_1.png" : "Item/susliks/grass_0.png"),
                     CellSize * Overlap);
    return true;
}

void GrassBottomElement::updateContent() {
    setLocalZOrder(GrassZ);
    displayBottomEffect();
}
