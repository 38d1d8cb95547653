#pragma once

#include "platform/base/Geometry.h"

#include <functional>

class Node;

// What this package's collect flights ask of later ones; each owner fills in its rows from its enrol function.
// An empty row answers null, nothing or 0.
struct EngineEnrolment {
    // Board
    std::function<Node *()> scene;             // effects are its children
    std::function<Node *()> board;             // cells lie in its space
    std::function<void(int units)> countUnits; // score of levels that count goal units

    // Scene
    std::function<Node *(int goalType, int code)> createIcon;
    std::function<void()> onTargetItemDisposed; // the mascot's
};

EngineEnrolment &engineEnrolment();
