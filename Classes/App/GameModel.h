#pragma once

#include "platform/base/Ref.h"

// Has the later models load their state: at launch, on coming back, and after a win that opens one.
class GameModel : public Ref {
public:
    static GameModel *instance();
    GameModel();

    bool getNotificationOn() const { return notificationOn_; }
    void setNotificationOn(bool on);
    // True while a host screen of our own (a rewarded video) is out.
    bool getSwitchOther() const { return switchOther_; }
    void setSwitchOther(bool on) { switchOther_ = on; }

    void loginService() { onLoginSuccess(); } // there is no server
    void onLoginSuccess();
    void onLoginFail();
    int getServerTime() const { return -1; }
    int getServerTimeIngoreNetwork() const { return -1; }

    void loadImportantTextures();
    bool isUsingBingo() const;
    long long getLastLoginTime() const;
    void setLastLoginTime(long long seconds);

private:
    bool notificationOn_ = true, switchOther_ = false;
};
