/*
 * Hooks purchases into the game's registries: the host's "purchaseAction" answer, two login steps,
 * two map loading steps, and a side button and a popup on the map. Enrolling only stores lambdas.
 * Each fetches its singleton when it runs, so no model is touched before its step comes.
 */
#include "Store/Enrol.h"

#include "App/Enrolment.h"
#include "Engine/Show.h"
#include "Scene/WindowParts.h"
#include "Store/Purchases/InAppPurchaseModel.h"
#include "Store/Purchases/PromotionModel.h"
#include "Store/Purchases/RemoveAdModel.h"
#include "Store/Purchases/RemoveAdWindow.h"
#include "Store/Purchases/TimeLimitPromotionRuler.h"
#include "WorldMap/FeatureButton.h"
#include "WorldMap/MapEnrolment.h"

void enrolPurchases() {
    Enrolment &game = enrolment();
    game.hostActions["purchaseAction"] = [](const std::string &result) {
        InAppPurchaseModel::instance()->androidPurchaseComplete(result);
    };
    game.loginStep(LoginStep::Promotions) = [] { PromotionModel::instance()->parse(); };
    game.loginStep(LoginStep::TimeLimitedOffers) = [] { TimeLimitPromotionRuler::instance()->prase(); };

    MapEnrolment &map = mapEnrolment();
    map.loadingStep(LoadingStep::Purchases) = [] { InAppPurchaseModel::instance()->init(); };
    map.loadingStep(LoadingStep::RemoveAds) = [] { RemoveAdModel::instance()->init(); };
    map.sideButtons[RemoveAdsButtonTag] = {
        [] {
            return FeatureButton::create("map/icon/icon_removead.png", gameText("map_button_removead"),
                                         [](Ref *) { showOnScene(RemoveAdWindow::create()); });
        },
        [] { return RemoveAdModel::instance()->isRemoveAdButtonShow(); },
        nullptr,
    };
    // The popup opens the same RemoveAdWindow as the side button but asks canPopRemoveAdWindow,
    // where the button asks isRemoveAdButtonShow. A change to one condition leaves the other as it
    // is.
    map.popup(MapPopupKind::RemoveAds) = {
        [](const MapVisit &) { return RemoveAdModel::instance()->canPopRemoveAdWindow(); },
        [] { return makeAutoPop<RemoveAdWindow>(); },
        [] { RemoveAdModel::instance()->onShow(); },
    };
}
