#pragma once

#include "Items/DisposeNearItem.h"
#include "platform/skeleton/Skeleton.h"

// Up to six layers of jelly. One kind hides an item and gives it back, the other takes its place.
class CherryCoverItem : public DisposeNearItem {
public:
    static CherryCoverItem *create(int code, BaseItem *inside) { return createRef<CherryCoverItem>(code, inside); }
    bool init(int code, BaseItem *inside);
    static bool canCover(int itemType);
    static void createCherryCoverItems(); // while the board builds a level

    int getBottomCode() const override { return bottomCode_; }
    BaseItem *getBottomItem() const override { return bottomItem_; }
    int getColor() const override { return -1; }
    bool canBeSwapped() const override { return false; }
    bool canBeDisposed() const override { return false; }
    void updateContent() override;

    float onDisposed(Ref *cause) override { return onShocked(cause); }
    float onCleared(Ref *cause) override; // all layers
    void disposeItem(Ref *) override { shocked(false); }
    float shocked(bool noGoal);
    void runDisposeAnimation();
    void displayBottomItem();
    BaseItem *replaceByBottomItem() { return putBack(bottomItem_); }

protected:
    void build() override;
    bool reset(int code) override;

private:
    int layersLeft() const { return itemCode_ % 10; }
    void hide(BaseItem *item);
    void collect();
    void showStrawberries();

    int bottomCode_ = 0;
    RefPtr<BaseItem> bottomItem_; // on the board, but on no cell
    RefPtr<Skeleton> jelly_;
    RefPtr<Sprite> single_, half_;
};
