#include "Board/Enrol.h"

#include "Board/ItemPool.h"
#include "Level/LevelEnrolment.h"

void enrolBoard() {
    levelEnrolment().loadItemResources = [](const auto &types, const auto &codes, const auto &disabledEffects) {
        ItemPool::instance()->loadItemResources(types, codes, disabledEffects);
    };
}
