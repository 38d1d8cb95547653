/*
 * Holds the gold shop's entries and offers lookups and purchases on them. ShopData and
 * BundlingItemData are plain values without setters, which the model creates while parsing and
 * keeps in two vectors. The lookups give pointers into these vectors, so the model remains the
 * owner. Callers usually find an entry, show its cost and text keys, and pass its shop id back to
 * buy it.
 */
#pragma once

#include "platform/base/Ref.h"

#include <string>
#include <vector>

// Something that gold buys. What the item id means depends on the kind.
class ShopData {
public:
    // Potion is 1 and the rest count up to WheelSpin at 6. The order is used: getShopIDs takes
    // what is not above Booster, so a kind put before it would join that list.
    enum Kind { Potion = 1, Booster, RoadBlocker, MapBooster, Energy, WheelSpin };
    // The keys come by value and are moved into the members, so the entry owns its text and
    // doesn't depend on the caller's strings.
    ShopData(int shopID, int itemType, int itemID, int cost, std::string nameKey, std::string descKey)
        : shopID_(shopID), itemType_(itemType), itemID_(itemID), cost_(cost), nameKey_(std::move(nameKey)),
          descKey_(std::move(descKey)) {}
    int getShopID() const { return shopID_; }
    int getItemType() const { return itemType_; }
    // Unique within a kind at best. Use the shop id to name an entry.
    int getItemID() const { return itemID_; }
    int getCost() const { return cost_; } // of one
    const std::string &getNameKey() const { return nameKey_; }
    const std::string &getDescKey() const { return descKey_; }
    std::string getIconInShop() const; // only boosters have one

private:
    int shopID_, itemType_, itemID_, cost_;
    std::string nameKey_, descKey_;
};

// Several of a good at once, cheaper.
class BundlingItemData {
public:
    BundlingItemData(int shopID, int itemType, int itemID, int originalCost, int discountPrice, int bundlingNum,
                     std::string nameKey, std::string descKey)
        : shopID_(shopID), itemType_(itemType), itemID_(itemID), originalCost_(originalCost),
          discountPrice_(discountPrice), bundlingNum_(bundlingNum), nameKey_(std::move(nameKey)),
          descKey_(std::move(descKey)) {}
    int getShopID() const { return shopID_; }
    int getItemType() const { return itemType_; }
    int getItemID() const { return itemID_; }
    int getOriginalCost() const { return originalCost_; }
    // The price that buyBundlingShop charges. The original cost plays no part in the purchase.
    int getDiscountPrice() const { return discountPrice_; }
    int getBundlingNum() const { return bundlingNum_; }
    const std::string &getNameKey() const { return nameKey_; }
    const std::string &getDescKey() const { return descKey_; }

private:
    int shopID_, itemType_, itemID_, originalCost_, discountPrice_, bundlingNum_;
    std::string nameKey_, descKey_;
};

// The gold shop: what can be bought, and the purchase.
class MallModel : public Ref {
public:
    static MallModel *instance();
    // Discards init's result, which is true in any case.
    void firstUse() { init(); }
    // Until this has run both vectors are empty, so each lookup gives null and each purchase
    // fails.
    bool init();
    void parseShopData();
    void parseBundlingData();

    // Null when there is no such entry.
    const ShopData *getShopData(int shopId) const;
    // These take item ids, not shop ids: booster 3 gives the entry with shop id 13.
    const ShopData *getGamePowerShopData(int boosterId) const;
    const ShopData *getPotionShopData(int potionId) const;
    const ShopData *getEnergyShopData(int id) const;
    const ShopData *getWheelLotteryShopData() const;
    const ShopData *getFullEnergyShopData() const;
    const ShopData *getRoadBlockerShopData() const;
    const BundlingItemData *getShopBundlingDataByShopID(int shopId) const;
    // Compares the item id without the kind, and the first match wins.
    const BundlingItemData *getShopBundlingDataByItemID(int itemId) const;
    std::vector<int> getShopIDs() const;
    // A reference to the model's own list, which changes when the shop is parsed again.
    const std::vector<ShopData> &getShopDatas() const { return shop_; }
    const std::vector<BundlingItemData> &getBundlingDatas() const { return bundles_; }

    // False, and nothing is spent, for nothing, an unknown entry or too little gold.
    bool buyGoods(int shopId, int count, int price, int source, int level);
    // The source is text here, while buyGoods takes a number and converts it.
    bool buyBundlingShop(int shopId, int count, const std::string &, int);

private:
    const ShopData *find(int kind, int itemId) const;
    // Pointers from the lookups lead into these two, so adding or clearing entries makes them
    // invalid.
    std::vector<ShopData> shop_;
    std::vector<BundlingItemData> bundles_;
};
