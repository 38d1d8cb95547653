#pragma once

#include <string>

class GuideBoard;

// How a booster that needs a target shows itself on the demonstration board.
struct GuidePower {
    int id;
    const char *defaultFile;        // a sample that fits every level
    void (*usePower)(GuideBoard &); // on the sample's target
};
const GuidePower *guidePowerOf(int boosterId); // null when it has nothing to show

// The sample that shows what the booster does to the obstacles of the running level (GuideFiles.cpp).
std::string getGuideDefaultFile(int boosterId);
