#pragma once

#include "Items/BaseItem.h"

// Puts an item of that code over what a map cell holds, while the board is built; null when there is none. Nothing
// covers what takes several cells.
BaseItem *coverItem(BaseTile *mapCell, int code);

// Lies over another item and has its cell until it goes.
class CoverOthersBaseItem : public BaseItem {
public:
    int getBottomCode() const override { return bottomCode_; }
    BaseItem *getBottomItem() const override { return bottomItem_; }
    bool canBeSwapped() const override { return false; }
    BaseItem *replaceByBottomItem() { return putBack(bottomItem_); }
    void displayBottomItem();

protected:
    int bottomCode_ = 0;
    RefPtr<BaseItem> bottomItem_;
};
