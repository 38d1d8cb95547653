#pragma once

#include "platform/scene/Node.h"

// A big word that drops onto the screen, shakes and flies off.
class SloganBoard : public Node {
public:
    static SloganBoard *create(int kind); // null without such a word or its picture
    bool init(int kind);
    void onEnter() override;
    void exitWithAnimation();
};
