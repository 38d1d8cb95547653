#pragma once

#include <string>

// Levels by number. One's own copy among the saved data comes before the one the game brings along.
class LevelFiles {
public:
    static std::string nameOf(int level); // "" when the world ends before it
    static bool exists(int level);
    // Into the play model, as the level to play. False when no file of it can be read; what the model holds then must
    // not be played.
    static bool load(int level);
};
