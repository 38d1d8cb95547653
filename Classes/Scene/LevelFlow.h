#pragma once

#include <string>

class Scene;

// Which level comes when, as long as there is no world map: the newest open one, and the last one again
// once all are won.
class LevelFlow {
public:
    // Takes a level into the play model, as it is played: easier for who keeps losing the newest one. False when
    // there is none, or its file is damaged.
    static bool load(int level);

    static int currentLevel();
    static Scene *currentScene(); // null when its file is no valid level

    // Loads that file and goes there. False when it is no valid level; one that runs has then lost its data.
    static bool enterLevel(const std::string &file);
};
