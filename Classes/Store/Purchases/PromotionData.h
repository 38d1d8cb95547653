#pragma once

#include "App/PropertyData.h"

#include <string>
#include <vector>

// A gift pack that is sold for real money; as a time-limited offer only the first three and the times are set.
class PromotionData : public BaseData {
public:
    enum Type { MallPack = 1, OfferPack = 2 };
    using Goods = std::vector<PropertyData>;

    PromotionData() = default;
    PromotionData(int id, int type, std::string productId, int startTime, int endTime)
        : id_(id), type_(type), productId_(std::move(productId)), startTime_(startTime), endTime_(endTime) {}
    PromotionData(int id, int type, std::string productId, std::string title, float originalCost, float promotionCost,
                  float discount, Goods items)
        : id_(id), type_(type), title_(std::move(title)), productId_(std::move(productId)), originalCost_(originalCost),
          promotionCost_(promotionCost), discount_(discount), items_(std::move(items)) {}

    int getPromotionID() const { return id_; } // two packs may share one
    int getPromotionType() const { return type_; }
    std::string getTitle() const { return title_; } // a text's key
    std::string getContent() const { return content_; }
    std::string getProductID() const { return productId_; }
    float getOriginalCost() const { return originalCost_; } // dollars
    float getPromotionCost() const { return promotionCost_; }
    float getDiscount() const { return discount_; }
    int getStartTime() const { return startTime_; } // seconds since 1970
    int getEndTime() const { return endTime_; }
    Goods getItems() const { return items_; }
    Goods getGifts() const { return gifts_; } // on top of them
    Goods getAllItems() const {               // what a buyer gets
        Goods all = items_;
        all.insert(all.end(), gifts_.begin(), gifts_.end());
        return all;
    }

    // Who sees it, and how often: the packs of this build go to everybody.
    int getPopupCount() const { return popupCount_; }
    int getBuyCount() const { return buyCount_; }
    int getPayUser() const { return payUser_; }
    int getHomeBeginLevel() const { return homeBeginLevel_; }
    int getHomeEndLevel() const { return homeEndLevel_; }
    int getMallBeginLevel() const { return mallBeginLevel_; }
    int getMallEndLevel() const { return mallEndLevel_; }

private:
    int id_ = 0, type_ = 0;
    std::string title_, content_, productId_;
    float originalCost_ = 0, promotionCost_ = 0, discount_ = 0;
    Goods items_, gifts_;
    int startTime_ = 0, endTime_ = 0;
    int popupCount_ = 0, buyCount_ = 0, payUser_ = 0;
    int homeBeginLevel_ = 0, homeEndLevel_ = 0, mallBeginLevel_ = 0, mallEndLevel_ = 0;
};
