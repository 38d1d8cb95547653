#pragma once

#include "Items/BaseItem.h"

// A block of ice: it has the colour of what is frozen in it, and the first clearing sets that free.
class FrozenItem : public BaseItem {
public:
    virtual int getInsideItemCode() const = 0;
    void updateContent() override;
    int getColor() const override { return itemCode_ % 10; }
    bool canBeSwapped() const override { return false; }
    bool canBeDisposed() const override { return true; }
    bool canBeShockOtherItem() const override { return false; }
    float onDisposed(Ref *) override;

protected:
    void build() override;
    bool reset(int code) override;

private:
    RefPtr<Sprite> ice_;
};

class IceItem : public FrozenItem { // a piece
public:
    static IceItem *create(int code) { return createRef<IceItem>(code); }
    int getInsideItemCode() const override { return itemCode_ % 10; }
    float onSpecialDisposed(Ref *) override { return onDisposed(nullptr); }
    float onSpecialDisposedForGuideBoard(DemoBoard *board) override;
};

class IceBubbleGumItem : public FrozenItem { // a bubble gum
public:
    static IceBubbleGumItem *create(int code) { return createRef<IceBubbleGumItem>(code); }
    int getInsideItemCode() const override { return itemCode_ - 10; }

protected:
    void build() override;
};
