/*
 * Charges a generator hit by hit and, on the third, throws pieces onto the board. onShocked counts
 * the level in itemCode_; emit then queues the bubbles, the flash and emitItems, which picks cells
 * and sends a piece to each, and onEmitArrived swaps the pieces. Cells about to be hit stand in
 * the level rule's getSelectedPoints, shared by the generators, and each cell added there has to
 * be taken out by letGoOf. The gates emitting_, s_emitting and s_flying show that a throw is still
 * going on.
 */
#include "Blockers/Emitters/CandyGeneratorItem.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Blockers/Emitters/Throws.h"
#include "Blockers/Flight.h"
#include "Board/Board.h"
#include "Board/BoardStateMachine.h"
#include "Board/ItemPool.h"
#include "Board/LevelStage.h"
#include "Engine/Show.h"
#include "Items/NormalItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/LargeFlowerRule.h"
#include "Level/TargetData.h"
#include "Level/WeightedPick.h"
#include "Level/WinConditionManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Match/MatchPattern.h"
#include "Tiles/BaseTile.h"

#include <algorithm>
#include <iterator>

namespace {

constexpr int Charged = 3, Inert = 4, ThrowShake = 4;
constexpr int RestZ = 11, EmittingZ = 200;
constexpr float BubblesAfter = 0.5f, FlashAfter = 1.3333f, ThrowAfter = 1.4667f, EmissionTime = 2.1667f;
constexpr int SoundLimit = 5, SoundWindow = 100;

constexpr const char *FileWords[] = {"", "hongse", "chengse", "huangse", "lvse", "lanse", "zise"};

bool isThrowable(const BaseItem *item) {
    return item && !item->isFalling() && (item->getType() == PieceType || item->getType() == BubblePieceType);
}

// Only the first goal for items counts.
bool isValueTargetItem(int code) {
    const auto &goals = BoardPlayModel::instance()->getTargets();
    const auto first =
        std::ranges::find_if(goals, [](const TargetData &goal) { return goal.getType() == TargetData::Item; });
    if (first == goals.end()) return false;
    const int type = itemCode2ItemType(code);
    // A plain piece must match the goal's exact code; for other items the same type is enough.
    return type == PieceType ? code == first->getCode() : type == itemCode2ItemType(first->getCode());
}

CandyGeneratorRule *levelRule() { return BoardPlayModel::instance()->getCandyGeneratorRule(); }

void letGoOf(Vec2 cell) {
    CandyGeneratorRule *rule = levelRule();
    if (!rule) return;
    std::vector<Vec2> &chosen = rule->getSelectedPoints();
    if (const auto found = std::ranges::find(chosen, cell); found != chosen.end()) chosen.erase(found);
}

bool isBeingCleared(const Board &board, Vec2 cell) {
    const MatchPattern *pattern = board.getCurrentDisposedPattern();
    return pattern && pattern->getPointGroup().contain(cell);
}

// Cells that move, are being cleared or are already chosen are left out, so that a random throw
// doesn't take a cell another throw is heading for. The flags tell chooseThrowTargets whether a
// cell holds a bubble piece, the generator's own colour or something the goal wants.
std::vector<Vec2> randomTargets(const Board &board, const std::vector<Vec2> &chosen, int color, int count) {
    const CellSet carried = board.getMovingPoint();
    std::vector<ThrowTarget> targets;
    for (Vec2 cell : WindowCells) {
        const BaseItem *item = board.getItem(cell);
        if (!isThrowable(item) || carried.contains(cell) || isBeingCleared(board, cell) ||
            std::ranges::count(chosen, cell))
            continue;
        targets.push_back({cell, item->getType() == BubblePieceType, item->getColor() == color,
                           isValueTargetItem(item->getItemCode())});
    }
    return chooseThrowTargets(targets, count);
}

// What a thrown piece replaces counts first.
void collectReplaced(BaseItem &item) {
    auto *piece = dynamic_cast<NormalItem *>(&item);
    if (!piece) return;
    if (item.getType() == PieceType) return piece->collectItem();
    // A bubble piece can count twice, once by the last digit of its code and once as a bubble,
    // each time with this number.
    const int count = piece->getAccNum();
    WinConditionManager *goals = WinConditionManager::instance();
    if (LevelStage::collect(item, item.getItemCode() % 10, count))
        goals->setPatternDisposeNum(goals->getPatternDisposeNum() + count);
    if (LevelStage::collect(item, BubbleCode, count)) item.setVisible(false);
}

} // namespace

Gate CandyGeneratorItem::s_emitting, CandyGeneratorItem::s_flying;

// Runs before a game starts, so that a hold left over can't keep the new board's fall from ending.
void CandyGeneratorItem::clearEmittingData() {
    s_emitting.reset();
    s_flying.reset();
}

void CandyGeneratorItem::build() {
    BaseItem::build();
    addContentSprite();
    contentSprite_->setScale(0.5f);
    contentSprite_->setCascadeOpacityEnabled(true);
    setCascadeOpacityEnabled(true);
}

bool CandyGeneratorItem::reset(int code) {
    if (itemCode2ItemType(code) != CandyGeneratorType || !BaseItem::reset(code)) return false;
    emitting_.reset();
    setLocalZOrder(RestZ);
    // The skeleton's file depends on the colour, which is known only once BaseItem::reset has
    // taken the code.
    if (skeleton_) skeleton_->removeFromParent();
    skeleton_ = addSkeleton(contentSprite_, "Item/CandyGeneratorItem/shengchengqi_" + getAnimationColor(),
                            {.at = {0, -CellSize}});
    if (skeleton_) skeleton_->setCascadeOpacityEnabled(true);
    updateContent();
    return true;
}

std::string CandyGeneratorItem::getAnimationColor() const {
    const int color = getColor();
    return color > 0 && color < int(std::size(FileWords)) ? FileWords[color] : "";
}

// Colour 1, kind _zhenji_ and level 2 give shengchengqi_hongse_zhenji_2.
std::string CandyGeneratorItem::animation(const char *kind, int level) const {
    return "shengchengqi_" + getAnimationColor() + kind + num2str(level);
}

void CandyGeneratorItem::updateContent() {
    if (getLevel() <= Charged) play(skeleton_, animation("_jingzhen_", getLevel()));
}

float CandyGeneratorItem::onShocked(Ref *) {
    // The level before the hit is kept: the code changes below, but the hit's animation and the
    // test for Charged need the old level.
    const int level = getLevel();
    // Hits during an emission are dropped, not saved up.
    if (getIsEmitingItem() || level == Inert) return 0;
    play(skeleton_, animation("_zhenji_", level));
    SoundModel::instance()->playEffectWithNumLimit("Music/Effect/BuilderCharge.mp3", SoundLimit, SoundWindow);
    // A code ending in 21 goes to 22, then to 23, and the third hit takes it back by 2 to 21.
    itemCode_ += level < Charged ? 1 : 1 - Charged;
    if (level == Charged) {
        if (skeleton_) skeleton_->queue(0, animation("_zhenji_", ThrowShake), false);
        emit();
    }
    if (skeleton_) skeleton_->queue(0, animation("_jingzhen_", getLevel()), false);
    return 0;
}

void CandyGeneratorItem::emit() {
    ItemDisposeHelper *queue = ItemDisposeHelper::getInstance();
    const RefPtr<CandyGeneratorItem> self = this;
    setLocalZOrder(EmittingZ);
    queue->insert(BubblesAfter, [self] { self->playBubbleParticles(); });
    queue->insert(FlashAfter, [self] { self->playEmitAnimation(); });
    queue->insert(ThrowAfter, [self] { self->emitItems(); });
    // The body doesn't use the holds; the queue entry keeps them alive for 2.1667 s. That is 0.7 s
    // past the throw, so the flights can hold s_flying before s_emitting is let go.
    queue->insert(EmissionTime,
                  [self, own = emitting_.hold(), all = s_emitting.hold()] { self->setLocalZOrder(RestZ); });
}

// Also reserves the cells it returns, although it is const, so each of them has to go on to
// throwTo. An emit type other than the two gives no targets.
std::vector<Vec2> CandyGeneratorItem::getTargetPoints(const BoosterEmitRule &rule) const {
    enum { RandomCells, GivenCells };
    const Board *board = Board::instance();
    CandyGeneratorRule *level = levelRule();
    if (!board || !level) return {};
    // Only chosen is a reference; targets is a list of its own.
    std::vector<Vec2> &chosen = level->getSelectedPoints(), targets;
    if (rule.getEmitType() == RandomCells) {
        targets = randomTargets(*board, chosen, getColor(), rule.getBonusNum());
    } else if (rule.getEmitType() == GivenCells) {
        targets = rule.getEmitPoints();
        const CellSet carried = board->getMovingPoint();
        std::erase_if(targets, [&](Vec2 cell) { return !isThrowable(board->getItem(cell)) || carried.contains(cell); });
        // With 5 usable cells and a bonus number of 3, three are drawn at random; with 2 usable
        // cells both are taken.
        if (int(targets.size()) > rule.getBonusNum()) targets = RANDOM_SELECT_N(targets, rule.getBonusNum());
    }
    chosen.insert(chosen.end(), targets.begin(), targets.end());
    return targets;
}

float CandyGeneratorItem::emitItems() {
    Board *board = Board::instance();
    const CandyGeneratorRule *level = levelRule();
    const BoosterEmitRule *rule = level && tile_ ? level->getActiveBoosterEmitRule(tile_->getPoint()) : nullptr;
    if (!board || !rule) return 0;
    const std::vector<Vec2> targets = getTargetPoints(*rule);
    if (!targets.empty() && board->getStateMachine()->getCurState() == StatePrompt) board->stopPrompt();
    float longest = 0;
    for (Vec2 cell : targets) longest = std::max(longest, throwTo(cell));
    return longest;
}

float CandyGeneratorItem::throwTo(Vec2 cell) {
    // Has to stay the same point as the start in playFlight, or the picture would begin off its
    // arc.
    constexpr Vec2 Mouth{22.2f, 111};
    // No flight means no arrival, so the cell must be let go here.
    if (!isThrowable(Board::instance()->getItem(cell))) {
        letGoOf(cell);
        return 0;
    }
    const ThrowArc arc = throwArc(cellCorner(tile_->getPoint()) + Mouth, cellCorner(cell));
    playFlight(arc);
    sendToCell(cell, arc.seconds(), s_flying, [self = RefPtr(this), cell] { self->onEmitArrived(cell); });
    return arc.seconds();
}

void CandyGeneratorItem::onEmitArrived(Vec2 cell) const {
    SoundModel::instance()->playEffectWithNumLimit("Music/Effect/BuilderArrive.mp3", SoundLimit, SoundWindow);
    // Comes before the early returns, otherwise the cell would stay chosen and random throws would
    // pass it over.
    letGoOf(cell);
    Board *board = Board::instance();
    const RefPtr<BaseItem> old = board ? board->getItem(cell) : nullptr;
    if (!old || (old->getType() != PieceType && old->getType() != BubblePieceType)) return;
    // Made before the old piece is counted, so a failed creation counts nothing. The colour serves
    // as the code of the new piece.
    BaseItem *piece = ItemPool::instance()->createItem(getColor());
    if (!piece) return board->tryToDrop(0, cell);
    collectReplaced(*old);
    landOn(cell, piece);
    breakNearItems(cell, PointGroup(), NearDisposeType::Near);
}
