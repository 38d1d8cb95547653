#pragma once

#include "Items/BaseItem.h"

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
