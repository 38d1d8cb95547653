#pragma once

#include "platform/skeleton/Skeleton.h"

// The second animation family: files are registered once, armatures are then made by name and play by
// movement name or number. The player behind it is the skeleton's.
class Armature : public Skeleton {
public:
    static bool addFile(std::string_view file);     // a file may hold several armatures; again does nothing
    static void removeFile(std::string_view file);
    static Armature *create(std::string_view name); // null when no file told of it

    bool play(std::string_view movement, bool loop = false);
    void playIndex(int movement, bool loop = false);
    std::string currentMovement() const { return currentAnimation(0); }
    std::string describe() const override;

private:
    std::string name_;
};
