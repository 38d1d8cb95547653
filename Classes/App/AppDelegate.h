#pragma once

// Through it whoever runs the main loop starts the game and reports its life.
class AppDelegate {
public:
    // What the view is asked for before it exists.
    struct View {
        const char *title = "PlumeGrove";
        int colorBits = 8, alphaBits = 8, depthBits = 24, stencilBits = 8;
    };

    static bool launchFinished(); // the director knows the frame's size by now
    static void enteredBackground();
    static void willEnterForeground();
    static void becameActive();

    // The host's callbacks, from any thread; what they cause runs on the game thread on a later frame.
    static void onHostAction(const char *action, const char *parameter);
    static void onHostApplicationStart();
};
