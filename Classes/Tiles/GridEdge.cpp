/*
 * Builds a wall from a picture, or from a skeleton for ChocolateStick, and takes it down as hits
 * come in. hitCount_ drives both ways out: onShocked cracks the wall on the first hit and clears
 * it on the second, while onSpecialDisposed clears a stick on its first. Both end in leaveBoard,
 * which reads gridPos_, so the position must be set before a clearing hit. The guide board's entry
 * changes the picture alone.
 */
#include "Tiles/GridEdge.h"

#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Items/DroppableItem.h"
#include "Level/BoardPlayModel.h"
#include "platform/action/Actions.h"
#include "platform/skeleton/Skeleton.h"

#include <algorithm>

namespace {

constexpr float ImageWidth = 80;
constexpr float CrackTime = 0.2f, StickTime = 0.4f;
constexpr int LeftHalf = 5; // columns in which vertical walls lean the other way

constexpr char WholePicture[] = "Item/gird_edge/grid_edge_normal.png";
constexpr char StonePicture[] = "Item/gird_edge/grid_edge_stone.png";
constexpr char CrackedPicture[] = "Item/gird_edge/grid_edge_break.png";
constexpr char WholeMask[] = "Item/gird_edge/grid_edge_normal_mask.png";
constexpr char CrackedMask[] = "Item/gird_edge/grid_edge_break_mask.png";

// The stick's animations, by edge type: standing, then breaking.
struct StickLook {
    const char *stand, *breaks;
    Vec2 position;
};
constexpr StickLook StickLooks[] = {
    {"pocky_break_heng_1", "pocky_break_heng_2", Vec2(0, -31)},
    {"pocky_break_shu_1", "pocky_break_shu_2", Vec2(-2, -43.5f)},
};

void playBreakSound() { SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/ChocolateBar.mp3", 100); }

} // namespace

GridEdge *GridEdge::create(int type, int code, int column) { return createRef<GridEdge>(type, code, column); }

bool GridEdge::init(int type, int code, int column) {
    // Anything but Vertical becomes Horizontal, so type_ stays a valid index into StickLooks,
    // whose rows follow the enum's order.
    type_ = type == Vertical ? Vertical : Horizontal;
    code_ = code;
    setAnchorPoint({0.5f, 0.5f});
    if (code == ChocolateStick)
        addStick();
    else
        addImage(column);
    return true;
}

void GridEdge::addStick() {
    skeleton_ = Skeleton::create("Item/gird_edge/pokey_small.json", "Item/gird_edge/pokey_small.atlas");
    if (!skeleton_) return;
    skeleton_->play(0, StickLooks[type_].stand, false);
    skeleton_->setPosition(StickLooks[type_].position);
    skeleton_->setScale(0.5f);
    addChild(skeleton_);
}

void GridEdge::addImage(int column) {
    image_ = Sprite::create(code_ == Stone ? StonePicture : WholePicture);
    if (!image_) return;
    const bool leftHalf = column < LeftHalf;
    const float scale = ImageWidth / image_->getContentSize().width;
    Size size = image_->getContentSize() * scale;
    Vec2 shift;
    if (type_ == Vertical) {
        // Rotating the picture leaves its content size alone, so the sides are swapped by hand. A
        // 160 by 20 picture gets scale 0.5 and measures 80 by 10; a vertical wall then takes 10 by
        // 80, with the picture at its middle.
        std::swap(size.width, size.height);
        image_->setRotation(leftHalf ? -90.f : 90.f);
        if (code_ == Stone) shift = leftHalf ? Vec2(0, 2) : Vec2(-3, 0);
    }
    image_->setCascadeOpacityEnabled(true);
    image_->setScale(scale);
    image_->setPosition(size.half() + shift);
    setContentSize(size);
    addChild(image_);
}

Vec2 GridEdge::mapGrid2OrdinaryPos(Vec2 grid, int type) {
    // Grid rows count down from the top, positions up from the bottom. With 9 rows, a horizontal
    // wall at (2, 3) lies 2.5 cells across and 6 up, the middle of its cell's top side; a vertical
    // one 2 across and 5.5 up.
    const float rows = float(BoardPlayModel::instance()->getTileCodes().rows()), margin = getTileEdgePixel();
    Vec2 cells;
    if (type == Horizontal) cells = {grid.x + 0.5f, rows - grid.y};
    if (type == Vertical) cells = {grid.x, rows - 0.5f - grid.y};
    return cells * CellSize + Vec2(margin, margin);
}

Vec2 GridEdge::ordinary2GridPos(Vec2 position, int type) {
    const float margin = getTileEdgePixel();
    const Vec2 cells = (position - Vec2(margin, margin)) / CellSize;
    if (type == Horizontal) return {cells.x, float(WindowSize) - cells.y};
    if (type == Vertical) return {cells.x, float(WindowSize) - 0.5f - cells.y};
    return {};
}

std::string GridEdge::describe() const { return "GridEdge " + std::to_string(code_); }

void GridEdge::addScore() {
    if (const ParseScore *score = BoardPlayModel::instance()->getScoreParser()) score->handlerSpecialItem(this);
}

void GridEdge::leaveBoard() {
    Board *board = Board::instance();
    if (!board) return;
    // gridPos_ is on the level's map, but the board finds its walls by window cell.
    board->removeGridEdge(board->mapToWindow(gridPos_), type_);
    DroppableItem::setDirty(true); // the way may be free now
}

void GridEdge::showMask(const char *picture) {
    Sprite *mask = image_ ? Sprite::create(picture) : nullptr;
    if (!mask) return;
    mask->setPosition(image_->getPosition());
    mask->setScale(image_->getScale());
    mask->setRotation(image_->getRotation());
    addChild(mask);
    mask->runAction(act::sequence({act::wait(CrackTime), act::removeSelf()}));
}

void GridEdge::crack() {
    showMask(WholeMask);
    runAction(act::sequence({act::wait(CrackTime), act::call([this] {
                                 if (image_) image_->setSpriteFrame(CrackedPicture);
                             })}));
}

void GridEdge::onShocked(Ref *) {
    if (isSolid()) return;
    ++hitCount_;
    // Further hits may come while the broken wall waits out CrackTime; without this stop it would
    // score and leave again.
    if (hitCount_ > 2) return;
    playBreakSound();
    if (hitCount_ == 1) return crack();
    addScore();
    showMask(CrackedMask);
    // The wall blocks until the mask's time is over. leaveBoard comes before removeSelf because it
    // still reads the wall's fields.
    runAction(act::sequence({act::wait(CrackTime), act::call([this] { leaveBoard(); }), act::removeSelf()}));
}

void GridEdge::onSpecialDisposed() {
    // The code is tested first, so a clearing adds no hit to walls that crack.
    if (code_ != ChocolateStick || ++hitCount_ > 1) return;
    addScore();
    if (skeleton_) skeleton_->play(0, StickLooks[type_].breaks, false);
    // A stick opens the way at once, unlike a cracked wall; its node stays for StickTime just to
    // show the breaking.
    leaveBoard();
    runAction(act::sequence({act::wait(StickTime), act::removeSelf()}));
    playBreakSound();
}

void GridEdge::onShockedForGuideBoard(Ref *) {
    if (image_ && code_ != Stone) crack();
}
