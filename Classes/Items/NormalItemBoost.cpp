/*
 * Animates a match that turns into a boost. The piece in the key cell shrinks while the new boost
 * waits, hidden, in that same cell; the other pieces squeeze and slide towards it. Both movements
 * last MoveTime, so the pieces arrive just as the boost is shown. BoostBirth holds the boost and
 * its locks in between and lets go even if the animation is cut short. On a demonstration board no
 * locks are taken, and positions are worked out differently.
 */
#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/BoardPieces.h"
#include "Board/ItemPool.h"
#include "Engine/ShapeChange.h"
#include "Items/DemoBoard.h"
#include "Items/NormalItem.h"
#include "Match/DropLockItemManager.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"

#include <memory>

namespace {

constexpr float MoveTime = 0.28f;     // of a piece into the key cell, and of the key piece into the boost
constexpr float DoublesLater = 0.35f; // on a demonstration board, so that the single plane is seen first
constexpr Vec2 Middle{CellSize / 2, CellSize / 2};

struct Squeeze {
    float time, x, y;
};
// The times of each table add up to 0.28, which is MoveTime; a changed step has to keep that sum.
constexpr Squeeze AlongColumn[] = {
    {0.035f, 0.95f, 1.1f}, {0.035f, 0.9f, 1.2f}, {0.035f, 0.856f, 1.14f}, {0.14f, 0.68f, 0.9f}, {0.035f, 0, 0}};
constexpr Squeeze AlongRow[] = {
    {0.035f, 1.1f, 0.95f}, {0.035f, 0.9f, 1.2f}, {0.035f, 1.14f, 0.856f}, {0.14f, 1.2f, 0.68f}, {0.035f, 0, 0}};
constexpr Squeeze IntoBoost[] = {{0.035f, 1.03333f, 1.03333f},
                                 {0.035f, 1.06666f, 1.06666f},
                                 {0.035f, 1.1f, 1.1f},
                                 {0.14f, 0.8f, 0.8f},
                                 {0.035f, 0, 0}};

Action *squeeze(const Squeeze (&steps)[5], float scale) {
    std::vector<Action *> actions;
    // The steps are relative to the picture's present scale: 1.1 on a scale of 0.5 gives 0.55.
    for (const Squeeze &step : steps) actions.push_back(act::scaleTo(step.time, step.x * scale, step.y * scale));
    return act::sequence(actions);
}

// A boost that is in its cell already, but hidden and held until the piece above has shrunk. However
// that ends, the boost comes free.
class BoostBirth {
public:
    BoostBirth(BaseItem *boost, Vec2 cell, DemoBoard *demo) : boost_(boost), demo_(demo) {
        if (!demo) lock_ = std::make_unique<DropLock>(cell);
        // A null boost is allowed; on the real board the cell is still locked until the piece has
        // shrunk.
        if (!boost) return;
        boost->setVisible(false);
        if (!demo) boostLock_ = boost->lockByBoost();
        if (BoostPiece *piece = asPiece()) piece->setCreating(true);
    }
    // Runs when the last owner goes, also if the action is dropped before finish, so the cell
    // can't stay locked.
    ~BoostBirth() { reveal(); }

    void finish() {
        // reveal empties boost_, so the boost and its BoostPiece are fetched first.
        const RefPtr<BaseItem> born = boost_;
        BoostPiece *piece = asPiece();
        reveal();
        if (piece) {
            piece->playCreateItemEffect();
            if (demo_)
                born->runAction(act::sequence(
                    {act::wait(DoublesLater), act::call([piece, demo = demo_] { piece->turnToDoublePlane(demo); })}));
        }
        if (born && !demo_) SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/clayDispose.mp3", 100);
    }

private:
    BoostPiece *asPiece() const { return dynamic_cast<BoostPiece *>(boost_.get()); }
    void reveal() {
        // Needs boost_, so it comes before the pointer is cleared. A second call finds nothing
        // left to do.
        if (BoostPiece *piece = asPiece()) piece->setCreating(false);
        if (boost_) boost_->setVisible(true);
        boost_ = nullptr;
        boostLock_ = nullptr;
        lock_ = nullptr;
    }

    RefPtr<BaseItem> boost_;
    DemoBoard *demo_;
    Gate::Hold boostLock_;
    std::unique_ptr<DropLock> lock_;
};

} // namespace

void NormalItem::playTurnToBoostAnimation(int boostCode, float removalDelay, DemoBoard *demo) {
    if (!tile_) return;
    BaseItem *boost = boostCode >= 1 ? ItemPool::instance()->createItem(boostCode) : nullptr;
    // Made before changeItem, so the boost is hidden and held from the moment it enters the cell.
    // Once this method returns, the action below is what keeps the object alive.
    const auto birth = std::make_shared<BoostBirth>(boost, tile_->getPoint(), demo);
    if (boost && demo) demo->changeItem(tile_->getX(), tile_->getY(), boost);
    if (boost && !demo) Board::instance()->changeItem(tile_->getX(), tile_->getY(), boost);

    if (contentSprite_) contentSprite_->runAction(squeeze(IntoBoost, cellScale(contentSprite_)));
    runAction(act::sequence(
        {act::wait(MoveTime), act::call([birth] { birth->finish(); }), act::wait(removalDelay), act::removeSelf()}));
    brighten(160, 0.105f);
    setLocalZOrder(9);
    playMergeToBoostEffect(demo);
}

void NormalItem::playMoveToBoostAnimation(float removalDelay, DemoBoard *demo) {
    // Started before the checks, so the piece goes away even when it has no tile or picture to
    // animate.
    runAction(act::sequence({act::wait(MoveTime + removalDelay), act::removeSelf()}));
    if (!tile_ || !contentSprite_) return;
    const Vec2 way = keyPoint_ - tile_->getPoint();
    const BaseItem *keyItem = demo ? demo->getItem(keyPoint_) : nullptr;
    // On the real board a child of the piece moves, so the target is measured from the piece's own
    // position. On a demonstration board the piece itself moves, to where the key item stands.
    Vec2 target = cellCorner(keyPoint_) - getPosition();
    if (demo) target = keyItem ? keyItem->getPosition() : NoCell;

    const bool diagonal = way.x != 0 && way.y != 0;
    Node *mover = contentSprite_;
    if (diagonal) {
        // Without a shape the ordinary picture slides instead.
        if (ShapeChange *shape = squeezeDiagonally(way)) mover = shape;
    } else {
        const float scale = demo ? 1 : cellScale(contentSprite_);
        (demo ? static_cast<Node *>(this) : contentSprite_)
            ->runAction(way.y == 0 ? squeeze(AlongRow, scale) : squeeze(AlongColumn, scale));
        brighten(130, 0.07f);
    }
    if (demo) mover = this;
    if (!demo || !diagonal) target += Middle;
    // 0.035 and 0.245 make 0.28, so the slide ends together with the squeeze.
    mover->runAction(act::sequence({act::wait(0.035f), act::moveTo(0.245f, target)}));
    // Row 1, column 2; a way of (1, 1) gives 4 and (1, -1) gives 3. The key piece itself has no
    // way to go and gets no effect.
    if (way != Vec2()) playMoveToBoostEffect(diagonal ? (way.x * way.y > 0 ? 4 : 3) : way.y == 0 ? 1 : 2, demo);
}

ShapeChange *NormalItem::squeezeDiagonally(Vec2 way) {
    // Both parts of the way must differ from 0. (1, 1) gives 1, (-1, 1) gives 2, (1, -1) gives 3
    // and (-1, -1) gives 4.
    const int kind = way.x > 0 ? (way.y > 0 ? 1 : 3) : (way.y > 0 ? 2 : 4);
    ShapeChange *shape = ShapeChange::create("Item/Base/" + getResouceName(itemCode_), kind, true);
    // Returns before the picture is hidden, so that the caller can still move it.
    if (!shape) return nullptr;
    shape->setScale(contentSprite_->getScale());
    shape->setPosition(Middle);
    // reset removes the shape by this name, so the two must stay the same.
    addChild(shape, 0, "shape");
    contentSprite_->setVisible(false);
    shape->playShapeChangeAnimation();
    return shape;
}
