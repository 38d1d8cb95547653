#pragma once

#include "Scene/PreLevel/AutoPopWindow.h"
#include "Store/Purchases/PromotionData.h"

#include <optional>

// Sells the current time-limited offer.
class TimeLimitPromotionWindow : public AutoPopWindow {
public:
    static TimeLimitPromotionWindow *create(); // null when there is no pack left to sell
    bool init();
    static std::optional<PromotionData> getTimeLimitPromotionData();
    void onBuyButtonPressed(Ref *sender);
    void onPlatformPaySuccessed(Ref *productId);

private:
    void addChest(Node *centre);
    void addGoods(Node *centre);
    void addBuyButton(Node *centre);
    PromotionData pack_;
};
