/*
 * Shows the time left on the map button and opens the window while the activity runs. An event
 * from outside refreshes it, and once the activity is over the button hides itself.
 */
#include "Progress/Streak/InspireComboMapButton.h"

#include "Engine/Show.h"
#include "Progress/Streak/InspireComboModel.h"
#include "Progress/Streak/InspireComboWindow.h"
#include "WorldMap/FeatureButton.h"
#include "WorldMap/MapButtonLayer.h"
#include "platform/app/Director.h"
#include "platform/render/PictureGroups.h"

bool InspireComboMapButton::init() {
    if (!initialize(
            "map/icon/icon_crown.png", [this](Ref *sender) { onButtonPressed(sender); }, Swallow))
        return false;
    // The window's pictures are read ahead only if it can be opened at all.
    if (InspireComboModel::getInstance()->getIsActivityOpen())
        for (const char *folder : {"window/crown/", "window/common/", "Item/BoostItem/"})
            PictureGroups::readAhead(folder);
    time_.follow(this, FeatureButton::addCaption(this, "", {getContentSize().width / 2, 28}),
                 [](float &interval) { return InspireComboModel::getInstance()->getRemainTime(interval); });
    Director::instance().events().observe(this, "event_inspire_combo_refresh_map_button",
                                          [this](Ref *object) { updateContent(object); });
    return true;
}

void InspireComboMapButton::onButtonPressed(Ref *) {
    if (!isVisible()) return;
    // The activity may have ended since the button was last refreshed; then a press has the map's
    // buttons arranged anew.
    if (InspireComboModel::getInstance()->getIsActivityOpen())
        showOnScene(InspireComboWindow::create());
    else
        arrangeMapButtons();
}

void InspireComboMapButton::updateContent(Ref *) {
    time_.update();
    // This only ever hides the button; it never brings it back.
    if (!InspireComboModel::getInstance()->getIsActivityOpen()) setVisible(false);
}
