/*
 * Shows one mouth of a portal as a looping skeleton and makes the matching base for another node.
 * Both take their looks from one table row, chosen by portal type and end. init has to accept the
 * two types first, since createBase looks up the row again without a check.
 */
#include "Tiles/Portals/PortalItem.h"

#include "Engine/SpineDataManager.h"
#include "Level/PortalRule.h"
#include "platform/scene/Sprite.h"

namespace {

struct Mouth {
    const char *skeleton;
    float scaleX, scaleY;
    Vec2 position;
    const char *base;
    Vec2 baseOffset; // in the skeleton's space
};
constexpr Mouth Mouths[][2] = {
    // by portal type, entrance and exit
    {{"Item/Portal/chuansongmenxindaxia/chuansongmenxindaxia",
      0.45f,
      0.45f,
      {37, -10},
      "Item/Portal/daxia.png",
      {0, 4}},
     {"Item/Portal/chuansongmenxindashang/chuansongmenxindashang",
      0.45f,
      0.45f,
      {37, 84},
      "Item/Portal/dashang.png",
      {0, 0}}},
    {{"Item/Portal/chuansongmenxinxiaoxia/chuansongmenxinxiaoxia",
      0.5f,
      0.425f,
      {37, 0},
      "Item/Portal/xiaoxia.png",
      {1.1f, 3.1f}},
     {"Item/Portal/chuansongmenxinxiaoshang/chuansongmenxinxiaoshang",
      0.5f,
      0.425f,
      {37, 74},
      "Item/Portal/xiaoshang.png",
      {0, -3}}},
};

// Needs Belt to be the value right after Drop, and Entrance and Exit to be 0 and 1.
const Mouth &mouthOf(int portalType, int itemType) { return Mouths[portalType - PortalData::Drop][itemType]; }

} // namespace

PortalItem *PortalItem::create(int itemType, int color, int portalType, bool onWater, bool flipY) {
    return createRef<PortalItem>(itemType, color, portalType, onWater, flipY);
}

bool PortalItem::init(int itemType, int color, int portalType, bool onWater, bool flipY) {
    if ((itemType != Entrance && itemType != Exit) ||
        (portalType != PortalData::Drop && portalType != PortalData::Belt))
        return false;
    itemType_ = itemType;
    portalColor_ = color;
    portalType_ = portalType;
    onWater_ = onWater;
    flipY_ = flipY && portalType == PortalData::Drop;

    const Mouth &mouth = mouthOf(portalType, itemType);
    const std::string file = mouth.skeleton;
    skeleton_ = SpineDataManager::getInstance()->getSkeletonAnimationObject(file + ".json", file + ".atlas");
    // A missing skeleton still counts as success: the mouth exists without its animation, so the
    // portal isn't refused.
    if (!skeleton_) return true;
    skeleton_->play(0, "animation", true);
    skeleton_->setScale(mouth.scaleX, mouth.scaleY);
    skeleton_->setPosition(mouth.position);
    addChild(skeleton_);
    return true;
}

Sprite *PortalItem::createBase(const Node &target) const {
    const Mouth &mouth = mouthOf(portalType_, itemType_);
    Sprite *base = Sprite::create(mouth.base);
    if (!base) return nullptr;
    // The offset is in the skeleton's space, so it shrinks with it: for a belt's entrance (1.1,
    // 3.1) becomes (0.55, 1.3175), and the base lies at (37.55, 1.3175) in the mouth.
    const Vec2 offset{mouth.baseOffset.x * mouth.scaleX, mouth.baseOffset.y * mouth.scaleY};
    base->setPosition(target.convertToNodeSpace(convertToWorldSpace(mouth.position + offset)));
    // The base is no child of the mouth and has to copy its rotation, so the mouth must have been
    // turned before.
    base->setRotation(getRotation());
    base->setScale(mouth.scaleX, mouth.scaleY);
    return base;
}
