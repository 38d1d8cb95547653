#pragma once

#include "Items/DroppableItem.h"
#include "platform/skeleton/Skeleton.h"

class IntervalAction;

// Bubble gum of a piece's colour. Cleared, it blows a bubble; soon after, each bubble flies off as three, and the
// pieces that they reach are wrapped (BubbleNormalItem).
class BubbleGumItem : public DroppableItem {
public:
    static BubbleGumItem *create(int code) { return createRef<BubbleGumItem>(code); }
    int getColor() const override { return itemCode_ % 10; }
    bool canBeSwapped() const override { return true; }
    bool canBeDisposed() const override { return true; }
    bool canBreakBottomItem() const override { return true; }
    bool getIsDisposing() const { return disposing_; }

    float onDisposed(Ref *cause) override;
    float onSpecialDisposedForGuideBoard(DemoBoard *demo) override;
    void showSelectStatus() override;

    // Bubbles on their way to pieces (BubbleFlight.cpp).
    static void addFlyingBubble(Vec2 gumCorner); // waits there for the next flight
    static float flyingBubbles2Target();         // sends off all that wait; the seconds until the last arrives
    static void clearFlyingBubbleSet();          // a new level
    // Bubbles that found no piece wrap those that fall in, as long as a goal wants bubbles. True uses one up.
    static bool checkNeedChange2BubbleNormalItem(int code);
    static IntervalAction *getBlowingBubbleAction(); // nobody plays it yet; null without its frames
    static Sprite *showBubble(Node *parent, Vec2 corner, float width, int z); // null without its picture

protected:
    void build() override;
    bool reset(int code) override;

private:
    void blowBubble();
    void makeBoost(int type);
    bool flyToPieceOfDemo(DemoBoard &demo);

    RefPtr<Skeleton> gum_; // moves with the content picture, which stays empty
    bool disposing_ = false;
};
