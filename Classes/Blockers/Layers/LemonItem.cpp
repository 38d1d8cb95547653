/*
 * Sets up a falling item of three layers whose hits burst over its neighbours. Tables feed the
 * shared layer code, which counts down and finishes the item. The methods here add that a falling
 * item takes no hit, and that it rises while it bursts.
 */
#include "Blockers/Layers/LemonItem.h"

namespace {

constexpr int RestingZ = 10, HitZ = 11;
constexpr float HitSeconds = 0.5f;

constexpr LayerStage Stages[] = {
    {"dingzhen3", "lizidianji3", "baozha3", "baozha3"},
    {"dingzhen3", "lizidianji3", "baozha3", "baozha3"},
    {"dingzhen2", "lizidianji2", "baozha2", "baozha2"},
    {"dingzhen1", "lizidianji1", "baozha1", "baozha1"},
};

constexpr LayerLooks Looks{
    .body = "Item/Lemon/lizidizi",
    .bodyAt = {{0, -52}, 0.48f},
    .burst = "Item/Lemon/lizitexiao",
    .burstAt = {{0, -52}, 0.48f, 1},
    .burstsAboveBoard = false,
    .burstSeconds = 0.9f,
    .loops = true,
    .sound = "Music/Effect/bearCookies.mp3",
    .stages = Stages,
};

// Code 11113 has 3 layers, 11111 has one. With or without a goal it stays 0.9 seconds, as long as
// the burst.
constexpr LayeredKind Lemon{
    .lastLayer = 11111,
    .goal = 11111,
    .hit = {.scoredAgainAs = 11111, .staysFor = 0.9f, .fliesAway = 0.9f, .seconds = 0.3f},
    .clear = {.scoredAgainAs = 11111, .staysFor = 0.9f, .fliesAway = 0.9f, .seconds = 0.3f, .fade = 0.3f},
    .refillAfter = 0.3f,
    .z = RestingZ,
    .looks = &Looks,
};

} // namespace

LemonItem::LemonItem() : LayeredItem(Lemon) {}

float LemonItem::onDisposed(Ref *) { return isFalling() ? 0 : takeLayer(); }

// The burst is a child of the item, so the item itself has to rise from 10 to 11.
void LemonItem::showHit(int layers, bool wanted) {
    LayeredItem::showHit(layers, wanted);
    setLocalZOrder(HitZ); // its burst covers the neighbours
    runAction(act::sequence({act::wait(HitSeconds), act::call([this] { setLocalZOrder(RestingZ); })}));
}

void LemonItem::showSelectStatus() {
    body().tap(layersLeft());
    DropAbleAndNearByItem::showSelectStatus();
}
