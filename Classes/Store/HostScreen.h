#pragma once

#include <functional>
#include <string>

// A purchase or a video runs on a screen of the host's, and the game waits for its end. The host may forget to tell
// it, so the wait has an end of its own. Meanwhile nothing below can be touched.
class HostScreen {
public:
    static bool isOpen(); // one at a time
    // When the game has been seen for some time without an answer, `onSilence` is called once.
    static void open(const std::string &text, std::function<void()> onSilence);
    static void close(); // by whoever opened it; also lets a paused game go on
};
