#pragma once

#include "platform/base/Ref.h"

// Within the first ten levels a win leads straight into the next level, not to the map.
class ContinuousFirst10LevelsModel : public Ref {
public:
    static ContinuousFirst10LevelsModel *getInstance();
    void parseLogin();
    bool getIsOpen() const { return isOpen_; }
    bool works(); // once past them it is closed until the next login
    bool loadCurrentLevel();

private:
    bool isOpen_ = true;
};
