/*
 * Registers this package's helpers as callbacks: factories and clean-up calls go into the level's
 * slots, and the spreading of obstacles goes to the board hooks. The callbacks look up their
 * objects when they run, so enrolling needs no level to be loaded.
 */
#include "Match/Enrol.h"

#include "Board/BoardHooks.h"
#include "Level/BoardPlayModel.h"
#include "Level/LevelEnrolment.h"
#include "Match/DropLockItemManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Match/OilHelper.h"
#include "Match/ParseImprison.h"
#include "Match/ReshuffleManager.h"
#include "Match/SoapBubbleHelper.h"

namespace {

// The helper exists only where the level has such obstacles.
template <class Helper, class Ask> auto ofLevel(Helper *(BoardPlayModel::*helper)() const, Ask ask) {
    // Only the member pointer is captured. The helper is fetched on each call, so none from an
    // earlier level is kept.
    return [helper, ask] {
        Helper *found = (BoardPlayModel::instance()->*helper)();
        // Without a helper the answer is the empty value of the question's own return type, such
        // as false for a bool.
        return found ? ask(*found) : decltype(ask(*found))();
    };
}

void enrolSpreading() {
    using enum BoardMoment;
    // The empty angle brackets choose the default template arguments, which gives a plain member
    // pointer for ofLevel.
    const auto clouds = &BoardPlayModel::getImprisonParser<>;
    const auto bubbles = &BoardPlayModel::getSoapBubbleHelper<>;
    const auto oil = &BoardPlayModel::getOilHelper<>;
    BoardHooks::ask(ActsAtRest, ofLevel(clouds, [](auto &all) { return all.getCanSpreadDarkClouds(); }));
    BoardHooks::ask(ActsAtRest, ofLevel(bubbles, [](auto &all) { return all.getCanSpreadSoapBubble(); }));
    BoardHooks::enrol(CloudsSpread, ofLevel(clouds, [](auto &all) { return all.getDarkCloudsItemSpread(); }));
    BoardHooks::enrol(BubblesSpread, ofLevel(bubbles, [](auto &all) { return all.getSoapBubbleItemSpread(); }));
    // Oil alone doesn't call for a rest: it may grow a move late.
    BoardHooks::enrol(OilSpreads, ofLevel(oil, [](auto &all) { return all.getOilElementSpread(); }));
}

} // namespace

void enrolMatch() {
    LevelEnrolment &level = levelEnrolment();
    level.createSoapBubbleHelper = SoapBubbleHelper::create;
    level.createOilHelper = OilHelper::create;
    level.createImprisonParser = ParseImprison::create;
    level.clearDropLocks = [] { DropLockItemManager::getInstance()->clear(); };
    level.endDisposeQueue = [] { ItemDisposeHelper::getInstance()->gameEnd(); };
    BoardHooks::act(BoardMoment::BeforeGameStart, [] { ReshuffleManager::instance()->forgetCrossPower(); });
    enrolSpreading();
}
