/*
 * Breaks a ball when something beside it is cleared and puts a piece in its place shortly after.
 * The status goes from Whole to Breaking, and later calls are ignored until reset(). The new piece
 * takes the colour handed in if that is a valid one, otherwise getRandomColor() picks it. On the
 * level board the break scores, counts for the goals and is queued with the other disposals; on a
 * guide board the item's own action makes the swap and nothing counts.
 */
#include "Blockers/Layers/ChocolateItem.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "Board/Board.h"
#include "Board/ItemPool.h"
#include "Board/LevelStage.h"
#include "Engine/AnimationManager.h"
#include "Engine/Show.h"
#include "Items/DemoBoard.h"
#include "Items/NormalItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/RandomGenerator.h"
#include "Level/WinConditionManager.h"
#include "Match/DropLockItemManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"
#include "platform/scene/ParticleSystem.h"

namespace {

constexpr float TurnsAfter = 0.2f;
constexpr int SoundGap = 100, DustZ = 10, Fragments = 12;
constexpr ColorF DustStart{0.8f, 0.8f, 0.76f, 1}, DustEnd{0.88f, 0.7f, 0.7f, 1};

constexpr Vec2 Around[] = {{-1, -1}, {-1, 0}, {-1, 1}, {0, -1}, {0, 1}, {1, -1}, {1, 0}, {1, 1}};

// Any other code sends onNearByDispose() to a random colour.
bool isPieceColor(int code) { return (code >= 1 && code <= LastColor) || code == SuperPiece; }

int pick(const std::vector<int> &colors) {
    return colors[std::size_t(RandomGenerator::getInstance()->randomArrayIndex(int(colors.size())))];
}

// A missing item or one that is not a piece adds nothing, so empty cells and blockers need no
// check by the caller.
void addColor(std::vector<int> &colors, BaseItem *item) {
    if (const auto *piece = dynamic_cast<NormalItem *>(item)) colors.push_back(piece->getColor());
}

} // namespace

// Tries one source after another until one has colours: the eight neighbours, all pieces on the
// board, the level's starting pieces, the colours among its goals, and last 1 to 6. NoCell skips
// the neighbours. Repeats are kept, so a colour found three times among four pieces fills three of
// the four entries.
int ChocolateItem::getRandomColor(Vec2 cell) {
    const Board *board = Board::instance();
    if (!board) return 1;
    std::vector<int> colors;
    if (cell != NoCell)
        for (Vec2 offset : Around) addColor(colors, board->getItem(cell + offset));
    if (colors.empty())
        for (BaseItem *item : board->getBoardItemsByType(PieceType)) addColor(colors, item);
    if (!colors.empty()) return pick(colors);

    const int first = BoardPlayModel::instance()->getRandomInitialzationNormalItemCode();
    // -1 means that the level offers no starting colour.
    if (first != -1) return first;
    for (const TargetData &goal : WinConditionManager::instance()->getTargets())
        if (goal.getType() == TargetData::Item && isPieceColor(goal.getCode())) colors.push_back(goal.getCode());
    return pick(colors.empty() ? std::vector<int>{1, 2, 3, 4, 5, 6} : colors);
}

void ChocolateItem::build() {
    DroppableItem::build();
    addContentSprite();
}

bool ChocolateItem::reset(int code) {
    if (!DroppableItem::reset(code)) return false;
    status_ = Whole;
    updateContent();
    return true;
}

void ChocolateItem::updateContent() {
    showPicture(status_ == Whole ? "Item/Chocolate/full.png" : "Item/Chocolate/block.png");
}

float ChocolateItem::onNearByDispose(int newCode, bool onMainBoard, Node *layer) {
    if (!layer || !tile_ || isFalling_ || status_ == Breaking) return 0;
    // Set before showBreak(), whose updateContent() picks the broken picture by it. It also stops
    // a second clearing beside the ball from counting twice.
    status_ = Breaking;
    if (onMainBoard) {
        LevelStage::collect(tile_, TargetData::Item, itemCode_, 1);
        addScoreForSpecialItem(this);
    }
    showBreak(onMainBoard, layer);
    const int code = isPieceColor(newCode) ? newCode : getRandomColor(NoCell);

    if (!onMainBoard) {
        // The action belongs to the ball, so it ends if the ball goes first. The guide board is
        // found as the parent of the layer, and the tile is tested again because 0.2 seconds have
        // passed.
        runAction(act::sequence({act::wait(TurnsAfter), act::call([this, code, layer] {
                                     auto *demo = dynamic_cast<DemoBoard *>(layer->getParent());
                                     if (demo && tile_)
                                         demo->changeItem(tile_->getX(), tile_->getY(),
                                                          ItemPool::instance()->createItem(code));
                                 })}));
        return 0;
    }
    SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/CocoBallCrush.mp3", SoundGap);
    // It stays where it is until then, and so does the turn.
    const auto lock = std::make_shared<DropLock>(tile_->getPoint());
    ItemDisposeHelper::getInstance()->insert(TurnsAfter, [self = RefPtr<ChocolateItem>(this), lock, code] {
        Board *board = Board::instance();
        const BaseTile *cell = self->getTile();
        // In the meantime the ball may have lost its cell or been replaced there; then whatever is
        // in the cell is left alone.
        if (!board || !cell || cell->getItem() != self) return;
        board->changeItem(cell->getX(), cell->getY(), ItemPool::instance()->createItem(code));
        board->tryToDrop(0, cell->getPoint());
    });
    return 0;
}

void ChocolateItem::showBreak(bool onMainBoard, Node *layer) {
    updateContent();
    if (ParticleSystem *dust = addParticles(layer, "Effect/NormalDisposeRed.plist",
                                            getPosition() + contentSprite_->getPosition(), DustZ)) {
        // The particle file is made for another colour, so both ends are set to pale cocoa tones
        // before it starts.
        dust->setStartColor(DustStart);
        dust->setEndColor(DustEnd);
        dust->start();
    }
    // On the level board the fragments fly in the scene and need scene coordinates; on a guide
    // board they stay in the layer, where the ball's own position fits.
    AnimationManager::instance()->runBreakParticleAnimation(onMainBoard ? LevelStage::inScene(this, {}) : getPosition(),
                                                            onMainBoard ? LevelStage::instance().getNode() : layer,
                                                            "Item/Chocolate/fragments/%02d.png", 1, Fragments);
}
