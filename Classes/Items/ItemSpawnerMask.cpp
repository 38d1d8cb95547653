/*
 * Shows an image through a window one cell wide and 94 high while it travels to an end point.
 * beginWithItem adds the image and stores the end in the mask's own coordinates; updateItemPos
 * then moves it and reports arrival, or false while there is no image.
 */
#include "Items/ItemSpawnerMask.h"

#include "App/Utils.h"
#include "Tiles/DropDirection.h"
#include "platform/scene/Layer.h"

namespace {

constexpr Size Window{CellSize, 94};
constexpr int ImageTag = 100, ImageZ = 1;
constexpr float Reached = 1;

} // namespace

ItemSpawnerMask *ItemSpawnerMask::create(int direction) { return createRef<ItemSpawnerMask>(direction); }

bool ItemSpawnerMask::init(int direction) {
    direction_ = direction;
    ColorLayer *stencil = ColorLayer::create(Color::Black, Window);
    if (!stencil) return false;
    stencil->setAnchorPoint({});
    setStencil(stencil);
    setAnchorPoint({});
    return true;
}

void ItemSpawnerMask::beginWithItem(Node *image, Vec2 startWorld, Vec2 endWorld) {
    if (!image) return;
    addChild(image, ImageZ, ImageTag);
    image->setPosition(convertToNodeSpace(startWorld));
    end_ = convertToNodeSpace(endWorld);
}

bool ItemSpawnerMask::updateItemPos(Vec2 world) {
    Node *image = getChildByTag(ImageTag);
    if (!image) return false;
    image->setPosition(convertToNodeSpace(world));
    // Only the axis of travel is compared. Going down to y 20, an image at 20.5 has 0.5 left and
    // counts as arrived; one at 19 has gone past and counts too, so a large step cannot miss the
    // end.
    const Vec2 left = image->getPosition() - end_;
    switch (direction_) {
    case drop::Down: return left.y < Reached;
    case drop::Left: return left.x < Reached;
    case drop::Up: return -left.y < Reached;
    default: return -left.x < Reached;
    }
}
