/*
 * Registers the purchase callbacks for the host's answer, for login and for map loading; the
 * models do their work when these lambdas run.
 */
#include "Store/Purchases/EnrolPurchases.h"

#include "App/Enrolment.h"
#include "Store/Purchases/InAppPurchaseModel.h"
#include "Store/Purchases/PromotionModel.h"
#include "Store/Purchases/RemoveAdModel.h"
#include "Store/Purchases/TimeLimitPromotionRuler.h"
#include "WorldMap/MapEnrolment.h"

void enrolPurchases() {
    Enrolment &game = enrolment();
    game.hostActions["purchaseAction"] = [](const std::string &result) {
        InAppPurchaseModel::instance()->androidPurchaseComplete(result);
    };
    game.loginStep(LoginStep::Promotions) = [] { PromotionModel::instance()->parse(); };
    game.loginStep(LoginStep::TimeLimitedOffers) = [] { TimeLimitPromotionRuler::instance()->prase(); };

    // The catalogue is filled here, the gift packs at login. Delivering a gift pack looks it up in
    // both, so both steps must have run.
    MapEnrolment &map = mapEnrolment();
    map.loadingStep(LoadingStep::Purchases) = [] { InAppPurchaseModel::instance()->init(); };
    map.loadingStep(LoadingStep::RemoveAds) = [] { RemoveAdModel::instance()->init(); };
}
