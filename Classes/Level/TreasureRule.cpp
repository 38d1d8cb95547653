/*
 * Hides treasures under clay and works out how each one's picture is placed, scaled and turned.
 * The clay matrix is read first and sets the size of the treasure matrix; then one layout is drawn
 * and its pieces are marked by id and listed. Layout and turning are rolled with Dice, which
 * leaves the shared random table of play untouched.
 */
#include "Level/TreasureRule.h"

#include "App/Utils.h"
#include "Level/BoardPlayModel.h"
#include "Level/BuriedPieces.h"
#include "Level/LevelRecord.h"
#include "Level/MapParser.h"
#include "platform/base/Clock.h"

#include <algorithm>

namespace {

constexpr int DeepestClay = 2;

// How many cells the drawn picture is long and short.
struct PictureSize {
    int eleType, firstPng, lastPng;
    float longSide, shortSide;
};
constexpr PictureSize PictureSizes[] = {
    {4, 1, 3, 1, 2},
    {4, 4, 4, 10, 5},
};
constexpr PictureSize SquarePicture{0, 0, 0, 5, 5}; // of the other pieces of types 4 and 5
constexpr PictureSize PlainPicture{0, 0, 0, 8, 4};

const PictureSize &pictureSize(int eleType, int png) {
    for (const PictureSize &row : PictureSizes)
        if (row.eleType == eleType && png >= row.firstPng && png <= row.lastPng) return row;
    // Types 4 and 5 fall back to the square picture when no row matches; other types use the plain
    // one.
    return eleType == 4 || eleType == 5 ? SquarePicture : PlainPicture;
}

} // namespace

TreasureRuleData *TreasureRuleData::create(int range, int x, int y, int pngIndex, int id, int eleType, int boardIndex) {
    return createRef<TreasureRuleData>(range, x, y, pngIndex, id, eleType, boardIndex);
}

bool TreasureRuleData::init(int range, int x, int y, int pngIndex, int id, int eleType, int boardIndex) {
    id_ = id;
    // The tens are the width and the units the height, so 42 is 4 wide and 2 high.
    width_ = range / 10;
    height_ = range % 10;
    pngIndex_ = pngIndex;
    boardIndex_ = boardIndex;
    eleType_ = eleType;
    start_ = {static_cast<float>(x), static_cast<float>(y)};
    end_ = start_ + Vec2(static_cast<float>(width_ - 1), static_cast<float>(height_ - 1));
    calOrdinaryMidPos();
    chooseLook();
    return true;
}

void TreasureRuleData::calOrdinaryMidPos() {
    midTile_ = (start_ + end_ + Vec2(1, -1)) / 2;
    // In play mode 4 each further board lies 9 cells higher in pixels. A piece from (2, 3) to (5,
    // 4) has its middle at (4, 3): 5 cells up on board 0, 14 on board 1.
    const int shift = BoardPlayModel::instance()->getPlayMode() == 4 ? 9 * boardIndex_ : 0;
    const float margin = getTileEdgePixel();
    midOrdinary_ = {midTile_.x * CellSize + margin, (static_cast<float>(8 + shift) - midTile_.y) * CellSize + margin};
}

void TreasureRuleData::chooseLook() {
    const auto width = static_cast<float>(width_), height = static_cast<float>(height_);
    const PictureSize &size = pictureSize(eleType_, pngIndex_);
    const bool upright = eleType_ == 4 && pngIndex_ != 4;
    // The picture is turned when the piece lies across the picture's own direction; type 5 is
    // never turned.
    const bool turned = eleType_ != 5 && (width_ >= height_) != upright;
    // Scaling follows the turned picture: a plain 4 by 2 piece is turned, giving 4 / 8 and 2 / 4,
    // so 0.5 both ways.
    scaleX_ = width / (turned ? size.longSide : size.shortSide);
    scaleY_ = height / (turned ? size.shortSide : size.longSide);
    rotation_ = !turned ? 0.f : Dice::next01() * 10 < 5 ? 90.f : -90.f;
}

TreasureRule *TreasureRule::create(Array *treasure, Array *clay) { return createRecord<TreasureRule>(treasure, clay); }

bool TreasureRule::initWithJson(Array *treasure, Array *clay) {
    if (!MapParser::parseMatrix(clay, clay_)) return false;
    // One layer count outside 0 to 2 refuses the whole rule.
    if (!std::ranges::all_of(clay_, [](int layer) { return layer >= 0 && layer <= DeepestClay; })) return false;
    treasures_.resize(clay_.columns(), clay_.rows());
    pieces_.clear();
    if (treasure && treasure->size() > 0) layOut(treasure);
    return true;
}

// One of the layouts, by chance.
void TreasureRule::layOut(Array *layouts) {
    const int chosen = static_cast<int>(Dice::next01() * static_cast<float>(layouts->size()));
    // The cap keeps the index in range should the roll reach the size. The caller has made sure
    // that there is at least one layout.
    Array *layout = layouts->array(std::min(chosen, layouts->size() - 1));
    for (int i = 0; layout && i < layout->size(); ++i) {
        Dictionary *json = layout->dictionary(i);
        if (!json) continue;
        const Vec2 start = MapParser::parseCell(json, "posX", "posY");
        TreasureRuleData piece;
        const int id = static_cast<int>(pieces_.size()) + 1;
        piece.init(BaseData::getIntValue(json, "range"), static_cast<int>(start.x), static_cast<int>(start.y),
                   BaseData::getIntValue(json, "pngIndex"), id, std::max(1, BaseData::getIntValue(json, "type")), 0);
        // Where pieces overlap, the earlier one keeps the cell, though both stay in the list.
        markPiece(treasures_, piece.getTreasureStartPoint(), piece.getTreasureEndPoint(), id, Overlap::KeepsFirst);
        pieces_.push_back(piece);
    }
}

// Only the matrix is cleared; the piece stays listed, so useFlowerClay gives the same answer after
// collecting.
void TreasureRule::collectTreasure(int id) { clearPiece(treasures_, id); }

bool TreasureRule::useFlowerClay() {
    const TreasureRule *rule = BoardPlayModel::instance()->getTreasureRule();
    if (!rule || rule->pieces_.empty()) return false;
    // The first piece speaks for the whole level.
    const int type = rule->pieces_.front().getEleType();
    return type == 4 || type == 5;
}
