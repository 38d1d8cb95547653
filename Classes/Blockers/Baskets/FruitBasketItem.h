#pragma once

#include "Blockers/Baskets/BasketItem.h"

class Skeleton;
class Sprite;

// A basket of oranges: each hit on any of its cells takes one out, and the last one frees them.
class FruitBasketItem : public BasketItem {
public:
    static FruitBasketItem *create(int code) { return createRef<FruitBasketItem>(code); }
    virtual int getRemainingCount() const { return remaining_; }
    virtual Node *getBasketSprite() const { return nullptr; }
    int getExtraScore(const ParseScore &score) const override;
    int getHitsTaken() const override { return -remaining_; }
    std::vector<Vec2> getItemRelativePosition() const override;
    void initContent(Vec2 relative, LargeItem *mainPart) override;
    void onItemTouched() override;
    float onShocked(Ref *cause) override { return shocked(cause, nullptr); }
    float onSpecialDisposedForGuideBoard(DemoBoard *demo) override { return shocked(getMainPart(), demo); }

    float shocked(Ref *cause, DemoBoard *demo);
    // As if a match on the first cell had struck the second.
    void shakeBasket(Vec2 from, Vec2 to, Ref *cause, DemoBoard *demo);
    int getShockedTimesByStormInGuideBoard(const DemoBoard *demo, int color) const;
    void dropOneContent(Vec2 wayToMatch, DemoBoard *demo);

protected:
    bool reset(int code) override;

private:
    FruitBasketItem &whole();
    void rustle(Ref *cause, const DemoBoard *demo);
    void showOranges(const char *moving);
    void playBasketDisappearAnimation();
    void flyTrayAway();

    int remaining_ = 0, shown_ = 0; // the picture holds fewer than the largest baskets
    RefPtr<Ref> lastCause_;         // sounds once
    Skeleton *basket_ = nullptr;    // child
    RefPtr<Sprite> tray_;
};
