#include "App/BIModel.h"

#include "App/Enrolment.h"
#include "App/SingletonTemplate.h"
#include "App/UserModel.h"
#include "App/Utils.h"
#include "platform/base/Log.h"

namespace {

void report(const std::string &operation, const std::string &name) {
    if (enrolment().usage)
        enrolment().usage(operation, name);
    else
        logText("[BIModel]: %s %s", operation, name);
}

int playedLevel() { return enrolment().playedLevel ? enrolment().playedLevel() : 0; }

std::string levelName() { return "level_" + num2str(playedLevel()); }

} // namespace

BIModel *BIModel::instance() { return SingletonTemplate<BIModel>::getInstance(); }

void BIModel::event(const std::string &id) { report("event", id); }

void BIModel::logGameStart() { report("startLevel", levelName()); }

void BIModel::logGameEnd() {
    UserModel *user = UserModel::instance();
    const bool won = enrolment().isWin && enrolment().isWin();
    if (enrolment().isFirstWin && enrolment().isFirstWin()) user->setRetryNum(0);
    if (!won && user->getCurWorldCurLevel() == playedLevel()) user->setRetryNum(user->getRetryNum() + 1);
    report(won ? "finishLevel" : "failLevel", levelName());
}
