/*
 * Carries one catalogue product as plain values: what it gives, what it costs and whether the mall
 * lists it. The product id, the goods and the dollar price are fixed at construction. The number,
 * price text, currency, title and money can be replaced afterwards, which leaves room for what a
 * store itself reports.
 */
#pragma once

#include "App/BaseData.h"

#include <string>

// A product that costs real money.
class InAppPurchaseData : public BaseData {
public:
    // The strings are taken by value and moved into place. The initialisers follow the order in
    // which the members are declared, which is the order C++ runs them in.
    InAppPurchaseData(int id, std::string productId, int goldNum, int freeGoldNum, bool removeAds, float realMoney,
                      std::string localizedPrice, bool inShop, std::string currency, bool isGiftPack)
        : productId_(std::move(productId)), goldNum_(goldNum), freeGoldNum_(freeGoldNum), removeAds_(removeAds),
          realMoney_(realMoney), inShop_(inShop), isGiftPack_(isGiftPack), id_(id),
          localizedPrice_(std::move(localizedPrice)), currency_(std::move(currency)) {}

    std::string getProductID() const { return productId_; }
    int getGoldNum() const { return goldNum_; }
    int getFreeGoldNum() const { return freeGoldNum_; }
    bool getRemoveAds() const { return removeAds_; }
    float getRealMoney() const { return realMoney_; } // dollars
    bool getInShop() const { return inShop_; }        // the mall may list it
    bool getIsGiftPack() const { return isGiftPack_; }
    int getID() const { return id_; }
    void setID(int id) { id_ = id; }
    std::string getLocalizedPrice() const { return localizedPrice_; } // as buttons show it
    void setLocalizedPrice(const std::string &price) { localizedPrice_ = price; }
    std::string getCurrency() const { return currency_; }
    void setCurrency(const std::string &currency) { currency_ = currency; }
    // What a store says of its product, where it says anything.
    std::string getLocalizedTitle() const { return localizedTitle_; }
    void setLocalizedTitle(const std::string &title) { localizedTitle_ = title; }
    float getMoney() const { return money_; }
    void setMoney(float money) { money_ = money; }

private:
    std::string productId_;
    int goldNum_, freeGoldNum_;
    bool removeAds_;
    float realMoney_;
    bool inShop_, isGiftPack_;
    int id_;
    std::string localizedPrice_, currency_, localizedTitle_;
    // Stays 0 until setMoney is called. The constructor fills realMoney_ instead, so the two are
    // separate amounts.
    float money_ = 0;
};
