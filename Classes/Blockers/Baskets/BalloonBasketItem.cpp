/*
 * A basket of two by two cells whose balloons burst one per hit; after the last it blows up and
 * strikes the whole window. Whichever part is struck, shocked() hands the hit to the main part,
 * which alone holds the balloons, the water mark and the skeleton. Storm hits wait with their
 * colours until update() passes them on. tryDropOneContent() bursts a balloon and, after the last
 * one, starts explode(), whose timed steps strike edges and cells and then free the basket's own
 * place.
 */
#include "Blockers/Baskets/BalloonBasketItem.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "Blockers/Baskets/BalloonWaterMark.h"
#include "Board/Board.h"
#include "Engine/Show.h"
#include "Level/BoardPlayModel.h"
#include "Level/RandomGenerator.h"
#include "Match/DropLockItemManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Match/MatchPattern.h"
#include "Tiles/BaseBottomElement.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostItem.h"
#include "Tiles/GridEdge.h"

#include <algorithm>

namespace {

constexpr int BasketCode = 12440, AnyColor = -1, ColorCause = 100; // plus the colour
constexpr Vec2 Middle{CellSize, 0}, BalloonShift{0, -8};
constexpr Pose BasketPose{{CellSize, -89}, 0.5f};
constexpr char Bone[] = "qiqiu_zhezhao";

// Seconds from the last balloon on.
constexpr float Burst = 0.66667f, Blast = Burst + 0.25f, Gone = Blast + 0.1f;
constexpr float LightDelay = 0.05f;

// From the middle of the basket, by the number of balloons.
const std::vector<Vec2> BalloonPlaces[] = {
    {},
    {{0, 0}},
    {{-22, 0}, {22, 0}},
    {{0, 28}, {-22, -28}, {22, -28}},
    {{-22, 28}, {22, 28}, {-22, -28}, {22, -28}},
    {{-22, 28}, {22, 28}, {-44, -28}, {0, -28}, {44, -28}},
    {{-44, 28}, {0, 28}, {44, 28}, {-44, -28}, {0, -28}, {44, -28}},
};
// Row 0 stands for no balloons, so the seven rows allow six.
constexpr std::size_t MostBalloons = std::size(BalloonPlaces) - 1;

constexpr int FloorsBelowNothing[] = {OilFloor, WaferFloor}; // the blast reaches them where nothing rests

} // namespace

void BalloonBasketItem::subDisposingBalloonBasket() {
    // Kept from going below 0 if it is called more often than baskets were added.
    s_nDisposingBalloonBasket = std::max(0, s_nDisposingBalloonBasket - 1);
}

BalloonBasketItem &BalloonBasketItem::whole() {
    auto *main = dynamic_cast<BalloonBasketItem *>(getMainPart());
    // A part without a main part stands for itself.
    return main ? *main : *this;
}

bool BalloonBasketItem::reset(int code) { return code == BasketCode && BasketItem::reset(code); }

std::vector<Vec2> BalloonBasketItem::getItemRelativePosition() const { return {{0, 0}, {0, 1}, {1, 0}, {1, 1}}; }

void BalloonBasketItem::initContent(Vec2 relative, LargeItem *mainPart) {
    BasketItem::initContent(relative, mainPart);
    // The other parts stop here, with no balloons and with basket_ and waterMark_ null. Code that
    // uses the content therefore has to go through whole().
    if (mainPart) return;
    basket_ = addSkeleton(this, "Item/BalloonBasketItem/qiqiu_diban", BasketPose);
    if (basket_) basket_->setCascadeOpacityEnabled(true);
    BalloonBasketRule *rule = BoardPlayModel::instance()->getBalloonBasketRule();
    if (!rule) return;
    std::vector<BalloonSpriteData> balloons;
    for (int color : rule->getNextBalloonTargetColors()) balloons.emplace_back(color, false);
    updateBalloonContent(balloons);
}

void BalloonBasketItem::updateBalloonContent(const std::vector<BalloonSpriteData> &balloons) {
    for (BalloonSprite *old : balloons_) old->removeFromParent();
    balloons_.clear();
    if (waterMark_) waterMark_->removeFromParent();

    const std::size_t count = std::min(balloons.size(), MostBalloons);
    for (std::size_t i = 0; i < count; ++i) {
        BalloonSprite *balloon = BalloonSprite::create(balloons[i]);
        // The row is chosen by the number shown, not by the number given. The first of two
        // balloons lands at (52, -8): -22 + 74 and 0 - 8.
        balloon->setPosition(BalloonPlaces[count][i] + Middle + BalloonShift);
        addChild(balloon, 1);
        balloons_.emplace_back(balloon);
    }
    waterMark_ = BalloonWaterMark::create();
    waterMark_->setPosition(Middle);
    addChild(waterMark_);
    // Added in the order of balloons_, because tryDropOneContent() uses one index for the balloon
    // and its mark. The balloons must already be in place, since their world positions are read
    // here.
    for (const BalloonSprite *balloon : balloons_)
        waterMark_->addWaterMark(balloon->getBalloonColor(), balloon->getSpineWorldPos());
}

// Several storms can strike before the next update(), so the colours are gathered and each becomes
// a hit of its own. Ending the shock drops those still waiting.
void BalloonBasketItem::setShockedByStormWithColor(bool shocked, int color) {
    BaseItem::setShockedByStorm(shocked);
    if (shocked)
        stormColors_.push_back(color);
    else
        stormColors_.clear();
}

void BalloonBasketItem::update(float) {
    if (!isStormShakeItem_) return;
    if (getShockedByStorm() && isRunning()) {
        // The list is emptied and the flag lowered before the hits are dealt, so a storm that a
        // hit sets off is kept for a later update.
        const std::vector<int> colors = std::exchange(stormColors_, {});
        BaseItem::setShockedByStorm(false);
        for (int color : colors) onSpecialDisposed(Integer::create(color + ColorCause));
    }
    updateWaterMarkPos();
}

// The splashes sway with the basket.
void BalloonBasketItem::updateWaterMarkPos() {
    // The bone's position is in the skeleton's space, which is shifted and scaled by half, so it
    // goes through world space into this node's.
    if (basket_ && waterMark_ && basket_->hasBone(Bone))
        waterMark_->setPosition(convertToNodeSpace(basket_->convertToWorldSpace(basket_->bonePosition(Bone))));
}

float BalloonBasketItem::shocked(Ref *cause) {
    BalloonBasketItem &basket = whole();
    // Keeps a hit during the explosion from starting a second one.
    if (basket.isAllBalloonBomb()) return 0;
    const auto *match = dynamic_cast<MatchPattern *>(cause);
    // wayToMatch() is asked of the part that was struck, whereas the balloon is taken from the
    // main part. A match bursts only a balloon of its own colour.
    if (match && tile_) return wayToMatch(*match) ? basket.tryDropOneContent(match->getColor()) : 0;
    const auto *number = dynamic_cast<Integer *>(cause);
    // 103 means colour 3. A number outside 1 to LastColor, or a cause that is no number, becomes a
    // hit without a colour, which can burst any balloon.
    const int color = number ? number->value() - ColorCause : AnyColor;
    return basket.tryDropOneContent(color >= 1 && color <= LastColor ? color : AnyColor);
}

// Also true without balloons, so a basket that got none takes no hits and its missing water mark
// is not touched.
bool BalloonBasketItem::isAllBalloonBomb() const { return std::ranges::all_of(balloons_, &BalloonSprite::getHasBomb); }

int BalloonBasketItem::getHitsTaken() const {
    return int(std::ranges::count_if(balloons_, &BalloonSprite::getHasBomb));
}

int BalloonBasketItem::getShouldBombBalloonIndex(int color) const {
    std::vector<int> left;
    for (int i = 0; i < int(balloons_.size()); ++i) {
        const BalloonSprite &balloon = *balloons_[std::size_t(i)];
        if (!balloon.getHasBomb() && (color == AnyColor || balloon.getBalloonColor() == color)) left.push_back(i);
    }
    if (left.empty()) return -1;
    // A coloured hit takes the first match in order: with colours 1, 3, 3, colour 3 takes index 1
    // and the next time index 2. A hit without a colour draws among those left.
    if (color != AnyColor) return left.front();
    const int drawn = RandomGenerator::getInstance()->randomArrayIndex(int(left.size()));
    return drawn >= 0 && drawn < int(left.size()) ? left[std::size_t(drawn)] : -1;
}

// Returns the seconds until the basket is gone, or 0 while it stays. A colour with no balloon left
// changes nothing and plays nothing.
float BalloonBasketItem::tryDropOneContent(int color) {
    const int index = getShouldBombBalloonIndex(color);
    if (index < 0) return 0;
    for (int i = 0; i < int(balloons_.size()); ++i)
        if (i != index) balloons_[std::size_t(i)]->playShockedAnimation();
    balloons_[std::size_t(index)]->playBombAnimation();
    waterMark_->playBombAnimation(index);
    playBasketShockAnimation();
    // Relies on playBombAnimation() having marked the balloon as burst by now; otherwise the last
    // balloon would not set off the explosion.
    if (!isAllBalloonBomb() || !tile_) return 0;
    explode();
    return Gone;
}

void BalloonBasketItem::explode() {
    addDisposingBalloonBasket();
    // Held by each of the steps, so the basket outlives them even if it is taken off the board
    // meanwhile.
    const RefPtr<BalloonBasketItem> self = this;
    ItemDisposeHelper *later = ItemDisposeHelper::getInstance();
    later->insert(Burst, [self] {
        self->playBasketBombAnimation();
        self->playBombLight();
    });
    later->insert(Blast, [self] {
        self->disposedGridEdges();
        self->disposedOthers();
    });
    // The lock is made now, not when the step runs, and lives as long as the step's function. It
    // therefore covers the whole second from the last balloon to the drop.
    later->insert(Gone, [self, lock = std::make_shared<DropLock>(tile_->getPoint())] {
        self->disattachLargeItem();
        subDisposingBalloonBasket();
        self->removeFromParent();
        // The drop is tried last, once the basket has let go of its cells.
        if (Board *board = Board::instance()) board->tryToDrop(0, self->tile_->getPoint());
    });
}

void BalloonBasketItem::stopBasketSpine() {
    if (!basket_) return;
    basket_->stopAllActions();
    basket_->clearTracks();
    basket_->setToSetupPose();
}

void BalloonBasketItem::playBasketAnimation(const char *name) {
    // Clears what is left of an earlier animation, so a hit in the middle of a shake starts again
    // from the setup pose.
    stopBasketSpine();
    if (basket_) basket_->play(0, name, false);
}

void BalloonBasketItem::playBasketShockAnimation() { playBasketAnimation("qiqiu_diban_2_zhuangji"); }

void BalloonBasketItem::playBasketBombAnimation() {
    playBasketAnimation("qiqiu_diban_3_baozha_diban");
    // Baskets that burst within 100 ms of each other share one sound.
    SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/balloonBasket_basket.mp3", 100);
    waterMark_->setVisible(false);
}

void BalloonBasketItem::playBombLight() {
    if (Board *board = Board::instance()) board->playScreenStormAnimation(getLargeItemCenterWorldPoint(), LightDelay);
}

void BalloonBasketItem::disposedGridEdges() {
    const Board *board = Board::instance();
    if (!board || !tile_) return;
    const std::vector<Vec2> own = getLargeItemCoveredTilePos();
    const auto isOwn = [&](Vec2 cell) { return std::ranges::find(own, cell) != own.end(); };
    std::vector<RefPtr<GridEdge>> edges;
    const auto collect = [&](int type, Vec2 toOtherSide) {
        // Runs one past the last cell: a slot holds the edge on its left or upper side, so the
        // window's right and lower borders lie in the slots after the end.
        for (int x = 0; x <= WindowSize; ++x)
            for (int y = 0; y <= WindowSize; ++y) {
                const Vec2 slot{float(x), float(y)};
                // An edge with the basket's own cells on both sides is spared.
                if (isOwn(slot) && isOwn(slot + toOtherSide)) continue;
                if (GridEdge *edge = board->getGridEdge(slot, type, GridEdge::AnyCode)) edges.emplace_back(edge);
            }
    };
    collect(GridEdge::Vertical, ToLeft);
    collect(GridEdge::Horizontal, Above);
    // Struck only after all are collected, so that changes made by a hit cannot disturb the
    // search. The references keep the edges alive until their turn.
    for (GridEdge *edge : edges) edge->onSpecialDisposed();
}

void BalloonBasketItem::disposedOthers() {
    const Board *board = Board::instance();
    if (!board) return;
    // Cells in motion and the basket's own are left out; the rest of the window is struck, not
    // just the neighbours.
    CellSet leftOut = board->getMovingPoint();
    for (Vec2 cell : getLargeItemCoveredTilePos()) leftOut.insert(cell);
    std::vector<Vec2> cells;
    std::ranges::copy_if(WindowCells, std::back_inserter(cells), [&](Vec2 cell) { return !leftOut.contains(cell); });
    LargeItem::removeInvalidDisposePoints(cells, false, nullptr);

    const PointGroup together(cells);
    ItemDisposeHelper *hits = ItemDisposeHelper::getInstance();
    for (Vec2 cell : cells) {
        const BaseItem *item = board->getItem(cell);
        // A falling item does not count as resting in the cell, so there the blast reaches only
        // the two floors listed above.
        if (!item || item->isFalling()) {
            for (int type : FloorsBelowNothing)
                if (const RefPtr<BaseBottomElement> floor =
                        board->getBottomElementByBottomType(int(cell.x), int(cell.y), type))
                    floor->onDisposed(nullptr);
            continue;
        }
        // A boost already due to go off is left to do so by itself.
        if (const auto *boost = dynamic_cast<const BoostItem *>(item); boost && boost->getToBeDisposed()) continue;
        // Each cell gets the hit from nearby first and the direct one second, both without delay.
        // All cells are passed as one group.
        hits->nearByDisposeItemAfterSomeTime(0, cell, together, NearDisposeType::Near);
        hits->disposeItemAfterSomeTime(0, cell);
    }
    SoundModel::instance()->playEffect("Music/Effect/Combo6.mp3");
}
