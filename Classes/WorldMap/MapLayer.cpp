/*
 * Builds the map's scene and picks the one window that may open over it. The popups are asked
 * first in init, then the bar, the edge buttons and the world are added; onEnter refreshes the
 * buttons and gift boxes. Each candidate goes through popUp, and the first one that is due ends
 * the search, even if it yields no window. Leaving the map clears the static first-visit flag,
 * which the due tests and the opening zoom go by.
 */
#include "WorldMap/MapLayer.h"

#include "App/AppRaterModel.h"
#include "App/MobileDevice.h"
#include "App/SoundModel.h"
#include "App/UserModel.h"
#include "Engine/SceneChange.h"
#include "Level/BoardPlayModel.h"
#include "Level/LevelListener.h"
#include "Level/WinConditionManager.h"
#include "Scene/GameLayer.h"
#include "Scene/PreLevel/MapLevelWindow.h"
#include "Scene/SceneEnrolment.h"
#include "WorldMap/HudLayer.h"
#include "WorldMap/MapButtonLayer.h"
#include "WorldMap/MapEnrolment.h"
#include "WorldMap/QSWorldLayer.h"
#include "WorldMap/WorldLayer.h"
#include "WorldMap/WorldModel.h"
#include "platform/render/PictureGroups.h"

namespace {

constexpr int WorldZ = 2, HudZ = 4, ButtonsZ = 35, PopupZ = 40;
constexpr int MapBanner = 1;

constexpr const char *WindowFolders[] = {
    "window/common/", "window/maplevel/", "window/goldmall/", "window/buy/", "Powers/", "Item/Target/", "UI/",
    "UI/Window/"};

MapLayer *current = nullptr;

// The player has asked to play the level again.
const MapPopup Retry{
    [](const MapVisit &) { return BoardPlayModel::instance()->getRetryLevel() != 0; },
    [] {
        const int level = BoardPlayModel::instance()->getRetryLevel();
        BoardPlayModel::instance()->setRetryLevel(0); // asked once, also for a level that can't be read
        return MapLevelWindow::create(level);
    },
    {},
};

// The host asks for it, so there is no window.
const MapPopup Rating{
    [](const MapVisit &visit) {
        return AppRaterModel::instance()->isPopupAppRater(visit.first, visit.won, visit.lost);
    },
    {},
    [] {
        MobileDevice::rateFiveStar(AppRaterModel::instance()->getUrl());
        AppRaterModel::instance()->onPopup();
    },
};

} // namespace

Scene *MapLayer::scene() {
    // Set only when create() has returned, so until then instance() still answers the former map
    // or null.
    current = create();
    if (!current) return nullptr;
    Scene *scene = Scene::create();
    scene->addChild(current);
    return scene;
}

MapLayer *MapLayer::instance() { return current; }

MapVisit MapLayer::thisVisit() {
    const WinConditionManager *result = WinConditionManager::instance();
    return {s_bIsFirstToMapLayer, result->isWin(), result->isLose()};
}

MapLayer::~MapLayer() {
    if (current == this) current = nullptr; // the next map may be there already
}

bool MapLayer::init() {
    if (!Layer::init()) return false;
    PictureGroups::use("Icon/"); // the player's bubble comes a little later
    for (const char *folder : WindowFolders) PictureGroups::readAhead(folder);
    // The layer's own children are still null while the popups are asked and made.
    handleClientControlPopupWindow();
    hudLayer_ = HudLayer::create();
    if (hudLayer_) {
        addChild(hudLayer_, HudZ);
        hudLayer_->popup();
    }
    buttonLayer_ = MapButtonLayer::create();
    addChild(buttonLayer_, ButtonsZ);
    worldLayer_ = WorldLayer::create();
    if (worldLayer_) {
        addChild(worldLayer_, WorldZ);
        if (s_bIsFirstToMapLayer) worldLayer_->zoomCurrentLevel(UserModel::instance()->getCurrentLevel());
    }
    setKeyEnabled(true);
    SoundModel::instance()->playBackgroundMusic("Music/Music/normalGame.mp3", true);
    if (const auto &show = sceneEnrolment().showBanner) show(MapBanner);
    return true;
}

void MapLayer::handleClientControlPopupWindow() {
    // The walk to the opened level ends with a window of its own, so none may open before it.
    // MapFriendLayer clears WorldLayer's flag when it starts the walk, so this has to be asked
    // earlier.
    if (WorldLayer::s_bPlayGoToNextLevelAnimation || QSWorldLayer::s_bPlayGoToNextLevelAnimation) return;
    if (popUp(Retry)) return;
    MapEnrolment &features = mapEnrolment();
    // Runs before the loop because the due tests may depend on the new day.
    if (features.refreshCheckIn) features.refreshCheckIn();
    for (int kind = 0; kind < int(MapPopupKind::Count); ++kind) {
        if (popUp(features.popup(MapPopupKind(kind)))) return;
        // The rating has no kind of its own and takes its turn here: after OwedGoods and
        // LevelChest, before WinStreak.
        if (kind == int(MapPopupKind::LevelChest) && popUp(Rating)) return;
    }
}

// True when it was due: no other window opens then.
bool MapLayer::popUp(const MapPopup &popup) {
    if (!popup.due || !popup.due(thisVisit())) return false;
    // Rating has no make function and goes straight on to being counted.
    if (popup.make) {
        Node *window = popup.make();
        // Due, but no window could be made. The search still stops, yet the rewards stay as they
        // are and nothing is counted.
        if (!window) return true;
        addChild(window, PopupZ);
        WorldRewards &won = WorldRewards::current(); // the bar shows them at once
        // Puts all the fields but the level back to their defaults.
        won = {.level = won.level};
    }
    clientWindowPopuped_ = true;
    if (popup.shown) popup.shown();
    return true;
}

void MapLayer::handlePopupWindowAfterCloseWindow() {
    const MapPopup &popup = mapEnrolment().popup(MapPopupKind::OnlineReward);
    // Asked with a made-up visit, neither first nor won but lost, instead of thisVisit().
    Node *window = popup.due && popup.due({false, false, true}) && popup.make ? popup.make() : nullptr;
    if (window) addChild(window, PopupZ);
}

void MapLayer::goToGameLayer() {
    BoardPlayModel::instance()->loadItemsTexture();
    World *world = WorldModel::instance()->getCurrentWolrd();
    // Keeps the scroll position with the world. It must be read before the scene changes, while
    // the layer is still there.
    if (world && worldLayer_) world->setWorldOffset(worldLayer_->getPosition());
    changeScene(GameLayer::scene());
}

void MapLayer::onEnter() {
    Layer::onEnter();
    if (buttonLayer_) buttonLayer_->arrangeButtons();
    if (worldLayer_) worldLayer_->updateGiftboxLevelButton();
}

void MapLayer::onExit() {
    // From now on thisVisit() reports no first visit, and the next map doesn't zoom to the current
    // level.
    s_bIsFirstToMapLayer = false;
    Layer::onExit();
}

void MapLayer::onKeyReleased(KeyEvent &event) {
    if (event.key == Key::Back) MobileDevice::exit();
}
