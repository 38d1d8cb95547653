#include "Match/Enrol.h"

#include "Level/LevelEnrolment.h"
#include "Match/DropLockItemManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Match/OilHelper.h"
#include "Match/ParseImprison.h"
#include "Match/SoapBubbleHelper.h"

void enrolMatch() {
    LevelEnrolment &level = levelEnrolment();
    level.createSoapBubbleHelper = SoapBubbleHelper::create;
    level.createOilHelper = OilHelper::create;
    level.createImprisonParser = ParseImprison::create;
    level.clearDropLocks = [] { DropLockItemManager::getInstance()->clear(); };
    level.endDisposeQueue = [] { ItemDisposeHelper::getInstance()->gameEnd(); };
}
