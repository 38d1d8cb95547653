#pragma once

#include "Items/DroppableItem.h"

// A small piece: those of one match gather in its key cell and become one plain piece.
class SmallItem : public DroppableItem {
public:
    static SmallItem *create(int code) { return createRef<SmallItem>(code); }
    static int getMergerItemCode(int code) { return code % 10; } // of the plain piece

    void updateContent() override { showPicture(getResouceName(itemCode_)); }
    int getColor() const override { return itemCode_ % 10 + 10; } // apart from plain pieces
    bool canBeSwapped() const override { return true; }
    bool canBeDisposed() const override { return true; }
    bool canBreakBottomItem() const override { return true; }
    float onDisposed(Ref *) override;
    float onSpecialDisposed(Ref *) override { return 0; }
    float tryToBreakDropableNearbyItems(DemoBoard *demo) override;
    void changeToNormalItem();

protected:
    void build() override;
    bool reset(int code) override;
};
