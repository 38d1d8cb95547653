/*
 * Fills the app-wide enrolment table with callbacks that ask the board and win-condition
 * singletons anew at each call, so the answers follow the level in play.
 */
#include "Level/Enrol.h"

#include "App/Enrolment.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"

void enrolLevel() {
    Enrolment &app = enrolment();
    app.levelSize = [](int &columns, int &rows) {
        const Matrix<int> &items = BoardPlayModel::instance()->getItemCodes();
        columns = items.columns();
        rows = items.rows();
        return !items.empty();
    };
    app.playedLevel = [] { return BoardPlayModel::instance()->getCurLevel(); };
    app.isWin = [] { return WinConditionManager::instance()->isWin(); };
    app.isFirstWin = [] { return WinConditionManager::instance()->getIsFirstWin(); };
}
