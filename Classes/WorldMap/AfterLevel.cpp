/*
 * Runs what follows a level on the map: reward icons fly to their buttons, the mission is claimed,
 * and the next window opens. present drives the first two as one sequence on a node of its own
 * under the map. A mask on the running scene, known by its tag, stops touches and also tells
 * whenFree that rewards are still under way. openNextWindow is a separate step for the caller.
 */
#include "WorldMap/AfterLevel.h"

#include "App/UserModel.h"
#include "Engine/BasePopupWindow.h"
#include "Engine/MaskLayers.h"
#include "Engine/PopupMessage.h"
#include "Engine/Show.h"
#include "Level/LevelListener.h"
#include "Scene/PreLevel/MapLevelWindow.h"
#include "Scene/WindowParts.h"
#include "WorldMap/HudLayer.h"
#include "WorldMap/MapButtonLayer.h"
#include "WorldMap/MapButtonManager.h"
#include "WorldMap/MapEnrolment.h"
#include "WorldMap/MapLayer.h"
#include "WorldMap/QSHudButton.h"
#include "WorldMap/WorldModel.h"
#include "platform/action/Actions.h"
#include "platform/app/Director.h"
#include "platform/base/Clock.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int RewardMaskTag = 20001, MaskZ = 2;
constexpr float FirstWait = 0.1f, RewardWait = 2, LookAgain = 0.1f;
constexpr float IconWidth = 90, IconOffset = 55; // gold starts left of the middle, a mission's icon right of it
constexpr float MostHop = 55;
constexpr struct { float part, height, time; } Hops[] = {{1, 80, 0.4f}, {0.5f, 40, 0.2f}, {0.25f, 20, 0.1f}};
constexpr float FlightTime = 0.4f, FlightHeight = 180;

MissionService *missions() { return mapEnrolment().missions ? mapEnrolment().missions() : nullptr; }
bool hasMissionProgress() { return missions() && missions()->hasProgressOfLevel(); }

float waitForRewards(int worldType) {
    const WorldRewards &won = WorldRewards::current();
    // Stars count just in the main world; elsewhere they bring no wait.
    const bool goods = won.energy > 0 || won.softCurrency > 0 || (won.star > 0 && worldType == MainWorld);
    return goods || hasMissionProgress() ? RewardWait : 0;
}

bool hasWindow(const Node *parent) {
    // Looks at direct children alone; a window deeper in the tree isn't found.
    return parent && std::ranges::any_of(parent->getChildren(), [](const auto &child) {
               return dynamic_cast<const BasePopupWindow *>(child.get());
           });
}

struct Flight {
    Node *icon = nullptr, *receiver = nullptr;
    Vec2 target;
};

Flight flightOf(AfterLevel::Reward reward) {
    const MapLayer *map = MapLayer::instance();
    // Whatever is missing on the way, the result is an empty Flight, whose null receiver makes
    // playRewardAnimation give up.
    if (!map || (reward != AfterLevel::Gold && reward != AfterLevel::Mission)) return {};
    if (reward == AfterLevel::Gold) {
        QSGoldHudButton *gold = map->getHudLayer() ? map->getHudLayer()->getHardCurrencyButton() : nullptr;
        if (!gold) return {};
        return {Sprite::create("UI/general_gold_icon.png"), gold, gold->getIconWorldPosition()};
    }
    const ButtonData *place = MapButtonManager::getInstance()->getButtonData(MissionButtonTag);
    Node *button = map->getButtonLayer() ? map->getButtonLayer()->getChildByTag(MissionButtonTag) : nullptr;
    if (!place || !button || !missions()) return {};
    return {missions()->createTargetIcon(), button, place->position};
}

} // namespace

void AfterLevel::present(Node *map, int worldType, float startY, std::function<void()> onArrival) {
    Node *carrier = Node::create();
    map->addChild(carrier);
    const auto arrive = [startY, onArrival = std::move(onArrival)] {
        blockTouches(RewardMaskTag);
        if (WorldRewards::current().hardCurrency > 0) playRewardAnimation(Gold, startY);
        if (hasMissionProgress()) playRewardAnimation(Mission, startY);
        if (onArrival) onArrival();
    };
    const auto claim = [carrier] {
        // The mask has to go first: whenFree waits as long as it is there, and the claim would
        // never come.
        allowTouches(RewardMaskTag);
        whenFree(carrier, [] {
            if (missions()) missions()->claimIfAccomplished();
        });
    };
    // The wait is worked out here, while the sequence is built, so WorldRewards must be filled
    // before present is called.
    carrier->runAction(act::sequence(
        {act::wait(FirstWait), act::call(arrive), act::wait(waitForRewards(worldType)), act::call(claim)}));
}

void AfterLevel::playRewardAnimation(Reward reward, float startY) {
    const auto [icon, receiver, target] = flightOf(reward);
    const Size screen = Director::instance().getWinSize();
    const Vec2 start{screen.width / 2 + (reward == Gold ? -IconOffset : IconOffset), startY};
    // The receiver is tested before the icon goes on the scene, so no icon is shown that has
    // nowhere to land. The cast in the last call relies on this test too.
    if (!dynamic_cast<RewardReceiver *>(receiver) || !showOnScene(icon)) return;
    fitWidth(icon, IconWidth);
    icon->setPosition(start);

    std::vector<Action *> steps;
    const float hop = -MostHop * Dice::next01();
    // The hops get smaller by half and drift left by 1.75 times the first one, at most about 96
    // units.
    for (const auto &[part, height, time] : Hops) steps.push_back(act::jumpBy(time, {hop * part, 0}, height, 1));
    const float way = std::abs(target.y - startY) / screen.height;
    steps.push_back(act::wait(FlightTime));
    // Longer ways take more time and a higher arc. With the hops' 0.7 seconds and the pause of
    // 0.4, a flight over the full screen height ends after 1.9 seconds, just within RewardWait, so
    // longer steps here need a longer wait there.
    steps.push_back(act::jumpTo(FlightTime * (1 + way), target, FlightHeight * way, 1));
    steps.push_back(
        act::call([held = RefPtr<Node>(receiver)] { dynamic_cast<RewardReceiver &>(*held).onRewardIconArrived(); }));
    steps.push_back(act::removeSelf());
    icon->runAction(act::sequence(steps));
}

bool AfterLevel::isWindowOpen() {
    return hasWindow(Director::instance().getRunningScene()) || hasWindow(MapLayer::instance());
}

void AfterLevel::whenFree(Node *waiter, const std::function<void()> &next) {
    const Scene *scene = Director::instance().getRunningScene();
    if (!isWindowOpen() && !(scene && scene->getChildByTag(RewardMaskTag))) return next();
    // Looks again every LookAgain seconds. The waiter runs the action and is captured as a plain
    // pointer, so it must be a node that lives as long as its actions.
    waiter->runAction(act::sequence({act::wait(LookAgain), act::call([waiter, next] { whenFree(waiter, next); })}));
}

void AfterLevel::openNextWindow() {
    MapLayer *map = MapLayer::instance();
    if (!map) return;
    map->handleClientControlPopupWindow();
    // A window that the map has opened by itself takes the turn, and the level's window stays
    // away.
    if (map->getClientWindowPopuped()) return;
    const World *world = WorldModel::instance()->getCurrentWolrd();
    // With 100 levels, a player at level 100 still gets the level window and one at 101 the tip.
    // Without a world the level window opens.
    if (world && UserModel::instance()->getCurrentLevel() > world->getMaxLevelNum())
        PopupMessage::show(gameText("reach_max_level_tip"));
    else
        MapLevelWindow::openCurrent();
}

void AfterLevel::blockTouches(int tag) {
    Node *mask = TransparentMaskLayer::create();
    mask->setTag(tag);
    showOnScene(mask, MaskZ);
}

void AfterLevel::allowTouches(int tag) {
    // Searches the scene that runs now, so a mask is found only if blockTouches put it on this
    // same scene.
    if (Scene *scene = Director::instance().getRunningScene()) scene->removeChildByTag(tag);
}
