#pragma once

#include "platform/scene/Sprite.h"
#include "platform/skeleton/Skeleton.h"

#include <string>

class ParticleSystem;

// Puts something to look at into a node. Without its file, or without a parent, each adds nothing and gives null:
// callers go on without it.

struct Pose {
    Vec2 at = {};
    float scale = 1;
    int z = 0;
};

Sprite *addPicture(Node *parent, std::string_view name, Vec2 place, int z = 0);
void fitWidth(Node *picture, float width); // makes it that wide, in its own proportions
void coverScreen(Node *picture);           // likewise, as small as leaves no edge free
// A file's name without its ending: "Item/Lemon/lizitexiao" reads the .json and the .atlas, or another atlas where one
// skeleton has several looks.
Skeleton *addSkeleton(Node *parent, const std::string &file, const Pose &pose, const std::string &atlas = "");
// From the set-up pose on, on track 0.
void play(Skeleton *skeleton, std::string_view animation, bool loop = false);
// Plays and removes itself after that many seconds.
Skeleton *playOnce(Node *parent, const std::string &file, std::string_view animation, const Pose &pose, float seconds);
// A particle file with its ending; it goes when it is over.
ParticleSystem *addParticles(Node *parent, const std::string &file, Vec2 place, int z = 0);

// Adds a window to the running scene; null adds nothing.
bool showOnScene(Node *window, int z = 0);
bool showAboveWindows(Node *window); // whatever depth those have that are open
