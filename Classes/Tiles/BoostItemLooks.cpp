// How a boost itself looks: at rest, in a hint and new.

#include "Tiles/BoostItem.h"

#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/BoardStateMachine.h"
#include "Engine/SpineDataManager.h"
#include "Items/DemoBoard.h"
#include "Level/BoardPlayModel.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostLights.h"
#include "Tiles/BoostLooks.h"
#include "Tiles/BoostTable.h"
#include "platform/action/Actions.h"
#include "platform/skeleton/Skeleton.h"

namespace {

constexpr int BoostZ = 10, FireZ = 200;
constexpr int StandTag = 3101, FireTag = 3102;
// The timer comes round every 10 s and a picture that doesn't loop moves for 3 of them, so it then
// rests for about 7.
constexpr float StandInterval = 10, StandTime = 3;
constexpr float FiresOutAfter = 0.2f; // in a hint
constexpr Vec2 Middle{CellSize / 2, CellSize / 2};

// A scale of 0 means no fire, which is how unused entries of a Dress are skipped.
struct IdleFire {
    Vec2 place;
    float scale = 0;
};

// Scales are of a picture as wide as a cell.
struct Dress {
    int code;
    // Comes on top of fitToCell, so 1.12 makes the picture 12% larger than the fitted one.
    float scale = 1.12f;
    const char *skeleton = "";
    float skeletonScale = 0;
    // Counted from the middle of the cell's lower edge.
    Vec2 offset = {};
    IdleFire fires[2] = {};
    bool loops = false;
};
constexpr Dress Dresses[] = {
    {RowBoost, 1.05f, "hengxiao", 1.05f, {-0.9f, 3.1f}, {}, true},
    {ColumnBoost, 1.2f, "shuxiao", 1.2f, {-0.9f, 4.3f}, {}, true},
    {BombBoost, 1.12f, "zhadan", 1.15f * 0.98f, {2.5f, 1.5f}, {{{9, 58}, 1}}, true},
    {PlaneBoost, 1.12f, "cuangtianhou", 1.13f, {-2.2f, -2.2f}, {{{68, 25}, 1}}},
    {RainbowBoost, 1.12f, "caihongxiao", 1.12f, {2.6f, -5.6f}},
};
// Has the code of a plain plane, so a search by code can't find it; dressOf picks it by the flag.
// dress() knows it by its address, so it must be passed on by reference and not copied.
constexpr Dress DoublePlane{PlaneBoost, 1.12f, "fenlie", 1.11f, {-1, -15.5f}, {{{72, 20}, 0.7f}, {{45, 5}, 0.7f}}};
// For codes without a row, such as those of merged pairs: a picture, but no skeleton and no fires.
constexpr Dress Plain{0};
constexpr const char *FireNames[] = {"effect", "effect2"};

bool usesDoublePlanes(const DemoBoard *demo) {
    return demo ? demo->getUseDoublePlane() : BoardPlayModel::instance()->getUseDoublePlane();
}

// Without a flag the answer comes from BoardPlayModel, not from a demo board. Callers that serve a
// demo board have to pass their own.
const Dress &dressOf(int code, bool doublePlanes = usesDoublePlanes(nullptr)) {
    if (code == PlaneBoost && doublePlanes) return DoublePlane;
    for (const Dress &row : Dresses)
        if (row.code == code) return row;
    return Plain;
}

// A match has just left it.
constexpr Light Birth[] = {
    {.picture = "Item/BoostItem/new_effect/Spot_028.png",
     .color = {243, 201, 255},
     .scale = 0.4f,
     .sizes = {{0.07f, 4}},
     .fades = {{0.028f, 255}, {0.042f, 0}}},
    {.picture = Ring,
     .color = {255, 120, 0},
     .scale = 0,
     .sizes = {{0.1f, 0.8f}, {0.42f, 1.3f}},
     .fades = {{0.52f, 0}}},
    {.picture = Ring,
     .color = {255, 120, 0},
     .scale = 0,
     .sizes = {{0.1f, 0.84f}, {0.39f, 1.4f}},
     .fades = {{0.49f, 0}}},
    {.picture = Ring,
     .color = {255, 120, 0},
     .scale = 0,
     .sizes = {{0.1f, 0.9f}, {0.36f, 1.5f}},
     .fades = {{0.46f, 0}}},
    {.picture = Glow,
     .color = {255, 160, 64},
     .scale = 0.75f,
     .sizes = {{0.114f, 2.25f}, {0.341f, 3}},
     .opacity = 0,
     .fades = {{0.068f, 128}, {0.387f, 0}}},
};
constexpr Emitter Sparkles[] = {
    {.file = "Item/BoostItem/new_effect/Circle1.plist",
     .texture = "Item/BoostItem/new_effect/XuLie_002_22.png",
     .scale = 1.5f,
     .rate = 5,
     .grouped = true},
    {.file = "Item/BoostItem/new_effect/Circle2.plist",
     .texture = "Item/BoostItem/new_effect/XuLie_002_22.png",
     .scale = 1.5f,
     .rate = 5,
     .grouped = true},
    {.file = "Item/BoostItem/new_effect/diffuse_star.plist",
     .texture = "Item/BoostItem/new_effect/Spot_025.png",
     .grouped = true},
};

} // namespace

void BoostItem::build() {
    BaseSuperItem::build();
    addContentSprite();
    schedule(
        "stand", [this](float) { playstandAnimationTimer(); }, StandInterval);
    // Picture, skeleton and fires are children, and fade with the boost only because of this.
    setCascadeOpacityEnabled(true);
}

bool BoostItem::reset(int code) {
    if (!BaseSuperItem::reset(code)) return false;
    setLocalZOrder(BoostZ);
    // The skeleton must be there before playstandAnimationTimer, which does nothing without one.
    updateContent();
    playstandAnimationTimer();
    return true;
}

void BoostItem::updateContent() { dress(usesDoublePlanes(nullptr)); }

// Can be called again at any time: the old skeleton and fires are removed before new ones are
// made, so they don't pile up.
void BoostItem::dress(bool doublePlanes) {
    const Dress &row = dressOf(itemCode_, doublePlanes);
    showPicture(&row == &DoublePlane ? "Item/BoostItem/boost_double_plane.png" : getResouceName(itemCode_));
    fitToCell(contentSprite_);
    contentSprite_->setScale(contentSprite_->getScale() * row.scale);
    if (skeleton_) skeleton_->removeFromParent();
    for (const char *name : FireNames) removeChildByName(name);

    const std::string file = std::string("Item/BoostItem/boostItem_Spine/") + row.skeleton;
    const float width = contentSprite_->getContentSize().width;
    // The width is a divisor below, so a picture without one gets no skeleton. skeleton_ is set
    // anew either way and doesn't keep pointing at the removed child.
    skeleton_ = row.skeletonScale > 0 && width > 0
                    ? SpineDataManager::getInstance()->getSkeletonAnimationObject(file + ".json", file + ".atlas")
                    : nullptr;
    if (skeleton_) {
        // Hidden until showSkeleton swaps it for the still picture.
        skeleton_->setVisible(false);
        skeleton_->setPosition(Vec2(CellSize / 2, 0) + row.offset);
        // Brings the skeleton to the size of the cell: with a picture twice as wide as a cell,
        // 1.12 becomes 0.56.
        skeleton_->setScale(CellSize / width * row.skeletonScale);
        addChild(skeleton_);
    }
    for (int i = 0; i < 2; ++i) {
        Node *fire = row.fires[i].scale > 0 ? BoostLooks::createIdleFireAnimation() : nullptr;
        if (!fire) continue;
        fire->setPosition(row.fires[i].place);
        fire->setScale(row.fires[i].scale);
        addChild(fire, FireZ, FireNames[i]);
    }
}

void BoostItem::showFires(bool on, float delay) const {
    for (const char *name : FireNames) {
        Node *fire = getChildByName(name);
        if (!fire) continue;
        // A switch still waiting is dropped, so the latest call wins. If a hint ends 0.1 s after
        // it began, its order to put the fires out at 0.2 s must not come after stopPrompt has lit
        // them again.
        fire->stopActionByTag(FireTag);
        if (delay > 0)
            fire->runAction(act::sequence({act::wait(delay), act::call([fire, on] { fire->setVisible(on); })}),
                            FireTag);
        else
            fire->setVisible(on);
    }
}

void BoostItem::touchOnce() {
    selected_ = true;
    showSelectStatus();
}

void BoostItem::afterTouchEnd() {
    if (itemCode_ != RainbowBoost) BaseSuperItem::afterTouchEnd();
}

// Called by the timer, and directly after a reset, a hint or a creation so that the boost needn't
// wait for the next round. It gives up during a swap, a fall or a hint, and while a turn is
// already running.
void BoostItem::playstandAnimationTimer() {
    const Board *board = Board::instance();
    if (!board || !board->getStateMachine() || board->getStateMachine()->getCurState() == StateSwap) return;
    if (!skeleton_ || standAnimationRunning_ || prompting_ || isFalling() || !canPlayStandAnimation_ ||
        !contentSprite_->isVisible())
        return;
    // The first turn of a double plane has an animation of its own. turnToDoublePlane plays it too
    // and sets the same flag, so it isn't repeated here.
    const bool isFirst = itemCode_ == PlaneBoost && usesDoublePlanes(nullptr) && !doublePlaneAnimationPlayed_;
    doublePlaneAnimationPlayed_ = doublePlaneAnimationPlayed_ || isFirst;
    showSkeleton(isFirst ? "zhanshi" : "animation", dressOf(itemCode_).loops);
}

// Those that don't loop rest between their turns.
void BoostItem::showSkeleton(const char *animation, bool loops) {
    // Needs a skeleton; both callers check for one. A looping animation leaves
    // standAnimationRunning_ on, so the timer doesn't start it over.
    skeleton_->play(0, animation, loops);
    skeleton_->setVisible(true);
    contentSprite_->setVisible(false);
    standAnimationRunning_ = true;
    // The end of an earlier turn may still be waiting and would cut this one short.
    stopActionByTag(StandTag);
    if (!loops)
        runAction(act::sequence({act::wait(StandTime), act::call([this] {
                                     showStill();
                                     // showStill has just brought the picture back, but during a
                                     // hint it has to stay hidden.
                                     contentSprite_->setVisible(!prompting_);
                                     standAnimationRunning_ = false;
                                 })}),
                  StandTag);
}

// Leaves standAnimationRunning_ alone: each caller sets it to what should follow.
void BoostItem::showStill() {
    stopActionByTag(StandTag);
    if (contentSprite_) contentSprite_->setVisible(true);
    if (skeleton_) skeleton_->setVisible(false);
}

// The flag is set to true on purpose, though nothing moves: it keeps playstandAnimationTimer out
// until something clears it, as the end of playCreateItemEffect does. A boost that fires therefore
// doesn't begin to idle again.
void BoostItem::stopStandAnimation() {
    showStill();
    standAnimationRunning_ = true;
}

void BoostItem::setCanPlayStandAnimation(bool on) {
    BaseSuperItem::setCanPlayStandAnimation(on);
    showFires(on);
}

bool BoostItem::showPrompt(BaseItem *partner) {
    showStill();
    // prompting_ keeps the timer out from here on. This flag is cleared so that stopPrompt can
    // start a new turn at once.
    standAnimationRunning_ = false;
    prompting_ = true;
    showFires(false, FiresOutAfter);
    BaseSuperItem::showPrompt(partner);
    return true;
}

void BoostItem::stopPrompt() {
    // Cleared before the call of playstandAnimationTimer below, which would otherwise return at
    // once.
    prompting_ = false;
    showFires(canPlayStandAnimation_);
    BaseSuperItem::stopPrompt();
    playstandAnimationTimer();
}

// The hint's picture burns where the piece does.
void BoostItem::decoratePrompt(Node *glow) {
    // Places and scales are meant for a cell and are turned into the glow's own measure. If the
    // glow is twice as wide as a cell, scale is 0.5, and a fire at (68, 25) goes to (136, 50) at
    // double size.
    const float scale = CellSize / glow->getContentSize().width;
    for (const IdleFire &row : dressOf(itemCode_).fires) {
        Node *fire = row.scale > 0 ? BoostLooks::createIdleFireAnimation() : nullptr;
        if (!fire) continue;
        fire->setPosition(row.place / scale);
        fire->setScale(row.scale / scale);
        glow->addChild(fire, FireZ);
    }
}

void BoostItem::onFreed(FreedFrom) {
    setCanPlayStandAnimation(true);
    // For other boosts the flag may well be false too; turnToDoublePlane checks the code itself.
    if (!doublePlaneAnimationPlayed_) turnToDoublePlane(nullptr);
}

void BoostItem::playCreateItemEffect() {
    if (!contentSprite_) return;
    stopStandAnimation();
    doublePlaneAnimationPlayed_ = false;
    // Kept before the picture shrinks to 0. It then grows to 1.6 times this in 0.07 s and settles
    // back in 0.105 s.
    const float scale = contentSprite_->getScale();
    contentSprite_->setScale(0);
    contentSprite_->runAction(
        act::sequence({act::scaleTo(0.07f, 1.6f * scale), act::scaleTo(0.105f, scale), act::call([this] {
                           standAnimationRunning_ = false;
                           turnToDoublePlane(nullptr);
                           // Does nothing for a double plane, whose animation turnToDoublePlane
                           // has just started; the others begin to idle here.
                           playstandAnimationTimer();
                       })}));
    addLights(this, Birth, {.at = Middle, .z = FireZ});
    addEmitters(this, Sparkles, {.at = Middle, .z = FireZ});
}

// The end of a level puts it there.
void BoostItem::playBoostCreateAnimation() {
    // The flash lies on the effect layer and not on the boost, so it stays in place if the boost
    // moves or goes. It removes itself after a second.
    Node *layer = tile_ ? effectLayer() : nullptr;
    Skeleton *mix =
        layer ? SpineDataManager::getInstance()->getSkeletonAnimationObject("Effect/mix.json", "Effect/mix.atlas")
              : nullptr;
    if (!mix) return;
    mix->setPosition(cellCentre(tile_->getPoint()));
    mix->setScale(0.56f);
    mix->play(0, itemCode_ == RowBoost ? "hengxiang2" : "shuxiang2", false);
    mix->runAction(act::sequence({act::wait(1), act::removeSelf()}));
    layer->addChild(mix);
}

void BoostItem::turnToDoublePlane(DemoBoard *demo) {
    if (itemCode_ != PlaneBoost || !usesDoublePlanes(demo)) return;
    // Not updateContent, which asks only the play model: a demo board may use double planes when
    // the level doesn't.
    dress(true);
    doublePlaneAnimationPlayed_ = true;
    if (skeleton_) showSkeleton("zhanshi", false);
}
