/*
 * Counts the results shown from level 12 on and puts the lucky wheel on the scene once five have
 * gathered. The listener counts a result first and asks for the wheel afterwards, so the fifth
 * result itself can open it.
 */
#include "Progress/LevelFlow/LevelModel.h"

#include "App/SingletonTemplate.h"
#include "App/UserModel.h"
#include "Engine/Show.h"
#include "Level/LevelListener.h"
#include "Progress/Enrol.h"
#include "Progress/Wheel/WheelLotteryModel.h"
#include "Progress/Wheel/WheelLotteryWindow.h"

namespace {

constexpr int ResultsForWheel = 5, WheelOrder = 2;

struct ResultCounter : LevelListener {
    void onResultShown(bool won) override {
        LevelModel *model = LevelModel::instance();
        won ? model->onShowLevelSuccess() : model->onShowLevelFail();
        model->popupWindowOnLevelFinish();
    }
};

} // namespace

// Being static, the counter is built at the first call only and outlives every level.
void enrolLevelResults() { static ResultCounter counter; }

LevelModel *LevelModel::instance() { return SingletonTemplate<LevelModel>::getInstance(); }

bool LevelModel::canCount() const { return UserModel::instance()->getCurrentLevel() >= countLevel_; }

void LevelModel::count() {
    if (canCount()) ++resultsSinceWheel_;
}

void LevelModel::popupWindowOnLevelFinish() {
    const WheelLotteryModel *wheel = WheelLotteryModel::getInstance();
    // Without a free lottery today the count is kept and grows on, so after 7 results the wheel
    // comes with the first one that finds it free. Only showing it sets the count back to 0.
    if (resultsSinceWheel_ < ResultsForWheel || !wheel->canTodayLottery() || !wheel->isFreeLottery()) return;
    showOnScene(WheelLotteryWindow::create(), WheelOrder);
    resultsSinceWheel_ = 0;
}
