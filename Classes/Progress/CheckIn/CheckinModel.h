#pragma once

#include "App/DailyCounter.h"
#include "App/EncryptedDict.h"
#include "App/PropertyData.h"

#include <cstdint>
#include <map>
#include <vector>

// A reward for each day of the week that the player comes, from Sunday on; a missed day begins anew.
// Posts "checkinClaimRewardFinished".
class CheckinModel : public Ref {
public:
    static CheckinModel *getInstance();
    void firstUse();

    // The check-in isn't offered for the time being: days are counted, but no reward is ever due.
    void setOffered(bool on);

    void check(); // day and due reward, as of now
    int getCurDay() const { return day_; }
    bool canGetRewards() const { return due_; }
    bool getHasRewards() const { return due_; }
    void checkReward();       // opens the window for the day as it is now
    void showCheckinWindow(); // as it was last looked at
    // Records it. Whoever hears of it credits `getTodayRewards`, in the same save.
    void claimReward(int day, bool doubled);
    static const std::map<int, std::vector<PropertyData>> &getTotalRewards(); // by day, 1 to 7
    const std::vector<PropertyData> &getTodayRewards() const { return today_; }

    int getMinLevel() const { return 13; } // the last one at which the window doesn't open by itself
    int getDayMaxPopWindowNum() const { return 2; }
    float getPopWindowProbability() const { return 50; } // percent
    bool canPopWindow(bool = false, bool = false, bool = false) const;
    void onPopup();
    int getTodayPopWindowNum() const { return popups_.get(); }
    void addTodayPopWindowNum() { popups_.add(); }
    std::int64_t getLastPopTime() const;
    void setLastPopTime(); // now

    // Saved values.
    std::int64_t getCheckinDayTime(int day) const;
    void setCheckinDayTime(int day, std::int64_t time);
    std::int64_t getLastCheckinCpuTime() const;
    void setCheckinCpuTime(std::int64_t seconds);
    void clearCheckinData();
    // False when the wall clock was set since that claim: it must agree with the device's running time.
    bool verifyCheckinTime(std::int64_t time) const;

private:
    void findDay();
    std::int64_t number(int key) const;
    void store(int key, std::int64_t value);

    RefPtr<EncryptedDict> record_;
    int day_ = 1;
    bool due_ = false, offered_ = false;
    std::vector<PropertyData> today_;
    DailyCounter popups_{"CheckInWindowPopDay", "CheckInWindowPopNum"};
};
