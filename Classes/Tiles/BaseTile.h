#pragma once

#include "App/ItemCodes.h"
#include "platform/scene/Node.h"

#include <map>
#include <vector>

class BaseBottomElement;
class BaseItem;

// One cell of the board. Cell and item point at each other; hooks pass a clearing on to the item and the
// floor below it and return how long to wait.
class BaseTile : public Node {
public:
    BaseTile();
    ~BaseTile() override;
    virtual bool init(int x, int y, int code); // also when a pooled cell is reused

    static int getTileTypeFromCode(int code);       // 1 empty, 3 to 6 boost cells, 0 others
    static int getTileCallerTypeFromCode(int code); // 1 to 4 for boost cells, else 0

    BaseItem *getItem() const { return item_; }
    int getX() const { return x_; } // in the window
    int getY() const { return y_; }
    int getMapX() const { return mapX_; } // on the level's map
    int getMapY() const { return mapY_; }
    Vec2 getPoint() const { return Vec2(float(x_), float(y_)); }
    Vec2 getMapPoint() const { return Vec2(float(mapX_), float(mapY_)); }
    bool getFlipY() const { return flipY_; } // items fall upward here
    int getTileCode() const { return tileCode_; }
    int getTileType() const { return getTileTypeFromCode(tileCode_); }
    bool isBoostTile() const { return getTileCallerTypeFromCode(tileCode_) != 0; }
    int getDropDirection() const { return dropDirection_; } // see DropDirection.h
    bool getSelectedBySpecileItem() const { return selectedBySpecialItem_; }
    void setSelectedBySpecileItem(bool on) { selectedBySpecialItem_ = on; }
    bool isOrphan() const { return orphan_; } // nothing can ever fall in here
    int getColor() const;                     // the item's, -1 without one

    // Neighbours as items meet them: they come from the top cell and fall to the bottom cell.
    BaseTile *getLeftTile() const { return left_; }
    BaseTile *getRightTile() const { return right_; }
    BaseTile *getTopTile() const { return top_; }
    BaseTile *getBottomTile() const { return bottom_; }
    BaseTile *getLeftTopTile() const { return leftTop_; }
    BaseTile *getLeftBottomTile() const { return leftBottom_; }
    BaseTile *getRightTopTile() const { return rightTop_; }
    BaseTile *getRightBottomTile() const { return rightBottom_; }
    BaseTile *getDropPortalInTile(bool useFlip) const { return useFlip && flipY_ ? portalOut_ : portalIn_; }
    BaseTile *getDropPortalOutTile(bool useFlip) const { return useFlip && flipY_ ? portalIn_ : portalOut_; }

    void updateTilePos(int x, int y);
    void updateFlipYStatusForHomeBoard();
    void updateAdjacentTileLinkForHomeBoard();
    void updateOrphanState(float dt);
    // Whether stone or a chocolate stick lies on side 0 to 7; DroppableItem numbers its own sides differently.
    bool checkHasGride(int side) const;
    // A wall of any kind between two neighbouring cells of the map.
    static bool hasWallBetween(Vec2 mapCell, Vec2 nextMapCell);

    // Null lets go of the item and draws a refill at once when this is a spawn cell of the level's board.
    // The item keeps its pointer to this cell.
    void attachItem(BaseItem *item);
    void setItem(BaseItem *item); // without a refill

    void attachBottomElement(BaseBottomElement *element, int type); // null removes the type's element
    BaseBottomElement *getBottomElementByBottomType(int type) const;
    std::vector<BaseBottomElement *> getBottomElements(bool leaveOutTop) const;
    // What a clearing hits where no piece passes it on, first to last. Melted chocolate takes it for the rest.
    std::vector<RefPtr<BaseBottomElement>> getBareFloor() const;
    const std::map<int, BaseBottomElement *> &getBottomElementMap() const { return bottomElements_; }
    bool isUnderWeed() const;

    virtual void updateContent() {}
    virtual Node *getBoostArrows() const { return nullptr; } // beside it on its board
    virtual bool isFreeSpace() const { return true; }        // items may stand here
    virtual bool isBlockDrop() const;                        // items can't fall through

    virtual float onDisposed(Ref *cause);
    virtual float onSpecialDisposed(Ref *cause);
    float onHit(int count);
    float onShocked(Ref *cause);
    virtual void onPreparation();
    virtual void onTraverse(Ref *cause);
    float onStepEnd();
    float onUsePowerEnd();
    virtual float getHitAnimationDuration(int count);
    virtual float getSpecialDisposedDuration();
    void addScoreForMatchPattern(Ref *cause);

    // Belts pass their portals by themselves: no cell is linked to one.
    BaseTile *getBeltOutPortalTile() const { return nullptr; }
    BaseTile *getBeltInPortalTile() const { return nullptr; }
    BaseTile *getBeltPortalTileMatchDirection(int) const { return nullptr; } // side 1 to 4
    BaseTile *getPairedBeltPortalTileMatchDirection(int) const { return nullptr; }
    int getPairedBeltPortalDirectionMatchDirection(int) const { return 0; }
    bool isBeltPortalMatchDirection(int side) const { return side == 0; }

    // Arrows that show where items fall (DropDirectionArrows.cpp).
    static void manageTilesDropDirection();         // finds the lines along which they fall
    static float showTilesDropDirectionAnimation(); // seconds; 0 without lines
    void runDropDirectionAnimation(float delay);

    std::string describe() const override;

protected:
    RefPtr<BaseItem> restingItem() const; // null while it falls

private:
    friend class BaseBottomElement;         // takes itself off when it dies
    friend class BaseItem;                  // likewise
    BaseTile *neighbour(Vec2 step) const;   // on the map
    BaseTile *beyondHoles(Vec2 step) const; // the first that items don't just fall through
    BaseTile *diagonal(Vec2 step) const;    // no holes
    bool isCutByStone(Vec2 step) const;
    void updatePortalLinks();
    bool isFedBy(const BaseTile *from, const BaseTile *itsTarget) const;

    BaseItem *item_ = nullptr;
    int x_ = 0, y_ = 0, mapX_ = 0, mapY_ = 0, tileCode_ = 0, dropDirection_ = 0;
    bool flipY_ = false, selectedBySpecialItem_ = false, orphan_ = false;
    // The board holds all its cells, and links them anew after every change.
    BaseTile *left_ = nullptr, *right_ = nullptr, *top_ = nullptr, *bottom_ = nullptr;
    BaseTile *leftTop_ = nullptr, *leftBottom_ = nullptr, *rightTop_ = nullptr, *rightBottom_ = nullptr;
    BaseTile *portalIn_ = nullptr, *portalOut_ = nullptr;
    std::map<int, BaseBottomElement *> bottomElements_; // by bottom type
};

class NormalTile : public BaseTile {
public:
    static NormalTile *create(int x, int y);
};

// A hole in the board: items fall through code 10, and code 11 stops them.
class EmptyTile : public BaseTile {
public:
    static EmptyTile *create(int x, int y, int code);
    bool isFreeSpace() const override { return false; }
    bool isBlockDrop() const override { return getTileCode() != OpenHole; }
};
