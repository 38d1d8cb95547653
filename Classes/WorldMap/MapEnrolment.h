#pragma once

#include <array>
#include <functional>
#include <map>
#include <string>

class Node;

// What the last level ended with, and whether the map is seen for the first time since the launch.
struct MapVisit {
    bool first = false, won = false, lost = false;
};

// Later packages' models that the loading scene sets up.
enum class LoadingStep { Mall, Friends, Purchases, Interstitials, RemoveAds, LevelChest, Count };

// Windows that open by themselves, at most one a visit.
enum class MapPopupKind { OwedGoods, LevelChest, WinStreak, OnlineReward, CheckIn, RemoveAds, TimeLimitedOffer, Count };

struct MapPopup {
    std::function<bool(const MapVisit &)> due;
    std::function<Node *()> make; // marked as opened by itself
    std::function<void()> shown;  // counts it; may be empty
};

// Buttons at the map's edges.
enum SideButtonTag {
    CheckInButtonTag = 10010,
    OnlineRewardButtonTag = 10011,
    MissionButtonTag = 10012,
    OfferButtonTag = 10015,
    WheelButtonTag = 10020,
    StreakButtonTag = 10021,
    RemoveAdsButtonTag = 10023
};

// The map only places the button; it shows itself, as its feature likes.
struct SideButton {
    std::function<Node *()> create;
    std::function<bool()> isShown;
    std::function<bool()> isHighlighted = {}; // it wobbles
};

// Where a reward icon that flies over the map may land.
class RewardReceiver {
public:
    virtual ~RewardReceiver() = default;
    virtual void onRewardIconArrived() = 0;
};

// Gift boxes that stand on some levels for some days.
class GiftBoxService {
public:
    virtual ~GiftBoxService() = default;
    virtual bool getIsActivityOpen() = 0;
    virtual bool isGiftboxLevel(int level) = 0;
    virtual int getTreasureCount() = 0;
    virtual int getGiftboxLevelByIndex(int index) = 0; // -1: none
    virtual Node *createButton(int level) = 0;         // shows or hides itself when `refreshButton` is called
    virtual void refreshButton(Node *button) = 0;
    virtual void openGiftboxRewardsWindow(int level) = 0;
};

class MissionService {
public:
    virtual ~MissionService() = default;
    virtual bool hasProgressOfLevel() = 0;  // the level just played brought the mission on
    virtual Node *createTargetIcon() = 0;   // null when it has none
    virtual void claimIfAccomplished() = 0; // shows the rewards
};

// What the world map asks of later packages; each owner fills in its rows from its enrol function. An empty row is
// skipped, or answers null, false or nothing.
struct MapEnrolment {
    std::array<MapPopup, static_cast<std::size_t>(MapPopupKind::Count)> popups;
    std::function<void()> refreshCheckIn; // a new day may have begun; before any popup is asked
    MapPopup &popup(MapPopupKind kind) { return popups[static_cast<std::size_t>(kind)]; }
    std::map<int, SideButton> sideButtons; // by tag

    // Progress
    std::function<GiftBoxService *()> giftBoxes;
    std::function<MissionService *()> missions;
    std::function<Node *()> settingWindow, levelChestButton;
    std::function<bool(const std::string &id)> hasFriend;

    // Progress and Store
    std::array<std::function<void()>, static_cast<std::size_t>(LoadingStep::Count)> loading;
    std::function<void()> &loadingStep(LoadingStep step) { return loading[static_cast<std::size_t>(step)]; }
};

MapEnrolment &mapEnrolment();
