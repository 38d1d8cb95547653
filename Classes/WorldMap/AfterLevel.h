#pragma once

#include <functional>

class Node;

// What every kind of map does when it opens after a level.
class AfterLevel {
public:
    enum Reward { Gold = 7, Mission = 22 };

    // Won goods fly to their buttons from that height, then a mission that is done gives its reward. Nothing can be
    // touched meanwhile. `onArrival` is called as they start.
    static void present(Node *map, int worldType, float startY, std::function<void()> onArrival = {});
    static void playRewardAnimation(Reward reward, float startY); // nothing without its button

    static bool isWindowOpen();
    // Windows come one after the other: calls it when none is open and the won goods have arrived, at once or later.
    static void whenFree(Node *waiter, const std::function<void()> &next);
    // The window that comes next by itself, or else that of the player's level.
    static void openNextWindow();

    // Steps of a sequence: between them the screen takes no touches.
    static constexpr int WalkMaskTag = 30001; // while the map shows that a level has opened
    static void blockTouches(int tag);
    static void allowTouches(int tag);
};
