/*
 * Takes a gum through its clearing: onDisposed() scores it, blows its bubble, takes it off the
 * board and gives ItemDisposeHelper the later steps, with delays counted from the clearing. The
 * bubble joins a shared set at once, and a delayed flyingBubbles2Target() sends off whatever waits
 * there by then. disposing_ is raised by either way of clearing and lowered by reset(), so a gum
 * is cleared once per use. The guide board has a path of its own, which picks a piece, flies to it
 * and wraps it without that shared set.
 */
#include "Blockers/Bubbles/BubbleGumItem.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/BoardPieces.h"
#include "Board/ItemPool.h"
#include "Board/LevelStage.h"
#include "Engine/ParticleManager.h"
#include "Engine/Show.h"
#include "Items/DemoBoard.h"
#include "Level/WinConditionManager.h"
#include "Match/DropLockItemManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Match/MatchPattern.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostCodes.h"
#include "platform/action/Actions.h"
#include "platform/base/Clock.h"

#include <algorithm>

namespace {

constexpr char Gum[] = "Item/Bubble/paopaotang";
constexpr int SoundGap = 100;
constexpr Vec2 Middle{CellSize / 2, CellSize / 2};

// Seconds from the clearing on.
constexpr float BoostBegins = 0.3f, BoostStands = 0.5f, RefillComes = 0.6f, BubblesLeave = 0.8f, GumIsGone = 1.1f;

void play100(const char *sound) { SoundModel::instance()->playEffectWithMinDurationLimit(sound, SoundGap); }

} // namespace

void BubbleGumItem::build() {
    DroppableItem::build();
    addContentSprite(1);
}

bool BubbleGumItem::reset(int code) {
    const int color = code % 10;
    // The last digit of the code is the colour. A code of another type, or one that ends in 0, is
    // refused before the base class or the skeleton is touched.
    if (itemCode2ItemType(code) != BubbleGumType || color == 0 || !DroppableItem::reset(code)) return false;
    disposing_ = false;
    // The colour's name goes into the making of the skeleton, so a reset makes a new one. The old
    // one has to go first, or two would lie on the content sprite.
    if (gum_) gum_->removeFromParent();
    gum_ = addSkeleton(contentSprite_, Gum, {{-3, -3}, 0.53f}, std::string(Gum) + "_" + colorCode2ColorName(color));
    if (gum_)
        play(gum_, "PPT_jingzhi", true);
    else
        showPicture(getResouceName(code));
    return true;
}

// Gives 0 when there is nothing to clear or the game is won, otherwise at least 0.3 seconds, and
// more if the floor below takes longer.
float BubbleGumItem::onDisposed(Ref *cause) {
    if (disposing_ || !getParent() || !tile_) return 0;
    Board *board = Board::instance();
    if (!board) return 0;
    // The boost step captures this reference and moves contentSprite_ after the gum has left the
    // board, so the item has to outlast this call.
    const RefPtr<BubbleGumItem> self = this;
    const Vec2 cell = tile_->getPoint();
    disposing_ = true;
    // After the win the gum only makes room: no score, bubble or boost, and the drop is asked for
    // without delay.
    if (WinConditionManager::instance()->isWin()) {
        leaveBoard(0);
        board->tryToDrop(0, cell);
        return 0;
    }
    SoundModel::instance()->vibrate();
    addScoreForSpecialItem(this);
    chargeCharacter();
    blowBubble();
    LevelStage::collect(*this, itemCode_, 1);

    // A refill of the key cell would be replaced by the boost, and might be a collectable.
    const int boostType = MatchPattern::boostTypeOf(cause);
    if (boostType && cell == keyPoint_) tile_->setItem(nullptr);
    leaveBoard(GumIsGone);
    const float floorTime = trytoBreakBottomItem();
    // A boost begun at 0.3 seconds stands at 0.5, a tenth of a second before this drop.
    board->tryToDrop(RefillComes, cell);
    ItemDisposeHelper *later = ItemDisposeHelper::getInstance();
    if (boostType) later->insert(BoostBegins, [self, boostType] { self->makeBoost(boostType); });
    // Captures nothing, as the call is for all waiting bubbles: the first of several gums takes
    // along those of the others.
    later->insert(BubblesLeave, [] { flyingBubbles2Target(); });
    return std::max(floorTime, BoostBegins);
}

void BubbleGumItem::blowBubble() {
    play(gum_, "zhakai");
    // The film gets 0.8 seconds, the same as BubblesLeave, so it ends when the waiting bubbles set
    // off. Change the two together.
    playOnce(LevelStage::instance().getNode(), "Item/Bubble/Blowing", "Blowing",
             {LevelStage::inScene(this, {CellSize / 2, 137}), 0.4f, 100}, 0.8f);
    play100("Music/Effect/bubble_gum_bomb.mp3");
    addFlyingBubble(getPosition());
    play100("Music/Effect/bubble_fly.mp3");
}

// The gum on the match's key cell shrinks into the boost, all others glide there.
void BubbleGumItem::makeBoost(int type) {
    const float half = contentSprite_->getScale() / 2;
    if (tile_->getPoint() != keyPoint_) {
        // The sprite's position counts from the item's corner, so the item's own position is taken
        // off. For a key cell one to the right this gives 1.5 cells across and half a cell up, the
        // middle of that cell.
        const Vec2 key = cellCorner(keyPoint_) - getPosition() + Middle;
        contentSprite_->runAction(act::easeIn(act::moveTo(0.14f, key), 3));
        contentSprite_->runAction(act::easeIn(act::scaleTo(0.14f, half), 3));
        return;
    }
    contentSprite_->runAction(act::easeIn(act::scaleTo(BoostStands - BoostBegins, half), 3));
    // The callback owns the lock, so it is held for the 0.2 seconds until the boost is set and
    // goes when the callback is destroyed.
    const auto lock = std::make_shared<DropLock>(keyPoint_);
    ItemDisposeHelper::getInstance()->insert(BoostStands - BoostBegins, [lock, type, tile = tile_] {
        BaseItem *boost = ItemPool::instance()->createItem(boostCodeOfPattern(type));
        // onDisposed() has emptied the key cell, so without a boost something else must fill it.
        if (!boost) return createNewItemIfNecessary(tile);
        Board::instance()->changeItem(tile->getX(), tile->getY(), boost);
        if (auto *piece = dynamic_cast<BoostPiece *>(boost)) piece->playCreateItemEffect();
        play100("Music/Effect/clayDispose.mp3");
    });
}

void BubbleGumItem::showSelectStatus() {
    play(gum_, "dianji");
    if (gum_) gum_->queue(0, "PPT_jingzhi", true);
    DroppableItem::showSelectStatus();
}

float BubbleGumItem::onSpecialDisposedForGuideBoard(DemoBoard *demo) {
    if (disposing_ || !demo || !tile_) return 0;
    disposing_ = true;
    // removeFromParent() may drop the last other reference; this one keeps the item until the
    // method ends.
    const RefPtr<BubbleGumItem> alive = this;
    Node *layer = demo->getContentLayer();
    constexpr int SpoonId = 1, Stars = 10;
    if (ParticleSystem *pieces = ParticleManager::getInstance()->getNormalItemDisposeParticle(getColor())) {
        pieces->setAutoRemoveOnFinish(true);
        pieces->setPosition(getPosition() + Middle);
        layer->addChild(pieces, 10);
    }
    if (ParticleSystem *stars = addParticles(layer, "Effect/NormalDisposeStar.plist", getPosition() + Middle, 10))
        stars->setTotalParticles(Stars);
    if (Skeleton *puff = playOnce(layer, "Item/Bubble/qipao_01", "chupaopao",
                                  {getPosition() + Vec2(CellSize / 2, 39), 0.5f, 5}, 0.45f))
        puff->queue(0, "jingzhi", true);
    // Stops at the first bubble that finds no piece. With SpoonId and two free pieces, two bubbles
    // fly and the third only rises and fades.
    for (int left = demo->getPowerID() == SpoonId ? 3 : 1; left > 0 && flyToPieceOfDemo(*demo); --left) {
    }
    tile_->setItem(nullptr);
    removeFromParent();
    return 0;
}

// False when there is none: the bubble rises and is gone.
bool BubbleGumItem::flyToPieceOfDemo(DemoBoard &demo) {
    constexpr float Rise = 45, RiseTime = 0.30681816f, Wait = 0.45f;
    std::vector<Vec2> pieces;
    for (int x = 0; x < demo.getGuideBoardWidth(); ++x)
        for (int y = 0; y < demo.getGuideBoardHeight(); ++y) {
            const Vec2 cell{float(x), float(y)};
            const BaseItem *item = demo.getItem(cell);
            // A marked cell already has a bubble on its way. Its piece is wrapped only on arrival,
            // so without the mark a second bubble could choose it too.
            if (item && item->getType() == PieceType && !demo.isMarked(cell)) pieces.push_back(cell);
        }
    const Vec2 start = getPosition() + Vec2(0, 103);
    Node *flight = showBubble(demo.getContentLayer(), start, CellSize, 5);
    if (flight) flight->setVisible(false);
    if (pieces.empty()) {
        if (flight)
            flight->runAction(act::sequence({act::wait(Wait), act::show(),
                                             act::together({act::moveBy(RiseTime, {0, Rise}), act::fadeOut(RiseTime)}),
                                             act::removeSelf()}));
        return false;
    }
    // The product is cut down to an index: with four pieces, 0.6 gives 2.4 and so the third. It
    // stays in range as long as the number drawn is below 1.
    const Vec2 cell = pieces[std::size_t(Dice::next01() * float(pieces.size()))];
    demo.mark(cell);
    if (!flight) return true; // a demonstration is nothing but looks
    const Vec2 end = tile2OrdinaryPos(cell, demo.getGuideBoardHeight(), DemoBoard::Margin);
    const BezierPath path{end, start + Vec2(0, 10), end + Vec2(end.x < start.x ? -10.f : 10.f, 10)};
    flight->runAction(act::sequence({act::wait(Wait), act::show(), act::moveBy(RiseTime, {0, Rise}),
                                     act::easeInOut(act::bezierTo(0.8f, path), 2), act::call([&demo, cell] {
                                         // Looked up again on arrival, about 1.56 seconds after
                                         // the start: the bubble takes the colour of the piece
                                         // that is there by then, and wraps nothing if the cell is
                                         // empty. The demo is held by reference and must outlive
                                         // the flight.
                                         const BaseItem *piece = demo.getItem(cell);
                                         BaseItem *wrapped =
                                             piece ? ItemPool::instance()->createItem(piece->getColor() + InBubble)
                                                   : nullptr;
                                         if (wrapped) demo.changeItem(int(cell.x), int(cell.y), wrapped);
                                     }),
                                     act::removeSelf()}));
    return true;
}
