/*
 * Hooks the check-in into the world map: a refresh, a side button that is shown and highlighted
 * while a reward is due, and a window that can pop up by itself.
 */
#include "Progress/Enrol.h"

#include "Progress/CheckIn/CheckInWindow.h"
#include "Progress/CheckIn/CheckinModel.h"
#include "Scene/WindowParts.h"
#include "WorldMap/FeatureButton.h"
#include "WorldMap/MapEnrolment.h"

void enrolCheckIn() {
    // Looked up at each call, so enrolling doesn't touch the model yet.
    const auto model = [] { return CheckinModel::getInstance(); };
    const auto isDue = [=] { return model()->canGetRewards(); };
    const auto createButton = [=] {
        return FeatureButton::create("map/icon/icon_day7.png", gameText("map_button_checkin"),
                                     [=](Ref *) { model()->checkReward(); });
    };
    mapEnrolment().refreshCheckIn = [=] { model()->check(); };
    mapEnrolment().sideButtons[CheckInButtonTag] = {.create = createButton, .isShown = isDue, .isHighlighted = isDue};
    // `due` only asks; the popup is noted in the model by `shown`.
    mapEnrolment().popup(MapPopupKind::CheckIn) = {.due = [=](const MapVisit &) { return model()->canPopWindow(); },
                                                   .make = [] { return makeAutoPop<CheckInWindow>(); },
                                                   .shown = [=] { model()->onPopup(); }};
}
