#pragma once

#include "Engine/Show.h"

#include <span>

class BaseItem;

// Animations of one stage of a layered blocker; "" plays nothing.
struct LayerStage {
    const char *rest, *tapped, *hit;
    const char *burst;   // over the body, as it is hit
    float restAfter = 0; // seconds from the hit to the next stage's rest; 0: it follows the hit
};

// A skeleton that stands in the cell, and one that bursts over it with each hit.
struct LayerLooks {
    const char *body; // files without their endings
    Pose bodyAt;      // from the middle of the cell
    const char *burst;
    Pose burstAt;
    bool burstsAboveBoard; // else it moves with the item
    float burstSeconds;
    bool loops; // at rest
    const char *sound;
    std::span<const LayerStage> stages; // by layers left; the first is the last layer's hit when a goal wants it
};

class LayersBody {
public:
    explicit LayersBody(const LayerLooks *looks) : looks_(looks) {} // null: it shows nothing
    void build(Node *parent);
    void rest(int layers);
    void tap(int layers); // and rests again
    void hit(int layers, bool wanted, BaseItem &item);

private:
    const LayerStage &stage(int layers) const;

    const LayerLooks *looks_;
    RefPtr<Skeleton> skeleton_;
};
