#pragma once

#include "platform/scene/Node.h"

class Skeleton;
class Sprite;

// The mouth of one end of a portal. Its place is the corner of the end's cell.
class PortalItem : public Node {
public:
    enum ItemType { Entrance, Exit };

    static PortalItem *create(int itemType, int color, int portalType, bool onWater, bool flipY); // null when unknown
    bool init(int itemType, int color, int portalType, bool onWater, bool flipY);

    bool getFlipY() const { return flipY_; } // pieces go through it upward
    bool getIsOnWater() const { return onWater_; }
    int getItemType() const { return itemType_; }
    int getPortalColor() const { return portalColor_; }
    int getPortalType() const { return portalType_; }            // a PortalData::Type
    Skeleton *getSkeletonAnimation() const { return skeleton_; } // null when its file is missing

    // Lies under the pieces, so on another node; null when its picture is missing.
    Sprite *createBase(const Node &target) const;

private:
    bool flipY_ = false, onWater_ = false;
    int itemType_ = Entrance, portalColor_ = 0, portalType_ = 0;
    Skeleton *skeleton_ = nullptr; // child
};
