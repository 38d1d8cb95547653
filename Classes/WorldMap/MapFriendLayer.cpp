/*
 * Puts the player's bubble above the button of their level and walks it on when a new level has
 * opened. A content update makes the bubble anew and starts the walk if WorldLayer's static flag
 * asks for it. The walk blocks touches, plays the button's opening on arrival and ends in
 * arriveAt, which lifts the block and opens the gift box rewards or the next window.
 */
#include "WorldMap/MapFriendLayer.h"

#include "App/SoundModel.h"
#include "App/UserModel.h"
#include "WorldMap/AfterLevel.h"
#include "WorldMap/MapEnrolment.h"
#include "WorldMap/MapLayer.h"
#include "WorldMap/MapLevelButton.h"
#include "WorldMap/UserIcon.h"
#include "WorldMap/WorldLayer.h"
#include "WorldMap/WorldModel.h"
#include "platform/action/Actions.h"
#include "platform/app/Director.h"

#include <utility>

namespace {

constexpr int IconZ = 3, DetailsTag = 1001;
constexpr Vec2 AboveButton{0, 34}, WalkAbove{0, 40};
constexpr float WalkTime = 1, LookTime = 1; // at the level that has opened

// Its button on the map, counted from 1; past the last level it is the destination.
Vec2 placeOf(const World &world, int level) { return world.getLevelButtons()[std::size_t(level - 1)].getPosition(); }

// Null without a map or without its world layer. The walk's delayed steps ask again rather than
// keep a pointer, as the layer may have changed meanwhile.
WorldLayer *worldLayer() { return MapLayer::instance() ? MapLayer::instance()->getWorldLayer() : nullptr; }

} // namespace

bool MapFriendLayer::init() {
    Events &events = Director::instance().events();
    events.observe(this, "EventUpdateLevelRankContent", [this](Ref *) { onContentUpdated(); });
    events.observe(this, "EventClearRoadBlocker", [this](Ref *) { playGoToNextAnimation(); });
    events.observe(this, "EventEnterForeground", [this](Ref *) { onEnterForeground(); });
    onContentUpdated();
    return true;
}

void MapFriendLayer::onContentUpdated() {
    AfterLevel::allowTouches(AfterLevel::WalkMaskTag); // a walk that is under way ends here
    // The old bubble goes together with its unfinished walk, whose last step would have lifted the
    // touch mask.
    removeAllChildren();
    const World *world = WorldModel::instance()->getCurrentWolrd();
    myIcon_ = MyIcon::create();
    addChild(myIcon_, IconZ);
    if (world) myIcon_->setPosition(placeOf(*world, myIcon_->getLevel()) + AboveButton);
    // Reading the flag also clears it, so a later update doesn't repeat the walk. The bubble must
    // exist by now, since the walk moves it.
    if (std::exchange(WorldLayer::s_bPlayGoToNextLevelAnimation, false)) playGoToNextAnimation();
}

void MapFriendLayer::playGoToNextAnimation() {
    const World *world = WorldModel::instance()->getCurrentWolrd();
    const int level = UserModel::instance()->getCurWorldCurLevel();
    // The walk starts at the level before, so level 1 has none. With 50 buttons, levels 2 to 50
    // pass.
    if (!world || level < 2 || level > int(world->getLevelButtons().size())) return;
    myIcon_->setPosition(placeOf(*world, level - 1) + WalkAbove);
    if (WorldLayer *map = worldLayer()) map->updateGiftboxLevelButton();
    myIcon_->runAction(act::sequence({
        act::call([] { AfterLevel::blockTouches(AfterLevel::WalkMaskTag); }),
        act::moveTo(WalkTime, placeOf(*world, level) + WalkAbove),
        act::call([level] {
            MapLevelButton *button = worldLayer() ? worldLayer()->getLevelButton(level) : nullptr;
            if (button) button->playOpenAnimation();
            SoundModel::instance()->playEffect("Music/Effect/NewLevelReached.mp3");
        }),
        act::wait(LookTime),
        act::call([this, level] { arriveAt(level); }),
    }));
}

// A player's details don't outlast a visit elsewhere.
void MapFriendLayer::onEnterForeground() {
    if (Scene *scene = Director::instance().getRunningScene()) scene->removeChildByTag(DetailsTag);
}

void MapFriendLayer::arriveAt(int level) {
    AfterLevel::allowTouches(AfterLevel::WalkMaskTag);
    AfterLevel::whenFree(myIcon_, [level] {
        // An empty row and a null service are treated alike: the next window opens as on an
        // ordinary level.
        GiftBoxService *boxes = mapEnrolment().giftBoxes ? mapEnrolment().giftBoxes() : nullptr;
        if (boxes && boxes->getIsActivityOpen() && boxes->isGiftboxLevel(level))
            boxes->openGiftboxRewardsWindow(level);
        else
            AfterLevel::openNextWindow();
    });
}
