#pragma once

#include <string>

// Through it whoever runs the main loop starts the game and reports its life.
class AppDelegate {
public:
    static constexpr char ViewTitle[] = "PlumeGrove";

    static bool launchFinished(); // the director knows the frame's size by now
    static void enteredBackground();
    static void willEnterForeground();
    static void becameActive();

    // The host's callbacks, from any thread; what they cause runs on the game thread on a later frame.
    static void onHostAction(std::string action, std::string parameter);
    static void onHostApplicationStart();
};
