#pragma once

#include <functional>

// A purchase or a video runs on a screen of the host's, and the game waits for its end. The host may forget to tell
// it, so the wait has an end of its own.
class HostScreen {
public:
    // `patience` counts only while the game is seen. After it, or soon after the player came back, `onSilence` is
    // called once.
    static void open(float patience, std::function<void()> onSilence);
    static void close(); // also lets a paused game go on
};
