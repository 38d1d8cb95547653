/*
 * Runs a pot that swallows pieces until none is missing and then counts as one collected goal. Two
 * counters do the work: missing_ falls as soon as a piece sets off and decides when the pot is
 * full, while shown_ falls when the piece lands and drives the label and the filling. Pieces come
 * in through tryToFillPumpkinItem(), and freezePumpkinItem() is to be called after them, since it
 * is what closes a pot with nothing missing. The spoon does both steps itself. Once full_ is set,
 * the pot takes nothing more.
 */
#include "Blockers/Flowers/PumpkinItem.h"

#include "App/SoundModel.h"
#include "App/Utility.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Engine/ParticleManager.h"
#include "Engine/Show.h"
#include "Items/DemoBoard.h"
#include "Items/NormalItem.h"
#include "Level/TargetData.h"
#include "Match/DropLockItemManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"

#include <algorithm>
#include <memory>

namespace {

constexpr int GoalCode = 7001; // of every pot, whatever fits in
constexpr int PotZ = 3, SloganZ = 51;
// FullTime is the length of a jump, 0.3 seconds over and 0.2 down, and also of the closing
// animation.
constexpr float LabelScale = 0.7f, FullTime = 0.5f, SpoonDelay = 0.2f;
constexpr int LastInTurn = 3; // of the pieces that jump one after the other
constexpr float EachInTurn = 0.25f;

// A piece's position is the corner of its cell, hence the half cell added to reach the middle.
void burst(const NormalItem &piece, Node *board) {
    const Vec2 middle = piece.getPosition() + Vec2(CellSize / 2, CellSize / 2);
    if (ParticleSystem *splinters = ParticleManager::getInstance()->getNormalItemDisposeParticle(piece.getColor())) {
        splinters->setAutoRemoveOnFinish(true);
        splinters->setPosition(middle);
        board->addChild(splinters, 12);
    }
    if (ParticleSystem *stars = addParticles(board, "Effect/NormalDisposeStar.plist", middle, 11))
        stars->setTotalParticles(10);
}

} // namespace

void PumpkinItem::build() {
    BaseItem::build();
    addContentSprite();
    // Anchored at the foot, so the squash in takeIn() spreads the pot while its base stays in
    // place.
    contentSprite_->setAnchorPoint({0.5f, 0});
    contentSprite_->setCascadeOpacityEnabled(true);
    label_ = Label::createStrip("UI/general_number_atlas_small.png", Size(25, 33), '0', "");
    if (label_) {
        label_->setPosition({54, 10});
        label_->setScale(LabelScale);
        label_->setAdditionalKerning(-6);
        addChild(label_, 3);
    }
    syrup_ = Sprite::create();
    syrup_->setPosition({74, 74});
    contentSprite_->addChild(syrup_, 2);
    plug_ = addPicture(contentSprite_, "Item/Pumpkin/PumpkinPotPlug1.png", {74, 168});
    filling_ = ProgressBar::createBar(Sprite::create("Item/Pumpkin/PumpkinPotRainbow.png"), ProgressBar::From::Below);
    if (filling_) {
        filling_->setAnchorPoint({0.5f, 0});
        filling_->setPosition({74, 0});
        contentSprite_->addChild(filling_, 1);
    }
    FrameCache::loadSheet("Item/Pumpkin/Syrup.plist");
}

bool PumpkinItem::reset(int code) {
    if (!BaseItem::reset(code)) return false;
    // A code ending in 015 makes a pot for 15 pieces, with nothing in it yet.
    capacity_ = missing_ = shown_ = code % 1000;
    full_ = false;
    setLocalZOrder(PotZ);
    updateContent();
    return true;
}

void PumpkinItem::updateContent() {
    showPicture("Item/Pumpkin/PumpkinPotEmpty.png");
    contentSprite_->setPosition({CellSize / 2, 0});
    showCount(shown_);
    syrup_->setVisible(false);
    if (plug_) plug_->setVisible(false);
    if (filling_) filling_->setPercentage(0);
}

// With room for 20 and 5 missing this gives 75. A count below zero, as after pouring in more than
// was missing, is cut to 100, and a capacity of 0 does not divide by zero.
float PumpkinItem::percentage(int missing) const {
    return std::min(100.f, 100.f * float(capacity_ - missing) / float(std::max(1, capacity_)));
}

void PumpkinItem::showCount(int count) {
    if (!label_) return;
    label_->setVisible(count >= 1);
    label_->setString(num2str(count));
}

// Called when something lands. The bar is first set to the level before this intake, so a rise
// still running from the last piece does not leave it behind. shown_ may drop below zero; the
// label is then hidden and the bar stays full.
void PumpkinItem::takeIn(int count) {
    const float before = percentage(shown_);
    shown_ -= count;
    if (filling_) {
        filling_->setPercentage(before);
        if (before < 100) filling_->runAction(act::progressTo(0.2f, percentage(shown_)));
    }
    showCount(shown_);
    if (label_ && shown_ >= 1)
        label_->runAction(act::sequence(
            {act::easeOut(act::scaleTo(0.05f, 0.8f), 2.5f), act::easeIn(act::scaleTo(0.05f, LabelScale), 2.5f)}));
    contentSprite_->runAction(act::sequence(
        {act::easeOut(act::scaleTo(0.1f, 0.62f, 0.48f), 2.5f), act::easeIn(act::scaleTo(0.1f, 0.5f), 2.5f)}));
}

float PumpkinItem::playItemJumpAnimation(const NormalItem *piece) {
    Node *board = getParent();
    if (!piece || !board) return 0;
    // Counted at the start of the flight, so a check made while pieces are in the air already
    // knows that the pot will be full.
    missing_ = std::max(0, missing_ - 1);
    // Pieces leave a quarter of a second apart by their order. From the third on they share a wait
    // of 0.75 seconds, so a long row does not hold up the board.
    const float wait = float(std::min(piece->getDisposeAnimOrder(), LastInTurn)) * EachInTurn;
    if (piece->getType() == PieceType) burst(*piece, board);
    Sprite *flying = addPicture(board, getResouceName(piece->getItemCode()),
                                piece->getPosition() + Vec2(CellSize / 2, CellSize / 2), 9);
    // Without a picture the piece still counts, at once instead of on landing.
    if (!flying) {
        takeIn(1);
        return wait + FullTime;
    }
    fitToCell(flying);
    flying->setVisible(false);
    const Vec2 pot = getPosition();
    flying->runAction(act::sequence({
        act::wait(wait),
        act::show(),
        act::together({act::jumpTo(0.3f, pot + Vec2(37, 107), 70, 1), act::rotateBy(0.3f, 180)}),
        act::call([flying] { flying->setLocalZOrder(2); }), // behind the rim
        act::together({act::moveTo(0.2f, pot + Vec2(37, 47)), act::scaleTo(0.2f, 0.37f, 0.5f)}),
        act::call([self = RefPtr<PumpkinItem>(this)] {
            self->takeIn(1);
            SoundModel::instance()->playEffect("Music/Effect/CollectJelly.mp3");
        }),
        act::removeSelf(),
    }));
    return wait + FullTime;
}

float PumpkinItem::tryToFillPumpkinItem(MatchPattern *, NormalItem *piece) {
    if (full_) return 0;
    const float time = playItemJumpAnimation(piece);
    // While there is room the board waits just 0.3 seconds. The piece that fills the pot returns
    // its full time: with order 2 that is 0.5 + 0.5 = 1 second, so it lands before the pot closes.
    return piece && piece->getTile() && missing_ > 0 ? 0.3f : time;
}

float PumpkinItem::freezePumpkinItem(float delay) {
    if (missing_ > 0 || full_) return 0;
    addScoreForSpecialItem(this);
    return playItemFullAnimation(delay);
}

// An Integer pours its value, any other object pours one, and null pours half a pot rounded up, 8
// of 15, and shows the slogan. missing_ stops at zero, whatever is poured.
float PumpkinItem::onPowerSpoonUse(Ref *count) {
    if (full_) return 0;
    const auto *number = dynamic_cast<Integer *>(count);
    const int poured = number ? number->value() : count ? 1 : halfAPot();
    missing_ = std::max(0, missing_ - poured);
    takeIn(poured);
    if (Node *scene = count ? nullptr : LevelStage::instance().getNode())
        showSlogan(scene, LevelStage::inScene(this, {37, 37}), LevelStage::inScene(this, {37, 100}), SloganZ);
    return freezePumpkinItem(SpoonDelay);
}

// Rises for 0.9 seconds, the same time that its fading in, waiting and fading out add up to.
void PumpkinItem::showSlogan(Node *layer, Vec2 from, Vec2 to, int z) {
    Sprite *slogan = addPicture(layer, "Item/Pumpkin/PumpkinSlogan.png", from, z);
    if (!slogan) return;
    slogan->setScale(0.5f);
    slogan->setOpacity(0);
    slogan->runAction(
        act::sequence({act::together({act::easeOut(act::moveTo(0.9f, to), 2.5f),
                                      act::sequence({act::fadeIn(0.2f), act::wait(0.5f), act::fadeOut(0.2f)})}),
                       act::removeSelf()}));
}

void PumpkinItem::pumpkinSyrupAnimation() {
    syrup_->setVisible(true);
    if (IntervalAction *film = Utility::getFrameAnimate("Syrup_00%d.png", 1, 5, 0.06f, 1)) syrup_->runAction(film);
}

float PumpkinItem::playItemFullAnimation(float delay) {
    // Set before anything is played, so a second call to freezePumpkinItem() during the animation
    // neither scores nor collects again.
    full_ = true;
    if (plug_) {
        plug_->setOpacity(0);
        plug_->runAction(
            act::sequence({act::wait(delay), act::show(), act::fadeIn(0.1f), act::moveTo(0.2f, {74, 134})}));
    }
    runAction(act::sequence(
        {act::wait(delay), act::call([this] { pumpkinSyrupAnimation(); }), act::wait(0.3f), act::call([this] {
             // The four turns add up to zero, so the pot ends upright. They and the fade take 0.2
             // seconds after the 0.3 of syrup, which makes up FullTime.
             contentSprite_->runAction(act::together(
                 {act::fadeOut(0.2f), act::sequence({act::rotateBy(0.05f, -10), act::rotateBy(0.05f, 20),
                                                     act::rotateBy(0.05f, -20), act::rotateBy(0.05f, 10)})}));
         })}));
    if (!tile_) return delay + FullTime;
    // Copied now, because the cell is still needed after the pot has left the board.
    const Vec2 cell = tile_->getPoint();
    auto held = std::make_shared<DropLock>(cell); // the fall waits for the pot
    ItemDisposeHelper::getInstance()->insert(
        delay + FullTime, [self = RefPtr<PumpkinItem>(this), cell, held]() mutable {
            const bool wanted = LevelStage::collect(self->tile_, TargetData::Item, GoalCode, 1, self->itemCode_);
            SoundModel::instance()->playEffect(wanted ? "Music/Effect/PumpkinCollect.mp3"
                                                      : "Music/Effect/DarkCloudsSpread.mp3");
            self->leaveBoard(0);
            // The lock is let go before the drop is asked for, or the pot's own lock would still
            // hold the cell.
            held.reset();
            if (Board *board = Board::instance()) board->tryToDrop(0, cell);
        });
    return delay + FullTime;
}

// Shows one spoonful without closing the pot or counting a goal: a pot for 15 goes down to 7.
float PumpkinItem::onSpecialDisposedForGuideBoard(DemoBoard *demo) {
    if (!demo) return 0;
    missing_ -= halfAPot();
    if (filling_) filling_->setPercentage(0);
    takeIn(halfAPot());
    showSlogan(demo->getBoardNode(), getPosition() + Vec2(37, 37), getPosition() + Vec2(37, 100), 10);
    return 0.7f;
}
