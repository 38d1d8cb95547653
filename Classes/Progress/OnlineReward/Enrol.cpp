/*
 * Hooks the online reward into the login steps, the side buttons of the map and its popups.
 * Enrolling does not touch the model: each callback that needs it fetches it when it runs.
 */
#include "Progress/Enrol.h"

#include "App/Enrolment.h"
#include "Progress/OnlineReward/OnlineRewardButton.h"
#include "Progress/OnlineReward/OnlineRewardModel.h"
#include "Progress/OnlineReward/OnlineRewardWindow.h"
#include "WorldMap/MapEnrolment.h"

void enrolOnlineReward() {
    const auto model = [] { return OnlineRewardModel::getInstance(); };
    enrolment().loginStep(LoginStep::OnlineReward) = [=] { model()->setOnlineDataWhenComingBack(); };
    mapEnrolment().sideButtons[OnlineRewardButtonTag] = {.create = OnlineRewardButton::create,
                                                         .isShown = [=] { return model()->isOnlineButtonShow(); },
                                                         .isHighlighted = [=] { return model()->getHasReward(); }};
    // The answer of due contains a roll of the dice, so asking twice may give different answers.
    mapEnrolment().popup(MapPopupKind::OnlineReward) = {
        .due = [=](const MapVisit &) { return model()->canPopWindow(); },
        .make = [] { return makeAutoPop<OnlineRewardWindow>(); },
        .shown = [=] { model()->onPopup(); }};
}
