/*
 * Runs a layered stone on pictures and flying pieces instead of skeletons, so it draws its own
 * content and hits. In play the shared base takes the layers and frees the cell; on a
 * demonstration board the method here does both, without score or goal.
 */
#include "Blockers/Layers/StoneItem.h"

#include "App/SoundModel.h"
#include "Engine/AnimationManager.h"
#include "Items/DemoBoard.h"

namespace {

constexpr float FadeSeconds = 0.1f, GoneAfter = 0.3f, NextPictureAfter = 0.1f;
constexpr int SoundGap = 100;

constexpr LayersEnd LastHit{
    .scoredAgainAs = LayersEnd::Never,
    .staysFor = GoneAfter,
    .fliesAway = GoneAfter,
    .seconds = 0,
    .fade = FadeSeconds,
};
// Code 23 has 3 layers and 20 has none. No looks are given, so the base's body draws nothing.
constexpr LayeredKind Stone{
    .lastLayer = 21,
    .goal = 20,
    .hit = LastHit,
    .clear = LastHit,
    .refillAfter = LayeredKind::NoFall,
    .shakesInStorms = true,
};

} // namespace

StoneItem::StoneItem() : LayeredItem(Stone) {}

void StoneItem::updateContent() { showPicture(getResouceName(itemCode_)); }

void StoneItem::showHit(int layers, bool) {
    burst(layers, LevelStage::inScene(this, {}), LevelStage::instance().getNode());
    for (const char *sound : {"Music/Effect/Candy.mp3", "Music/Effect/StoneShake.mp3"})
        SoundModel::instance()->playEffectWithMinDurationLimit(sound, SoundGap);
}

// The new picture is read from itemCode_ 0.1 seconds later, when the caller has lowered it: 23
// bursts, then 22 is shown.
void StoneItem::burst(int layers, Vec2 place, Node *parent) {
    AnimationManager *effects = AnimationManager::instance();
    effects->runBreakParticleAnimation(place, parent, "Item/StoneItem/stone_piece_%d.png", 1, 6);
    if (layers == 1) effects->runBreakParticleAnimation(place, parent, "Item/StoneItem/core_piece_%d.png", 1, 5);
    contentSprite_->stopAllActions();
    contentSprite_->runAction(act::sequence({act::wait(NextPictureAfter), act::call([this] { updateContent(); })}));
}

float StoneItem::onSpecialDisposedForGuideBoard(DemoBoard *board) {
    const int layers = layersLeft();
    if (!board || layers == 0) return 0;
    burst(layers, getPosition(), board->getContentLayer());
    --itemCode_;
    if (layers > 1) return 0;
    if (tile_) tile_->setItem(nullptr);
    // Has to follow burst, which stops the sprite's actions and would end the fade.
    contentSprite_->runAction(act::fadeOut(FadeSeconds));
    leaveBoard(GoneAfter);
    return 0;
}
