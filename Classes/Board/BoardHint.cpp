/*
 * Shows the player the selected tile and a possible move. A hint comes either from the match
 * finder or, in a level with a tutorial, from its prescribed swap; both end in showHint, which
 * draws one frame and sets the matched items moving. stopPrompt undoes both parts.
 */
#include "Board/Board.h"

#include "Board/LevelStage.h"
#include "Board/MatchHintFrame.h"
#include "Items/NormalItem.h"
#include "Match/MatchFindOne.h"
#include "platform/action/Actions.h"
#include "platform/scene/Sprite.h"

#include <algorithm>

namespace {
constexpr int HintFrameZ = 9, SelectedZ = -7;
}

void Board::showSelectedTile(Vec2 cell) {
    // Made at the first selection and then only moved and shown, so the endless fade is started
    // once. If the picture could not be loaded, the next call tries again.
    if (!selectedTileSprite_) {
        selectedTileSprite_ = Sprite::create("Board/tile_selected.png");
        if (!selectedTileSprite_) return;
        selectedTileSprite_->setAnchorPoint({0, 0});
        addChild(selectedTileSprite_, SelectedZ);
        selectedTileSprite_->runAction(act::repeatForever(act::sequence({act::fadeTo(0.4f, 110), act::fadeIn(0.4f)})));
    }
    selectedTileSprite_->setPosition(cellCorner(cell));
    selectedTileSprite_->setVisible(true);
}

void Board::hideSelectedTile() {
    if (selectedTileSprite_) selectedTileSprite_->setVisible(false);
}

void Board::showPrompt() {
    if (LevelStage::instance().hasTutorial()) return; // it shows its own swap
    const swapObject best = MatchFindOne::instance()->findDisposed();
    if (!best.exists()) return;
    const std::vector<Vec2> matched = best.getMatchedPoints();
    // The item that moves is the one whose cell is in the match. If first is (2, 3), second is (2,
    // 4) and only (2, 4) is matched, the hint moves (2, 4) towards (2, 3). With both matched,
    // first moves.
    const bool firstMoves = std::ranges::find(matched, best.first) != matched.end();
    showHint(matched, firstMoves ? best.first : best.second, firstMoves ? best.second : best.first,
             best.isBoostPromp());
}

void Board::showTutorialPrompt() {
    LevelStage &stage = LevelStage::instance();
    if (!stage.hasTutorial()) return;
    const LevelStage::TutorialSwap swap = stage.getTutorialSwap();
    // A tutorial swap with a single matched cell is shown as a boost hint.
    showHint(swap.matched, swap.from, swap.to, swap.matched.size() == 1);
}

void Board::showHint(const std::vector<Vec2> &matched, Vec2 moving, Vec2 target, bool isBoostHint) {
    // Removing the old frame first keeps a single frame on the board, however often hints are
    // asked for.
    removeHintFrame();
    hintFrame_ = MatchHintFrame::create(matched, moving, target, isBoostHint);
    if (hintFrame_) addChild(hintFrame_, HintFrameZ);
    for (Vec2 cell : matched) {
        BaseItem *item = getItem(cell);
        if (!item) continue;
        // Only the moving item learns its swap partner; the rest of the match, or a moving item
        // that cannot be swapped, gets null.
        item->showPrompt(cell == moving && item->canBeSwapped() ? getItem(target) : nullptr);
    }
}

void Board::removeHintFrame() {
    if (hintFrame_) hintFrame_->removeFromParent();
    // Reset so that a second call finds nothing to remove.
    hintFrame_ = nullptr;
}

void Board::stopPrompt() {
    removeHintFrame();
    for (Vec2 cell : WindowCells)
        if (BaseItem *item = getItem(cell)) item->stopPrompt();
}

void Board::stopWrapAnimation() {
    for (Vec2 cell : WindowCells)
        if (auto *piece = dynamic_cast<NormalItem *>(getItem(cell))) piece->onWrapAnimationFinished();
}
