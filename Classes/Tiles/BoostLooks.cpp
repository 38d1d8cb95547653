#include "Tiles/BoostLooks.h"

// Nothing is drawn yet.

namespace BoostLooks {

void playLineBoostAnimation(const LineBoostAnimationData &, bool) {}
void playJamBoostAnimation(const LineBoostAnimationData &, bool) {}
void playBombBoostAnimation(Vec2, float) {}
void playBoardShakeAnimation(int, float) {}
void lightenCells(Vec2, const AffectedPoints &) {}
void playPlaneBoostAniamtion(Vec2, DemoBoard *) {}
void flyToTarget(const PlaneRoute &, DemoBoard *) {}
void playPlaneArrival(const PlaneRoute &, DemoBoard *) {}
Node *createStormAnimation(int) { return nullptr; }
void playStormAnimation(Vec2, const std::vector<StormBeam> &, int) {}
void playStormLanding(BaseItem &) {}
void playStormConversion(BaseItem &) {}
void playScreenStormAnimation(Vec2) {}
Node *createIdleFireAnimation() { return nullptr; }

} // namespace BoostLooks
