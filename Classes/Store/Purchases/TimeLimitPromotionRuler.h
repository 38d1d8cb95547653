#pragma once

#include "Store/Purchases/PromotionData.h"

// One gift pack at a time at a low price for 12 hours; 24 hours after its start the next one comes, the first in the
// table that the player hasn't bought.
class TimeLimitPromotionRuler : public Ref {
public:
    static TimeLimitPromotionRuler *instance();
    void prase(Ref * = nullptr); // at every login, after the packs' table

    // On sale now, the soonest end first. Makes the next offer when it is due.
    std::vector<PromotionData> getTimeLimitPromotions();
    bool canPopWindow(bool = false, bool = false, bool = false); // rolls the dice
    void onPopup();                                              // counts a window that opened by itself
    int getTodayPopWindowNum() const;

    void addDataIfNecessary();
    void addLimitedPromotionData(int id, int type, const std::string &productId, int start, int end);
    static std::string getLimitedPromotionDataString(const PromotionData &offer); // as it is saved
    // False for a damaged record, a pack that is no longer sold, or an offer whose time is over.
    static bool parseOneLimitedPromotionData(const std::string &record, PromotionData &offer);
    static void sortLimitedPromotionData(std::vector<PromotionData> &offers); // the soonest end first

    float getPopWindowProbability() const { return popWindowProbability_; }
    int getDayMaxPopWindowNum() const { return dayMaxPopWindowNum_; }
    int getMinLevel() const { return minLevel_; }

private:
    using Offers = std::vector<PromotionData>;
    static Offers load(); // without those that are over; these leave the saved text too
    static void savePromotionDatas(const Offers &offers);

    float popWindowProbability_ = 0; // percent
    int dayMaxPopWindowNum_ = 0, minLevel_ = 0;
};
