/*
 * Sets up the two mouths of a portal on their map cells, and their bases on a separate node. init
 * places both mouths and turns those of belts. addPortalBase needs the portal to be in its board
 * already, because it takes the board from getParent and each base is placed from where its mouth
 * stands.
 */
#include "Tiles/Portals/Portal.h"

#include "App/Utils.h"
#include "Board/Board.h"
#include "Level/BoardPlayModel.h"
#include "Level/PortalRule.h"
#include "Tiles/Portals/PortalItem.h"
#include "platform/scene/Sprite.h"

namespace {

constexpr int BaseZ = -8;

// Mouths of belts are drawn for one side of the cell and turned to the others; the shift keeps them on their cell.
struct Turn {
    int side;
    float rotation;
    Vec2 shift;
};
// Used for a side that a table doesn't list. A half turn about the corner throws the picture onto
// the diagonal neighbour, and a shift of one cell each way brings it back.
constexpr Turn OtherSide{0, 180, {CellSize, CellSize}};
constexpr Turn EntranceTurns[] = {{1, 0, {}}, {4, 90, {0, CellSize}}, {2, -90, {CellSize, 0}}};
constexpr Turn ExitTurns[] = {{3, 0, {}}, {4, -90, {CellSize, 0}}, {2, 90, {0, CellSize}}};

void turnTo(PortalItem &mouth, const Turn (&turns)[3], int side) {
    const Turn *turn = &OtherSide;
    for (const Turn &row : turns)
        if (row.side == side) turn = &row;
    mouth.setRotation(turn->rotation);
    // Adds to the position that addMouth has set, so it may run just once for each mouth.
    mouth.setPosition(mouth.getPosition() + turn->shift);
}

} // namespace

Portal *Portal::create(const PortalData &data, bool onWater) { return createRef<Portal>(data, onWater); }

bool Portal::init(const PortalData &data, bool onWater) {
    portalType_ = data.getPortalType();
    inPoint_ = data.getInPoint();
    outPoint_ = data.getOutPoint();
    // A drop portal whose ends share a cell is refused; a belt may have both on one.
    if (portalType_ == PortalData::Drop && inPoint_ == outPoint_) return false;
    entrance_ = addMouth(PortalItem::Entrance, inPoint_, data.getColor(), onWater);
    exit_ = addMouth(PortalItem::Exit, outPoint_, data.getColor(), onWater);
    if (!entrance_ || !exit_) return false;
    if (portalType_ == PortalData::Belt) {
        const std::vector<int> sides = data.getPortalDirections();
        turnTo(*entrance_, EntranceTurns, sides[0]);
        turnTo(*exit_, ExitTurns, sides[1]);
    }
    return true;
}

PortalItem *Portal::addMouth(int itemType, Vec2 mapCell, int color, bool onWater) {
    const BoardPlayModel &level = *BoardPlayModel::instance();
    const bool flipY = level.getFlipY() && int(mapCell.y) >= level.getFlipYMiddle();
    PortalItem *mouth = PortalItem::create(itemType, color, portalType_, onWater, flipY);
    if (!mouth) return nullptr;
    mouth->setPosition(tile2OrdinaryPos(mapCell, level.getTileCodes().rows(), getTileEdgePixel()));
    addChild(mouth);
    return mouth;
}

void Portal::addPortalBase() {
    Node *board = getParent();
    if (!board) return;
    bases_ = createRef<PortalPiece>();
    // The node joins the board before the bases are made, as createBase converts positions into
    // its space.
    board->addChild(bases_, BaseZ);
    for (const PortalItem *mouth : {entrance_, exit_})
        if (Sprite *base = mouth->createBase(*bases_)) bases_->addChild(base);
}

void Portal::updatePortalVisibleAfterBoardScrolled() {
    const Board *board = Board::instance();
    if (!board) return;
    setVisible(inWindow(board->mapToWindow(inPoint_)) && inWindow(board->mapToWindow(outPoint_)));
    // The bases hang on the board, so hiding the portal doesn't hide them by itself.
    if (bases_) bases_->setVisible(isVisible());
}
