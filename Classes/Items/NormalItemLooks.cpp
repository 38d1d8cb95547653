/*
 * Plays the visual effects of a normal piece, such as its burst when disposed of, its change of
 * colour and its part in a boost merge. The methods start actions and particle systems and return
 * without waiting. The sprites they add leave through removeSelf or a removal by tag, and the
 * particle systems remove themselves. Some effects hang on the piece or on contentSprite_ and use
 * its local coordinates; the others go to the parent, the board or the stage node, so their
 * positions are converted first. A picture that cannot be loaded generally costs only its own
 * effect.
 */
#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "App/Utility.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Engine/ParticleManager.h"
#include "Engine/ParticleSystemExt.h"
#include "Engine/Show.h"
#include "Items/DemoBoard.h"
#include "Items/NormalItem.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"
#include "platform/base/Clock.h"
#include "platform/base/Format.h"

namespace {

// WrapTag and DoubleTag mark child sprites, while StormTag marks an action on contentSprite_.
constexpr int WrapTag = 2002, DoubleTag = 11112, StormTag = 2333;
constexpr int EffectZ = 200;
// Equals the longest sequence in playChangeColorAnimation, the new glow: 0.2 + 0.05 + 0.25 = 0.5.
// Change them together, since the value is returned to the caller as the duration.
constexpr float ColorChangeTime = 0.5f;
// A piece's position is the corner of its cell, so effects add this offset to be centred.
constexpr Vec2 Middle{CellSize / 2, CellSize / 2};
constexpr char BoostFolder[] = "Item/BoostItem/new_effect/";

std::string boostEffect(std::string_view name) { return BoostFolder + std::string(name); }

// Takes null for either argument, so callers can pass a loader's result straight in. No one keeps
// a pointer to the system afterwards, hence the automatic removal.
void addSystem(ParticleSystem *particles, Node *parent, Vec2 position, int z) {
    if (!particles || !parent) return;
    particles->setAutoRemoveOnFinish(true);
    particles->setPosition(position);
    parent->addChild(particles, z);
}

// Throws nine fragments from a 3 by 3 grid around the middle of the piece, 5 units apart. For i =
// 5 the offset is (42, 37), with effect file 6 and picture 6; for i = 6 the files start again at 1
// while the pictures go on to 7.
void burstSuperPiece(const Node *piece) {
    Node *scene = LevelStage::instance().getNode();
    for (int i = 0; i < 9; ++i) {
        ParticleSystem *splinters =
            ParticleManager::getInstance()->getParticleObject(formatText("Effect/IceItem%d.plist", i % 6 + 1));
        if (!splinters) return;
        if (Texture *texture = TextureCache::load(formatText("Item/super/super_candy_piece_%d.png", i + 1)))
            splinters->setTexture(texture);
        addSystem(splinters, scene, LevelStage::inScene(piece, Vec2(float(32 + 5 * (i % 3)), float(32 + 5 * (i / 3)))),
                  1);
    }
}

// Returns null only when the system itself cannot be created. A missing picture is tolerated, and
// the system then keeps the texture it was loaded with.
ParticleSystemExt *stormParticles(const char *file, const std::string &picture, BlendFunc blend) {
    ParticleSystemExt *particles = ParticleSystemExt::create(boostEffect(file));
    if (!particles) return nullptr;
    if (Texture *texture = TextureCache::load(picture)) particles->setTexture(texture);
    particles->setEmissionRate(1000); // all at once
    // White leaves the picture's own colours unchanged, because the start colour multiplies the
    // texture.
    particles->setStartColor({1, 1, 1, 1});
    particles->setBlendFunc(blend);
    return particles;
}

// Stacks four layers at one place in stage coordinates: splinters in the piece's colour, two
// flashes, smoke and sparks. All share EffectZ, so the order of adding decides which lies on top.
void burstByStorm(int color, Vec2 place) {
    Node *scene = LevelStage::instance().getNode();
    if (ParticleSystemExt *splinters =
            stormParticles("particle_texture_storm1.plist", boostEffect(formatText("suipian/TuAn_%d.png", color)),
                           BlendFunc::Normal)) {
        splinters->setRandomFrame(2, 2);
        splinters->setScale(0.08f);
        addSystem(splinters, scene, place, EffectZ);
    }
    for (int i = 0; i < 2; ++i) {
        Sprite *spot = addPicture(scene, boostEffect("Spot_002.png"), place, EffectZ);
        if (!spot) break;
        // A draw of 0.5 for both gives scale 2.6 and time 0.275. The flash then shrinks to 1.3
        // within 0.0275, while the four fades, whose shares 0.1, 0.1, 0.6 and 0.2 add up to 1,
        // fill the whole time before it is removed.
        const float scale = Dice::next01() * 0.2f + 2.5f, time = Dice::next01() * 0.05f + 0.25f;
        spot->setScale(scale);
        spot->setBlendFunc(BlendFunc::Additive);
        spot->runAction(act::scaleTo(time * 0.1f, scale * 0.5f));
        spot->runAction(act::sequence({act::fadeTo(time * 0.1f, 236), act::fadeTo(time * 0.1f, 100),
                                       act::fadeTo(time * 0.6f, 30), act::fadeTo(time * 0.2f, 0), act::removeSelf()}));
    }
    if (ParticleSystemExt *smoke =
            stormParticles("particle_texture_storm2.plist", boostEffect("XuLie_050_33.png"), BlendFunc::Additive)) {
        smoke->setFrameTile(3, 3, 0.055f);
        smoke->setEndColor({1, 1, 1, 1});
        smoke->setRotation(Dice::next01() * 360);
        addSystem(smoke, scene, place, EffectZ);
    }
    if (ParticleSystemExt *sparks =
            stormParticles("particle_texture_storm1.plist", boostEffect("Spot_012.png"), BlendFunc::Additive)) {
        sparks->setScale(0.08f);
        addSystem(sparks, scene, place, EffectZ);
    }
}

// Unlike the storm burst, this one works in the coordinates of the given parent, so place must be
// in them too. The stars get the higher z and cover the splinters.
void burstPlainPiece(int color, Node *parent, Vec2 place) {
    ParticleManager *manager = ParticleManager::getInstance();
    if (ParticleSystem *splinters = manager->getNormalItemDisposeParticle(color)) {
        splinters->setTotalParticles(30);
        splinters->setScale(0.8f);
        addSystem(splinters, parent, place, 10);
    }
    if (ParticleSystem *stars = manager->getParticleObject("Effect/NormalDisposeStar.plist")) {
        stars->setTotalParticles(10);
        addSystem(stars, parent, place, 11);
    }
}

} // namespace

// getChildByName yields one child at a time, so the search repeats until it finds none and
// duplicates go too. The stage node is shared, so every direct child of that name is removed
// there, not just one belonging to this piece. A null parent is skipped.
void NormalItem::removeStormEffects() {
    for (Node *parent : {LevelStage::instance().getNode(), static_cast<Node *>(contentSprite_)})
        while (Node *effect = parent ? parent->getChildByName("storm_effect") : nullptr) effect->removeFromParent();
}

// SuperPiece is tested first and gets its own burst even when the piece was shocked by a storm.
// The storm flag is cleared on the storm path alone, before the effects are replaced.
void NormalItem::playDisposeAnimation(Node *parent) {
    if (!parent) return;
    if (getColor() == SuperPiece) return burstSuperPiece(this);
    if (!getShockedByStorm()) return burstPlainPiece(getColor(), parent, getPosition() + Middle);
    setShockedByStorm(false);
    removeStormEffects();
    if (contentSprite_) {
        // The action has to stop before the rotation and size are reset, or it could go on
        // changing them.
        contentSprite_->stopActionByTag(StormTag);
        contentSprite_->setRotation(0);
        fitToCell(contentSprite_);
    }
    burstByStorm(getColor(), LevelStage::inScene(this, Middle));
}

// The new piece appears out of the old one in a flash of lightning.
float NormalItem::playChangeColorAnimation(int oldCode) {
    // Set before the checks below, so it is true after an early return as well.
    isColorChangeFinish_ = true;
    FrameCache::loadSheet("Item/Crystal/crystalLightningBg.plist");
    const Vec2 place = getPosition() + Middle;
    const float scale = contentSprite_ ? contentSprite_->getScale() : 1;
    const std::string oldGlow = formatText("piece_glow_0%d.png", oldCode);
    const std::string newGlow = formatText("piece_glow_0%d.png", itemCode_);
    const std::string lightning = formatText("lightning_bg_0%d.png", itemCode_);
    // All four frames are checked before anything is added, because the code below uses the new
    // sprites without testing them for null. Either way the caller gets the same duration.
    for (const std::string &picture : {getResouceName(oldCode), oldGlow, newGlow, lightning})
        if (!getParent() || !Utility::getSpriteFrameByName(picture)) return ColorChangeTime;

    // The old picture stays until 0.25, the moment at which the hidden piece shows itself again.
    Sprite *old = addPicture(getParent(), getResouceName(oldCode), place, 2);
    old->setScale(scale);
    old->runAction(act::sequence({act::wait(0.25f), act::removeSelf()}));
    // Follows the width at which the old piece is drawn: one as wide as the cell at scale 1 gives
    // 0.5, and so does one twice as wide at scale 0.5.
    const float glowScale = scale / (CellSize / old->getContentSize().width) * 0.5f;

    Sprite *glow = addPicture(getParent(), oldGlow, place, 4);
    glow->setScale(glowScale);
    glow->setOpacity(0);
    glow->runAction(act::sequence({act::fadeIn(0.25f), act::removeSelf()}));

    // Lies under the old glow and appears at 0.2 in full strength, so that when the old glow
    // vanishes at 0.25 this one is already there to fade out until 0.5.
    glow = addPicture(getParent(), newGlow, place, 3);
    glow->setScale(glowScale);
    glow->setVisible(false);
    glow->runAction(
        act::sequence({act::wait(0.2f), act::show(), act::wait(0.05f), act::fadeOut(0.25f), act::removeSelf()}));

    // Flickers behind the pieces from 0.1 to 0.3, across the moment of the swap.
    glow = addPicture(getParent(), lightning, place, -1);
    glow->setScale(glowScale);
    glow->setOpacity(0);
    glow->runAction(act::sequence({act::wait(0.1f), act::fadeTo(0.05f, 76), act::fadeTo(0.05f, 200),
                                   act::fadeTo(0.05f, 100), act::fadeTo(0.05f, 0), act::removeSelf()}));

    // The copies above are children of the parent, not of this piece, so hiding it leaves them
    // visible. The show action belongs to the piece itself: if its actions are stopped before
    // 0.25, it stays hidden.
    setVisible(false);
    runAction(act::sequence({act::wait(0.25f), act::show()}));
    return ColorChangeTime;
}

void NormalItem::playDoubleAnimation() {
    if (Sprite *ray = addPicture(this, "Effect/Fudge_ray.png", Middle, 10)) {
        ray->setTag(DoubleTag);
        ray->setScale(0.5f);
        ray->setOpacity(0);
        // The turn of 60 degrees lasts as long as the fades beside it: 0.2 + 0.4 + 0.2 = 0.8.
        ray->runAction(act::rotateBy(0.8f, 60));
        ray->runAction(act::sequence({act::fadeIn(0.2f), act::wait(0.4f), act::fadeTo(0.2f, 50), act::removeSelf()}));
    }
    if (contentSprite_) {
        // The swell is relative to the scale at the time of the call: from 0.5 it grows to 0.6 and
        // returns to 0.5.
        const float scale = contentSprite_->getScale();
        contentSprite_->runAction(act::sequence(
            {act::easeOut(act::scaleTo(0.2f, scale * 1.2f), 2.5f), act::easeOut(act::scaleTo(0.2f, scale), 2.5f)}));
    }
    addSystem(ParticleManager::getInstance()->getParticleObject("Effect/FudgeRadiate.plist"),
              LevelStage::instance().getNode(), LevelStage::inScene(this, Middle), 30);
}

void NormalItem::playWrapAnimation() {
    if (itemCode_ == SuperPiece) return DroppableItem::playWrapAnimation();
    removeChildByTag(WrapTag);
    Sprite *image = addPicture(this, getResouceName(itemCode_), {CellSize / 2, 0},
                               contentSprite_ ? contentSprite_->getLocalZOrder() : 0);
    // Must come before contentSprite_ is hidden; otherwise a missing picture would leave the piece
    // invisible.
    if (!image) return;
    if (contentSprite_) contentSprite_->setVisible(false);
    image->setTag(WrapTag);
    // Anchored at the bottom centre, the picture stands on the lower edge of the cell whatever its
    // height. The two moves of -5 and 5 cancel out.
    image->setAnchorPoint({0.5f, 0});
    fitToCell(image);
    const auto press = [](float way) { return act::easeBackOut(act::moveBy(0.2f, {0, way})); };
    image->runAction(act::sequence({press(-5), press(5), act::call([this] { onWrapAnimationFinished(); })}));
}

void NormalItem::onWrapAnimationFinished() {
    if (isHiddenByBubble() || !contentSprite_) return;
    if (!getChildByTag(PromptTag)) contentSprite_->setVisible(true);
    removeChildByTag(WrapTag);
}

void NormalItem::ItemInCream() {
    SoundModel::instance()->playEffect("Music/Effect/lotus_in_river_shock.mp3");
    showPicture(getResouceName(itemCode_ + InCream));
    // Loaded before the particles, so no system is created that would lack its texture.
    Texture *texture = TextureCache::load("Item/Cream/cream_effect.png");
    ParticleSystem *drops =
        texture ? ParticleManager::getInstance()->getParticleObject("Effect/creamExplode.plist") : nullptr;
    if (!drops) return;
    drops->setTexture(texture);
    addSystem(drops, LevelStage::instance().getNode(), LevelStage::inScene(this, Middle), EffectZ);
}

// The picture's own light once more: with a shader each piece would be a draw of its own.
void NormalItem::brighten(int opacity, float fadeTime) {
    Sprite *flash = contentSprite_ ? Sprite::createWithFrame(contentSprite_->getSpriteFrame()) : nullptr;
    if (!flash) return;
    flash->setBlendFunc(BlendFunc::Additive);
    // As a child of contentSprite_, the copy takes on its position and scale and has only to be
    // centred in it.
    flash->setPosition(contentSprite_->getContentSize().half());
    flash->setOpacity(0);
    contentSprite_->addChild(flash);
    // Halved because the light is added to the same picture: 255 becomes 127. The copy is removed
    // after 0.28 in any case, so a fadeTime of 0.5 gets only to about 71.
    flash->runAction(act::fadeTo(fadeTime, opacity / 2));
    flash->runAction(act::sequence({act::wait(0.28f), act::removeSelf()}));
}

// Sends five streaks from random places in this cell to the cell of keyPoint_. The direction
// indexes rotations unchecked, so it must lie between 0 and 4.
void NormalItem::playMoveToBoostEffect(int direction, DemoBoard *demo) {
    constexpr float rotations[] = {0, 90, 0, 45, -45};
    Node *board = demo ? demo->getBoardNode() : Board::instance();
    // In a demo the key item's actual position is the target; without such an item, and on the
    // real board, the corner of the cell serves.
    const BaseItem *keyItem = demo ? demo->getItem(keyPoint_) : nullptr;
    const Vec2 target = (keyItem ? keyItem->getPosition() : cellCorner(keyPoint_)) + Middle;
    const auto scatter = [] { return (Dice::next01() * 0.6f + 0.2f) * CellSize; };
    for (int i = 0; i < 5; ++i) {
        const Vec2 place = getPosition() + Vec2(scatter(), scatter());
        Sprite *streak = addPicture(board, boostEffect("Spot_001.png"), place, EffectZ);
        if (!streak) return;
        streak->setRotation(rotations[direction]);
        // The three actions run side by side for 0.28 each, and the move carries the removal.
        streak->runAction(act::sequence({act::fadeTo(0.056f, 75), act::fadeTo(0.224f, 0)}));
        streak->runAction(act::easeSineIn(act::scaleTo(0.28f, 0)));
        streak->runAction(act::sequence({act::easeSineIn(act::moveTo(0.28f, target)), act::removeSelf()}));
    }
}

void NormalItem::playMergeToBoostEffect(DemoBoard *demo) {
    struct Shade {
        float time;
        Color color;
    };
    // Each time is the wait before its colour is set at once, so the tint goes in steps at 0.1225,
    // 0.1715, 0.196 and 0.2205, all before the glow has shrunk away at 0.245.
    constexpr Shade shades[] = {{0.1225f, {255, 190, 128, 255}},
                                {0.049f, {255, 215, 176, 255}},
                                {0.0245f, {255, 229, 204, 255}},
                                {0.0245f, {255, 243, 240, 255}}};
    Node *board = demo ? demo->getBoardNode() : Board::instance();
    const Vec2 place = getPosition() + Middle;
    addSystem(ParticleSystemExt::create(boostEffect("Spot2_orange.plist")), board, place, getLocalZOrder() + 1);
    for (float delay : {0.f, 0.091f}) {
        Sprite *glow = addPicture(board, boostEffect("Glow_003.png"), place, EffectZ);
        if (!glow) return;
        glow->setRotation(Dice::next01() * 360);
        glow->setOpacity(0);
        glow->setScale(1.8f);
        glow->setColor({255, 125, 0, 255});
        glow->setBlendFunc(BlendFunc::Additive);
        // The three sequences of a glow run in parallel, so each needs the delay at its head. The
        // second glow therefore ends at 0.091 + 0.245 = 0.336.
        std::vector<Action *> colors{act::wait(delay)};
        for (const Shade &shade : shades) {
            colors.push_back(act::wait(shade.time));
            colors.push_back(act::tintTo(0, shade.color));
        }
        glow->runAction(act::sequence(colors));
        glow->runAction(act::sequence({act::wait(delay), act::fadeTo(0.06125f, 255)}));
        glow->runAction(act::sequence({act::wait(delay), act::scaleTo(0.245f, 0), act::removeSelf()}));
    }
}
