#pragma once

#include "Store/Purchases/PromotionData.h"

// One gift pack at a time at a low price for 12 hours; 24 hours after its start the next one comes, the first in the
// table that the player hasn't bought.
class TimeLimitPromotionRuler : public Ref {
public:
    static TimeLimitPromotionRuler *instance();
    void prase(); // at every login, after the packs' table

    // On sale now, the soonest end first. Makes the next offer when it is due.
    std::vector<PromotionData> getTimeLimitPromotions();
    bool canPopWindow(); // rolls the dice
    void onPopup();      // counts a window that opened by itself
    int getTodayPopWindowNum() const;

    float getPopWindowProbability() const { return popWindowProbability_; }
    int getDayMaxPopWindowNum() const { return dayMaxPopWindowNum_; }
    int getMinLevel() const { return minLevel_; }

private:
    using Offers = std::vector<PromotionData>;
    void addDataIfNecessary();
    static Offers load(); // without those that are over; these leave the saved text too
    static void savePromotionDatas(const Offers &offers);

    float popWindowProbability_ = 0; // percent
    int dayMaxPopWindowNum_ = 0, minLevel_ = 0;
};
