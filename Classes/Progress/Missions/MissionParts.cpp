#include "Progress/Missions/MissionParts.h"

#include <algorithm>

std::string missionRewardText(const PropertyData &reward) {
    const std::string count = std::to_string(reward.getNum());
    if (reward.getType() == PropertyHardCurrency) return count;
    return reward.getType() == PropertyEnergy && reward.getID() == 2 ? "+" + count + "h" : "x" + count;
}

void showMissionProgress(ProgressBar *bar, Label *text, const MissionTarget &mission) {
    const int target = mission.getMissionTarget();
    showProgress(bar, text, std::min(mission.getMissionAchieve(), target), target);
}

Sprite *addEmptyPicture(Node *parent, Vec2 place) {
    Sprite *sprite = Sprite::create();
    sprite->setPosition(place);
    parent->addChild(sprite);
    return sprite;
}

void showPicture(Sprite *sprite, const std::string &picture, float width) {
    if (sprite->setSpriteFrame(picture)) sprite->setScale(width / sprite->getContentSize().width);
}
