#pragma once

#include "platform/base/Ref.h"

// Counts the results that the player has seen since the launch, and offers the lucky wheel every few of them.
class LevelModel : public Ref {
public:
    static LevelModel *instance();

    int getCountLevel() const { return countLevel_; } // results count from this current level on
    void setCountLevel(int level) { countLevel_ = level; }
    bool canCount() const;
    void onShowLevelSuccess() { count(); }
    void onShowLevelFail() { count(); }
    void popupWindowOnLevelFinish();
    static int getPlayMode(int level) { return level >= 5 && level % 5 == 0 ? 1 : 0; }

private:
    void count();
    int countLevel_ = 12, resultsSinceWheel_ = 0;
};
