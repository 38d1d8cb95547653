// The pond: a flower for each level, a frog on it while it is young, lily leaves, and grass around.

#include "Blockers/Flowers/LargeFlowerItem.h"

#include "App/SoundModel.h"
#include "App/Utility.h"
#include "App/Utils.h"
#include "Engine/Show.h"
#include "platform/action/Actions.h"

namespace {

const std::string Folder = "Item/LargeFlower/";
constexpr char PoolPicture[] = "flower_pool.png";
constexpr Vec2 Middle{CellSize, 0}; // of the four cells
constexpr int StarZ = 3, WaterZ = 4, GrowingZ = 500, PiecesZ = 200;
constexpr int Young = 3, LeavesFrom = 3, LeavesTo = 6, StarUpTo = 2;

struct Clump {
    const char *name;
    Vec2 at;
    bool isMirrored;
    float scale;
};
constexpr Clump Grass[] = {
    {"caocong", {25, -55}, false, 0.25f}, {"caocong_1", {79, -55}, true, 0.2f},    {"caocong", {90, -55}, false, 0.2f},
    {"caocong", {125, -55}, true, 0.12f}, {"caocong_1", {133, -55}, false, 0.12f},
};

struct Place {
    Vec2 at;
    float scale; // 0: not there
};
// By level.
constexpr Place Frogs[] = {
    {}, {}, {}, {{105, 30}, 0.23f}, {{105, 30}, 0.23f}, {{105, 30}, 0.23f}, {{98, 18}, 0.3f}, {{95, 0}, 0.33f}};
constexpr const char *LeafPictures[] = {"flower_leaf_small.png", "flower_leaf_large.png", "flower_leaf_large.png"};
// One row for each level from LeavesFrom to LeavesTo. Level 6 reads row 6 - 3 = 3, whose third
// place has scale 0, so that leaf is hidden there and first shows at level 5.
constexpr Place Leaves[][3] = {
    {{{40, -28}, 0.55f}, {{110, -28}, 0.33f}, {}},
    {{{40, -28}, 0.55f}, {{110, -28}, 0.33f}, {}},
    {{{40, -28}, 0.55f}, {{110, -28}, 0.33f}, {{74, 0}, 0.65f}},
    {{{45, -20}, 0.65f}, {{100, -25}, 0.23f}, {}},
};
// At level 3 three of the six bursts throw leaf pieces and three throw flower pieces; from level 5
// up all are leaves, and at 0 all are flower pieces.
constexpr int LeafBursts[] = {0, 1, 2, 3, 5, 6, 6, 6}; // of all six, by the level after the hit

// Overshoots to 1.4, dips to 0.8, rises to 1.2 and rests at the given scale, 0.55 seconds in all.
// The fades at the end of the flower wait for just that long.
IntervalAction *settle(float scale) {
    return act::timed(act::sequence({act::scaleTo(0.25f, 1.4f * scale), act::scaleTo(0.1f, 0.8f * scale),
                                     act::scaleTo(0.1f, 1.2f * scale), act::scaleTo(0.1f, scale)}));
}

// Out of a bud.
Action *unfold(float scale) {
    // The jump to a tenth of the size has to come first, because settle() starts from whatever
    // scale the node has.
    return act::sequence({act::setScaleTo(0.1f * scale, 0.1f * scale), act::easeOut(settle(scale), 2)});
}

// Running actions are stopped first, or a growth still under way would pull scale and opacity the
// other way. The node stays in the scene for the 0.2 seconds and then takes itself out, so callers
// may drop their reference at once.
void shrinkAway(Node *node) {
    node->stopAllActions();
    node->runAction(act::sequence(
        {act::together({act::fadeOut(0.2f), act::scaleTo(0.2f, 0.1f * node->getScale())}), act::removeSelf()}));
}

void playSound(const char *name) {
    SoundModel::instance()->playEffectWithMinDurationLimit(std::string("Music/Effect/") + name, 100);
}

} // namespace

// Brings everything in line with the level and may be called again at any level. Parts other than
// the main one return early, so the pond is drawn once for the four cells. The pond's scale is
// worked out before the rest, since flower, frog, leaves and grass are all sized by it.
void LargeFlowerItem::updateContent() {
    SpriteFrame *pond = getMainPart() ? nullptr : Utility::getSpriteFrameByName(PoolPicture);
    if (!pond || !pool_) return;
    pool_->setSpriteFrame(pond);
    const float width = pool_->getContentSize().width;
    // Makes the picture two cells wide whatever its own size; an empty frame keeps scale 1 and
    // avoids dividing by zero.
    poolScale_ = width > 0 ? 2 * CellSize / width : 1;
    pool_->setScale(poolScale_);
    pool_->setPosition(Middle);

    SpriteFrame *flower = Utility::getSpriteFrameByName("largeflower_" + num2str(getLevel()) + ".png");
    // A level that has no picture hides the flower instead of leaving the one of the level before.
    contentSprite_->setVisible(flower);
    if (flower) contentSprite_->setSpriteFrame(flower);
    contentSprite_->setScale(poolScale_);
    contentSprite_->setPosition(Middle);

    if (getLevel() <= StarUpTo && !star_) {
        star_ = addParticles(this, "Effect/mapStarEffect.plist", {CellSize, 25}, StarZ);
        if (star_) star_->setPosVar({20, 30});
    }
    updateFrogStatus();
    updateLeavesStatus();
    if (grass_.empty()) plantGrass();
}

void LargeFlowerItem::plantGrass() {
    for (const Clump &clump : Grass) {
        Armature::addFile(Folder + clump.name + ".ExportJson");
        Armature *grass = Armature::create(clump.name);
        if (!grass) continue;
        const float scale = poolScale_ * clump.scale;
        // A negative horizontal scale mirrors the clump, while the height stays positive so that
        // it still stands upright.
        grass->setScale(clump.isMirrored ? -scale : scale, scale);
        grass->setPosition(clump.at);
        grass->play("move", true);
        addChild(grass, 0);
        grass_.emplace_back(grass);
    }
}

void LargeFlowerItem::updateFrogStatus() {
    if (getLevel() < Young) {
        // The scene keeps the frog until it has shrunk; clearing the reference at once keeps a
        // later update from shrinking it again.
        if (frog_) shrinkAway(frog_);
        frog_ = nullptr;
        return;
    }
    if (!frog_) {
        Armature::addFile(Folder + "frog.ExportJson");
        frog_ = Armature::create("frog");
        if (!frog_) return;
        frog_->play("move", true);
        addChild(frog_, 1);
    }
    // The table ends at level 7, as LeafBursts does, so a code's last digit must not be higher.
    const Place &place = Frogs[getLevel()];
    frog_->setPosition(place.at);
    frog_->setScale(poolScale_ * place.scale);
}

void LargeFlowerItem::updateLeavesStatus() {
    if (getLevel() < LeavesFrom || getLevel() > LeavesTo) {
        for (const auto &leaf : leaves_) shrinkAway(leaf);
        leaves_.clear();
        return;
    }
    if (leaves_.empty())
        for (const char *picture : LeafPictures)
            if (Sprite *leaf = addPicture(this, picture, {}, 0)) leaves_.emplace_back(leaf);
    for (std::size_t i = 0; i < leaves_.size(); ++i) {
        const Place &place = Leaves[getLevel() - LeavesFrom][i];
        // Unused leaves are hidden, not removed, so that the index keeps matching the columns of
        // the table.
        leaves_[i]->setVisible(place.scale > 0);
        leaves_[i]->setPosition(place.at);
        leaves_[i]->setScale(poolScale_ * place.scale);
    }
}

// Six bursts run through the three particle files twice. The point comes in world space because
// the effects node may belong to the level or to a guide board.
void LargeFlowerItem::emitParticle(Vec2 world, Node *effects) const {
    if (!effects) return;
    const Vec2 place = effects->convertToNodeSpace(world) + Vec2(0, -CellSize / 2);
    for (int i = 0; i < 6; ++i) {
        ParticleSystem *pieces =
            addParticles(effects, "Effect/fallingLeaves" + num2str(i % 3 + 1) + ".plist", place, PiecesZ);
        if (!pieces) return;
        pieces->setDisplayFrame(Utility::getSpriteFrameByName(
            Folder + (i < LeafBursts[getLevel()] ? "leaf_piece.png" : "flower_piece.png")));
        // White at both ends leaves the pieces in the colours of their picture.
        pieces->setStartColor({1, 1, 1, 1});
        pieces->setEndColor({1, 1, 1, 1});
    }
}

void LargeFlowerItem::runFlowerGrowAnimation(bool withSound) {
    // Must come first: it puts pond and leaves back to their resting scales, which the animations
    // below read as their goals. Without it, a hit during a swing would take a passing size for
    // the final one.
    updateContent();
    if (withSound) playSound("LotusShock.mp3");
    pool_->runAction(act::easeOut(settle(pool_->getScale()), 2));
    for (const auto &grass : grass_) {
        grass->play("shock");
        // The shock plays once, and the queued swaying follows it in a loop.
        grass->queue(0, "move", true);
    }
    runElementGrowUpAction(contentSprite_, poolScale_);
    for (const auto &leaf : leaves_)
        if (leaf->isVisible()) runElementGrowUpAction(leaf, leaf->getScale());
}

// Starts the sprite unseen and lets it fade in while it unfolds, so the picture just swapped in
// does not pop up at full size. The whole item is raised for that time and put back by the last
// step of the action.
void LargeFlowerItem::runElementGrowUpAction(Sprite *sprite, float scale) {
    if (!sprite) return;
    setLocalZOrder(GrowingZ); // above its neighbours while it swells
    sprite->stopAllActions();
    sprite->setOpacity(0);
    sprite->runAction(
        act::sequence({act::together({unfold(scale), act::fadeIn(0.1f)}), act::call([this] { setLocalZOrder(0); })}));
    runWaterWaveAnimation(sprite->getPosition());
}

void LargeFlowerItem::runWaterWaveAnimation(Vec2 point) {
    if (!water_) {
        Sprite *pond = Sprite::create(PoolPicture);
        if (!pond) return;
        // The stencil is a little smaller than the pond, so ripples end short of its rim. It is
        // made on the first ripple and kept.
        pond->setScale(poolScale_ * 0.8f);
        water_ = ClippingNode::create(pond);
        water_->setPosition(pool_->getPosition());
        addChild(water_, WaterZ);
    }
    // Ripples are children of the clipping node, so the point is taken relative to it; for the
    // flower, which sits in the middle like the pond, that gives (0, 0).
    addParticles(water_, "Effect/waterWaveParticle.plist", point - water_->getPosition(), WaterZ);
}

void LargeFlowerItem::runFlowerDisposeAnimation(Node *effects, bool withSound) {
    updateContent();
    if (withSound) playSound("LotusCollect.mp3");
    contentSprite_->setVisible(false);
    const Vec2 middle = effects ? effects->convertToNodeSpace(convertToWorldSpace(Middle)) : Vec2();
    // The open flower is a separate sprite among the effects, so it is not bound to the item. It
    // takes 0.55 seconds to unfold and 0.5 to spin away, 1.05 in all, which fits in the 1.1
    // seconds that the item remains.
    if (Sprite *flower = addPicture(effects, "largeflower_0.png", middle, PiecesZ))
        flower->runAction(act::sequence({
            unfold(poolScale_),
            act::easeSineIn(act::timed(
                act::together({act::scaleTo(0.5f, 0.4f * poolScale_), act::rotateBy(0.5f, 360), act::fadeOut(0.5f)}))),
            act::removeSelf(),
        }));
    const auto fade = [](Node *node) { node->runAction(act::sequence({act::wait(0.55f), act::fadeOut(0.5f)})); };
    fade(pool_);
    for (const auto &grass : grass_) fade(grass);
}
