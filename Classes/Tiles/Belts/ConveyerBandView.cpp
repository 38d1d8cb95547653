/*
 * Draws all belts of the level and keeps their arrows moving. init first gathers the cells of
 * every belt in cells_, since addBelt picks each picture by which neighbours are in that set. It
 * then adds the pieces, arrows and one gliding light per belt, and starts an endless loop that
 * calls startMoveArrows and, one pace later, onArrowMoveEnd. Positions are on the level's map, not
 * in the window.
 */
#include "Tiles/Belts/ConveyerBandView.h"

#include "App/Utils.h"
#include "Engine/Show.h"
#include "Level/BoardPlayModel.h"
#include "Tiles/Belts/BandArrow.h"
#include "Tiles/Belts/BandLightEffect.h"
#include "platform/action/Actions.h"
#include "platform/scene/Sprite.h"

namespace {

enum Sides { L = 1, U = 2, R = 4, D = 8 };
// The order must match the bits of Sides, because addBelt sets bit i for entry i.
constexpr Vec2 SideOffsets[] = {{-1, 0}, {0, -1}, {1, 0}, {0, 1}}; // rows grow downward

// By the sides on which the belt goes on.
struct Piece {
    const char *picture;
    float rotation;
};
// The index is the sum of the sides, so the order is fixed: neighbours to the left and right give
// 1 + 4 = 5, a straight piece.
constexpr Piece Pieces[] = {
    /*        */ {"one", 0},
    /* L      */ {"end", 180},
    /* U      */ {"end", -90},
    /* LU     */ {"corner_outside", -90},
    /* R      */ {"end", 0},
    /* L R    */ {"straight", 0},
    /* UR     */ {"corner_outside", 0},
    /* LUR    */ {"straight_side", 0},
    /* D      */ {"end", 90},
    /* L D    */ {"corner_outside", 180},
    /* U D    */ {"straight", 90},
    /* LU D   */ {"straight_side", -90},
    /* RD     */ {"corner_outside", 90},
    /* L RD   */ {"straight_side", 180},
    /* URD    */ {"straight_side", 90},
    /* LURD   */ {"center", 0},
};

struct Corner {
    int sides;
    Vec2 diagonal; // the cell there isn't part of a belt
    float rotation;
};
constexpr Corner Corners[] = {{L | U, {-1, -1}, -90}, {U | R, {1, -1}, 0}, {R | D, {1, 1}, 90}, {D | L, {-1, 1}, 180}};

enum ViewZ { PieceZ = 0, CornerZ = 5 };
// Has to equal Pace in BandArrow.cpp: a shorter wait would cut each movement off, a longer one
// would make the arrows pause.
constexpr float ArrowPace = 3; // seconds for half a cell

} // namespace

ConveyerBandView *ConveyerBandView::create() { return createRef<ConveyerBandView>(); }

Vec2 ConveyerBandView::mapCentre(Vec2 mapCell) {
    const int rows = BoardPlayModel::instance()->getTileCodes().rows();
    return tile2OrdinaryPos(mapCell, rows, getTileEdgePixel()) + Vec2(CellSize, CellSize) / 2;
}

float ConveyerBandView::getRotation(Vec2 direction) {
    // Left needs its own case, since its y of 0 would give the same 0 as right. Up, (0,1), gives
    // -90 and down gives 90.
    if (direction.x < 0) return 180;
    return direction.y * -90;
}

bool ConveyerBandView::init() {
    ConveyorBeltRule *rule = BoardPlayModel::instance()->getConveyorBeltRule();
    if (!rule) return true;
    // Needs a pass of its own: belts that touch are drawn as one surface, so the set must be
    // complete before the first addBelt.
    for (const ConveyorBeltData &belt : rule->getConveyorBelts()) cells_.merge(belt.getAllTilePos());
    for (const ConveyorBeltData &belt : rule->getConveyorBelts()) {
        // One copy of the belt's data, shared by its arrows and its light, which keep it alive.
        const auto record = std::make_shared<const ConveyorBeltData>(belt);
        for (int code = belt.getStartCode(); code <= belt.getEndCode(); ++code) {
            const Vec2 cell = belt.getInitTilePosByBeltCode(code);
            addBelt(cell);
            // In a section's last cell arrows jump on from the first place, so the second stays
            // empty. A section of three cells gets 2 + 2 + 1 = 5 arrows.
            for (int slot = 0; slot < (belt.isEndPoint(cell) ? 1 : 2); ++slot) {
                BandArrow *arrow = BandArrow::create(record, code, slot);
                if (!arrow) continue;
                addChild(arrow);
                arrows_.push_back(arrow);
            }
        }
        addChild(BandLightEffect::create(record));
    }
    // onArrowMoveEnd must come before the next startMoveArrows, as it frees the tag that would
    // make beginMove return.
    runAction(act::repeatForever(act::sequence(
        {act::call([this] { startMoveArrows(); }), act::wait(ArrowPace), act::call([this] { onArrowMoveEnd(); })})));
    return true;
}

void ConveyerBandView::addBelt(Vec2 mapCell) {
    int sides = 0;
    for (int i = 0; i < 4; ++i)
        if (cells_.contains(mapCell + SideOffsets[i])) sides |= 1 << i;
    const Vec2 centre = mapCentre(mapCell);
    addPiece(Pieces[sides].picture, Pieces[sides].rotation, centre, PieceZ);
    for (const Corner &corner : Corners) {
        // An inner corner is needed where the belt goes on to both sides but not to the cell
        // between them. With all of L, U and the upper left cell present, the surface is closed
        // there.
        if ((sides & corner.sides) != corner.sides || cells_.contains(mapCell + corner.diagonal)) continue;
        // Map rows grow downward but node positions upward, so y is negated: (-1,-1) becomes half
        // a cell left and half a cell up, the point where the four cells meet.
        const Vec2 offset = Vec2(corner.diagonal.x, -corner.diagonal.y) * (CellSize / 2);
        addPiece("corner_inside", corner.rotation, centre + offset, CornerZ);
    }
}

void ConveyerBandView::addPiece(const char *picture, float rotation, Vec2 position, int z) {
    Sprite *sprite = Sprite::create("Item/ConveyerBand/" + std::string(picture) + ".png");
    if (!sprite) return;
    fitWidth(sprite, CellSize);
    sprite->setRotation(rotation);
    sprite->setPosition(position);
    addChild(sprite, z);
}

void ConveyerBandView::startMoveArrows() {
    for (BandArrow *arrow : arrows_) arrow->beginMove();
}

void ConveyerBandView::onArrowMoveEnd() {
    for (BandArrow *arrow : arrows_) arrow->updateByActionEnd();
}
