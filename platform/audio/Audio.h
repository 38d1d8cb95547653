#pragma once

#include <string_view>

// Names end in .mp3 in the code; the .ogg beside it is what is stored and played.
class Audio {
public:
    static bool open(); // false without a sound device; every call then is harmless
    static void close();
    static int play(std::string_view name, bool loop = false, float volume = 1); // ids from 1; -1 failed
    static void stop(int id);
    static void preload(std::string_view name); // on another thread
    static void pauseAll();
    static void resumeAll();
};
