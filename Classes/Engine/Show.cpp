/*
 * Helpers that load something, place it and hang it into a parent. The parent is tested before
 * loading, so a null one costs no file access. The skeleton helpers build on each other:
 * playOnce() uses addSkeleton() and play(), then schedules the removal. The window helpers end in
 * showOnScene(), which reports whether there was a scene to add to.
 */
#include "Engine/Show.h"

#include "Engine/ModalLayer.h"
#include "Engine/ParticleManager.h"
#include "Engine/SpineDataManager.h"
#include "platform/action/Actions.h"
#include "platform/app/Director.h"
#include "platform/scene/Layer.h"

#include <algorithm>

Sprite *addPicture(Node *parent, std::string_view name, Vec2 place, int z) {
    Sprite *picture = parent ? Sprite::create(name) : nullptr;
    if (!picture) return nullptr;
    picture->setPosition(place);
    parent->addChild(picture, z);
    return picture;
}

void fitWidth(Node *picture, float width) {
    const float own = picture ? picture->getContentSize().width : 0;
    if (own > 0) picture->setScale(width / own);
}

// The larger of the two ratios wins: a 500 x 1000 picture on a 750 x 1334 screen has 1.5 and
// 1.334, takes 1.5 and becomes 750 x 1500.
void coverScreen(Node *picture) {
    const Size screen = Director::instance().getWinSize(), own = picture ? picture->getContentSize() : Size();
    if (own.width > 0 && own.height > 0)
        picture->setScale(std::max(screen.width / own.width, screen.height / own.height));
}

Skeleton *addSkeleton(Node *parent, const std::string &file, const Pose &pose, const std::string &atlas) {
    if (!parent) return nullptr;
    Skeleton *skeleton = SpineDataManager::getInstance()->getSkeletonAnimationObject(
        file + ".json", (atlas.empty() ? file : atlas) + ".atlas");
    if (!skeleton) return nullptr;
    skeleton->setPosition(pose.at);
    skeleton->setScale(pose.scale);
    parent->addChild(skeleton, pose.z);
    return skeleton;
}

void play(Skeleton *skeleton, std::string_view animation, bool loop) {
    if (!skeleton) return;
    // Clearing the track alone would leave the bones where the last animation put them, hence the
    // set-up pose before the new one.
    skeleton->clearTrack(0);
    skeleton->setToSetupPose();
    skeleton->play(0, animation, loop);
}

Skeleton *playOnce(Node *parent, const std::string &file, std::string_view animation, const Pose &pose, float seconds) {
    Skeleton *skeleton = addSkeleton(parent, file, pose);
    if (!skeleton) return nullptr;
    play(skeleton, animation);
    skeleton->runAction(act::sequence({act::wait(seconds), act::removeSelf()}));
    return skeleton;
}

ParticleSystem *addParticles(Node *parent, const std::string &file, Vec2 place, int z) {
    ParticleSystem *particles = parent ? ParticleManager::getInstance()->getParticleObject(file) : nullptr;
    if (!particles) return nullptr;
    particles->setAutoRemoveOnFinish(true);
    particles->setPosition(place);
    parent->addChild(particles, z);
    return particles;
}

bool showOnScene(Node *window, int z) {
    Scene *scene = Director::instance().getRunningScene();
    if (!window || !scene) return false;
    scene->addChild(window, z);
    return true;
}

bool showAboveWindows(Node *window) {
    // The result is the highest depth among open windows, not one above it: with windows at 5 and
    // 20 it is 20, and being added last puts the new one in front. Without windows it is 0.
    int z = 0;
    if (const Scene *scene = Director::instance().getRunningScene())
        for (const auto &child : scene->getChildren())
            if (dynamic_cast<const ModalLayer *>(child.get())) z = std::max(z, child->getLocalZOrder());
    return showOnScene(window, z);
}
