#pragma once

#include "Engine/BasePopupWindow.h"

class ShopData;

// Sells three of a booster for gold. This one stands over the window before a level.
class BuyWindow : public BasePopupWindow {
public:
    static BuyWindow *create(int shopId); // null when nothing is sold under that number
    bool init(const ShopData *entry);
    void onBuyButtonPressed(Ref *sender);

private:
    int shopId_ = 0;
};

// The same in a level, for a booster of its bar.
class GameBuyBoard : public BuyWindow {
public:
    static GameBuyBoard *create(int boosterId);
};
