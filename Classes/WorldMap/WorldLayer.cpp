/*
 * Builds the long map out of stacked pages and level buttons, and keeps only what is near the
 * screen complete. init makes pages, then buttons, then gift boxes, and after that settles scale
 * and position. From then on, setPosition passes through showWhatIsNear, which picks the pages to
 * draw and the pages whose buttons are filled in. buttons_ holds the buttons by level, including
 * those that are not in the scene at the moment.
 */
#include "WorldMap/WorldLayer.h"

#include "App/UserModel.h"
#include "App/Utility.h"
#include "Level/BoardPlayModel.h"
#include "WorldMap/AfterLevel.h"
#include "WorldMap/MapEnrolment.h"
#include "WorldMap/MapFriendLayer.h"
#include "WorldMap/MapLife.h"
#include "WorldMap/WorldModel.h"
#include "platform/action/Actions.h"
#include "platform/app/Director.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"

#include <algorithm>

namespace {

constexpr int PageZ = -3, LifeZ = -2, GiftBoxLevelZ = 2;
// Level 1 gets tag 6001, so 6000 is free for the destination.
constexpr int FirstButtonTag = 6000, DestinationTag = 6000;
constexpr int PagePictures = 4;
constexpr int MostLevels = 2000;                        // where the world doesn't say
constexpr int BehindPlayer = 20, Ahead = 25;            // levels whose buttons are complete from the start
constexpr int PagesBelow = 1, PagesAbove = 2;           // from the lowest in sight, whose buttons are complete
constexpr float AboveHighest = 152;                     // the map's end, where the world doesn't say
constexpr float FocusBottom = 0.2f, FocusHeight = 0.6f; // of the screen's width and height
constexpr float HeadRoom = 425;                         // from the top: bars, and the player's bubble below them
constexpr float ZoomFrom = 1.5f, ZoomTime = 0.8f;
constexpr float FirstRewardY = 180;
constexpr Vec2 GiftBoxPlace{4, 30}, HiddenGiftBoxPlace{0, 20};

Size screen() { return Director::instance().getWinSize(); }
// Where a level that is looked at stands: in the middle, or lower where the bars would hide the player's bubble.
Vec2 eye() { return {screen().width / 2, std::min(screen().height / 2, screen().height - HeadRoom)}; }
// At this scale a page is exactly as wide as the screen.
float usualScale() { return screen().width / MapPageSize.width; }
int playersLevel() { return UserModel::instance()->getCurrentLevel(); }

// Null unless a service is enrolled and its activity is open, so one check covers both.
GiftBoxService *openGiftBoxes() {
    const auto &boxes = mapEnrolment().giftBoxes;
    GiftBoxService *service = boxes ? boxes() : nullptr;
    return service && service->getIsActivityOpen() ? service : nullptr;
}

} // namespace

// Building.

bool WorldLayer::init() {
    const World *world = WorldModel::instance()->getCurrentWolrd();
    // A map without pages is refused here; the page arithmetic further down relies on there being
    // at least one.
    if (!world || world->getMapBackgroundNum() < 1 || !BaseWorldLayer::init()) return false;
    worldType_ = world->getWorldType();
    addPages(world->getMapBackgroundNum());
    addLevelButtons(*world);
    updateGiftboxLevelButton();
    setMinScale(usualScale());
    // The scale comes before the position, because the limits of a valid position depend on it.
    setScale(usualScale());
    setPosition(getValidPosition(world->getWorldOffset()));
    // Coming back from another world, the main one becomes active again and the view goes to the
    // player's level instead of the stored offset.
    if (WorldModel::instance()->getActiveWorldType() != MainWorld) {
        WorldModel::instance()->setActiveWorldType(MainWorld);
        setPosition(getSuitablePositionForLevel(playersLevel()));
    }
    showLevelInFocus();
    // Until now setPosition must not look for what is near, as pages, life and buttons may not
    // exist yet. The call below then does it once for the final place.
    built_ = true;
    showWhatIsNear();
    AfterLevel::present(this, worldType_, FirstRewardY, [this] { addChild(MapFriendLayer::create()); });
    return true;
}

// Pages start empty and hidden; showPages gives them their picture when they are first needed.
// Page 2 starts two page heights up.
void WorldLayer::addPages(int count) {
    for (int i = 0; i < count; ++i) {
        Sprite *page = Sprite::create();
        page->setAnchorPoint({0, 0});
        page->setPosition(0, float(i) * MapPageSize.height);
        page->setVisible(false);
        addChild(page, PageZ);
        pages_.push_back(page);
    }
    life_ = MapLife::create();
    addChild(life_, LifeZ);
}

void WorldLayer::addLevelButtons(const World &world) {
    buttonLayer_ = Node::create();
    addChild(buttonLayer_);
    const std::vector<LevelButtonData> &places = world.getLevelButtons();
    const int most = world.getMaxLevelNum() > 0 ? world.getMaxLevelNum() : MostLevels;
    // The last place is the destination. With 121 places and 100 levels stated, 100 are used; if
    // the world states none, 120 are.
    const int levels = std::min(int(places.size()) - 1, most); // without the destination
    std::vector<float> heights;
    for (int i = 0; i < levels; ++i) heights.push_back(places[std::size_t(i)].getPosition().y);
    buttonsOfPage_ = buttonsOfPages(heights, int(pages_.size()));

    // One more than the highest index found on a page. Levels above the last page get no button.
    const int listed = 1 + std::ranges::max(buttonsOfPage_, {}, &MapRun::last).last;
    const int player = playersLevel();
    // These are indices, one less than the level. For a player at level 50 they run from 31 to 74,
    // levels 32 to 75. These buttons are never reduced later.
    firstComplete_ = {player - BehindPlayer + 1, player + Ahead - 1};
    for (int i = 0; i < listed; ++i)
        buttons_.push_back(addLevelButton(i + 1, places[std::size_t(i)].getPosition(), firstComplete_.contains(i)));
    // The destination follows only if each level found its page. It is in no page's run, so
    // completeButtons leaves it alone, but getLevelButton finds it one past the last level.
    if (listed == levels) {
        MapLevelButton *end = addLevelButton(levels + 1, world.getDestButtonData().getPosition(), true);
        end->setTag(DestinationTag);
        buttons_.push_back(end);
    } else {
        logText("The map has too few pages for level %d", listed + 1);
    }
    MapLevelButton::s_bEnableButton = true;
    const float highest = heights.empty() ? 0 : std::ranges::max(heights);
    // With the highest button at 5000 and no stated height, the map ends at 5152.
    mapSize_ = {MapPageSize.width, world.getMapHeight() ? float(world.getMapHeight()) : highest + AboveHighest};
}

MapLevelButton *WorldLayer::addLevelButton(int level, Vec2 place, bool complete) {
    MapLevelButton *button =
        complete ? MapLevelButton::create(level, worldType_) : MapLevelButton::preCreate(level, worldType_);
    button->updateContent();
    button->setPosition(place);
    button->setTag(FirstButtonTag + level);
    // An incomplete button has its place and tag but no parent yet; completeButtons adds it when
    // its page comes near.
    if (complete) buttonLayer_->addChild(button);
    return button;
}

// Where the player looks when the map opens: at what has changed since he left it.
void WorldLayer::showLevelInFocus() {
    // If the player is about to move on, his new level has to lie in a middle strip; otherwise it
    // is enough that the level last played is on the screen at all.
    const bool walks = s_bPlayGoToNextLevelAnimation;
    const MapLevelButton *button = getLevelButton(walks ? playersLevel() : BoardPlayModel::instance()->getCurLevel());
    if (!button) return;
    const Rect all{0, 0, screen().width, screen().height};
    const float low = FocusBottom * screen().width;
    // On a 640 by 1136 screen the strip runs from 128 to 711: 128 + 681.6 would reach into the
    // room kept for bars and bubble.
    const float high = std::min(low + FocusHeight * screen().height, screen().height - HeadRoom);
    const Rect middle{0, low, screen().width, high - low};
    const Vec2 place = button->getPosition();
    // A view that already shows the place is left as it is.
    if (!(walks ? middle : all).contains(convertToWorldSpace(place))) setPosition(positionWithCentre(place));
}

// Moving.

MapLimits WorldLayer::getDragableLimits() const { return coveringLimits(screen(), mapSize_, getScale()); }

void WorldLayer::setPosition(Vec2 position) {
    BaseWorldLayer::setPosition(position);
    if (built_) showWhatIsNear();
}

bool WorldLayer::onTouchBegan(const Touch &touch) { return !touchLocked_ && BaseWorldLayer::onTouchBegan(touch); }

// With the eye at (320, 568), scale 1 and a point at (320, 2000), the map goes to (0, -1432),
// unless the limits hold it back.
Vec2 WorldLayer::positionWithCentre(Vec2 mapPoint) const { return getValidPosition(eye() - mapPoint * getScale()); }

Vec2 WorldLayer::getSuitablePositionForLevel(int level) {
    // Not just a query: it resets the scale, since the position it returns holds for that scale
    // only. A level without a button gives (0, 0).
    setScale(usualScale());
    const MapLevelButton *button = getLevelButton(level);
    return button ? positionWithCentre(button->getPosition()) : Vec2();
}

// Jumps close to a level and bounces back out to the usual scale. Levels off the map are drawn to
// the nearest button.
void WorldLayer::zoomCurrentLevel(int level) {
    if (buttons_.empty()) return;
    const Vec2 target = getSuitablePositionForLevel(std::clamp(level, 1, int(buttons_.size())));
    setPosition(target);
    // Near the map's ends the limits keep the button away from the eye, so the zoom is centred on
    // the point that really lies there.
    const Vec2 centre = convertToNodeSpace(eye());
    // positionWithCentre reads the scale, so this has to come first.
    setScale(ZoomFrom * usualScale());
    setPosition(positionWithCentre(centre));
    // A drag would fight with the running motion; onTouchBegan refuses touches until the last step
    // unlocks them.
    touchLocked_ = true;
    // Move and scale are joined into one action so that a single bounce drives both and they stay
    // in step.
    IntervalAction *away =
        act::timed(act::together({act::moveTo(ZoomTime, target), act::scaleTo(ZoomTime, usualScale())}));
    runAction(act::sequence({act::easeBounceOut(away), act::call([this] { touchLocked_ = false; })}));
}

// What is near the screen.

void WorldLayer::showWhatIsNear() {
    // In map units: at y = -2000, scale 2 and a screen 1000 high, the view starts at 1000 and is
    // 500 high. Pages are shown from 750 to 1750, half a screen more at either end.
    const float bottom = -getPosition().y / getScale(), height = screen().height / getScale();
    const int pages = int(pages_.size());
    showPages(pagesBetween(bottom - height / 2, bottom + height * 1.5f, pages));
    const int lowest = pagesBetween(bottom, bottom, pages).first;
    // With page 3 lowest in sight, the buttons of pages 2 to 5 are completed, as far as the map
    // has them.
    completeButtons({std::max(lowest - PagesBelow, 0), std::min(lowest + PagesAbove, pages - 1)});
}

void WorldLayer::showPages(MapRun pages) {
    // This runs with each move of the map, so an unchanged run has to cost nothing.
    if (pages == shownPages_) return;
    shownPages_ = pages;
    for (int i = 0; i < int(pages_.size()); ++i) {
        Sprite *page = pages_[std::size_t(i)];
        page->setVisible(pages.contains(i));
        // The picture is set once and stays when the page is hidden. Four pictures repeat: the
        // fifth page, index 4, shows map1 again.
        if (pages.contains(i) && !page->getSpriteFrame())
            page->setSpriteFrame(Utility::getSpriteFrameByName(formatText("map/map%d.png", i % PagePictures + 1)));
    }
    life_->showPages(pages);
}

void WorldLayer::completeButtons(MapRun pages) {
    if (pages == nearPages_) return;
    nearPages_ = pages;
    const auto forButtons = [this](int page, auto act) {
        const MapRun run = buttonsOfPage_[std::size_t(page)];
        for (int i = run.first; i <= run.last; ++i) act(i, *buttons_[std::size_t(i)]);
    };
    // A page further away keeps them for now: the player may turn round.
    std::erase_if(completePages_, [&](int page) {
        // One page of slack on both sides: while pages 2 to 5 are near, 1 and 6 keep their buttons
        // and 7 loses them. Small moves to and fro therefore don't rebuild anything.
        if (page >= pages.first - 1 && page <= pages.last + 1) return false;
        forButtons(page, [this](int index, MapLevelButton &button) {
            if (firstComplete_.contains(index)) return;
            button.reduce();
            // The button outlives its removal because buttons_ still holds it.
            buttonLayer_->removeChild(&button, false); // a gift box on it keeps its motion
        });
        return true;
    });
    for (int page = pages.first; page <= pages.last; ++page)
        if (completePages_.insert(page).second)
            forButtons(page, [this](int, MapLevelButton &button) {
                // Skips buttons that were made complete and so already have their parent; adding
                // them twice must not happen.
                if (button.getInitOver()) return;
                buttonLayer_->addChild(&button);
                button.delayInit();
                button.updateContent();
            });
}

MapLevelButton *WorldLayer::getLevelButton(int level) const {
    // Level 1 is at index 0. Anything outside the list gives null, which callers have to expect.
    return level >= 1 && level <= int(buttons_.size()) ? buttons_[std::size_t(level - 1)] : nullptr;
}

void WorldLayer::refreshCurrentLevel() {
    if (MapLevelButton *button = getLevelButton(playersLevel())) button->updateContent();
}

int WorldLayer::getLevelButtonGroupIndex(float y) const {
    // A height below or above the pages counts as page 0.
    const bool isOnMap = y >= 0 && y < float(pages_.size()) * MapPageSize.height;
    return isOnMap ? pagesBetween(y, y, int(pages_.size())).first : 0;
}

void WorldLayer::playRewardAnimation(int kind) {
    AfterLevel::playRewardAnimation(AfterLevel::Reward(kind), FirstRewardY);
}

// Gift boxes.

void WorldLayer::updateGiftboxLevelButton() {
    GiftBoxService *boxes = worldType_ == MainWorld ? openGiftBoxes() : nullptr;
    for (int i = 0; boxes && i < boxes->getTreasureCount(); ++i) {
        const int level = boxes->getGiftboxLevelByIndex(i);
        // The first level without a button ends the round, so placeGiftBox can use its button
        // unchecked.
        if (!getLevelButton(level)) return;
        placeGiftBox(level);
    }
}

// Expects an open activity and a level that has a button; updateGiftboxLevelButton sees to both.
void WorldLayer::placeGiftBox(int level) {
    GiftBoxService *boxes = openGiftBoxes();
    MapLevelButton *button = getLevelButton(level);
    // A box already on the button is used again, so a repeated call doesn't make a second one.
    Node *box = button->getGiftBox() ? button->getGiftBox() : boxes->createButton(level);
    if (!box) return;
    boxes->refreshButton(box);
    // Lifts the button above its neighbours, so that they don't cover the box.
    button->setLocalZOrder(GiftBoxLevelZ);
    // The player's own bubble would hide it.
    const bool hidden = level == playersLevel() && !s_bPlayGoToNextLevelAnimation;
    button->setGiftBox(box, hidden ? HiddenGiftBoxPlace : GiftBoxPlace);
    // A hidden box is attached all the same, so getGiftBox finds it and it can be refreshed later.
    if (hidden) box->setVisible(false);
}

void WorldLayer::removeGiftboxLevelButton() {
    const auto &boxes = mapEnrolment().giftBoxes;
    // Goes on only in the main world and once the activity has closed. The boxes stay attached;
    // each is handed to the service to be refreshed.
    if (!boxes || openGiftBoxes() || worldType_ != MainWorld) return;
    for (const RefPtr<MapLevelButton> &button : buttons_)
        if (button->getGiftBox()) boxes()->refreshButton(button->getGiftBox());
}
