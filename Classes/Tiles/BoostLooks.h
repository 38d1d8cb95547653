#pragma once

#include "Tiles/LineBoostAnimationData.h"
#include "Tiles/PlaneRoute.h"
#include "Tiles/StormPlan.h"

class BaseItem;
class DemoBoard;
class Node;

// What firing boosts show beside their own picture. The rules call these and wait for none of it: times and
// cells come from them. Cells are window cells, or those of the demonstration board when one is given.
namespace BoostLooks {

void preload(); // when a level begins

// Lines that leave the board are seen as far as its frame, wherever the level has its last cell.
Vec2 lastCellOnWay(Vec2 start, Vec2 step);
inline constexpr float FrameAfter = 0.8f; // cells from the middle of the last

void playLineBoostAnimation(const LineBoostAnimationData &line, bool secondary);
void playJamBoostAnimation(const LineBoostAnimationData &line);
void playBombBoostAnimation(Vec2 cell, float size);
void playBoardShakeAnimation(int strength, float delay); // strengths 1 to 3

// Lights the cells up as the hits reach them, from the boost's own on.
void lightenCells(Vec2 origin, const AffectedPoints &cells);

void playPlaneBoostAniamtion(Vec2 cell, DemoBoard *demo); // take-off
void flyToTarget(const PlaneRoute &route, DemoBoard *demo);
void playPlaneArrival(const PlaneRoute &route, DemoBoard *demo); // called when it lands

Node *createStormAnimation(int cellCount);
void playStormAnimation(Vec2 origin, const std::vector<StormBeam> &beams, int cellCount);
void playStormLanding(BaseItem &item);    // called when a beam lands on an item that it leaves as it is
void playStormConversion(BaseItem &item); // called with the boost that a beam has left
void playScreenStormAnimation(Vec2 origin);

Node *createIdleFireAnimation(); // null when a picture is missing

} // namespace BoostLooks
