/*
 * Fires the boosts that the player has swapped or tapped, in two phases. armLastMove() or
 * checkSwap() marks them as touched and notes the swap partner; after that checkReadyToDispose()
 * tells whether one is marked, and disposeBySwamp() calls bomb() on those. cancelAllTouched()
 * takes the marks away without firing. Apart from this, two static methods supply hints for the
 * whole board, and each piece can open one text cloud of its own.
 */
#include "Tiles/BaseSuperItem.h"

#include "App/GameTextModel.h"
#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "Board/Board.h"
#include "Board/JamDecoration.h"
#include "Board/LevelStage.h"
#include "Engine/CloudBackground.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostCodes.h"
#include "platform/base/Clock.h"

#include <algorithm>

namespace {

constexpr int LegacyCodes[] = {145, 146};
constexpr int CloudZ = 3;

// How jam shows that it moves; rows grow downward.
struct JamWay {
    Vec2 step;
    int code;
};
constexpr JamWay JamWays[] = {{Above, 1}, {Below, 2}, {ToRight, 3}, {ToLeft, 4}};

bool isBoost(const BaseItem *item) { return item && item->getType() == BoostItemType; }
bool isRainbow(const BaseItem *item) { return item && item->getItemCode() == RainbowBoost; }

BaseSuperItem *superItem(BaseItem *item) { return dynamic_cast<BaseSuperItem *>(item); }

// Held, as firing one may take others away.
std::vector<RefPtr<BaseSuperItem>> superItemsOf(const Board *board) {
    std::vector<RefPtr<BaseSuperItem>> items;
    if (board)
        for (BaseItem *item : board->getBoardSuperItems())
            if (BaseSuperItem *super = superItem(item)) items.emplace_back(super);
    return items;
}

// A rainbow needs a colour to clear, or another boost.
bool canFireWith(const BaseItem *boost, const BaseItem *partner) {
    return partner->getColor() != -1 || isBoost(partner) || !isRainbow(boost);
}

void moveJam(Board &board, Vec2 from, Vec2 to) {
    // A step that isn't exactly one of the four matches nothing, and no jam is added.
    for (const JamWay &way : JamWays)
        if (way.step == to - from) board.addJamDecoration(int(to.x), int(to.y), way.code);
}

// A boost takes jam along to a cell without any; a rainbow does with a plain piece as its partner.
void carryJam(Board &board, const BaseItem *a, const BaseItem *b, Vec2 from, Vec2 to) {
    if (!isBoost(a) && !isBoost(b)) return;
    // With a rainbow in the swap, the other piece needs a colour from the plain range. A rainbow
    // moved into an empty cell has no partner and stops here too.
    if (isRainbow(a) || isRainbow(b)) {
        const BaseItem *partner = isRainbow(a) ? b : a;
        if (!partner || partner->getColor() == -1 || partner->getColor() > LastColor) return;
    }
    // Jam must lie on the boost's own cell and not on the other. If both cells have it, or
    // neither, nothing moves; as the two conditions exclude each other, there is at most one move
    // even between two boosts.
    const bool jamFrom = board.getJamDecoration(from), jamTo = board.getJamDecoration(to);
    if (isBoost(a) && jamFrom && !jamTo)
        moveJam(board, from, to);
    else if (isBoost(b) && jamTo && !jamFrom)
        moveJam(board, to, from);
}

} // namespace

BaseSuperItem::BaseSuperItem() = default;

BaseSuperItem::~BaseSuperItem() = default;

bool BaseSuperItem::isSuperItem(int code) { return isSingleBoost(code) || isOneOf(LegacyCodes, code); }

// Any other code is refused before DroppableItem changes anything.
bool BaseSuperItem::reset(int code) { return isSuperItem(code) && DroppableItem::reset(code); }

bool BaseSuperItem::standsOnCell() const { return tile_ && tile_->getItem() == this; }

void BaseSuperItem::cleanup() {
    DroppableItem::cleanup();
    swampedItem_ = nullptr; // two boosts hold each other
}

float BaseSuperItem::onDisposed(Ref *) {
    closeCloud();
    return bomb();
}

float BaseSuperItem::onSpecialDisposedForGuideBoard(DemoBoard *) {
    closeCloud();
    return 0;
}

void BaseSuperItem::touchOnce() {
    touched_ = true;
    SoundModel::instance()->playEffect("Music/Effect/TouchJelly.mp3");
}

void BaseSuperItem::stopSelectStatus() {
    DroppableItem::stopSelectStatus();
    touched_ = selected_ = false;
    swampedItem_ = nullptr;
    closeCloud();
}

void BaseSuperItem::stopPrompt() {
    DroppableItem::stopPrompt();
    closeCloud();
}

void BaseSuperItem::armLastMove() {
    const Board *board = Board::instance();
    if (!board) return;
    const Vec2 from = board->getLastMoveSrcPoint(), to = board->getLastMoveDestPoint();
    // A tap from a cell to itself sets only the mark; swapCell_ and swampedItem_ are left as they
    // were.
    if (from != to) return checkSwap(from, to);
    if (BaseSuperItem *tapped = superItem(board->getItem(from))) tapped->touched_ = true;
}

void BaseSuperItem::checkSwap(Vec2 from, Vec2 to) {
    Board *board = Board::instance();
    BaseItem *a = board ? board->getItem(from) : nullptr, *b = board ? board->getItem(to) : nullptr;
    if (!a) return;
    const auto arm = [](BaseItem *item, BaseItem *partner, Vec2 cell, bool isDestPos) {
        BaseSuperItem *super = superItem(item);
        if (!super || !canFireWith(item, partner)) return;
        super->touched_ = true;
        super->swapCell_ = cell;
        super->swampedItem_ = partner;
        super->isDestPos_ = isDestPos;
    };
    // For a boost dragged from (2,3) onto a plain piece at (3,3), the first call arms it with
    // swapCell_ (2,3) and isDestPos_ true, and the second finds no BaseSuperItem and does nothing.
    // Two boosts are both armed, each holding the other.
    if (b) {
        arm(a, b, from, true);
        arm(b, a, to, false);
    } else if (BaseSuperItem *super = superItem(a); super && !isRainbow(a)) {
        // Moved into an empty cell, a boost fires without a partner. A rainbow isn't armed, having
        // no colour to clear.
        super->touched_ = true;
        super->swapCell_ = from;
    }
    carryJam(*board, a, b, from, to);
}

bool BaseSuperItem::checkReadyToDispose() {
    return std::ranges::any_of(superItemsOf(Board::instance()), [](const auto &item) { return item->touched_; });
}

float BaseSuperItem::disposeBySwamp() {
    float wait = 0;
    // The mark is read when a piece's turn comes, so one that an earlier bomb() has unmarked is
    // skipped. All start together, which makes the longest wait the right one: 0.4 and 0.9 seconds
    // give 0.9, not 1.3.
    for (const auto &item : superItemsOf(Board::instance()))
        if (item->touched_) wait = std::max(wait, item->bomb());
    return wait;
}

void BaseSuperItem::cancelAllTouched() {
    for (const auto &item : superItemsOf(Board::instance())) item->stopSelectStatus();
}

bool BaseSuperItem::hasTouchDisposeItem() {
    const Board *board = Board::instance();
    // Without a board the list is empty, so the loop, which uses the pointer unchecked, doesn't
    // run.
    for (const auto &item : superItemsOf(board)) {
        // Other boosts can be fired by a tap alone. A rainbow needs a plain piece or a boost
        // beside it with no edge between.
        if (!isRainbow(item)) return true;
        const Vec2 cell = item->getTile()->getPoint();
        for (Vec2 offset : NearOffsets) {
            const BaseItem *near = board->getItem(cell + offset);
            if (near && (near->getType() == PieceType || isBoost(near)) && !board->hasEdgeBetween(cell, cell + offset))
                return true;
        }
    }
    return false;
}

// Even with a boost on the board, a hint is given only about half the time.
bool BaseSuperItem::promptItem() { return !superItemsOf(Board::instance()).empty() && Dice::next01() < 0.5f; }

std::vector<Vec2> BaseSuperItem::getMatchedPoints() {
    const Board *board = Board::instance();
    std::vector<std::vector<Vec2>> moves;
    // Collects each possible swap as a pair, the boost's cell first, and picks one at random. Two
    // boosts side by side can enter the same swap once from each side, which doubles its chance.
    // An empty result means that there is nothing to show.
    for (const auto &item : superItemsOf(board)) {
        const Vec2 cell = item->getTile()->getPoint();
        for (Vec2 offset : NearOffsets) {
            const BaseItem *near = board->getItem(cell + offset);
            if (near && near->canBeSwapped() && !board->hasEdgeBetween(cell, cell + offset))
                moves.push_back({cell, cell + offset});
        }
    }
    return moves.empty() ? std::vector<Vec2>() : moves[std::size_t(Dice::next()) % moves.size()];
}

void BaseSuperItem::afterTouchEnd() {
    if (cloud_)
        closeCloud();
    else
        showCloud();
}

void BaseSuperItem::showCloud() {
    const Board *board = Board::instance();
    Node *stage = LevelStage::instance().getNode();
    if (!tile_ || !board || !stage) return;
    // Call this only while no cloud is open, as afterTouchEnd() does. A second one would take over
    // the reference, and closeCloud() could no longer reach the first.
    cloud_ = CloudBackground::create(GameTextModel::instance()->getText("super_item_cloud_text"), 0.5f, true);
    if (!cloud_) return;
    const bool atEdge = tile_->getX() == board->getRightEdge();
    // The cloud is a child of the stage and not of the tile, so the point is converted through
    // world space. It doesn't follow the piece, and at the right edge it shifts left instead of
    // right.
    cloud_->setPosition(stage->convertToNodeSpace(tile_->convertToWorldSpace({37, 55.5f})) +
                        (atEdge ? Vec2(-15, 53) : Vec2(20, 60)));
    if (atEdge) cloud_->setScale(0.97f);
    stage->addChild(cloud_, CloudZ);
}

void BaseSuperItem::closeCloud() {
    // Giving up the reference at once lets the next touch open a new cloud while this one is still
    // leaving.
    if (cloud_) cloud_->exitWithAnimation();
    cloud_ = nullptr;
}
