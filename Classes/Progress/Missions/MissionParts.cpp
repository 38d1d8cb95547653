/*
 * Small helpers that write a mission's reward and progress and handle pictures whose content comes
 * later. addEmptyPicture makes the sprite and showPicture fills it, as often as the mission
 * changes.
 */
#include "Progress/Missions/MissionParts.h"

#include "Engine/Show.h"
#include "Progress/Rewards/RewardTexts.h"

#include <algorithm>

std::string missionRewardText(const PropertyData &reward) {
    return amountText(reward, reward.getType() == PropertyHardCurrency ? "" : "x", "+");
}

void showMissionProgress(ProgressBar *bar, Label *text, const MissionTarget &mission) {
    const int target = mission.getMissionTarget();
    // A level's whole harvest is added at once, so 12 of 10 can occur; it is shown as 10 of 10.
    showProgress(bar, text, std::min(mission.getMissionAchieve(), target), target);
}

Sprite *addEmptyPicture(Node *parent, Vec2 place) {
    Sprite *sprite = Sprite::create();
    sprite->setPosition(place);
    parent->addChild(sprite);
    return sprite;
}

void showPicture(Sprite *sprite, const std::string &picture, float width) {
    // The width is fitted only after the new frame is in place, since the scale depends on its
    // size.
    if (sprite->setSpriteFrame(picture)) fitWidth(sprite, width);
}
