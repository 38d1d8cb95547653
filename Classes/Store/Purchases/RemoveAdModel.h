#pragma once

#include "platform/base/Ref.h"

// Whether advertising has been bought off, which holds for ever, and how often that is offered. Rewarded videos stay.
class RemoveAdModel : public Ref {
public:
    static RemoveAdModel *instance();
    void init();

    bool getRemoveAd() const;
    void setRemoveAd();

    bool isRemoveAdButtonShow() const;
    bool canPopRemoveAdWindow() const; // rolls the dice
    void onShow();                     // counts a window that opened by itself
    int getTodayShowNum() const;
    void addTodayShowNum();
    void setLastShowTime();
    int getLastShowTime() const;

    int getDayMaxShowCount() const { return dayMaxShowCount_; }
    int getMinLevel() const { return minLevel_; }

private:
    int dayMaxShowCount_ = 0, minLevel_ = 20;
};
