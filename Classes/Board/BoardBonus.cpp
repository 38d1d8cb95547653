/*
 * Turns the moves left after a win into boosts. handleRestSteps draws one coloured tile for each
 * move, flyBonus sends a streak to it after a growing delay, and onBonusArriveToTarget puts a row
 * or column boost there. The streaks still under way are kept in bonusStreaks_, so that a skip can
 * remove them together and go straight to the won state.
 */
#include "Board/Board.h"

#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Board/BoardPieces.h"
#include "Board/BoardStateMachine.h"
#include "Board/FlyingStar.h"
#include "Board/ItemPool.h"
#include "Board/LevelStage.h"
#include "Engine/MotionActions.h"
#include "Items/DroppableItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostCodes.h"
#include "platform/action/Actions.h"

namespace {

constexpr int StreakZ = 30;
constexpr float FirstGap = 0.4f, ShorterBy = 0.03f, ShortestGap = 0.1f, AfterLast = 0.2f;
// A flight of 300 units takes 0.25 seconds.
constexpr float SecondsPerUnit = 0.5f / 600;
constexpr StarLook BonusStar{"Effect/streakContent2.png", "Effect/streakTail2.png", "Effect/streakTail5.png", 0.4f, 30};

// Two draws, unless the first falls on the last candidate.
std::size_t drawCandidate(std::size_t count) {
    RandomGenerator *random = RandomGenerator::getInstance();
    // With four candidates, a first draw above 0.75 takes index 3; otherwise the second draw
    // decides among all four.
    if (random->getRandom01() * float(count) > float(count - 1)) return count - 1;
    // The minimum keeps a draw of exactly 1 within the list.
    return std::min(std::size_t(random->getRandom01() * float(count)), count - 1);
}

void spendMove() {
    WinConditionManager *goals = WinConditionManager::instance();
    LevelStage &stage = LevelStage::instance();
    goals->setRestStep(goals->getRestStep() - 1);
    if (stage.hasStepBoard()) {
        stage.updateStepBoard();
        SoundModel::instance()->playEffect("Music/Effect/ManiaStarShoot.mp3");
    }
    goals->addScore(float(BoardPlayModel::instance()->getOneRestStepScore()));
}

} // namespace

float Board::handleRestSteps() {
    inBonusStage_ = true;
    std::vector<BaseTile *> candidates, chosen;
    for (Vec2 cell : WindowCells) {
        BaseTile *tile = getTile(cell);
        if (dynamic_cast<NormalTile *>(tile) && dynamic_cast<DroppableItem *>(tile->getItem()) &&
            tile->getColor() != -1)
            candidates.push_back(tile);
    }
    // A chosen tile leaves the candidates, so no tile is hit twice. With fewer tiles than moves,
    // the moves left over launch no streak and aren't spent.
    for (int moves = WinConditionManager::instance()->getRestStep(); moves > 0 && !candidates.empty(); --moves) {
        const std::size_t index = drawCandidate(candidates.size());
        chosen.push_back(candidates[index]);
        candidates.erase(candidates.begin() + std::ptrdiff_t(index));
    }

    bonusStreaks_.clear();
    float gap = FirstGap, delay = 0, longestFlight = 0;
    for (BaseTile *tile : chosen) {
        longestFlight = std::max(longestFlight, flyBonus(tile, delay));
        // The gap shrinks before it is added: streaks start at 0, 0.37, 0.71 and 1.02 seconds, and
        // from the tenth gap on they follow at 0.1.
        gap = std::max(gap - ShorterBy, ShortestGap);
        delay += gap;
    }
    // The delay already includes a gap after the last start, so this covers every landing. With
    // nothing chosen it is just 0.2.
    return delay + longestFlight + AfterLast;
}

float Board::flyBonus(BaseTile *tile, float delay) {
    LevelStage &stage = LevelStage::instance();
    const RefPtr<Node> streak = createStar(BonusStar);
    streak->setOpacity(0);
    bonusStreaks_.push_back(streak);
    (stage.getNode() ? stage.getNode() : this)->addChild(streak, StreakZ);

    const Vec2 end = tile->convertToWorldSpace({CellSize / 2, CellSize / 2});
    // Without a step board the streak starts on its target, and the flight takes no time.
    const Vec2 start = stage.hasStepBoard() ? stage.getStepLabelWorldPosition() : end;
    const float flight = start.distance(end) * SecondsPerUnit;
    streak->setPosition(start);
    // The move is paid when its streak sets off, not in advance, so the step count falls one by
    // one. The captured RefPtr keeps the tile alive until the streak lands.
    streak->runAction(act::sequence({
        act::wait(delay),
        act::call(spendMove),
        act::together({StreakMoveTo::create(flight, end), act::fadeIn(0.05f)}),
        act::call([this, target = RefPtr<BaseTile>(tile)] { onBonusArriveToTarget(target); }),
        act::call([this, node = streak.get()] {
            SoundModel::instance()->vibrate();
            std::erase_if(bonusStreaks_, [node](const RefPtr<Node> &other) { return other == node; });
            node->removeFromParent();
        }),
    }));
    return flight;
}

void Board::onBonusArriveToTarget(Ref *target) {
    if (LevelStage::instance().getSkipBonusTime()) {
        // The member is emptied before the first removal, and the list taken from it holds the
        // streaks until the loop ends.
        for (const RefPtr<Node> &streak : std::exchange(bonusStreaks_, {})) streak->removeFromParent();
        stateMachine_->setState(StateGameWin);
        return;
    }
    const auto *tile = dynamic_cast<NormalTile *>(target);
    if (!tile) return;
    const int code = RandomGenerator::getInstance()->getRandom01() > 0.5f ? ColumnBoost : RowBoost;
    BaseItem *boost = ItemPool::instance()->createItem(code);
    changeItem(tile->getX(), tile->getY(), boost);
    if (auto *piece = dynamic_cast<BoostPiece *>(boost)) piece->playBoostCreateAnimation();
}
