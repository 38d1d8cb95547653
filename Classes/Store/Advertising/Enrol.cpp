/*
 * Connects advertising to the tables of the app, the scenes and the map by storing lambdas in
 * them. Each lambda fetches its model only when it is called, so enrolling shows and loads
 * nothing.
 */
#include "Store/Enrol.h"

#include "App/Enrolment.h"
#include "Scene/SceneEnrolment.h"
#include "Store/Advertising/IntersitialAdsModel.h"
#include "Store/Advertising/VideoAdvertisementModel.h"
#include "WorldMap/MapEnrolment.h"

void enrolAdvertising() {
    Enrolment &game = enrolment();
    game.hostActions["videoAdAction"] = [](const std::string &news) {
        AdManager::getInstance()->onPlatformCallback(news);
    };
    game.loginStep(LoginStep::VideoAds) = [] { VideoAdvertisementModel::instance()->parse(); };
    game.showAppOpenAds = [] { IntersitialAdsModel::instance()->showAppOpenAds(); };

    SceneEnrolment &scene = sceneEnrolment();
    scene.videos = [] { return VideoAdvertisementModel::instance(); };
    scene.showBanner = [](int place) { IntersitialAdsModel::instance()->showAdBanner(place); };
    scene.showInterstitial = [](int place) {
        // The appearance is counted before the ad is asked for. With a threshold of 1, the first
        // call after an ad therefore already has 1 and isn't too early.
        IntersitialAdsModel::instance()->addAppearScene(place);
        IntersitialAdsModel::instance()->popIntersitialAd(place);
    };

    mapEnrolment().loadingStep(LoadingStep::Interstitials) = [] {
        IntersitialAdsModel::instance()->initAds();
        IntersitialAdsModel::instance()->hideAdBanner();
    };
}
