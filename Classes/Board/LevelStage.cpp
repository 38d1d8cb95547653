#include "Board/LevelStage.h"

#include "App/ItemCodes.h"
#include "Board/Board.h"
#include "Board/BoardStateMachine.h"
#include "Engine/CollectedItemData.h"
#include "Items/BaseItem.h"
#include "Level/WinConditionManager.h"
#include "Tiles/BaseTile.h"

namespace {

LevelStage *running = nullptr;

// Does nothing without a board or its state machine. A delay of 0 or less changes the state within
// this call.
void request(int state, float delay) {
    Board *board = Board::instance();
    if (!board || !board->getStateMachine()) return;
    if (delay > 0)
        board->getStateMachine()->setStateWithDelay(state, delay);
    else
        board->getStateMachine()->setState(state);
}

} // namespace

LevelStage &LevelStage::instance() {
    // Lives until the program ends, and its flags with it, so resetFlags matters here as much as
    // for a real scene.
    static LevelStage standIn;
    return running ? *running : standIn;
}

// The stage is not owned. A later one simply replaces it, and the destructor of the running stage
// clears the pointer.
void LevelStage::enter(LevelStage *stage) { running = stage; }

void LevelStage::leave(LevelStage *stage) {
    if (running == stage) running = nullptr;
}

void LevelStage::resetFlags() {
    skipBonusTime_ = playingWinAnimation_ = canSkipRabbitAnimation_ = false;
    alreadyShowWinWindow_ = alreadyShowAddFiveWindow_ = stateTutorial_ = false;
}

Node *LevelStage::getNode() { return Board::instance() ? Board::instance()->getParent() : nullptr; }

Vec2 LevelStage::inScene(const Node *node, Vec2 point) {
    const Node *scene = instance().getNode();
    const Vec2 world = node->convertToWorldSpace(point);
    // Without a scene node the world point itself is the answer.
    return scene ? scene->convertToNodeSpace(world) : world;
}

void LevelStage::disposePreSelectedPower() {
    // onGameStart starts the items' effects and returns the longest of their times, which becomes
    // the delay before the first fall.
    if (Board *board = Board::instance()) request(StateDrop, board->onGameStart());
}

void LevelStage::onStepPost() { request(StateStepEnd, 0); }

void LevelStage::onStepEnd() { request(StateCheckGameResult, 0); }

bool LevelStage::collect(const BaseTile *from, int type, int code, int count, int shownCode, ClearedGroup group) {
    const int goal = WinConditionManager::instance()->matchTarget(type, code, count);
    // A negative index means that no goal took it, so there is nothing to show.
    if (goal < 0) return false;
    // Without a tile there is no place to fly from: the goal is matched and the result is still
    // true.
    if (from)
        instance().runCollectAnimation(goal, from->getPoint(), type, shownCode == SameCode ? code : shownCode, {}, -1,
                                       group);
    return true;
}

bool LevelStage::collect(const BaseItem &item, int code, int count, int shownCode) {
    // The item's group data goes along, so that the flight knows how many were cleared together
    // and its place among them.
    return collect(item.getTile(), TargetData::Item, code, count, shownCode,
                   {item.getTogetherDisposeNum(), item.getDisposeAnimOrder()});
}

bool LevelStage::collectOnTheSpot(const BaseItem &item, int code, int count) {
    const int goal = WinConditionManager::instance()->matchTarget(TargetData::Item, code, count);
    if (goal < 0) return false;
    // The stage gets a record instead of a flight, with the same group data as collect passes on.
    instance().onItemCollected(goal, CollectedItemData::create(count, item.getTogetherDisposeNum(),
                                                               item.getDisposeAnimOrder(), code, 0,
                                                               CollectedItemData::GoalsOwn));
    return true;
}

bool LevelStage::canShowBloomStatus(const BaseItem *item) { return item && item->has(Glows); }
