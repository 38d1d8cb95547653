/*
 * Runs the colour pools of the floor: a clearing opens the lid, a later call dyes the piece above,
 * and the end of the step or of the booster shuts the lid again. Two flags carry a pool through
 * this: `open_` lets it dye, and `dyed_` keeps it from a second turn until closePool resets it.
 * Dyeing is split in time, as changeColor only queues the work and dye swaps the piece after a
 * delay. The static functions do the same for all pools on the board.
 */
#include "Tiles/Floor/DyeBottomElement.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "App/Utility.h"
#include "Board/Board.h"
#include "Board/BoardPieces.h"
#include "Board/ItemPool.h"
#include "Board/LevelStage.h"
#include "Engine/ShaderSprites.h"
#include "Engine/Show.h"
#include "Items/NormalItem.h"
#include "Match/ItemDisposeHelper.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"
#include "platform/render/PictureGroups.h"
#include "platform/scene/ParticleSystem.h"

#include <algorithm>

namespace {

constexpr int OpenCodes = 10; // added to the colour of a pool that is always open
constexpr int UnderClayZ = -16, PoolZ = -11, ClayOnPoolZ = -11;
constexpr float OpenTime = 0.67f, CloseTime = 0.27f;
constexpr float DyeTime = 0.75f, DyeDelay = 0.4f, PassedTime = 0.05f;

constexpr int Dyeable[] = {PieceType, 43, 67}; // item types

constexpr float LidFrameTime = 0.03f, LidFrameScale = 2; // the frames are larger than the cell
constexpr char ClosedLid[] = "Item/dyeItem/cover_close.png", OpenLid[] = "Item/dyeItem/cover_open.png";

struct LidMove {
    const char *from, *to, *sound;
    int firstFrame, lastFrame;
    float delay;
};
// The times agree with OpenTime and CloseTime: 9 frames of 0.03 s make 0.27 s for closing, and the
// delay of 0.4 s before opening makes it 0.67 s. A change to the frames has to be carried over to
// those two.
constexpr LidMove Opening{ClosedLid, OpenLid, "Music/Effect/DyePoolOpen.mp3", 1, 9, 0.4f};
constexpr LidMove Closing{OpenLid, ClosedLid, "Music/Effect/DyePoolClose.mp3", 9, 1, 0};

constexpr int EffectZ = 100;
constexpr char DropsFolder[] = "Item/ButterFly/";
constexpr float BurstTime = 0.1f, BurstScale = 2.8f, SplashDelay = 0.1f, SplashFrameTime = 0.04f, SplashScale = 1.4f;
constexpr int SplashFrames = 6;

void playSound(const char *file) { SoundModel::instance()->playEffectWithNumLimit(file, 3, 100); }

void showLid(Sprite *lid, const char *picture) {
    lid->setSpriteFrame(picture);
    fitWidth(lid, CellSize);
}

// Empty when there is no board, so the callers then answer 0 or false.
std::vector<DyeBottomElement *> poolsOfWindow() {
    std::vector<DyeBottomElement *> pools;
    if (const Board *board = Board::instance())
        for (BaseBottomElement *floor : board->getBottomElementsByBottomType(DyePoolFloor))
            if (auto *pool = dynamic_cast<DyeBottomElement *>(floor)) pools.push_back(pool);
    return pools;
}

} // namespace

DyeBottomElement *DyeBottomElement::create(int type, int code, bool mainBoard) {
    return createRef<DyeBottomElement>(type, code, mainBoard);
}

bool DyeBottomElement::init(int type, int code, bool mainBoard) {
    BaseBottomElement::init(type, code, mainBoard);
    // isBuiltOpen reads the code through the base class, so the base init has to come first. Code
    // 13 gives an open pool of colour 3, and code 3 a closed one of the same colour.
    open_ = isBuiltOpen();
    color_ = open_ ? code - OpenCodes : code;
    if (color_ < 1 || color_ > LastColor) return false;

    addContentSprite(Sprite::create());
    contentSprite_->setContentSize({CellSize, CellSize});
    contentSprite_->setCascadeOpacityEnabled(true);
    const auto add = [this](Sprite *part) {
        if (!part) return part;
        fitWidth(part, CellSize);
        part->setPosition(CellMiddle);
        contentSprite_->addChild(part);
        return part;
    };
    add(Sprite::create(open_ ? "Item/dyeItem/cover_open_base.png" : "Item/dyeItem/cover_base.png"));
    add(PoolShaderSprite::create("Item/dyeItem/water_" + colorCode2ColorName(color_) + ".png"));
    lid_ = add(Sprite::create(open_ ? OpenLid : ClosedLid));
    PictureGroups::use(DropsFolder);
    return true;
}

bool DyeBottomElement::isBuiltOpen() const { return getBottomElementCode() > OpenCodes; }

ClayPiece *DyeBottomElement::clayAbove() const {
    const Board *board = Board::instance();
    return board && getTile() ? board->getClayItem(getTile()->getX(), getTile()->getY()) : nullptr;
}

BaseItem *DyeBottomElement::itemAbove() const { return getTile() ? getTile()->getItem() : nullptr; }

void DyeBottomElement::update(float) { setLocalZOrder(clayAbove() ? UnderClayZ : PoolZ); }

float DyeBottomElement::onDisposed(Ref *) {
    // Clay takes the clearing in place of the pool, which stays shut under it.
    if (ClayPiece *clay = clayAbove()) {
        if (clay->getClayLevel() == 1) clay->setLocalZOrder(ClayOnPoolZ);
        return 0;
    }
    return dyed_ || open_ ? 0 : openPool();
}

float DyeBottomElement::openPool() {
    // Set before moveLid, which picks the opening or the closing by this flag.
    open_ = true;
    moveLid();
    return OpenTime;
}

float DyeBottomElement::closePool() {
    // Reset before the early return, so that a pool that is built open gets a new turn too,
    // although its lid never moves.
    dyed_ = false;
    if (!open_ || isBuiltOpen()) return 0;
    open_ = false;
    moveLid();
    return CloseTime;
}

void DyeBottomElement::moveLid() {
    if (!lid_) return;
    const LidMove &move = open_ ? Opening : Closing;
    lid_->stopAllActions(); // it may still move the other way
    showLid(lid_, move.from);
    // Read after showLid has fitted the starting picture, so the factor of 2 is applied to the
    // plain scale even if an earlier film was cut short. The last call fits the lid to the cell
    // again.
    const float scale = lid_->getScale() * LidFrameScale;
    // The calls may keep a reference to `move`, because Opening and Closing last as long as the
    // program.
    lid_->runAction(act::sequence(
        {act::wait(move.delay), act::call([&move] { playSound(move.sound); }), act::setScaleTo(scale, scale),
         Utility::getFrameAnimate("Item/dyeItem/cover_%d.png", move.firstFrame, move.lastFrame, LidFrameTime, 1),
         act::call([this, &move] { showLid(lid_, move.to); })}));
}

bool DyeBottomElement::checkCanEffect() const {
    const BaseItem *item = itemAbove();
    // An item is found only through a tile, so once it is known to exist the later conditions can
    // use getTile().
    return item && isOneOf(Dyeable, item->getType()) && item->getColor() != SuperPiece && !clayAbove() &&
           !getTile()->getBottomElementByBottomType(MeltedChocolateFloor) &&
           !getTile()->getBottomElementByBottomType(CherryJamFloor);
}

float DyeBottomElement::changeColor() {
    if (!open_ || dyed_) return 0;
    // Marked before the check, so a pool with nothing to dye has used its turn as well.
    dyed_ = true;
    if (!checkCanEffect()) return 0;
    // The pointers keep the pool and the piece alive for the 0.4 s until dye runs, which then
    // checks that the piece is still there.
    ItemDisposeHelper::getInstance()->insert(
        DyeDelay, [pool = RefPtr<DyeBottomElement>(this), piece = RefPtr<BaseItem>(itemAbove())] { pool->dye(piece); });
    return DyeTime;
}

void DyeBottomElement::dye(BaseItem *piece) {
    Board *board = Board::instance();
    if (!board || piece != itemAbove()) return; // it has left meanwhile
    playDyeing();
    const bool isPlain = piece->getType() == PieceType;
    // A plain piece takes the colour itself as its code. The others keep all but the last digit:
    // 431 in a pool of colour 2 becomes 43 * 10 + 2 = 432.
    BaseItem *dyed = ItemPool::instance()->createItem(isPlain ? color_ : piece->getItemCode() / 10 * 10 + color_);
    if (!dyed) return;
    board->changeItem(getTile()->getX(), getTile()->getY(), dyed);
    // The old piece can still be read after the exchange, since the queued call holds it. Its
    // count passes to the new one only if both are of the fitting classes.
    const auto *old = dynamic_cast<BaseAccumulateItem *>(piece);
    if (auto *plain = dynamic_cast<NormalItem *>(dyed); isPlain && old && plain) plain->retainAccNum(old->getAccNum());
}

void DyeBottomElement::playDyeing() const {
    playSound("Music/Effect/DyeItem.mp3");
    Node *scene = LevelStage::instance().getNode();
    if (!scene) return;
    const Vec2 centre = cellCentreInWorld(getTile()->getPoint());
    const std::string color = colorCode2ColorName(color_);
    Texture *drops = TextureCache::load(DropsFolder + color + "_particle.png");
    // Without the texture the burst is left out, but the splash below still plays.
    if (ParticleSystem *burst = drops ? addParticles(scene, "Effect/splitCandyTail.plist", centre, EffectZ) : nullptr) {
        burst->setTexture(drops);
        burst->setDuration(BurstTime);
        burst->setScale(BurstScale);
        burst->resetSystem();
    }
    Sprite *splash = Sprite::create();
    splash->setPosition(centre);
    splash->setScale(SplashScale);
    splash->runAction(act::sequence(
        {act::wait(SplashDelay),
         Utility::getFrameAnimate("Item/dyeItem/splash/" + color + "_%d.png", 1, SplashFrames, SplashFrameTime, 1),
         act::removeSelf()}));
    scene->addChild(splash, EffectZ);
}

// Pools work side by side, so the longest time counts: one that dyes (0.75 s) and one that is
// passed over (0.05 s) give 0.75 s. With false, the pools that are built open dye too.
float DyeBottomElement::dyeItem(bool afterBooster) {
    float longest = 0;
    for (DyeBottomElement *pool : poolsOfWindow()) {
        if (pool->dyed_) continue;
        if (afterBooster && pool->isBuiltOpen()) {
            pool->dyed_ = true;
            longest = std::max(longest, PassedTime);
        } else {
            longest = std::max(longest, pool->changeColor());
        }
    }
    return longest;
}

// Asks for the same conditions as changeColor but changes no flag, so it can be called at any time
// before the dyeing.
bool DyeBottomElement::checkHaveDyeingBottomElement() {
    return std::ranges::any_of(poolsOfWindow(), [](const DyeBottomElement *pool) {
        return pool->open_ && !pool->dyed_ && pool->checkCanEffect();
    });
}

float DyeBottomElement::closeAllPools() {
    float last = 0;
    for (DyeBottomElement *pool : poolsOfWindow())
        if (pool->open_) last = pool->closePool();
    return last;
}
