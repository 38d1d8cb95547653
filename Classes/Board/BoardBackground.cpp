/*
 * Lays the checkered floor and the frame around the cells as child sprites, or, as a cut-out, only
 * frame pieces that erase what lies below them. init first makes sure that it has all five
 * pictures, then marks every cell as filled or empty, laying floor on the way. BoardUtil turns
 * those marks into border lines, and each line becomes one turned or mirrored sprite. The guide
 * board at the end takes the same floor pictures but has no frame.
 */
#include "Board/BoardBackground.h"

#include "App/ItemCodes.h"
#include "App/UserModel.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Items/DemoBoard.h"
#include "Level/BoardPlayModel.h"
#include "Match/BoardUtil.h"
#include "platform/scene/Sprite.h"

#include <array>

namespace {

// The order matters twice: it indexes PictureNames, and the last three follow line.png, so 1 gives
// Inside and 3 gives Edge.
enum Picture { FloorA, FloorB, Inside, Outside, Edge };
constexpr const char *PictureNames[] = {"rect_1", "rect_2", "inside", "outside", "edge"};
constexpr const char *FrameKinds[] = {"inside", "outside", "edge"}; // by BoardLine::png
// The picture's own colour adds nothing; what is below is multiplied by 1 - alpha, so alpha 1
// wipes it out and alpha 0 leaves it.
constexpr BlendFunc EraseBelow{0, 771};                             // GL_ZERO, GL_ONE_MINUS_SRC_ALPHA

// Null when a picture is missing.
SpriteFrame *loadPicture(int set, Picture picture) {
    return FrameCache::find("Board/board" + num2str(set) + "_" + PictureNames[picture] + ".png");
}

Sprite *addFloor(Node *parent, SpriteFrame *frame, Vec2 corner) {
    Sprite *floor = Sprite::createWithFrame(frame);
    floor->setAnchorPoint({0, 0});
    floor->setPosition(corner);
    parent->addChild(floor);
    return floor;
}

// 1 mirrors in x, 2 in y, 3 in both, 4 turns a quarter, 5 turns and mirrors in x.
void turn(Sprite *piece, int flip) {
    piece->setFlippedX(flip == 1 || flip == 3 || flip == 5);
    piece->setFlippedY(flip == 2 || flip == 3);
    if (flip >= 4) piece->setRotation(90);
}

} // namespace

BoardBackground *BoardBackground::create(bool cutOut) { return createRef<BoardBackground>(cutOut); }

bool BoardBackground::init(bool cutOut) {
    const int set = cutOut ? 0 : UserModel::instance()->getBackgroundIndex();
    std::array<SpriteFrame *, std::size(PictureNames)> pictures;
    for (std::size_t i = 0; i < pictures.size(); ++i)
        if (!(pictures[i] = loadPicture(set, Picture(i)))) return false;

    const Matrix<int> &codes = BoardPlayModel::instance()->getTileCodes();
    // A cut-out asks the running board for items by window cell, so its height is the window's and
    // not the map's.
    const int width = codes.columns(), height = cutOut ? WindowSize : codes.rows();
    BoardUtil::CellMap cells;
    // One cell beyond each side is marked empty, so that the outermost cells also have a neighbour
    // to border on.
    for (int x = -1; x <= width; ++x) {
        for (int y = -1; y <= height; ++y) {
            const bool inside = x >= 0 && y >= 0 && x < width && y < height;
            const bool isCell =
                inside && (cutOut ? Board::instance() && Board::instance()->getItem(x, y) : !isHole(codes.at(x, y)));
            cells[BoardUtil::keyOf(x, y, width)] = isCell ? 0 : 1;
            if (!isCell || cutOut) continue;
            const Vec2 corner = tile2OrdinaryPos(Vec2(float(x), float(y)), height, getTileEdgePixel());
            pieces_["tileFrame"].push_back(addFloor(this, pictures[(x + y) % 2 ? FloorB : FloorA], corner));
        }
    }
    for (const BoardLine &line : BoardUtil::instance()->getTileBoardLine(cells, width, height)) {
        Sprite *piece = Sprite::createWithFrame(pictures[std::size_t(Inside + line.png - 1)]);
        piece->setAnchorPoint(line.anchor);
        piece->setPosition(line.position);
        turn(piece, line.flip);
        if (cutOut) piece->setBlendFunc(EraseBelow);
        addChild(piece);
        pieces_[FrameKinds[line.png - 1]].push_back(piece);
    }
    return true;
}

const std::vector<Sprite *> &BoardBackground::getPieces(const std::string &kind) const {
    // An unknown kind, or tileFrame on a cut-out, gets this shared empty list, so the returned
    // reference stays valid.
    static const std::vector<Sprite *> none;
    const auto found = pieces_.find(kind);
    return found == pieces_.end() ? none : found->second;
}

GuideBoardBackground *GuideBoardBackground::create(const Matrix<int> &tileCodes) {
    return createRef<GuideBoardBackground>(tileCodes);
}

bool GuideBoardBackground::init(const Matrix<int> &tileCodes) {
    SpriteFrame *const floors[] = {loadPicture(0, FloorA), loadPicture(0, FloorB)};
    if (!floors[0] || !floors[1]) return false;
    for (int x = 0; x < tileCodes.columns(); ++x)
        for (int y = 0; y < tileCodes.rows(); ++y)
            if (!isHole(tileCodes.at(x, y)))
                addFloor(this, floors[(x + y) % 2],
                         tile2OrdinaryPos(Vec2(float(x), float(y)), tileCodes.rows(), DemoBoard::Margin));
    return true;
}
