#pragma once

#include "Engine/BaseMsgBox.h"

// No move is possible: go on with boosters, or leave the level.
class ReshuffleFailWindow : public BaseMsgBox {
public:
    static ReshuffleFailWindow *create();
    bool init();
    static void onRestartGame(Ref *sender);
};
