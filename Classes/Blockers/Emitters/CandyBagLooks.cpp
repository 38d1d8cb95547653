/*
 * Draws the bag in its states: the picture with its candy count, the swelling, the burst and the
 * scraps that fly off. Swelling and burst put a bending copy of the picture on the content sprite
 * under WarpTag; addWarp removes the one before, so there is at most one, and showRest takes it
 * away. updateContent sets the number's text, place and numberScale_, which the number's
 * animations multiply. In a burst the calls come in the order showSwelling, showBurst, showEmpty.
 */
#include "App/Utility.h"
#include "App/Utils.h"
#include "Blockers/Emitters/CandyBagItem.h"
#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Engine/BatchParticle.h"
#include "Engine/Show.h"
#include "Engine/WrapSprite.h"
#include "Level/BagRule.h"
#include "Level/BoardPlayModel.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"
#include "platform/scene/ParticleSystem.h"

#include <algorithm>

namespace {

constexpr int WarpTag = 2002;
constexpr float Small = 0.5f, NumberHeight = 81, Room = 105; // in which a bag swells
const std::string Folder = "Item/CandyBag/";

// What a bag's code decides about its looks. burst is the first part of the scrap effect's file
// name, as in purpleBagEffect.plist.
struct BagLook {
    int code;
    bool hasNumber;
    Color number;
    const char *burst;
};
constexpr BagLook Looks[] = {
    {318, true, {110, 20, 245}, "purple"}, {321, true, {180, 49, 74}, "red"},   {322, true, {241, 96, 8}, "orange"},
    {323, true, {247, 157, 0}, "yellow"},  {324, true, {12, 140, 27}, "green"}, {325, true, {1, 135, 220}, "blue"},
    {326, true, {212, 23, 230}, "purple"}, {327, false, {}, "colorful"},        {328, false, {}, "colorful"},
    {329, false, {}, "colorful"},
};

// Null for a code that the table lacks; the bag then shows no number and throws no scraps.
const BagLook *lookOf(int code) {
    const auto found = std::ranges::find(Looks, code, &BagLook::code);
    return found == std::end(Looks) ? nullptr : found;
}

void addScraps(Node *stage, Vec2 place, const std::string &effect, const BatchParticle::Names &frames) {
    BatchParticle *scraps =
        BatchParticle::create(Folder + "particle_tex_bag.plist", Folder + "particle_tex_bag.png",
                              {Folder + effect + "Effect.plist"}, frames, {CellSize, CellSize}, int(frames.size()));
    if (!scraps) return;
    scraps->setPosition(place);
    stage->addChild(scraps, 10);
    scraps->beginEmitAllParticles();
}

// The kind strip with 1 and 2 gives particle_strip_1.png and particle_strip_2.png; a repeated
// number repeats its name.
BatchParticle::Names frameNames(const char *kind, std::initializer_list<int> numbers) {
    BatchParticle::Names names;
    for (int number : numbers) names.push_back("particle_" + std::string(kind) + "_" + num2str(number) + ".png");
    return names;
}

} // namespace

void CandyBagItem::build() {
    DroppableItem::build();
    addContentSprite();
    contentSprite_->setScale(Small);
    number_ = Utility::createLabel({"fonts/Vo-Loyola.otf", 45}, "", Color::White, Color::White, -2);
    if (number_) contentSprite_->addChild(number_, 5); // not without its font
}

void CandyBagItem::updateContent() {
    const BagRule *rule = BoardPlayModel::instance()->getBagRule();
    const BagDefinition *definition = rule ? rule->getBagDefinition(itemCode_) : nullptr;
    const BagLook *look = lookOf(itemCode_);
    const int count = definition ? definition->getElementNum() : 0;
    if (SpriteFrame *frame = Utility::getSpriteFrameByName(getResouceName(itemCode_)))
        contentSprite_->setSpriteFrame(frame);
    // 12 candies give a scale of 0.85 and a shift of 6 to the left, 25 the same scale without the
    // shift, 7 neither.
    numberScale_ = count > 9 ? 0.85f : 1;
    if (number_) {
        const float left = count > 9 && count < 20 ? 6 : 0;
        number_->setString(definition && look && look->hasNumber ? num2str(count) : "");
        if (look) number_->setColor(look->number);
        number_->setPosition({contentSprite_->getContentSize().width / 2 - left, NumberHeight});
    }
    showRest();
}

void CandyBagItem::playWrapAnimation() {
    isSquashed_ = false;
    contentSprite_->stopAllActions();
    // A landing cut short may have left the sprite raised, and the moves below are relative.
    contentSprite_->setPosition({CellSize / 2, CellSize / 2});
    const auto step = [](float x, float y, float rise) {
        return act::timed(act::together({act::scaleTo(0.2f, x, y), act::moveBy(0.2f, {0, rise})}));
    };
    contentSprite_->runAction(
        act::sequence({act::easeSineOut(act::scaleTo(0.2f, 0.55f, 0.35f)), act::easeSineOut(step(0.475f, 0.525f, 5)),
                       act::easeSineIn(step(Small, Small, -5))}));
    // The three steps of 0.2 s make up the 0.6 s, so the swelling starts when the bounce is over.
    if (isOnCollectPoint()) swellAfterLanding(0.6f);
}

// Squashes once per fall; playWrapAnimation and reset allow the next one.
void CandyBagItem::playDropAnimation() {
    if (isSquashed_) return;
    isSquashed_ = true;
    contentSprite_->runAction(act::easeSineIn(act::scaleTo(0.04f, 0.425f, 0.55f)));
}

// Bends the bag's picture in place of the picture itself.
Node *CandyBagItem::addWarp(const char *animation, const char *file, int z, bool forEver) {
    if (Node *before = contentSprite_->getChildByTag(WarpTag)) before->removeFromParent();
    const Board *board = Board::instance();
    const float size = Room * (board ? board->getScale() : 1);
    GridAnimationManager::instance()->addGridAnimationInfo(animation, Folder + file);
    WrapSprite *warp = WrapSprite::create(getResouceName(itemCode_), {6, 6}, {size, size});
    IntervalAction *bend = warp ? GridWrapAction::create(animation, {}) : nullptr;
    if (!bend) return nullptr;
    warp->setTag(WarpTag);
    // Dividing by Small undoes the parent's scale: the offset is CellSize - 105 in the sprite's
    // units and half of that on the cell, which centres a copy 105 wide.
    warp->setPosition({(CellSize - Room) / 2 / Small, 0}); // it stands on the floor
    contentSprite_->addChild(warp, z);
    warp->runAction(forEver ? act::repeatForever(bend) : bend);
    return warp;
}

void CandyBagItem::moveNumber(Action *action) {
    if (!number_) return;
    number_->stopAllActions();
    if (action) number_->runAction(action);
}

void CandyBagItem::showSwelling() {
    // The picture is hidden only when the copy exists, so a bag whose warp fails can still be
    // seen.
    if (addWarp("BagEnlarge", "enlargeEffect1.plist", 3, true)) contentSprite_->setOpacity(0);
    // One beat of the number takes 0.4 s, as long as PulseTime.
    moveNumber(
        act::repeatForever(act::sequence({act::scaleTo(0.2f, 1.3f * numberScale_), act::scaleTo(0.2f, numberScale_)})));
}

// Undoes showSwelling and showEmpty, but not the number's rise in showBurst, which updateContent
// takes back with setPosition.
void CandyBagItem::showRest() {
    setVisible(true);
    contentSprite_->setOpacity(255);
    if (Node *warp = contentSprite_->getChildByTag(WarpTag)) warp->removeFromParent();
    moveNumber(nullptr);
    if (number_) number_->setScale(numberScale_, numberScale_ < 1 ? 0.9f : 1);
}

void CandyBagItem::showBurst() {
    addWarp("BagDispose", "enlargeEffect2.plist", 4, false);
    // The 0.4 s match CandiesAfter, when showEmpty hides the bag.
    moveNumber(act::together({act::scaleTo(0.4f, 1.6f * numberScale_), act::moveBy(0.4f, {0, 10})}));
}

void CandyBagItem::showEmpty() {
    setVisible(false);
    moveNumber(nullptr);
    playDisposeAnimation();
}

void CandyBagItem::playDisposeAnimation() {
    Node *stage = LevelStage::instance().getNode();
    // The particles go on the stage, because children of the hidden bag wouldn't be drawn.
    const Vec2 place = LevelStage::inScene(this, {CellSize / 2, CellSize / 2});
    const BagLook *look = lookOf(itemCode_);
    if (!addParticles(stage, Folder + "disposeEffect.plist", place, 10) || !look) return;
    addScraps(stage, place, "strip", frameNames("strip", {1, 2, 3, 4, 5, 6}));
    // Both lists hold 13 names; the second gets there by repeating some, such as 12 and 13 three
    // times each.
    addScraps(stage, place, std::string(look->burst) + "Bag",
              look->hasNumber ? frameNames("bag", {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13})
                              : frameNames("bag", {1, 6, 8, 10, 10, 11, 11, 12, 12, 12, 13, 13, 13}));
}

// The arrows come back without a parent, tagged with their column. The list is empty when the
// level has no bag rule.
std::vector<Sprite *> CandyBagItem::updateArrowSprites() {
    std::vector<Sprite *> arrows;
    const BagRule *rule = BoardPlayModel::instance()->getBagRule();
    if (!rule) return arrows;
    for (Vec2 cell : rule->getDropPoints()) {
        Sprite *arrow = Sprite::create("Item/Ginger/gingerarrow.png");
        // The arrows share one picture, so if it fails once the rest would fail too.
        if (!arrow) break;
        arrow->setScale(0.5f);
        arrow->setAnchorPoint({0.5f, 1});
        arrow->setPosition(cellCorner(cell) + Vec2(38.5f, arrow->getContentSize().height / 2 + 71));
        arrow->setTag(int(cell.x));
        arrow->runAction(act::repeatForever(act::sequence(
            {act::easeOut(act::moveBy(0.8f, {0, -4}), 2.5f), act::easeOut(act::moveBy(0.8f, {0, 4}), 2.5f)})));
        arrows.push_back(arrow);
    }
    return arrows;
}
