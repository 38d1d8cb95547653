#pragma once

#include <functional>
#include <optional>
#include <string>

// The small files that hold the player's state, by their name in the writable folder. Each is replaced
// whole; what couldn't be written waits for the next save of any of them. Game thread only.
class SavedFiles {
public:
    static std::optional<std::string> read(const std::string &name); // the latest, written or waiting
    static void write(const std::string &name, std::string bytes);
    static bool save();   // tries again what still waits; true: nothing does
    static void reload(); // forget what is in memory, as a restart does
    // Once nothing waits: now, or after a later save.
    static void whenSaved(std::function<void()> act);
};

// What belongs together is one save: everything written while one of these lives, to whatever files or UserDefaults,
// is there after a sudden death, or none of it is. They may be nested; the outermost saves.
class OneSave {
public:
    OneSave();
    ~OneSave();
    OneSave(const OneSave &) = delete;
    OneSave &operator=(const OneSave &) = delete;
};
