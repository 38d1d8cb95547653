/*
 * Gives the level and the engine their callbacks into the board: loading item resources, finding
 * the scene and board nodes, and counting units. The callbacks look up the current objects when
 * called, so enrolling needs no board yet.
 */
#include "Board/Enrol.h"

#include "Board/Board.h"
#include "Board/ItemPool.h"
#include "Board/LevelStage.h"
#include "Engine/EngineEnrolment.h"
#include "Items/BaseItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/LevelEnrolment.h"
#include "Level/WinConditionManager.h"

void enrolBoard() {
    levelEnrolment().loadItemResources = [](const auto &types, const auto &codes, const auto &disabledEffects) {
        ItemPool::instance()->loadItemResources(types, codes, disabledEffects);
    };

    EngineEnrolment &flights = engineEnrolment();
    flights.scene = [] { return LevelStage::instance().getNode(); };
    flights.board = []() -> Node * { return Board::instance(); };
    flights.countUnits = [](int units) {
        // Units become score just for star type 0, and are dropped without a score parser.
        const ParseScore *score = BoardPlayModel::instance()->getScoreParser();
        if (score && score->getStarType() == 0) WinConditionManager::instance()->addScore(float(units));
    };
}
