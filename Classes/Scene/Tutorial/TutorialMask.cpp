#include "Scene/Tutorial/TutorialMask.h"

#include "App/Utils.h"
#include "Board/Board.h"
#include "Items/BaseItem.h"
#include "Scene/BoosterBar.h"
#include "Scene/GameLayer.h"
#include "Scene/GameStepBoard.h"
#include "Scene/GameStick.h"
#include "Scene/GameTargetBoard.h"
#include "Tiles/BaseTile.h"
#include "platform/scene/Layer.h"
#include "platform/scene/RenderTexture.h"

#include <algorithm>
#include <cmath>

namespace {

enum AreaType { CellArea = 1, HudArea = 3, BoardArea = 5, FilledCellsArea = 6 };
enum HudPart { MoveCounter = 1, GoalBoard, Mascot };

constexpr BlendFunc Erase{0, 771}; // opaque pixels clear the darkness
constexpr int CoverCode = 265;     // an item that fills its cell without being seen as a piece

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
        const Quad quad{{0, height, 0, Color::White, 0, 0},
                        {0, 0, 0, Color::White, 0, 1},
                        {width, height, 0, Color::White, 1, 0},
                        {width, 0, 0, Color::White, 1, 1}};
        renderer.drawQuads(nullptr, Erase, &quad, 1, transform);
    }
};

Vec2 placeIn(const Node &layer, const Node &node) {
    const Node *parent = node.getParent();
    return layer.convertToNodeSpace(parent ? parent->convertToWorldSpace(node.getPosition()) : node.getPosition());
}

} // namespace

Rect tutorialCell(const Node &layer, Vec2 cell) {
    const Board *board = Board::instance();
    if (!board) return {};
    const Vec2 corner = layer.convertToNodeSpace(board->convertToWorldSpace(cellCorner(cell)));
    return {corner.x, corner.y, CellSize * board->getScaleX(), CellSize * board->getScaleY()};
}

TutorialMask::TutorialMask(const Node &layer, int opacityPercent) : layer_(layer), all_(Node::create()) {
    const auto alpha = std::uint8_t(std::clamp(opacityPercent, 0, 100) * 255 / 100);
    all_->addChild(ColorLayer::create({0, 0, 0, alpha}));
}

void TutorialMask::drawInto(RenderTexture &picture) const { picture.capture(all_); }

void TutorialMask::open(const OpenArea &area) {
    switch (area.type) {
    case CellArea: return openCell(area.position);
    case HudArea: return openHud(int(std::lround(area.position.x)));
    case BoardArea: return openBoard(area.position.x >= 5.1f);
    case FilledCellsArea: return openFilledCells();
    default: break;
    }
}

void TutorialMask::cut(Rect hole) { all_->addChild(Hole::create(hole)); }

void TutorialMask::openCell(Vec2 cell) { cut(tutorialCell(layer_, cell)); }

Sprite *TutorialMask::addShape(std::string_view picture, Vec2 place, Vec2 anchor) {
    all_->removeChildByName(picture);
    Sprite *shape = Sprite::create(picture);
    if (!shape) return nullptr;
    shape->setAnchorPoint(anchor);
    shape->setPosition(place);
    shape->setBlendFunc(Erase);
    all_->addChild(shape, 0, std::string(picture));
    return shape;
}

void TutorialMask::openHud(int part) {
    const GameLayer *scene = GameLayer::instance();
    if (!scene) return;
    const auto cover = [this](std::string_view picture, const Node *node) {
        if (!node) return;
        if (Sprite *shape = addShape(picture, placeIn(layer_, *node), {0, 0})) shape->setScale(node->getScale());
    };
    if (part == MoveCounter) cover("GameUI/stepboard_mask.png", scene->getStepBoard());
    if (part == GoalBoard) cover("GameUI/classpot_mask.png", scene->getTargetBoard());
    if (part == Mascot && scene->getTopStick())
        addShape("Tutorial/role_mask.png",
                 layer_.convertToNodeSpace(scene->getTopStick()->getCharacterWorldPosition()) - Vec2(0, 50), {0.5f, 0});
}

void TutorialMask::openBoard(bool cellByCell) {
    if (cellByCell) {
        for (Vec2 cell : WindowCells) openCell(cell);
        return;
    }
    const GameLayer *scene = GameLayer::instance();
    const BoosterBar *bar = scene ? scene->getGamePowerBoard() : nullptr;
    const float low = bar ? bar->getContentSize().height * bar->getScaleY() : 0;
    const Rect band{0, low, layer_.getContentSize().width, tutorialCell(layer_, {}).top() - low};
    cut(band);
    touchable_.push_back(band);
}

void TutorialMask::openFilledCells() {
    const Board *board = Board::instance();
    for (Vec2 cell : WindowCells) {
        const BaseItem *item = board ? board->getItem(cell) : nullptr;
        const BaseTile *tile = board ? board->getTile(cell) : nullptr;
        if (!(item && item->getItemCode() != CoverCode) && !(tile && tile->isFreeSpace())) continue;
        openCell(cell);
        touchable_.push_back(tutorialCell(layer_, cell));
    }
}
