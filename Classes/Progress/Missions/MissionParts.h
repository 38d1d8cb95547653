#pragma once

#include "App/PropertyData.h"
#include "Progress/Missions/MissionTarget.h"
#include "Progress/ShownProgress.h"

// What the mission's window and its bar on the map have in common.

std::string missionRewardText(const PropertyData &reward); // how many
// Never more than the target.
void showMissionProgress(ProgressBar *bar, Label *text, const MissionTarget &mission);
Sprite *addEmptyPicture(Node *parent, Vec2 place);
void showPicture(Sprite *sprite, const std::string &picture, float width); // a missing one leaves it as it is
