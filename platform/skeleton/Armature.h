#pragma once

#include "platform/skeleton/Skeleton.h"

// The second animation family: files are registered once, armatures are then made by name and play by
// movement name or number. The player behind it is the skeleton's. Its box is that of the set-up pose, and
// it is anchored at its middle.
class Armature : public Skeleton {
public:
    // A file may hold several armatures; again does nothing. Pictures: an atlas beside it, else the one look-up.
    static bool addFile(std::string_view file);
    static Armature *create(std::string_view name); // null when no file told of it

    bool play(std::string_view movement, bool loop = false);
    std::string currentMovement() const { return currentAnimation(0); }
    std::string describe() const override;
    bool init(std::string_view name);

private:
    std::string name_;
};
