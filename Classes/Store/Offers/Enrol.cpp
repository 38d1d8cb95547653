/*
 * Hands the map and the scenes the functions they need for offers: a side button, a window that
 * pops up by itself, and the gift box in a level. They reach these classes only through the
 * functions, which fetch the models when they run, not at enrolment.
 */
#include "Store/Enrol.h"

#include "Scene/SceneEnrolment.h"
#include "Store/Offers/ADGiftBox.h"
#include "Store/Offers/TimeLimitPromotionMapButton.h"
#include "Store/Offers/TimeLimitPromotionWindow.h"
#include "Store/Purchases/PromotionModel.h"
#include "Store/Purchases/TimeLimitPromotionRuler.h"
#include "WorldMap/MapEnrolment.h"

void enrolOffers() {
    MapEnrolment &map = mapEnrolment();
    map.sideButtons[OfferButtonTag] = {
        [] { return TimeLimitPromotionMapButton::create(); },
        [] { return PromotionModel::instance()->isTimeLimitPromotionButtonShow(); },
        nullptr,
    };
    // The first function tells whether the window may come up, the second makes it, and the third
    // reports the popup to the ruler.
    map.popup(MapPopupKind::TimeLimitedOffer) = {
        [](const MapVisit &) { return TimeLimitPromotionRuler::instance()->canPopWindow(); },
        [] { return makeAutoPop<TimeLimitPromotionWindow>(); },
        [] { TimeLimitPromotionRuler::instance()->onPopup(); },
    };
    sceneEnrolment().dropAdGiftBox = [](Node *level, Vec2 from, Vec2 to) { ADGiftBox::drop(level, from, to); };
}
