/*
 * Sets up a layered book for which a clearing and a shock are the same thing: a vibration and one
 * layer less.
 */
#include "Blockers/Layers/PaperBoxItem.h"

#include "App/SoundModel.h"

namespace {

constexpr float ShutAfter = 0.6f;

// The goal's icon takes the last layer along.
constexpr LayerStage Stages[] = {
    {"mofashu_6", "", "", ""},
    {"mofashu_6", "", "mofashu_6_bao", "mofashu_6_bao_texiao"},
    {"mofashu_5", "", "mofashu_5_bao", "mofashu_5_bao_texiao", ShutAfter},
    {"mofashu_4", "", "mofashu_4_bao", "mofashu_4_bao_texiao", ShutAfter},
    {"mofashu_3", "", "mofashu_3_bao", "mofashu_3_bao_texiao", ShutAfter},
    {"mofashu_2", "", "mofashu_2_bao", "mofashu_2_bao_texiao", ShutAfter},
    {"mofashu_1", "", "mofashu_1_bao", "mofashu_1_bao_texiao", ShutAfter},
};

constexpr LayerLooks Looks{
    .body = "Item/magicBook/shubaozha",
    .bodyAt = {{0, -22}, 0.25f},
    .burst = "Item/magicBook/shubaozhatexiao",
    .burstAt = {{0, -17}, 0.27f},
    .burstsAboveBoard = true,
    .burstSeconds = 3,
    .loops = false,
    .sound = "Music/Effect/StoneShake.mp3",
    .stages = Stages,
};

constexpr LayeredKind Book{
    .lastLayer = 10151,
    .goal = 10150,
    .hit =
        {.scoredAgainAs = 10150, .staysFor = 1.3f, .fliesAway = 0.04f, .seconds = 0, .fadesAfter = 0.9f, .fade = 0.4f},
    .clear = {.scoredAgainAs = LayersEnd::OwnCode, .staysFor = 0.4f, .fliesAway = 0.04f, .seconds = 1, .fade = 0.4f},
    .refillAfter = 0,
    .shakesInStorms = true,
    .looks = &Looks,
};

} // namespace

PaperBoxItem::PaperBoxItem() : LayeredItem(Book) {}

float PaperBoxItem::onShocked(Ref *) {
    // A spent book has 0 layers while it is still in sight, and must not vibrate then.
    if (layersLeft() > 0) SoundModel::instance()->vibrate();
    return takeLayer();
}
