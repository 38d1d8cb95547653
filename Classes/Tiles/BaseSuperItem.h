#pragma once

#include "Board/Cells.h"
#include "Items/DroppableItem.h"

#include <vector>

class CloudBackground;

// A piece that the player fires, by a swap or by tapping it, and that no match clears.
class BaseSuperItem : public DroppableItem {
public:
    BaseSuperItem();
    ~BaseSuperItem() override;
    static bool isSuperItem(int code);

    // The piece it was swapped with. Held until the boost has fired or is let go: a match may clear it first.
    BaseItem *getSwampedItem() const { return swampedItem_; }
    void setSwampedItem(BaseItem *item) { swampedItem_ = item; }
    bool getIsDestPos() const { return isDestPos_; } // the player moved this one of the two
    void setIsDestPos(bool on) { isDestPos_ = on; }
    bool isTouched() const { return touched_; } // fires next
    bool isSelected() const { return selected_; }
    // For kinds with a hint look of their own; boosts have none.
    float getNormalScale() const { return normalScale_; }
    void setNormalScale(float scale) { normalScale_ = scale; }
    float getTouchScale() const { return touchScale_; }
    void setTouchScale(float scale) { touchScale_ = scale; }
    int getBoardShakeType() const { return boardShakeType_; }
    void setBoardShakeType(int type) { boardShakeType_ = type; }
    // Whether it is the item of its cell; the cell stays known after it has left.
    bool standsOnCell() const;

    bool canBeSwapped() const override { return true; }
    bool canBeDisposed() const override { return false; }
    bool canBreakBottomItem() const override { return true; }
    float onDisposed(Ref *) override;
    float onSpecialDisposed(Ref *) override { return bomb(); }
    float onSpecialDisposedForGuideBoard(DemoBoard *board) override;
    void stopSelectStatus() override;
    void stopPrompt() override;
    void cleanup() override;

    virtual float bomb() = 0; // fires; the seconds to wait
    virtual void touchOnce();
    virtual void afterTouchEnd(); // shows its hint, or closes it
    void showCloud();
    void closeCloud();

    // All such pieces of the board.
    static void armLastMove();                 // the board's last move: a swap, or a tap from a cell to itself
    static void checkSwap(Vec2 from, Vec2 to); // before the two pieces change places
    static bool checkReadyToDispose();         // one is touched
    static float disposeBySwamp();             // fires those; the longest wait
    static void cancelAllTouched();
    static bool hasTouchDisposeItem(); // one could be fired now
    // Hints that no state asks for: whether to give one, and a boost with a neighbour to swap it with.
    static bool promptItem();
    static std::vector<Vec2> getMatchedPoints();

protected:
    bool reset(int code) override;
    RefPtr<BaseItem> swampedItem_;
    bool isDestPos_ = false, touched_ = false, selected_ = false;
    float normalScale_ = -1, touchScale_ = -1;
    int boardShakeType_ = 0;
    Vec2 swapCell_ = NoCell; // where it stood when the swap began

private:
    RefPtr<CloudBackground> cloud_;
};
