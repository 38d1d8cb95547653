#pragma once

#include "Match/SpreadZone.h"
#include "Tiles/BaseBottomElement.h"

class Skeleton;

// Honey, which the rules call oil: one clearing above it takes it away, and what is left spreads (OilHelper).
class OilBottomElement : public BaseBottomElement, public OilSpreader {
public:
    static OilBottomElement *create(int type, int code, bool mainBoard);
    bool init(int type, int code, bool mainBoard);

    void updateContent() override;
    float onDisposed(Ref *) override;
    float spreadOilInNormalZone(const OilSpreadZone &zone) override;
    void playSpreadAnimation(const std::string &name);

private:
    Skeleton *skeleton_ = nullptr; // child, or null
};
