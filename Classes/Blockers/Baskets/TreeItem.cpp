/*
 * Moves a tree through a cycle held in the item code, one stage for each hit: bare, blossoming,
 * bearing, and with the third hit the pears fly and it is bare again. onShocked drives this; the
 * guide board takes a shorter way that stops at Ripe without throwing, and onTreeItemsFruitRipe
 * lets trees standing at Ripe throw. For a throw, fruitTargets picks the cells, throwFruit sends a
 * picture and a delayed landing to each, and landPear puts the real pear on the board.
 */
#include "Blockers/Baskets/TreeItem.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "App/Utility.h"
#include "App/Utils.h"
#include "Blockers/Flight.h"
#include "Board/Board.h"
#include "Board/ItemPool.h"
#include "Board/LevelStage.h"
#include "Engine/Show.h"
#include "Items/DroppableItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"
#include "platform/render/Texture.h"
#include "platform/scene/ParticleSystem.h"

#include <algorithm>

namespace {

enum Stage { Bare = 330, Blossoming, Bearing, Ripe };

constexpr int PartsZ = 10, LeavesZ = 150, FruitZ = 149, TrailZ = 140, ShineZ = 200;
constexpr float TrunkWidth = 84, FlightTime = 0.5f;
constexpr Vec2 Middle{CellSize / 2, CellSize / 2};

// Of both a flower and the pear that follows it.
struct Place {
    Vec2 at;
    float flowerTurn, flowerSize, pearSize;
};
constexpr Place Places[] = {{{17, 42}, 0, 0.4f, 0.47f}, {{57, 49}, 60, 0.32f, 0.37f}, {{47, 17}, -60, 0.3f, 0.35f}};

// Where its pears may fall, in order.
constexpr Vec2 Around[] = {{-1, 1}, {0, 1}, {1, 1}, {-1, 0}, {1, 0}, {-1, -1}, {0, -1}, {1, -1}};

float scaleTo(const Sprite &picture, float width) {
    const float own = picture.getContentSize().width;
    // A picture without width keeps scale 1 instead of dividing by zero.
    return own > 0 ? width / own : 1;
}

void dress(Sprite &part, const char *picture, float width) {
    SpriteFrame *frame = Utility::getSpriteFrameByName(picture);
    if (frame) part.setSpriteFrame(frame);
    part.setScale(scaleTo(part, width));
}

// Swells step by step and settles.
void pulse(Node *node, float size, std::array<float, 3> steps) {
    // The steps are multiples of the resting size: at 0.5, {1.6, 0.8, 1.3} goes through 0.8, 0.4
    // and 0.65 and back to 0.5.
    node->runAction(act::easeOut(
        act::timed(act::sequence({act::scaleTo(0.25f, steps[0] * size), act::scaleTo(0.1f, steps[1] * size),
                                  act::scaleTo(0.1f, steps[2] * size), act::scaleTo(0.1f, size)})),
        2));
}

void hideAll(std::array<RefPtr<Sprite>, 3> &parts) {
    for (Sprite *part : parts) part->setVisible(false);
}

// A new part of the tree opens.
void openUp(Sprite &part, float size) {
    // Flowers were faded to nothing when the last pears grew, so their opacity has to come back
    // first.
    part.setOpacity(255);
    part.setVisible(true);
    part.setScale(0.2f * size);
    pulse(&part, size, {1.6f, 0.8f, 1.3f});
}

ParticleSystem *leaves(int file, Vec2 place, int z) {
    Texture *leaf = TextureCache::load("Item/pearTree/falling_leaves.png");
    ParticleSystem *burst = leaf ? addParticles(LevelStage::instance().getNode(),
                                                "Effect/fallingLeaves" + num2str(file) + ".plist", place, z)
                                 : nullptr;
    if (burst) burst->setTexture(leaf);
    return burst;
}

// What has come there meanwhile stays, unless it is a plain piece.
void landPear(Vec2 cell) {
    Board *board = Board::instance();
    BaseItem *there = board ? board->getItem(cell) : nullptr;
    if (!board || (there && there->getType() != PieceType && there->getType() != FruitType)) return;
    // A pear already lying there is kept and gets onWrap instead of being replaced; an empty cell
    // or a plain piece goes on to landOn.
    if (auto *pear = there && there->getType() == FruitType ? dynamic_cast<DroppableItem *>(there) : nullptr)
        return pear->onWrap();
    landOn(cell, ItemPool::instance()->createItem(PearCode));
    Node *scene = LevelStage::instance().getNode();
    if (ParticleSystem *shine =
            addParticles(scene, "Effect/vortexHitShine.plist", LevelStage::inScene(board, cellCentre(cell)), ShineZ))
        shine->setBlendAdditive(true);
}

} // namespace

void TreeItem::build() {
    BaseItem::build();
    FrameCache::loadSheet("Item/pearTree/PearTreeItems.plist");
    addContentSprite();
    for (auto *parts : {&flowers_, &fruits_})
        for (std::size_t i = 0; i < std::size(Places); ++i) {
            (*parts)[i] = Sprite::create();
            (*parts)[i]->setPosition(Places[i].at);
            addChild((*parts)[i], PartsZ);
        }
}

bool TreeItem::reset(int code) {
    if (!BaseItem::reset(code)) return false;
    setStormShockItem();
    updateContent();
    return true;
}

void TreeItem::updateContent() {
    dress(*contentSprite_, "pear_tree.png", TrunkWidth);
    for (std::size_t i = 0; i < std::size(Places); ++i) {
        const Place &place = Places[i];
        dress(*flowers_[i], "flower_1.png", CellSize * place.flowerSize);
        flowers_[i]->setRotation(place.flowerTurn);
        // Neither flowers nor pears show at Bare or Ripe, so calling this clears a tree that has
        // thrown.
        flowers_[i]->setVisible(itemCode_ == Blossoming);
        dress(*fruits_[i], "pear.png", CellSize * place.pearSize);
        fruits_[i]->setVisible(itemCode_ == Bearing);
    }
}

float TreeItem::onShocked(Ref *) {
    // Once the level is won hits are ignored, so they set no more pears flying.
    if (WinConditionManager::instance()->isWin()) return 0;
    if (itemCode_ == Bare || itemCode_ == Blossoming) {
        // Raised first, since the animation and the sound below choose by the new stage.
        ++itemCode_;
        emitParticle();
        playStatusChangeAnimation();
        addScoreForSpecialItem(this);
        SoundModel::instance()->playEffect(itemCode_ == Blossoming ? "Music/Effect/LemonTreeOpenFlowers.mp3"
                                                                   : "Music/Effect/LemonTreeFruitGrow.mp3");
    } else if (itemCode_ == Bearing) {
        // Ripe lasts just for this call: onFruitRipe throws and sets Bare before it returns.
        itemCode_ = Ripe;
        addScoreForSpecialItem(this);
        onFruitRipe();
    }
    return 0;
}

float TreeItem::onSpecialDisposedForGuideBoard(DemoBoard *demo) {
    if (!demo || itemCode_ < Bare || itemCode_ >= Ripe) return 0;
    // The guide board changes just the stage and its look, with no score, sound or throw. It can
    // go on to Ripe, where further calls do nothing.
    ++itemCode_;
    playStatusChangeAnimation();
    return 0;
}

float TreeItem::onTreeItemsFruitRipe() {
    const Board *board = Board::instance();
    if (!board || !BoardPlayModel::instance()->hasItemType(TreeType)) return 0;
    float longest = 0;
    for (BaseItem *item : board->getBoardItemsByType(TreeType))
        if (auto *tree = dynamic_cast<TreeItem *>(item); tree && tree->getItemCode() == Ripe)
            longest = std::max(longest, tree->onFruitRipe());
    return longest;
}

std::vector<Vec2> TreeItem::fruitTargets() const {
    std::vector<Vec2> cells;
    const Board *board = Board::instance();
    if (!board || !tile_) return cells;
    for (Vec2 offset : Around) {
        const Vec2 cell = tile_->getPoint() + offset;
        const BaseTile *tile = board->getTile(cell);
        // Missing tiles and holes drop out, so a tree in the board's corner has at most three
        // cells. A cell with an item other than a piece or a pear drops out below.
        if (!tile || tile->getTileType() == HoleTileType) continue;
        const BaseItem *item = tile->getItem();
        if (!item || item->getType() == PieceType || item->getType() == FruitType) cells.push_back(cell);
    }
    return cells;
}

float TreeItem::onFruitRipe() {
    const std::vector<Vec2> cells = fruitTargets();
    // Three pears serve up to eight cells in turn: cells 0, 3 and 6 all start from the first one.
    for (std::size_t i = 0; i < cells.size(); ++i) throwFruit(cells[i], i % fruits_.size());
    pulse(contentSprite_, scaleTo(*contentSprite_, TrunkWidth), {1.6f, 1.2f, 1.4f});
    emitParticle();
    SoundModel::instance()->playEffect("Music/Effect/LemonTreeDropFruit.mp3");
    // Set at once, so a hit while the pears fly already counts for the next round. The look
    // follows when they land, from whatever stage the tree has by then; the held reference keeps
    // the tree alive until that call.
    itemCode_ = Bare;
    const float time = cells.empty() ? 0 : FlightTime;
    ItemDisposeHelper::getInstance()->insert(time, [self = RefPtr<TreeItem>(this)] { self->updateContent(); });
    return time;
}

void TreeItem::throwFruit(Vec2 cell, std::size_t pear) {
    static const Gate inTheAir; // the cell's own lock is enough for the board
    // The landing is scheduled apart from the picture and captures just the cell, so the pear
    // arrives even if no picture can be made.
    sendToCell(cell, FlightTime, inTheAir, [cell] { landPear(cell); });

    Sprite *hanging = fruits_[pear];
    const Board *board = Board::instance();
    const Vec2 from = LevelStage::inScene(this, hanging->getPosition()),
               to = LevelStage::inScene(board, cellCentre(cell));
    hanging->setVisible(false);
    Sprite *flying = addPicture(LevelStage::instance().getNode(), getResouceName(PearCode), from, FruitZ);
    if (!flying) return;
    const float size = hanging->getScale(), landed = scaleTo(*flying, CellSize);
    flying->setScale(size);
    // The parts add up to FlightTime, 0.1 + 0.4 seconds, so the picture goes as the real pear
    // appears; change them together.
    flying->runAction(act::sequence({
        act::scaleTo(0.1f, 1.3f * size),
        act::together({act::moveTo(0.4f, to), act::rotateBy(0.4f, 360),
                       act::sequence({act::scaleTo(0.32f, 1.1f * landed), act::scaleTo(0.08f, landed)})}),
        act::removeSelf(),
    }));
    if (ParticleSystem *trail = leaves(4, from, TrailZ)) trail->runAction(act::moveTo(0.3f, to));
}

void TreeItem::emitParticle() const {
    const Vec2 place = LevelStage::inScene(this, Middle);
    for (int file = 1; file <= 3; ++file) leaves(file, place, LeavesZ);
}

void TreeItem::playStatusChangeAnimation() {
    // A running pulse would go on changing the scale, and stopping it may leave the trunk at a
    // halfway size, so the resting scale is set again before a new one starts.
    contentSprite_->stopAllActions();
    const float trunk = scaleTo(*contentSprite_, TrunkWidth);
    contentSprite_->setScale(trunk);
    if (itemCode_ != Bare) pulse(contentSprite_, trunk, {1.4f, 0.8f, 1.2f});

    for (auto *parts : {&flowers_, &fruits_})
        for (Sprite *part : *parts) part->stopAllActions();
    // Hidden even when bearing; openUp below shows them again from a small size.
    hideAll(fruits_);
    for (std::size_t i = 0; i < std::size(Places); ++i) {
        if (itemCode_ == Bearing)
            flowers_[i]->runAction(act::sequence({act::fadeOut(0.1f), act::hide()}));
        else if (itemCode_ == Blossoming)
            openUp(*flowers_[i], scaleTo(*flowers_[i], CellSize * Places[i].flowerSize));
        if (itemCode_ >= Bearing) openUp(*fruits_[i], scaleTo(*fruits_[i], CellSize * Places[i].pearSize));
    }
}
