/*
 * Ties the steps of PopRocksBombItem and SusliksItem to moments of the board, and answers at rest
 * whether the level has a rule for Susliks.
 */
#include "Blockers/Enrol.h"

#include "Blockers/Dormant/PopRocksBombItem.h"
#include "Blockers/Dormant/SusliksItem.h"
#include "Board/BoardHooks.h"
#include "Level/BoardPlayModel.h"

// The items here have no makers.
void enrolDormant() {
    BoardHooks::enrol(BoardMoment::AfterDrop, PopRocksBombItem::disposeAll);
    BoardHooks::ask(BoardMoment::ActsAtRest, [] { return BoardPlayModel::instance()->getSusliksRule() != nullptr; });
    BoardHooks::enrol(BoardMoment::SusliksAppear, SusliksItem::onCreateSusliks);
}
