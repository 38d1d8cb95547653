#pragma once

#include "Store/Purchases/PromotionData.h"

// The gift packs. Each is sold once: its number is then marked as bought for good.
class PromotionModel : public Ref {
public:
    static PromotionModel *instance();
    void parse(); // at every login

    std::vector<PromotionData> getPromotions(int type, int = 1) const; // those not bought yet
    // Bought ones too; null: none. Valid until the next login.
    const PromotionData *getPromotionDataByProductID(const std::string &productId) const;
    const PromotionData *getPromotionData(int id) const;
    bool isInvalidPromotion(int type, int id) const; // bought
    void notifyServer(int id);                       // marks it as bought
    bool isTimeLimitPromotionButtonShow(int = 0) const;

    // How often a window may open by itself.
    int getDayMaxPopWindowNum() const { return dayMaxPopWindowNum_; }
    int getDayMaxPopGoldMallWindowNum() const { return dayMaxPopGoldMallWindowNum_; }
    bool getShowFirstMapLayer() const { return false; }
    bool getShowAfterWin() const { return false; }
    bool getShowAfterLose() const { return showAfterLose_; }
    float getPopWindowProbability() const { return popWindowProbability_; }
    int getMinLevel() const { return minLevel_; }
    bool canPopGoldMallWindow(bool suppressed) const;
    void onPopGoldMallWindow();
    int getTodayPopGoldMallWindowNum() const;
    void onPop(int promotion);
    int getTodayPopNum(int promotion) const;

private:
    int dayMaxPopWindowNum_ = 0, dayMaxPopGoldMallWindowNum_ = 0, minLevel_ = 0;
    bool showAfterLose_ = false;
    float popWindowProbability_ = 0; // percent
    std::vector<PromotionData> promotions_;
};
