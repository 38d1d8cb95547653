#pragma once

#include "Items/DroppableItem.h"

// A shell of ice that lies over another item. No level has one yet, and its init refuses.
class IceCoverItem : public DroppableItem {
public:
    static IceCoverItem *create(int code, BaseItem *covered) { return createRef<IceCoverItem>(code, covered); }
    bool init(int code, BaseItem *covered) {
        if (DroppableItem::init(code)) bottomItem_ = covered;
        return false;
    }
    int getBottomCode() const override { return 0; }
    BaseItem *getBottomItem() const override { return bottomItem_; }
    int getColor() const override { return 0; }
    bool canBeSwapped() const override { return false; }
    bool canBeDisposed() const override { return true; }
    bool canBreakBottomItem() const override { return true; }
    bool canBeShockOtherItem() const override { return false; }
    bool canCover() const { return false; }

private:
    RefPtr<BaseItem> bottomItem_;
};
