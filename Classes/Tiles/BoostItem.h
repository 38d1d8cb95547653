#pragma once

#include "Board/BoardPieces.h"
#include "Match/DropLockItemManager.h"
#include "Tiles/BaseSuperItem.h"
#include "Tiles/BoostCodes.h"
#include "Tiles/Gate.h"
#include "Tiles/LineBoostAnimationData.h"
#include "Tiles/StormPlan.h"

#include <memory>

class Skeleton;

// A boost. Firing it works out the cells it hits, holds them, and queues a hit for each. Rainbows wait in
// a queue of storms that the board fires one by one; planes fly to targets and hit them there.
class BoostItem : public BaseSuperItem, public BoostPiece {
public:
    using Lines = std::vector<LineBoostAnimationData>;

    static BoostItem *create(int code); // null for any but the five that matches leave
    BoostItem();
    ~BoostItem() override;
    static int getItemCodeByPatternType(int type) { return boostCodeOfPattern(type); }

    bool getDoublePlaneAnimationPlayed() const { return doublePlaneAnimationPlayed_; }
    Skeleton *getSkeleton() const { return skeleton_; }
    bool getToBeDisposed() const { return toBeDisposed_; } // fires by itself: other boosts leave it alone
    void setToBeDisposed(bool on) override { toBeDisposed_ = on; }
    // Made by a storm, which holds it until it hits it: nothing else sets it off.
    bool getStormLocked() const { return stormLock_.isHeld(); }
    Gate::Hold lockByStorm() const { return stormLock_.hold(); }
    bool getCreating() const { return creating_; }
    void setCreating(bool on) override { creating_ = on; }
    int getColor() const override { return -1; }

    // Firing (BoostItem.cpp).
    float bomb() override;
    float getSpecialDisposedDuration() override;
    bool isStormBoost() const;
    void mergeToNewBoostItem(); // takes the code of the pair
    void tryToCollect();
    static void changeToBoostItem(Vec2 cell, int code); // by a storm

    // The cells it hits, and in which order (BoostCells.cpp). Excluded cells are left out.
    void getAffectedPoints(); // fills in its own
    static void addRowToAffectPoints(AffectedPoints &points, Vec2 cell, Vec2 &left, Vec2 &right,
                                     const CellSet &excluded);
    static void addColumnToAffectPoints(AffectedPoints &points, Vec2 cell, Vec2 &top, Vec2 &bottom,
                                        const CellSet &excluded);
    enum Zone { BlastZone = 0, BigBlastZone = 1, SideZone = 3, SquareZone = 4 };
    static void addOneZoneToAffectPoints(AffectedPoints &points, Vec2 centre, int zone, const CellSet &excluded);
    static void addOneColorToAffectPoints(AffectedPoints &points, int color, const CellSet &excluded);
    static void addScreenToAffectPoints(AffectedPoints &points, const BaseItem *leftOut);
    static int getMaxColor(); // the most frequent; -1 without any
    void removeLargeItemInvalidDisposePoints();
    static void getDisposeOrder(AffectedPoints &points, int code, Vec2 origin);

    // The hits, spread over time (BoostHits.cpp).
    static void lockDropForAffectPoints(AffectedPoints &points);
    // Gives the time until the last item is gone.
    static float onDisposedOthers(float start, AffectedPoints &points, bool carriesJam, bool fromStorm);
    static void onDisposedGridEdges(const AffectedPoints &points, int code, const Lines &lines);

    // Storms (BoostStorm.cpp).
    static bool isCurrentStormReady();
    static bool isCurrentStormAnimationOver();
    static float disposeStormItems();      // fires the first
    static void clearAllReadyStormItems(); // and forgets all planes: a level begins

    // Planes (BoostPlanes.cpp).
    static bool hasFlyingPlanes();
    static bool hasBombAndNotTakeOffPlanes();
    void setOffPlanes();
    // What a plane brings to the cell where it lands.
    static float disposeBoostPlane(int code, Vec2 cell, bool carriesJam);
    static float disposeOneRow(Vec2 cell, bool carriesJam);
    static float disposeOneColumn(Vec2 cell, bool carriesJam);
    static float disposeOneBombZone(Vec2 cell, bool carriesJam);
    float onSpecialDisposedForGuideBoard(DemoBoard *board) override;
    void startDisposeForGuideBoard(DemoBoard *board);
    void setOffPlanesForGuideBoard(DemoBoard *board);

    // Its own picture (BoostItemLooks.cpp); the rest is in BoostLooks.h.
    void updateContent() override;
    void touchOnce() override;
    void afterTouchEnd() override;
    bool showPrompt(BaseItem *partner) override;
    void stopPrompt() override;
    void stopStandAnimation();
    void setCanPlayStandAnimation(bool on) override;
    void playCreateItemEffect() override;
    void playBoostCreateAnimation() override;
    void turnToDoublePlane(DemoBoard *board) override;
    void onFreed(FreedFrom from) override;
    void decoratePrompt(Node *glow) override;

protected:
    void build() override;
    bool reset(int code) override;

private:
    // Firing.
    float fire();
    float mergeInto(BaseItem &partner);
    void startDispose(); // after the wait: its own floor, its effects, its planes, and it leaves
    void finishFiring(); // it leaves its cell, which others may enter now
    void queueStorm();
    void finishStorm();
    void landBeam(const StormBeam &beam);
    static void lock(AffectedPoint &point); // nothing that is falling

    // Going off (BoostFireLooks.cpp).
    void playMergeAnimation(Vec2 way); // slides onto the piece that far away
    void showPair();                   // when it has taken another in
    void playItemDisposingAnimation();
    void playDisposeEffects();

    // Its own picture.
    void playstandAnimationTimer();
    void dress(bool doublePlanes); // its picture, size, skeleton and fires
    void showSkeleton(const char *animation, bool loops);
    void showStill();
    void showFires(bool on, float delay = 0) const; // the small ones that burn on it

    bool toBeDisposed_ = false, creating_ = false;
    bool bombed_ = false, carriesJam_ = false;
    AffectedPoints affectedPoints_;
    Lines lineAnimations_;
    Vec2 newBoostPos_ = NoCell;         // the swap partner's match makes a boost there
    std::unique_ptr<DropLock> ownCell_; // held until it has left, as is the boost itself
    Gate::Hold ownLock_;
    Gate stormLock_;

    static inline Gate startingPlanes_, flyingPlanes_;
    bool stormAnimationOver_ = false;
    Vec2 stormOrigin_ = NoCell;

    bool doublePlaneAnimationPlayed_ = false, standAnimationRunning_ = false, prompting_ = false;
    Skeleton *skeleton_ = nullptr; // child
};
