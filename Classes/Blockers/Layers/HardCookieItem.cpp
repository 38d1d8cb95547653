/*
 * Sets up a layered item by tables: the code gives the layers left, Stages picks the animations by
 * that number, and Donut says how the last layer goes, while the shared base does the counting.
 */
#include "Blockers/Layers/HardCookieItem.h"

namespace {

// The goal's icon takes the last layer along.
constexpr LayerStage Stages[] = {
    {"donut_3_bread_1", "donut_3_bread_3", "", ""},
    {"donut_3_bread_1", "donut_3_bread_3", "donut_3_bread_2_base", "donut_3_bread_2_po"},
    {"donut_2_chocolate_1", "donut_2_chocolate_3", "donut_2_chocolate_2_base", "donut_2_chocolate_2_po"},
    {"donut_1_cream_1", "donut_1_cream_3", "donut_1_cream_2_base", "donut_1_cream_2_po"},
};

constexpr LayerLooks Looks{
    .body = "Item/HardCookie/donut_stay",
    .bodyAt = {{0, -52}, 0.48f},
    .burst = "Item/HardCookie/donut_po",
    .burstAt = {{0, -52}, 0.48f, 1},
    .burstsAboveBoard = false,
    .burstSeconds = 0.9f,
    .loops = true,
    .sound = "Music/Effect/octopus_beaten.mp3",
    .stages = Stages,
};

// Code 10173 has 10173 - 10171 + 1 = 3 layers. After the last hit it stays 0.8333 seconds if no
// goal wants it, but leaves at once if one does. The base keeps a reference to this, so it must
// outlive the items.
constexpr LayeredKind Donut{
    .lastLayer = 10171,
    .goal = 10171,
    .hit = {.scoredAgainAs = 10170, .staysFor = 0.8333f, .fliesAway = 0, .seconds = 0.3f},
    .clear = {.scoredAgainAs = LayersEnd::Never, .staysFor = 0.8333f, .fliesAway = 0, .seconds = 0.3f, .fade = 0.8333f},
    .refillAfter = 0.3f,
    .looks = &Looks,
};

} // namespace

HardCookieItem::HardCookieItem() : LayeredItem(Donut) {}

void HardCookieItem::showSelectStatus() {
    body().tap(layersLeft());
    DroppableItem::showSelectStatus();
}
