/*
 * Sets up a layered stone by tables alone, leaving the counting, the animations and the end of the
 * last layer to the shared base.
 */
#include "Blockers/Layers/MagicStoneItem.h"

namespace {

constexpr LayerStage Stages[] = {
    {"shitou3", "", "shitou5", "shitoutwxiao5"},
    {"shitou3", "", "shitou4", "shitoutwxiao4"},
    {"shitoujingzhen2", "", "shitou2", "shitoutwxiao2", 1.2f},
    {"shitoujingzhen1", "", "shitou1", "shitoutwxiao1", 0.9666f},
};

constexpr LayerLooks Looks{
    .body = "Item/MagicStone/shitoudizi",
    .bodyAt = {{-0.5f, -44}, 0.49f},
    .burst = "Item/MagicStone/shitoutexiao",
    .burstAt = {{0, -17}, 0.49f},
    .burstsAboveBoard = true,
    .burstSeconds = 1.2f,
    .loops = true,
    .sound = "Music/Effect/StoneShake.mp3",
    .stages = Stages,
};

// Code 12412 has 2 layers; 12410, one below the last layer, is both the spent code and the one
// goals count. NoFall leaves the refill after a hit to the caller.
constexpr LayeredKind Stone{
    .lastLayer = 12411,
    .goal = 12410,
    .hit = {.scoredAgainAs = 12410, .staysFor = 0.3f, .fliesAway = 0.3f, .seconds = 0},
    .clear = {.scoredAgainAs = 12410, .staysFor = 0.3f, .fliesAway = 0.3f, .seconds = 1},
    .refillAfter = LayeredKind::NoFall,
    .z = 1,
    .looks = &Looks,
};

} // namespace

MagicStoneItem::MagicStoneItem() : LayeredItem(Stone) {}
