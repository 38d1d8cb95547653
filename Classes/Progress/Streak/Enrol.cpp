/*
 * Hooks the run of wins into login, scene and map: its button shows while the activity is open,
 * and its window pops up when the model asks for it.
 */
#include "Progress/Enrol.h"

#include "App/Enrolment.h"
#include "Progress/Streak/InspireComboMapButton.h"
#include "Progress/Streak/InspireComboModel.h"
#include "Progress/Streak/InspireComboWindow.h"
#include "WorldMap/MapEnrolment.h"

void enrolWinStreak() {
    // The hooks keep copies of this lambda, so the model is fetched only when one of them runs.
    const auto model = [] { return InspireComboModel::getInstance(); };
    enrolment().loginStep(LoginStep::WinStreak) = [=] { model()->parseLogin(); };
    sceneEnrolment().streak = model;
    mapEnrolment().sideButtons[StreakButtonTag] = {.create = InspireComboMapButton::create,
                                                   .isShown = [=] { return model()->getIsActivityOpen(); }};
    mapEnrolment().popup(MapPopupKind::WinStreak) = {
        .due = [=](const MapVisit &) { return model()->getPopupLevelupWindow(); },
        .make = [] { return makeAutoPop<InspireComboWindow>(); },
        .shown = nullptr};
}
