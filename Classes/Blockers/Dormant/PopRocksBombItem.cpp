/*
 * Runs the blast of a bomb that stands in for a plain piece. setNormalItem stores the code and
 * count of that piece, and disposeAll later fires the bombs found on the board together.
 * crossDispose works in two steps: traversal, near items, edges and sound at once, then a delayed
 * task that puts the piece back and clears the cells. Durations are merged by maximum, not added,
 * because the effects run side by side.
 */
#include "Blockers/Dormant/PopRocksBombItem.h"

#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/ItemPool.h"
#include "Items/BaseAccumulateItem.h"
#include "Items/DisposeNearItem.h"
#include "Match/DisposeChainModel.h"
#include "Match/ItemDisposeHelper.h"
#include "Tiles/BaseTile.h"
#include "Tiles/GridEdge.h"

#include <algorithm>

namespace {
constexpr int BombCode = 560, ClearCause = 6;
constexpr float ClearsAfter = 0.36f, ExplosionTime = 0.78f;
} // namespace

PopRocksBombItem *PopRocksBombItem::create() { return createRef<PopRocksBombItem>(BombCode); }

// Gathers the bombs before the first one fires, so a blast that changes the board can't disturb
// the scan, and the counted references keep each bomb alive until its turn.
float PopRocksBombItem::disposeAll() {
    const Board *board = Board::instance();
    std::vector<RefPtr<PopRocksBombItem>> bombs;
    for (Vec2 cell : WindowCells)
        if (auto *bomb = board ? dynamic_cast<PopRocksBombItem *>(board->getItem(cell)) : nullptr)
            bombs.emplace_back(bomb);
    float longest = 0;
    for (const auto &bomb : bombs) longest = std::max(longest, bomb->crossDispose());
    return longest;
}

void PopRocksBombItem::build() {
    addContentSprite(1);
    count_ = Label::createStrip("UI/general_number_atlas_small.png", Size(25, 33), '0', "");
    if (!count_) return;
    count_->setPosition({54, 20});
    addChild(count_, 2);
}

// The number is shown from two upwards; a single piece goes without one.
void PopRocksBombItem::setNormalItem(int code, int count) {
    normalItemCode_ = code;
    accNum_ = count;
    showPicture(getResouceName(code));
    if (!count_) return;
    count_->setString(num2str(count));
    count_->setVisible(count > 1);
}

float PopRocksBombItem::crossDispose() {
    Board *board = Board::instance();
    if (!tile_ || !board) return 0;
    // The delayed task captures this reference, so the bomb and its stored code outlive the wait.
    const RefPtr<PopRocksBombItem> self = this;
    const Vec2 own = tile_->getPoint();
    addScoreForSpecialItem(this);
    float wait = crossPattenJamDecoration(own);

    // The bomb's own cell comes first, and neighbours without a tile are left out, so the loop
    // below can use each tile unchecked.
    std::vector<Vec2> cells{own}, mapCells;
    for (Vec2 offset : NearOffsets)
        if (board->getTile(own + offset)) cells.push_back(own + offset);
    for (Vec2 cell : cells) {
        BaseTile *tile = board->getTile(cell);
        // Must be asked before the clearing, which starts 0.36 s from now. A tile that reports 1 s
        // gives 1.36 s, while one that reports 0.2 s gives 0.56 s and loses to ExplosionTime.
        wait = std::max(wait, tile->getSpecialDisposedDuration() + ClearsAfter);
        tile->onTraverse(this);
        mapCells.push_back(tile->getMapPoint());
    }
    const float nearTime = DisposeNearItem::tryToBreakNearItem(cells, NearDisposeType::Near);
    for (GridEdge *edge : board->getGridEdgesBetweenTiles(mapCells, false)) edge->onShocked(nullptr);
    SoundModel::instance()->playEffect("Music/Effect/pop_short_explort.mp3");
    const float floorTime = trytoBreakBottomItem();
    wait = std::max({wait, nearTime, ExplosionTime, floorTime,
                     float(DisposeChainModel::getInstance()->getStormChainNum(own)) + 0.1f});

    // The piece goes back before the cells are cleared, so the clearing of the bomb's own cell
    // meets the piece and not the bomb. If no piece can be made, the bomb just leaves.
    ItemDisposeHelper::getInstance()->insert(ClearsAfter, [self, own, cells] {
        Board *here = Board::instance();
        BaseItem *piece = here ? ItemPool::instance()->createItem(self->normalItemCode_) : nullptr;
        if (!piece) return self->leaveBoard(0);
        // The new piece already counts as one: a stored count of 3 adds 2.
        if (auto *several = dynamic_cast<BaseAccumulateItem *>(piece); several && self->accNum_ > 1)
            several->addAccumulate(Integer::create(self->accNum_ - 1), true);
        here->changeItem(int(own.x), int(own.y), piece);
        for (Vec2 cell : cells)
            if (BaseTile *tile = here->getTile(cell)) tile->onSpecialDisposed(Integer::create(ClearCause));
    });
    return wait;
}

// Yields 0 if the cell can't be a source of jam; otherwise the longest time among the neighbours
// that take it.
float PopRocksBombItem::crossPattenJamDecoration(Vec2 cell) {
    Board *board = Board::instance();
    float longest = 0;
    if (!board || !board->isValidJamSourcePos(cell)) return longest;
    for (Vec2 offset : NearOffsets)
        if (const Vec2 next = cell + offset; !board->isIgnorePosForJamDecoration(next))
            longest = std::max(longest, board->addJamDecoration(int(next.x), int(next.y), 0));
    return longest;
}
