#pragma once

#include "platform/scene/Node.h"

// The warning of the out-of-moves and the pause window: leaving now ends a run of wins.
struct LoseTipBoard {
    static bool isRunAtStake();
    static Node *create(); // null without its picture
};
