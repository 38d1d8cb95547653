/*
 * Shows the loading screen, runs the set-up steps and then reads a fixed list of pictures one by
 * one. Each picture that arrives moves the bar and asks for the next, and the last one starts the
 * game. The count of loaded pictures is both the index of the next one and the measure of the bar.
 */
#include "WorldMap/HomeLoadLayer.h"

#include "App/AppRaterModel.h"
#include "App/GameModel.h"
#include "App/SettingModel.h"
#include "App/SoundModel.h"
#include "App/UserModel.h"
#include "Engine/PopupMessage.h"
#include "Engine/Show.h"
#include "Level/BoardPlayModel.h"
#include "Scene/GameLayer.h"
#include "Scene/PreLevel/LevelFiles.h"
#include "Scene/SceneEnrolment.h"
#include "WorldMap/MapEnrolment.h"
#include "WorldMap/MapLayer.h"
#include "WorldMap/WorldModel.h"
#include "platform/app/Director.h"
#include "platform/base/Log.h"
#include "platform/render/PictureGroups.h"
#include "platform/scene/ProgressBar.h"

#include <algorithm>

namespace {

constexpr const char *FirstPictures[] = {
    "map/map1.png",
    "map/map2.png",
    "map/map3.png",
    "map/map4.png",
    "game/bg1.png",
    "game/top_board.png",
    "game/iphoneX/top_board.png",
    "game/target_board.png",
    "game/target_display_board.png",
    "game/tutoralInfo.png",
};
constexpr int PictureCount = std::size(FirstPictures);
constexpr float Pause = 0.05f; // from one to the next, while other threads read ahead
constexpr int LoadingBanner = 3;

constexpr float TallScreen = 1.5f, LogoMargin = 250, SmallLogoMargin = 100;
constexpr float BarHeight = 0.2f;                                     // of the screen
constexpr float AboveMascot = 330, BelowMascot = 384, LowestBar = 60; // from the middle, the last from the foot

HomeLoadLayer *current = nullptr;

// A step for which nothing is enrolled is skipped.
void load(LoadingStep step) {
    if (const auto &run = mapEnrolment().loadingStep(step)) run();
}

} // namespace

Scene *HomeLoadLayer::scene() {
    current = create();
    if (!current) return nullptr;
    Scene *scene = Scene::create();
    scene->addChild(current);
    return scene;
}

HomeLoadLayer *HomeLoadLayer::instance() { return current; }

HomeLoadLayer::~HomeLoadLayer() {
    // A newer layer may already have taken this place, and the end of an older one must not clear
    // it.
    if (current == this) current = nullptr;
}

bool HomeLoadLayer::init() {
    if (!Layer::init()) return false;
    addPictures();
    SoundModel::instance()->init();
    initData();
    if (const auto &show = sceneEnrolment().showBanner) show(LoadingBanner);
    return true;
}

void HomeLoadLayer::addPictures() {
    const Size screen = Director::instance().getWinSize();
    coverScreen(addPicture(this, "loading/BG_1.png", screen.half()));
    if (Sprite *logo = addPicture(this, "loading/logo.png", {})) {
        const float margin = screen.height / screen.width >= TallScreen ? LogoMargin : SmallLogoMargin;
        // The gap above the logo shrinks where it would push the logo down to the mascot. On a 720
        // x 1100 screen the ratio is 1.53, so the wish is 250, but 550 - 330 allows only 220.
        logo->setPosition(screen.width / 2, screen.height - logo->getContentSize().height / 2 -
                                                std::min(margin, screen.height / 2 - AboveMascot));
    }
    // The bar stands at a fifth of the height unless that is too near the mascot. At a height of
    // 1000 that is min(200, 500 - 384) = 116; at 800 the difference is just 16, so the lower bound
    // of 60 counts.
    const float belowMascot = std::max(screen.height / 2 - BelowMascot, LowestBar);
    const Vec2 place{screen.width / 2, std::min(screen.height * BarHeight, belowMascot)};
    addPicture(this, "loading/loading_bg.png", place);
    bar_ = ProgressBar::createBar(Sprite::create("loading/loading_bar.png"));
    // Loading goes on without the bar, which is why onPictureLoaded tests for it.
    if (!bar_) return;
    bar_->setPosition(place);
    addChild(bar_);
}

void HomeLoadLayer::initData() {
    load(LoadingStep::Mall);
    load(LoadingStep::Friends);
    SettingModel::instance()->init();
    load(LoadingStep::Purchases);
    GameModel::instance()->loadImportantTextures();
    AppRaterModel::instance()->parse();
    load(LoadingStep::Interstitials);
    load(LoadingStep::RemoveAds);
    load(LoadingStep::LevelChest);
    for (const char *folder : {"map/", "game/", "game/iphoneX/"}) PictureGroups::readAhead(folder);
    // Comes last, as it starts the chain that ends in startGame. It only sets a timer, so this
    // call returns before the first picture is asked for.
    loadNext();
}

void HomeLoadLayer::loadNext() {
    scheduleOnce("load", Pause, [this] {
        // The callback holds a reference, so the layer stays alive until the picture is there,
        // even if its scene has been replaced meanwhile.
        TextureCache::loadAsync(FirstPictures[loaded_], [held = RefPtr<HomeLoadLayer>(this)](Texture *) {
            if (held->isRunning()) held->onPictureLoaded(); // another scene may have come
        });
    });
}

void HomeLoadLayer::onPictureLoaded() {
    ++loaded_;
    // After 3 of the 10 pictures the bar stands at 30. The count is raised first, so the bar is
    // full before the game starts.
    if (bar_) bar_->setPercentage(float(loaded_) * 100 / PictureCount);
    if (loaded_ < PictureCount)
        loadNext();
    else
        startGame();
}

void HomeLoadLayer::startGame() {
    PictureGroups::beginScene();
    Director &director = Director::instance();
    // Level 1 skips the map only if its file loads; otherwise the player gets the map like
    // everyone else. The items' textures are loaded before the game's scene is made.
    if (UserModel::instance()->getCurrentLevel() == 1 && LevelFiles::load(1)) {
        BoardPlayModel::instance()->loadItemsTexture();
        return director.replaceScene(GameLayer::scene());
    }
    director.replaceScene(MapLayer::scene());
    if (WorldModel::instance()->getCurrentWolrd()) return;
    logLine("The world's file is missing or damaged.");
    // Put off until after this call, because the map's scene has only just been handed to the
    // director.
    director.performOnGameThread([] { PopupMessage::show("World Data Error!"); }); // on the map
}
