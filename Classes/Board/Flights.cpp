/*
 * Ties collect flights to the running level: where they are drawn, which group a cleared item
 * belongs to, and how units count. Board and stage are looked up at each call, so they may change
 * between levels.
 */
#include "Board/Flights.h"

#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Engine/FlightTies.h"
#include "Items/BaseItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"

void enrolFlights() {
    FlightTies &ties = FlightTies::instance();
    ties.scene = [] { return LevelStage::instance().getNode(); };
    ties.board = []() -> Node * { return Board::instance(); };
    ties.clearedAt = [](Vec2 cell) {
        // Without a board or an item on the cell, the flight gets a default group.
        const BaseItem *item = Board::instance() ? Board::instance()->getItem(cell) : nullptr;
        return item ? FlightTies::Cleared{item->getTogetherDisposeNum(), item->getDisposeAnimOrder()}
                    : FlightTies::Cleared();
    };
    ties.countUnits = [](int units) {
        const ParseScore *score = BoardPlayModel::instance()->getScoreParser();
        if (score && score->getStarType() == 0) WinConditionManager::instance()->addScore(float(units));
    };
}
