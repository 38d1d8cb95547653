/*
 * Keeps one hidden splash for each balloon added, and shows and plays it by that balloon's index.
 */
#include "Blockers/Baskets/BalloonWaterMark.h"

#include "Blockers/Baskets/BalloonSprite.h"
#include "Engine/Show.h"
#include "Engine/SpineDataManager.h"

namespace {
constexpr char File[] = "Item/BalloonBasketItem/qiqiu_shuiyin";
constexpr float SplashScale = 0.5f;
} // namespace

BalloonWaterMark *BalloonWaterMark::create() { return createRef<BalloonWaterMark>(); }

bool BalloonWaterMark::init() {
    setCascadeOpacityEnabled(true);
    return true;
}

void BalloonWaterMark::addWaterMark(int color, Vec2 world) {
    const std::string file = File;
    Skeleton *splash = SpineDataManager::getInstance()->getSkeletonAnimationObject(
        file + ".json", file + "_" + balloonColorName(color) + ".atlas");
    // Pushed even when null, so that indices follow the order of the calls: if the second of three
    // fails to load, index 2 still finds the third.
    splashes_.push_back(splash);
    if (!splash) return;
    splash->setScale(SplashScale);
    splash->setCascadeOpacityEnabled(true);
    // Converted once with the node's present transform, so the node must already stand in its
    // final place.
    splash->setPosition(convertToNodeSpace(world));
    splash->setVisible(false);
    addChild(splash);
}

void BalloonWaterMark::playBombAnimation(int index) {
    Skeleton *splash = index >= 0 && index < int(splashes_.size()) ? splashes_[std::size_t(index)] : nullptr;
    if (!splash) return;
    splash->setVisible(true);
    splash->play(0, "qiqiu_shuiyin_baozha", false);
}
