#pragma once

#include "App/ItemTypes.h"
#include "Level/ParseScore.h"
#include "Tiles/Gate.h"
#include "platform/scene/Node.h"
#include "platform/scene/Sprite.h"

#include <string>

class BaseTile;
class DemoBoard;
class Skeleton;

// Everything that stands on a cell. Its origin is the lower-left corner of the cell. The hooks return
// how many seconds their caller should wait.
class BaseItem : public Node, public ScoredObject {
public:
    static constexpr int PromptTag = 1001, SelectTag = 1002;

    BaseItem();
    ~BaseItem() override;
    // Makes the item of a code, also anew when the pool hands out a used one.
    bool init(int code);

    static std::string getResouceName(int code);   // picture on the board
    static std::string getTargetResouce(int code); // picture in the goal display
    static void addScoreForSpecialItem(BaseItem *item);

    int getItemCode() const override { return itemCode_; }
    int getType() const;
    bool has(ItemTrait trait) const { return hasTrait(getType(), trait); }
    // The cell stays known after the item has left it: flights and drop requests still need it.
    BaseTile *getTile() const { return tile_; }
    Sprite *getContentSprite() const { return contentSprite_; }
    bool isFalling() const { return isFalling_; }
    void setFalling(bool on) { isFalling_ = on; }

    virtual bool getShockedByStorm() const { return shockedByStorm_; }
    virtual void setShockedByStorm(bool on) { shockedByStorm_ = on; }
    bool getIsStormShakeItem() const { return isStormShakeItem_; }
    bool getIsBearEat() const { return isBearEat_; }
    void setIsBearEat(bool on) { isBearEat_ = on; }
    int getDisposeAnimOrder() const { return disposeAnimOrder_; }
    void setDisposeAnimOrder(int order) { disposeAnimOrder_ = order; }
    int getTogetherDisposeNum() const { return togetherDisposeNum_; }
    void setTogetherDisposeNum(int count) { togetherDisposeNum_ = count; }
    bool getDisposeByWitch() const { return disposeByWitch_; }
    void setDisposeByWitch(bool on) { disposeByWitch_ = on; }
    bool getBreakBottom() const { return breakBottom_; }
    void setBreakBottom(bool on) { breakBottom_ = on; }
    // A boost keeps what it will hit: until then it can't be moved or matched.
    bool getLockedByBoost() const { return boostLock_.isHeld(); }
    Gate::Hold lockByBoost() const { return boostLock_.hold(); }
    bool getIsSwapping() const { return swap_.isHeld(); }
    Gate::Hold markSwapping() const { return swap_.hold(); }
    bool getCanPlayStandAnimation() const { return canPlayStandAnimation_; }
    virtual void setCanPlayStandAnimation(bool on) { canPlayStandAnimation_ = on; }

    virtual void updateContent() {}
    virtual int getColor() const = 0; // -1: none
    virtual bool canBeSwapped() const = 0;
    virtual bool canBeDisposed() const = 0;
    virtual bool canBeShockOtherItem() const { return true; }
    virtual bool canDrop() const { return false; }
    virtual bool canBreakBottomItem() const { return false; }

    virtual void onItemTouched() {}
    virtual void onPreparation() {}
    virtual void onTraverse(Ref *) {}
    virtual float onDisposed(Ref *) { return 0; }
    virtual float onSpecialDisposed(Ref *cause) { return onDisposed(cause); }
    virtual float getSpecialDisposedDuration() { return 0; }
    virtual float onShocked(Ref *) { return 0; }
    virtual float onStepEnd() { return 0; }
    virtual float onUsePowerEnd() { return 0; }
    virtual float onHit(int) { return 0; }
    virtual float getHitAnimationDuration(int) { return 0; }
    virtual float onCleared(Ref *cause) { return onDisposed(cause); }
    virtual float onGameStart() { return 0; }
    virtual float chargeCharacter() { return 0; }
    // Only a show: nothing of it may count in the level.
    virtual float onSpecialDisposedForGuideBoard(DemoBoard *) { return 0; }

    virtual void onPlaced() {} // the level file has put it here

    // Hooks by which the lower packages reach particular kinds of items.
    virtual int getBottomCode() const { return 0; }             // of what a cover or prison hides
    virtual BaseItem *getBottomItem() const { return nullptr; } // likewise
    enum class FreedFrom { Cover, Prison };
    virtual void onFreed(FreedFrom) { setCanPlayStandAnimation(true); } // back on its cell
    virtual void onNearByNormalItem(int, Vec2, bool) {}                 // colour, offset from the piece to here, flag
    virtual bool waitsForColor(int) const { return false; }             // a storm of that colour hits it too

    virtual void onSwapBegin(float) {} // moves to a neighbouring cell; its picture swells by that factor
    virtual void onSwapEnd() {}
    virtual void decoratePrompt(Node *) {}                                // the hint's glow
    virtual bool holdsBelt() const { return false; }                      // emits or bursts: a belt below it waits
    virtual void onCarried() {}                                           // a belt has set it down
    virtual int getHitsTaken() const { return 0; }                        // those that its code doesn't show
    virtual float onScrolledAway() { return onSpecialDisposed(nullptr); } // blocks a scroll of the map

    // Selection and hint.
    virtual void stopSelectStatus();
    virtual void showSelectStatus() { showSelectStatusForHomeBoard(); }
    void showSelectStatusForHomeBoard();
    virtual bool showPrompt(BaseItem *partner);
    virtual void stopPrompt();
    virtual bool displayPromptSpriteAction(float scale, BaseItem *partner);
    void playNewPromptAction(Sprite *glow, BaseItem *partner);

    void setStormShockItem(); // takes part in storm shaking from now on
    void update(float dt) override;

    float trytoBreakBottomItem(DemoBoard *board = nullptr);
    float trytoBreakUpBottomItem(DemoBoard *board);
    float trytoBreakBaseBottomElement(DemoBoard *board);

    // Decorations that no level attaches.
    Skeleton *getGiftBelt() const;
    void removeGiftBelt() {}
    bool isQualifyingAttachItem() const { return false; }
    void removeQualifyingIcon() {}
    void attachQualifyingIcon() {}
    void onRemoved(int) {}
    std::string describe() const override;

protected:
    // A subclass calls its base first in both.
    virtual void build() {}       // once in its life: the nodes that it keeps
    virtual bool reset(int code); // at each use: whatever a use can change; false when the code isn't one of its own

    // An empty picture in the middle of the cell.
    void addContentSprite(int z = 0);
    // False, and unchanged, when the picture is missing.
    bool showPicture(const std::string &name);
    // The scale at which it is as wide as a cell; 1 for a node without width.
    static float cellScale(const Node *node);
    static void fitToCell(Node *node); // nothing for a node without width
    // Off its cell, where a refill may now come, and out of sight after that many seconds.
    void leaveBoard(float seconds);
    // Puts a hidden item back on this one's cell; null when there is none.
    BaseItem *putBack(BaseItem *hidden);

    int itemCode_ = 0;
    RefPtr<BaseTile> tile_; // set by the cell alone
    RefPtr<Sprite> contentSprite_;
    bool shockedByStorm_ = false, isStormShakeItem_ = false, isBearEat_ = false, disposeByWitch_ = false;
    bool breakBottom_ = true, canPlayStandAnimation_ = true;
    bool isFalling_ = false;

private:
    friend class BaseTile; // links the two
    float breakElements(bool top, DemoBoard *board);
    void forgetTile();
    void showOwnPicture(bool on); // and what decorates it

    Gate boostLock_, swap_;
    int disposeAnimOrder_ = 0, togetherDisposeNum_ = 0;
    bool built_ = false;
    int savedLocalZOrder_ = -1; // before the hint raised the item
};
