#pragma once

#include "Engine/BasePopupWindow.h"

class NewGoldMallTable;

// The shop for real money: gold and gift packs.
class NewGoldMallWindow : public BasePopupWindow {
public:
    static NewGoldMallWindow *create();
    bool init();
    bool initOneTab(int productType, float bannerFoot); // in the content layer
    void onPlatformPayed(Ref *productId);
    void onCloseButtonPressed(Ref *sender) override;
    void onRestoreButtonPressed(Ref *sender);
    NewGoldMallTable *getTable() const { return table_; }

private:
    NewGoldMallTable *table_ = nullptr; // in the content layer; null where nothing is sold
};
