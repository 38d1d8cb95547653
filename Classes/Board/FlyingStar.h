#pragma once

#include "Engine/StreakSprite.h"

// How a star looks that flies over a level: the newer storms have no head, only a tail.
struct StarLook {
    const char *head, *tail, *newTail;
    float fadeTime, stroke;
};
StreakSprite *createStar(const StarLook &look);
