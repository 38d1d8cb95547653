/*
 * Plays the skeletons of a layered item: one that rests in the cell, and a burst over it when it
 * is hit. Callers hand in the layers left before the hit, which pick a row of the table; nothing
 * here counts them down. build has to come first, as the body shows nothing without its skeleton.
 */
#include "Blockers/Layers/LayerLooks.h"

#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Board/LevelStage.h"
#include "Items/BaseItem.h"
#include "platform/action/Actions.h"

#include <algorithm>

namespace {
constexpr Vec2 Middle{CellSize / 2, CellSize / 2};
constexpr int BurstZ = 48, SoundGap = 100;
} // namespace

// Needs at least one row. With four rows, 7 layers take row 3.
const LayerStage &LayersBody::stage(int layers) const {
    return looks_->stages[std::size_t(std::clamp(layers, 0, int(looks_->stages.size()) - 1))];
}

void LayersBody::build(Node *parent) {
    if (!looks_) return;
    skeleton_ = addSkeleton(parent, looks_->body, looks_->bodyAt);
    parent->setCascadeOpacityEnabled(true);
    if (skeleton_) skeleton_->setCascadeOpacityEnabled(true);
}

void LayersBody::rest(int layers) {
    if (!skeleton_) return;
    skeleton_->stopAllActions();
    // Row 0 is for a hit that a goal wants, so even 0 layers rest on row 1.
    play(skeleton_, stage(std::max(1, layers)).rest, looks_->loops);
}

void LayersBody::tap(int layers) {
    if (!skeleton_ || layers <= 0) return;
    skeleton_->stopAllActions();
    play(skeleton_, stage(layers).tapped);
    skeleton_->queue(0, stage(layers).rest, looks_->loops);
}

void LayersBody::hit(int layers, bool wanted, BaseItem &item) {
    if (!looks_) return;
    SoundModel::instance()->playEffectWithMinDurationLimit(looks_->sound, SoundGap);
    const LayerStage &now = stage(wanted ? 0 : layers);
    if (*now.burst) {
        const bool above = looks_->burstsAboveBoard;
        Pose pose = looks_->burstAt;
        pose.at += Middle;
        if (above) pose = {LevelStage::inScene(&item, pose.at), pose.scale, BurstZ};
        playOnce(above ? LevelStage::instance().getNode() : &item, looks_->burst, now.burst, pose,
                 looks_->burstSeconds);
    }
    if (!skeleton_ || !*now.hit) return;
    skeleton_->stopAllActions();
    play(skeleton_, now.hit);
    if (layers <= 1) return;
    // With restAfter at 0.6, a hit at 2 layers calls rest(1) after 0.6 seconds, whether or not the
    // hit has played out.
    if (now.restAfter <= 0)
        skeleton_->queue(0, stage(layers - 1).rest, looks_->loops);
    else
        skeleton_->runAction(
            act::sequence({act::wait(now.restAfter), act::call([this, layers] { rest(layers - 1); })}));
}
