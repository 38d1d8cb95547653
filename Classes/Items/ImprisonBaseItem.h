/*
 * Base for blockers that hold another item until they are broken. The held item is kept in
 * bottomItem_ and goes back through replaceByBottomItem, while the blocker itself reports no
 * colour of its own and refuses swaps. Counters that belong to some kinds travel in one Carried
 * value, so a blocker can hand them all to another in a single copy.
 */
#pragma once

#include "Items/DisposeNearItem.h"

#include <string>

class Integer;

// A blocker of up to two levels that sits on an item and gives it back when the last level breaks.
class ImprisonBaseItem : public DisposeNearItem {
public:
    static bool isImprisonItem(int code);
    static bool canBeImprisioned(int x, int y);
    static void createImprisonItems(); // once, while the board builds a level

    // What some imprisoned kinds carry along.
    int getSnitchPlusStep() const { return carried_.snitchPlusStep; }
    void setSnitchPlusStep(int step) { carried_.snitchPlusStep = step; }
    int getPopcornAccNum() const { return carried_.popcornAccNum; }
    void setPopcornAccNum(int count) { carried_.popcornAccNum = count; }
    int getSnackAccNum() const { return carried_.snackAccNum; }
    void setSnackAccNum(int count) { carried_.snackAccNum = count; }
    int getBuilderStatus() const { return carried_.builderStatus; }
    void setBuilderStatus(int status) { carried_.builderStatus = status; }
    int getCurrentDragonEnergy() const { return carried_.currentDragonEnergy; }
    void setCurrentDragonEnergy(int energy) { carried_.currentDragonEnergy = energy; }
    // Copies the five counters as a whole, so a field added to Carried comes along by itself. The
    // held item, the move state and the item point are not copied.
    void copyPudding(const ImprisonBaseItem &other) { carried_ = other.carried_; }

    int getBottomCode() const override { return bottomCode_; }
    BaseItem *getBottomItem() const override { return bottomItem_; }
    Vec2 getOriginSelfPoint() const { return originSelfPoint_; }
    void setOriginSelfPoint(Vec2 point) { originSelfPoint_ = point; }
    bool getMove() const { return move_; }
    // Set originSelfPoint_ before turning this on: stopAllSpriteAction sends a moving blocker back
    // to that point and then clears the flag.
    void setMove(bool on) { move_ = on; }
    Integer *getItemPoint() const { return itemPoint_; } // column * 10 + row where it was spread to
    // Column 3, row 7 is stored as 37; the two can be told apart again only while rows stay below
    // 10.
    void setItemPoint(Integer *point) { itemPoint_ = point; }

    int getColor() const override { return -1; }
    bool canBeSwapped() const override { return false; }
    bool canBeDisposed() const override { return false; }

    bool canBeCoverage() const;
    void createActionSprite(const std::string &sheet);
    Sprite *createAnimationSprite(int zOffset);
    void stopAllSpriteAction(bool alsoSelf);
    BaseItem *replaceByBottomItem() { return putBack(bottomItem_); }
    void displayBottomItem();
    void disposeLevelOneAnimation(bool showBottom);
    void shockLevelTwoAnimation();
    void flyToTarget(int code, int count);
    void hidePudding();
    void showPudding();

protected:
    int bottomCode_ = 0;
    RefPtr<BaseItem> bottomItem_; // on the board, but on no cell
    std::string prefix_;          // of the frame names

private:
    struct Carried {
        // The step starts at -1, which keeps an unset value apart from 0; the other counters start
        // at 0.
        int snitchPlusStep = -1, popcornAccNum = 0, snackAccNum = 0, builderStatus = 0, currentDragonEnergy = 0;
    };
    void playOverlay(Sprite *sprite, const char *frames, int first, int last, float delay);

    Vec2 originSelfPoint_;
    bool move_ = false;
    RefPtr<Integer> itemPoint_;
    Carried carried_;
    // Null until createActionSprite has run; playOverlay and stopAllSpriteAction skip null
    // overlays.
    RefPtr<Sprite> topSprite_, midSprite_, bottomSprite_;
};
