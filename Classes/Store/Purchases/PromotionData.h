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
    std::string getProductID() const { return productId_; }
    float getOriginalCost() const { return originalCost_; } // dollars
    float getPromotionCost() const { return promotionCost_; }
    float getDiscount() const { return discount_; }
    int getStartTime() const { return startTime_; } // seconds since 1970
    int getEndTime() const { return endTime_; }
    Goods getItems() const { return items_; }
    Goods getAllItems() const { return items_; } // what a buyer gets

private:
    int id_ = 0, type_ = 0;
    std::string title_, productId_;
    float originalCost_ = 0, promotionCost_ = 0, discount_ = 0;
    Goods items_;
    int startTime_ = 0, endTime_ = 0;
};
