/*
 * Builds the darkness of a tutorial step as a small node tree: a black sheet at the bottom, and
 * above it holes and shapes whose blending erases it. The caller makes a mask for a layer, opens
 * the step's areas one after the other, then captures the tree with drawInto(). Some openings also
 * collect the rectangles where touches count, and some set the flag that a touch there ends the
 * step. Board, booster bar and panels have places and scales of their own, so their positions are
 * converted to the layer's space first.
 */
#include "Scene/Tutorial/TutorialMask.h"

#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/BoardBackground.h"
#include "Engine/Show.h"
#include "Items/BaseItem.h"
#include "Scene/BaseCharacter.h"
#include "Scene/BoosterBar.h"
#include "Scene/GameLayer.h"
#include "Scene/GameStepBoard.h"
#include "Scene/GameTargetBoard.h"
#include "Scene/Tutorial/TutorialModel.h"
#include "Tiles/BaseTile.h"
#include "platform/app/Director.h"
#include "platform/scene/Layer.h"
#include "platform/scene/RenderTexture.h"

#include <algorithm>
#include <cmath>
#include <string>

namespace {

// Matched against the type of an OpenArea as it was loaded, so reordering these would change what
// existing tutorials open.
enum AreaType { CellArea = 1, BoosterArea, HudArea, ShapedArea, BoardArea, FilledCellsArea, OtherBoosterArea };
enum HudPart { MoveCounter = 1, GoalBoard, Mascot, BesideMascot };
// Indexed by HudPart. The last two share a picture because handOnHud() finds an opening by its
// picture's name, and BesideMascot points from the mascot's opening.
constexpr const char *HudShapes[] = {"", "GameUI/stepboard_mask.png", "GameUI/classpot_mask.png",
                                     "Tutorial/role_mask.png", "Tutorial/role_mask.png"};
// The last entry stays zero: handOnHud() takes that part's offset from the touch point's rect.
constexpr Vec2 HudHands[] = {{}, {100, 50}, {100, 50}, {135, 50}, {}}; // from the shape's place

constexpr BlendFunc Erase{0, 771}; // opaque pixels clear the darkness
constexpr int CoverCode = 265;     // an item that fills its cell without being seen as a piece

// Openings of many shapes, by kind from 1 on.
struct Shape {
    const char *picture;
    // The offset is added to the place that the model gives, and to half the layer's size when
    // fromMiddle is set. The anchor says which point of the picture lands there.
    Vec2 anchor, offset, scale;
    bool fromMiddle; // of the screen
};
// Kind n is row n - 1, so kind 3 is the "button" row scaled to 0.4. New rows belong at the end;
// one put in between would shift the numbers in ShapeKind and in loaded tutorials.
constexpr Shape Shapes[] = {
    {"jelly_bean", {0, 0}, {-37, -28.8f}, {1, 1}, false},
    {"round", {0, 0}, {-27, -45}, {1, 1}, false},
    {"button", {0, 0}, {-15, -11.5f}, {0.4f, 0.4f}, false},
    {"rectangle", {0, 0}, {-100, -62}, {0.9f, 1.5f}, false},
    {"jelly_bean", {0, 0}, {-85, -110}, {0.8f, 0.75f}, false},
    {"rectangle", {0, 0}, {-518.6f, -203.8f}, {1.1f, 1.4f}, false},
    {"friendMagicDoor", {0, 0}, {-550.6f, -501.8f}, {1, 1}, false},
    {"unLock", {0, 0}, {-514.6f, -708.8f}, {1, 1}, false},
    {"crystalBall", {0.5f, 0}, {0, 38}, {0.35f, 0.35f}, true},
    {"round", {0.5f, 0.5f}, {0, 0}, {1.4f, 1.4f}, false},
    {"round", {0.5f, 0.5f}, {0, 0}, {2.7f, 2.7f}, false},
    {"crystalBall", {0.5f, 0}, {0, -17}, {0.35f, 0.35f}, true},
    {"jelly_bean", {0.5f, 0.5f}, {0, 0}, {2.2f, 1.2f}, false},
    {"rectangle", {0.5f, 0.5f}, {0, 0}, {1.2f, 1.1f}, false},
    {"button", {0.5f, 0}, {0, -320}, {0.7f, 0.7f}, true},
    {"round", {0, 0}, {-20, -20}, {1, 1}, false},
    {"large_rect", {0.5f, 0.5f}, {0, -20}, {1, 1.05f}, false},
    {"large_rect", {0.5f, 0.5f}, {0, 0}, {0.95f, 0.2f}, false},
    {"tab_rect", {0.5f, 0.5f}, {-27, 10}, {1, 1}, false},
    {"large_rect", {0.5f, 0.5f}, {0, -20}, {1, 0.8f}, false},
    {"tab_rect", {0.5f, 0.5f}, {2, 116}, {2.3f, 1.7f}, false},
    {"large_rect", {0.5f, 0.5f}, {0, 120}, {0.85f, 0.22f}, false},
    {"large_rect", {0.5f, 0.5f}, {0, -10}, {0.85f, 0.22f}, false},
    {"large_rect", {0.5f, 0.5f}, {0, -105}, {0.85f, 0.18f}, false},
    {"crystalBall", {0.5f, 0.5f}, {1, 0}, {0.3f, 0.3f}, false},
    {"round", {0.5f, 0.5f}, {0, 0}, {0.6f, 0.6f}, false},
    {"round", {0.5f, 0.5f}, {0, 0}, {0.6f, 0.6f}, false},
    {"tab_rect", {0.5f, 0.5f}, {0, 0}, {1, 0.52f}, false},
    {"large_rect", {0.5f, 0.5f}, {0, 0}, {0.3f, 0.35f}, false},
    {"large_rect", {0.5f, 0.5f}, {0, 0}, {0.45f, 0.5f}, false},
    {"button", {0.5f, 0.5f}, {0, 0}, {0.8f, 0.8f}, false},
    {"rectangle", {0.5f, 0.5f}, {0, 0}, {1.2f, 2}, false},
    {"rectangle", {0.5f, 0.5f}, {0, 0}, {1.2f, 2.5f}, false},
    {"button", {0.5f, 0.5f}, {0, 0}, {0.85f, 1}, false},
    {"round", {0.5f, 0.5f}, {0, 0}, {2.1f, 2.1f}, false},
    {"round", {0.5f, 0.5f}, {0, 0}, {1, 1}, false},
    {"button", {0.5f, 0.5f}, {0, 0}, {0.85f, 0.75f}, false},
};
enum ShapeKind { ButtonShape = 3, WideShape = 5, UnlockShape = 8, SmallerTouchShape = 10 };
constexpr float LowWideShape = 10; // as the area's y
constexpr float SmallerTouch = 0.8f;

// A hole with straight edges.
class Hole : public Node {
public:
    static Hole *create(Rect place) { return createRef<Hole>(place); }
    bool init(Rect place) {
        setPosition(place.x, place.y);
        setContentSize({place.width, place.height});
        return true;
    }
    void draw(Renderer &renderer, const Transform &transform) override {
        const auto [width, height] = getContentSize();
        // White is fully opaque, so blending with Erase clears the whole rectangle and no texture
        // is needed. The corners are in the node's own space, from (0, 0) to its content size.
        const Quad quad{{0, height, 0, Color::White, 0, 0},
                        {0, 0, 0, Color::White, 0, 1},
                        {width, height, 0, Color::White, 1, 0},
                        {width, 0, 0, Color::White, 1, 1}};
        renderer.drawQuads(nullptr, Erase, &quad, 1, transform);
    }
};

// Goes by way of world space, so the two nodes may have different parents. It maps the node's own
// (0, 0), not its anchor point.
Vec2 originIn(const Node &layer, const Node &node) { return layer.convertToNodeSpace(node.convertToWorldSpace({})); }

} // namespace

Rect tutorialCell(const Node &layer, Vec2 cell) {
    const Board *board = Board::instance();
    if (!board) return {};
    // Only the corner goes through the full conversion. The size is the cell's times the board's
    // own scale, which fits while nothing else between board and layer is scaled.
    const Vec2 corner = layer.convertToNodeSpace(board->convertToWorldSpace(cellCorner(cell)));
    return {corner.x, corner.y, CellSize * board->getScaleX(), CellSize * board->getScaleY()};
}

Rect tutorialBooster(const Node &layer, Vec2 slot) {
    const GameLayer *scene = GameLayer::instance();
    const BoosterBar *bar = scene ? scene->getGamePowerBoard() : nullptr;
    if (!bar) return {};
    // The bar gives the middle of the slot's lower edge, hence the half width taken off below.
    // With a foot at x 200, a power width of 100 and a scale of 0.8, the rectangle runs from 160
    // to 240. The height comes from the power width too.
    const Vec2 foot = layer.convertToNodeSpace(bar->convertToWorldSpace(bar->tile2OrdinaryPos(slot)));
    const float width = bar->getPowerWidth() * bar->getScaleX();
    return {foot.x - width / 2, foot.y, width, bar->getPowerWidth() * bar->getScaleY()};
}

TutorialMask::TutorialMask(const Node &layer, int opacityPercent) : layer_(layer), all_(Node::create()) {
    // Clamped first, since a percentage out of range would wrap around in eight bits. 70 becomes
    // 70 * 255 / 100 = 178, cut down to a whole number.
    const auto alpha = std::uint8_t(std::clamp(opacityPercent, 0, 100) * 255 / 100);
    // The sheet has to be the first child: openings erase only what was drawn before them.
    all_->addChild(ColorLayer::create({0, 0, 0, alpha}));
}

void TutorialMask::drawInto(RenderTexture &picture) const { picture.capture(all_); }

// What area.position means depends on the type: a cell, a slot, or just a number in x. That number
// is the kind of a shape, the part of the top bar, or for the board the choice between single
// cells (5.1 and more) and one band. Unknown types open nothing.
void TutorialMask::open(const OpenArea &area) {
    switch (area.type) {
    case CellArea: return openCell(area.position);
    case BoosterArea:
    case OtherBoosterArea: return openBooster(area.position);
    case ShapedArea: return openShape(area);
    case HudArea: return openHud(int(std::lround(area.position.x)));
    case BoardArea: return openBoard(area.position.x >= 5.1f);
    case FilledCellsArea: return openFilledCells();
    default: break;
    }
}

void TutorialMask::cut(Rect hole) { all_->addChild(Hole::create(hole)); }

void TutorialMask::openCell(Vec2 cell) { cut(tutorialCell(layer_, cell)); }

Sprite *TutorialMask::addShape(std::string_view picture, Vec2 place, Vec2 anchor) {
    // The picture's path doubles as the child's name. A second opening with the same picture
    // therefore replaces the first, and handOnHud() can find the shape again.
    all_->removeChildByName(picture);
    Sprite *shape = Sprite::create(picture);
    if (!shape) return nullptr;
    shape->setAnchorPoint(anchor);
    shape->setPosition(place);
    shape->setBlendFunc(Erase);
    all_->addChild(shape, 0, std::string(picture));
    return shape;
}

void TutorialMask::openBooster(Vec2 slot) {
    const Rect place = tutorialBooster(layer_, slot);
    // Anchored at the middle of its foot, the shape starts 10 below the slot and spreads evenly to
    // both sides: a slot 80 wide gets a width of 104.
    Sprite *shape = addShape("Tutorial/round_mask.png", {place.x + place.width / 2, place.y - 10}, {0.5f, 0});
    fitWidth(shape, place.width * 1.3f);
}

void TutorialMask::openShape(const OpenArea &area) {
    const int kind = int(std::lround(area.position.x));
    // Kinds count from 1, and one outside the table is ignored before it can index it.
    if (kind < 1 || kind > int(std::size(Shapes))) return;
    const Shape &row = Shapes[kind - 1];
    const std::vector<Vec2> &places = TutorialModel::instance()->getVecPosTutorial();
    Vec2 base = row.offset, scale = row.scale;
    // area.pos picks one of the screen points set in the model beforehand. An index outside that
    // list is no error: the shape then stands at its offset alone, or at the middle plus offset.
    if (area.pos >= 0 && area.pos < int(places.size()))
        base += layer_.convertToNodeSpace(places[std::size_t(area.pos)]);
    if (row.fromMiddle) base += layer_.getContentSize().half();
    // Kind 5 with a y of 10 is a lower variant: its offset rises from -110 to -10 and its height
    // scale drops from 0.75 to 0.6, while x keeps its values.
    const bool low = kind == WideShape && std::lround(area.position.y) == std::lround(LowWideShape);
    if (low) {
        base.y += 100;
        scale.y = 0.6f;
    }
    // One such area is enough for the whole mask; areas opened later don't take the flag back.
    areaAdvances_ = areaAdvances_ || low || kind == ButtonShape;

    // Made here and not by addShape(), so that several openings with the same picture can stand
    // side by side.
    Sprite *shape = Sprite::create("Tutorial/" + std::string(row.picture) + "_mask.png");
    if (!shape) return;
    shape->setAnchorPoint(row.anchor);
    shape->setPosition(base);
    shape->setScale(scale.x, scale.y);
    shape->setBlendFunc(Erase);
    all_->addChild(shape);
    // Read only after anchor, place and scale are set, because the box depends on all three.
    Rect touch = shape->getBoundingBox();
    if (kind == SmallerTouchShape) {
        const Size size = Size(touch.width, touch.height) * SmallerTouch;
        touch = {touch.x + size.width * 0.1f, touch.y + size.height * 0.1f, size.width, size.height};
    }
    if (kind == UnlockShape) {
        // This kind takes touches in a fixed rectangle measured from the shape's lower left
        // corner, in place of the picture's bounding box.
        touch = {base.x + 117, base.y + 40, 306, 78};
        Director::instance().events().post("EventUpdateUnlockContent");
    }
    touchable_.push_back(touch);
}

// These openings only brighten: none of them adds to touchable_. BesideMascot opens nothing
// itself, it is just a place for the hand.
void TutorialMask::openHud(int part) {
    const GameLayer *scene = GameLayer::instance();
    if (!scene) return;
    const auto cover = [this](std::string_view picture, const Node *node) {
        if (!node) return;
        // The picture takes over the panel's scale, or it would no longer cover a panel that was
        // resized.
        if (Sprite *shape = addShape(picture, originIn(layer_, *node), {0, 0})) shape->setScale(node->getScale());
    };
    if (part == MoveCounter) cover(HudShapes[MoveCounter], scene->getStepBoard());
    if (part == GoalBoard) cover(HudShapes[GoalBoard], scene->getTargetBoard());
    if (const BaseCharacter *mascot = scene->getCharacter(); mascot && part == Mascot)
        addShape(HudShapes[Mascot], originIn(layer_, *mascot), {0.5f, 0.5f});
}

std::optional<Vec2> TutorialMask::handOnHud(const TouchablePoint &point) const {
    const int part = int(std::lround(point.position.x));
    // The search by name is what ties the hand to an opening: a part that open() hasn't lit has no
    // child of that name. A goal board shape at (20, 900) puts the hand at (120, 950).
    const Node *shape = part >= MoveCounter && part <= BesideMascot ? all_->getChildByName(HudShapes[part]) : nullptr;
    if (!shape) return std::nullopt;
    const Vec2 offset = part == BesideMascot ? Vec2(point.rect.x, point.rect.y) : HudHands[part];
    return shape->getPosition() + offset;
}

void TutorialMask::openBoard(bool cellByCell) {
    if (cellByCell) {
        // Single cells are only lit, while the band below is also added to the touchable areas.
        for (Vec2 cell : WindowCells) openCell(cell);
        return;
    }
    const GameLayer *scene = GameLayer::instance();
    const BoosterBar *bar = scene ? scene->getGamePowerBoard() : nullptr;
    const float low = bar ? bar->getContentSize().height * bar->getScaleY() : 0;
    // The band reaches from the top of the booster bar to the top of cell (0, 0), over the layer's
    // full width. A bar 150 high at scale 0.8 gives a low of 120; with the cell's top at 820 the
    // band is 700 high. Without a bar it starts at the bottom.
    const Rect band{0, low, layer_.getContentSize().width, tutorialCell(layer_, {}).top() - low};
    cut(band);
    touchable_.push_back(band);
}

void TutorialMask::openFilledCells() {
    const Board *board = Board::instance();
    for (Vec2 cell : WindowCells) {
        const BaseItem *item = board ? board->getItem(cell) : nullptr;
        const BaseTile *tile = board ? board->getTile(cell) : nullptr;
        // A cell opens for an item other than the cover, or for a tile that counts as free space.
        // A cover item alone leaves it dark, but over a free tile the cell still opens.
        if (!(item && item->getItemCode() != CoverCode) && !(tile && tile->isFreeSpace())) continue;
        openCell(cell);
        touchable_.push_back(tutorialCell(layer_, cell));
    }
    // Added after the holes, since they would erase any part of it that was drawn before them.
    BoardBackground *outline = board ? BoardBackground::create(true) : nullptr;
    if (!outline) return;
    outline->setScale(board->getScaleX(), board->getScaleY());
    outline->setPosition(originIn(layer_, *board));
    all_->addChild(outline);
}
