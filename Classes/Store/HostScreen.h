#pragma once

#include <functional>

// A purchase or a video runs on a screen of the host's, and the game waits for its end. The host may forget to tell
// it, so the wait has an end of its own.
class HostScreen {
public:
    // When the game has been seen for some time without an answer, `onSilence` is called once.
    static void open(std::function<void()> onSilence);
    static void close(); // also lets a paused game go on
};
