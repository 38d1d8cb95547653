/*
 * Multiplies what a match is worth when it lies beside a double item and its colour is a goal of
 * the level. doubleNextMatch() looks at the board's current match, gives its pieces the number of
 * doubles beside it, plays their animation and holds the match while that is seen. The number
 * stored in the pieces also marks the match as done, so it isn't doubled again when its turn comes
 * back.
 */
#include "Blockers/Covers/DoubleItem.h"

#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Blockers/Covers/HeldMatch.h"
#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Engine/MotionActions.h"
#include "Engine/Show.h"
#include "Items/NormalItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/TargetData.h"
#include "Level/WinConditionManager.h"
#include "Match/MatchPattern.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"
#include "platform/scene/ParticleSystem.h"

#include <algorithm>

namespace {

constexpr int DoubleCode = 131, PieceLikeType = 45;
constexpr float ShownFor = 1.1f;
constexpr Vec2 Middle{CellSize / 2, CellSize / 2};
constexpr int SignZ = 29, SandZ = 30, SoundGap = 100;

// By the side on which the match lies: in the order of NearOffsets.
constexpr Vec2 Recoils[] = {{37, 47}, {37, 27}, {27, 37}, {47, 37}};

// Needs a board; the callers in this class have checked for one. Gives null for an empty cell or
// another type of item.
NormalItem *pieceAt(Vec2 cell) {
    BaseItem *item = Board::instance()->getItem(cell);
    return item && item->getType() == PieceType ? dynamic_cast<NormalItem *>(item) : nullptr;
}

// The range is checked first, so other colours never reach the search for a goal.
bool isWanted(int color) {
    return color >= 1 && color <= 6 &&
           WinConditionManager::instance()->getTargetIndex(TargetData::Item, color, true) >= 0;
}

// Goes through the window's cells, so a double that touches several cells of the match is still
// listed once. Without a board, a match or a wanted colour the list is empty.
std::vector<DoubleItem *> doublesBeside(const MatchPattern *match) {
    std::vector<DoubleItem *> found;
    const Board *board = Board::instance();
    if (!board || !match || !isWanted(match->getColor())) return found;
    for (Vec2 cell : WindowCells) {
        auto *item = dynamic_cast<DoubleItem *>(board->getItem(cell));
        if (item && item->getItemCode() == DoubleCode && match->getPointGroupNoIce().isAdjacent(cell))
            found.push_back(item);
    }
    return found;
}

} // namespace

void DoubleItem::build() {
    BaseItem::build();
    addContentSprite();
}

bool DoubleItem::reset(int code) {
    if (!BaseItem::reset(code)) return false;
    showPicture(getResouceName(code));
    return true;
}

// One piece, or one item of the similar type, is enough. An empty list gives false.
bool DoubleItem::needToCheckDoubleItem(const std::vector<Vec2> &cells) {
    const Board *board = Board::instance();
    return board && std::ranges::any_of(cells, [board](Vec2 cell) {
               const BaseItem *item = board->getItem(cell);
               return item && (item->getType() == PieceType || item->getType() == PieceLikeType);
           });
}

int DoubleItem::getDoubleTimes(const MatchPattern *match) { return int(doublesBeside(match).size()); }

// Both asks and acts: when it returns true, the doubles have popped up and the pieces carry their
// number. Call it once for a match.
bool DoubleItem::isDoubleItemWork(MatchPattern *match) {
    const std::vector<DoubleItem *> doubles = doublesBeside(match);
    if (doubles.empty()) return false;
    const std::vector<Vec2> &cells = match->getPointGroup().getPoints();
    for (DoubleItem *item : doubles) {
        const Vec2 own = item->getTile()->getPoint();
        // Finds the first cell of the match directly beside the double. Its place in NearOffsets
        // becomes the direction of the recoil; without such a cell only the animation is left out,
        // and the double still counts.
        const auto touching =
            std::ranges::find_if(cells, [own](Vec2 cell) { return std::ranges::count(NearOffsets, cell - own) != 0; });
        if (touching != cells.end())
            item->PopUpAnimation(int(std::ranges::find(NearOffsets, *touching - own) - NearOffsets.begin()));
    }
    // The pieces get the count of doubles, not a factor built up piece by piece: two doubles
    // beside the match set 2 on every piece in it.
    for (Vec2 cell : cells)
        if (NormalItem *piece = pieceAt(cell)) piece->setDoubleTimes(int(doubles.size()));
    return true;
}

void DoubleItem::PlayNormalItemAnimation(const std::vector<Vec2> &cells) {
    for (Vec2 cell : cells)
        if (NormalItem *piece = pieceAt(cell)) piece->playDoubleAnimation();
}

// Returns the seconds the match is held, or 0 when it can be cleared now.
float DoubleItem::doubleNextMatch() {
    Board *board = Board::instance();
    const RefPtr<MatchPattern> match = board ? board->getCurrentDisposedPattern() : nullptr;
    if (!match || !BoardPlayModel::instance()->hasItemType(DoubleType)) return 0;
    const std::vector<Vec2> &cells = match->getPointGroup().getPoints();
    const bool isDoubled = std::ranges::any_of(cells, [](Vec2 cell) {
        const NormalItem *piece = pieceAt(cell);
        return piece && piece->getDoubleTimes() > 0;
    });
    // The order matters: isDoubleItemWork() changes the pieces, so it comes last, after the tests
    // that merely look.
    if (isDoubled || !needToCheckDoubleItem(cells) || !isDoubleItemWork(match)) return 0;
    PlayNormalItemAnimation(cells);
    holdMatch(cells, ShownFor);
    return ShownFor;
}

void DoubleItem::PopUpAnimation(int direction) {
    SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/DoubleBonbon.mp3", SoundGap);
    Node *scene = LevelStage::instance().getNode();
    if (Sprite *sign = addPicture(scene, "Item/Fudge_X2.png", LevelStage::inScene(this, Middle), SignZ)) {
        fitToCell(sign);
        sign->setOpacity(0);
        // The rise takes 0.9 seconds, as long as the fading in, waiting and fading out together
        // (0.2 + 0.5 + 0.2), and ends before the match is let go at 1.1.
        sign->runAction(act::easeOut(act::moveTo(0.9f, LevelStage::inScene(this, {37, 100})), 2.5f));
        sign->runAction(act::sequence({act::fadeIn(0.2f), act::wait(0.5f), act::fadeOut(0.2f), act::removeSelf()}));
    }
    addParticles(scene, "Effect/FudgeSandSpray.plist", LevelStage::inScene(this, Middle), SandZ);
    if (!contentSprite_) return;
    // A second match may come while the last recoil still runs. Stopping it and going back to the
    // middle keeps the moves from adding up.
    contentSprite_->stopAllActions();
    contentSprite_->setPosition(Middle);
    const Vec2 recoil = direction >= 0 && direction < 4 ? Recoils[direction] : Vec2();
    contentSprite_->runAction(
        act::sequence({act::easeOut(act::moveTo(0.15f, recoil), 2.5f), act::easeIn(act::moveTo(0.15f, Middle), 5)}));
    // Runs beside the recoil: the picture is first scaled to 0.4 by 0.6, then springs back to 0.5
    // both ways.
    contentSprite_->runAction(
        act::sequence({act::setScaleTo(0.4f, 0.6f), MyEaseElasticOut::create(act::scaleTo(0.8f, 0.5f), 0.2f, 3.5f)}));
}
