#pragma once

#include "App/Matrix.h"
#include "Items/BaseItem.h"

#include <deque>

class ItemSpawnerMask;

// An item that falls. The board calls check() on each and then timerForHomeBoard(), every frame of a fall.
class DroppableItem : public BaseItem {
public:
    DroppableItem();
    ~DroppableItem() override;

    // Shared by all.
    static void setDirty(bool on) { s_bIsDirty = on; } // look again whether something can start to fall
    static bool isDirty() { return s_bIsDirty; }
    static void dropSpeedTimer(float dt);
    static void resetDropSpeed();
    static float getDropSpeed() { return s_fDropSpeed; }
    static void clearDropStatus();
    static void createNewItemIfNecessary(BaseTile *cell); // a refill, when it is a spawn cell

    void check();
    void setParaForDropBegin();
    bool canDropToBottom() const;
    bool canDropToPortal() const;
    bool canDropToLeftBottom() const { return canDropToSide(true); }
    bool canDropToRightBottom() const { return canDropToSide(false); }
    // Sides 0 to 6 by the way the item leaves its cell; BaseTile numbers its own sides differently.
    bool checkHasGride(int side) const;

    void timerForHomeBoard(float dt);
    void updatePosForHomeBoard(float dt);
    bool checkHasReachedDest();
    bool isCollideWithBottomItem();
    Vec2 getBottomSidePoint(bool left) const; // (-1, -1): none
    void createPassPortalMask(bool entrance, Vec2 position);
    void removeMask(bool exit);
    float playBottomElementsLandingAnimation();
    void onWrap();
    void playCollectAnimation();
    void clearMyDropStatus();

    Vec2 getKeyPoint() const { return keyPoint_; }
    void setKeyPoint(Vec2 cell) { keyPoint_ = cell; }
    void visit(Renderer &renderer, const Transform &parent) override;

    bool canDrop() const override { return true; }
    virtual bool isDropableNearByItem() const { return false; }
    virtual float onNearByDispose(int, bool, Node *) { return 0; } // colour, on the level's board, board
    virtual void playWrapAnimation();                              // landing bounce
    virtual float tryToBreakDropableNearbyItems(DemoBoard *board);

    // Hooks of particular kinds.
    virtual bool checkLeavesBoard() { return false; } // stands where its kind is collected
    virtual bool canBeCollectedByCream() const { return false; }
    virtual float onCollectedByCream(bool) { return 0; } // breaks what lies below
    virtual void onSpawned() {}                          // entered at a spawn cell
    virtual void onDropBegin() {}                        // starts to fall
    virtual void onDropStep() {}                         // moves on to a next cell, not diagonally

protected:
    bool reset(int code) override;

    float currentSpeed_ = 0;
    Vec2 dropStartPoint_; // where this fall began; (-1, -1): outside the board
    Vec2 keyPoint_{-1, -1};

private:
    // The portal's cell moved one step on (entrance) or back (exit), and whether items fall up there.
    struct PortalWaypoint {
        Vec2 cell;
        bool upward;
    };
    struct PathStep {
        Vec2 cell;
        int direction;
    };
    static constexpr float StartSpeed = 518, TopSpeed = 1036, Acceleration = 592; // units a second
    static float startSpeed();
    void enterAt(const BaseTile *cell);
    bool canDropToSide(bool left) const;
    bool decideNextMove(bool reached); // true when it landed in a match
    bool land();                       // likewise
    bool mayEnter(const BaseTile *cell) const;
    bool collides(const BaseTile *cell, const DroppableItem *other) const;
    bool waitFor(const BaseTile *cell, DroppableItem *other); // when they would collide
    void tellDropNotice();
    void enterPortal(BaseTile *exit);
    void passPortal(Vec2 &next, Vec2 &target);
    void showWhenInside();

    static float s_fDropSpeed;
    static bool s_bIsDirty;

    bool isMovingDiagonally_ = false, hasMovedThisFrame_ = false, isNewSpawn_ = false;
    Vec2 spawnMapPoint_{-1, -1};
    Vec2 entering_;       // the way in which it comes from outside, until it has reached its first cell
    CellSet passedCells_; // until everything rests: where flows lead round in a ring, nothing falls for ever
    std::deque<PortalWaypoint> portalEntrances_, portalExits_;
    std::deque<PathStep> path_;      // cells still to be passed in straight moves
    RefPtr<DroppableItem> waitsFor_; // in this frame; never in a ring
    RefPtr<ItemSpawnerMask> entranceMask_, exitMask_;
};
