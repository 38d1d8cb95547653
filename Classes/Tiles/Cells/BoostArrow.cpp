/*
 * Builds a node with one small arrow for each direction of its kind, each swinging outwards and
 * back for as long as the node lives.
 */
#include "Tiles/Cells/BoostArrow.h"

#include "App/Utils.h"
#include "platform/action/Actions.h"
#include "platform/scene/Sprite.h"

#include <iterator>
#include <vector>

namespace {

constexpr float Near = 25, Far = 40, BobTime = 0.5f;
constexpr float Side = 75;
constexpr int ArrowZ = 2;

// Indexed by Kind, so the order here must follow that enum.
const std::vector<Vec2> Ways[] = {{{0, 1}, {0, -1}}, {{-1, 0}, {1, 0}}, {{-1, 0}, {1, 0}, {0, 1}, {0, -1}}};

} // namespace

BoostArrow *BoostArrow::create(int kind, bool centred) { return createRef<BoostArrow>(kind, centred); }

bool BoostArrow::init(int kind, bool centred) {
    if (kind < 0 || kind >= int(std::size(Ways))) return false;
    const Vec2 middle = centred ? Vec2(CellSize, CellSize) / 2 : Vec2();
    for (Vec2 way : Ways[kind]) {
        Sprite *arrow = Sprite::create(way.x != 0 ? "arrow_horizontal.png" : "arrow_upright.png");
        if (!arrow) continue;
        arrow->setScale(0.5f);
        arrow->setFlippedX(way.x < 0);
        // The upright picture points down and the horizontal one to the right, so only the ways up
        // and left are flipped.
        arrow->setFlippedY(way.y > 0);
        arrow->setPosition(middle + way * Near);
        // Each swing goes from 25 to 40 units and back in one second.
        arrow->runAction(act::repeatForever(
            act::sequence({act::moveTo(BobTime, middle + way * Far), act::moveTo(BobTime, middle + way * Near)})));
        addChild(arrow);
    }
    setLocalZOrder(ArrowZ);
    setContentSize({Side, Side});
    return true;
}
