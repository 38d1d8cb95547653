#pragma once

#include "platform/base/Ref.h"

#include <string>

// When to ask the player to rate the game.
class AppRaterModel : public Ref {
public:
    static AppRaterModel *instance();
    void parse(); // sets the rules of this build

    bool isPopupAppRater(bool firstMapVisit, bool afterWin, bool afterLose);
    bool isShow(bool firstMapVisit, bool afterWin, bool afterLose);
    void onPopup();
    void onGoToRate();
    void onLater() {}
    int getTodayPopupNum() const;
    void addTodayPopupNum();
    std::string getUrl() const;

    bool getShowOnceInOneVersion() const { return showOnceInOneVersion_; }
    bool getShowFirstMapLayer() const { return showFirstMapLayer_; }
    bool getShowAfterWin() const { return showAfterWin_; }
    bool getShowAfterLose() const { return showAfterLose_; }
    bool getShowAfterAbort() const { return showAfterAbort_; }
    int getMinLevel() const { return minLevel_; }
    int getMinPopupDuration() const { return minPopupDuration_; }
    int getRewardNum() const { return rewardNum_; }
    bool getShowInAppRater() const { return showInAppRater_; }
    int getViewType() const { return viewType_; }
    float getPopWindowProbability() const { return popWindowProbability_; }
    int getDayMaxPopupNum() const { return dayMaxPopupNum_; }

private:
    bool platformAllows() const;
    bool visitAllows(bool firstMapVisit, bool afterWin, bool afterLose) const;

    bool showOnceInOneVersion_ = false, showFirstMapLayer_ = false;
    bool showAfterWin_ = false, showAfterLose_ = false, showAfterAbort_ = false;
    int minLevel_ = 15, minPopupDuration_ = 86400; // seconds
    int rewardNum_ = 0;
    bool showInAppRater_ = false;
    int viewType_ = 0;
    float popWindowProbability_ = 0; // percent
    int dayMaxPopupNum_ = 0, scene_ = 0;
};
