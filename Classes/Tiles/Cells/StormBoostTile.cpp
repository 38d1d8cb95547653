/*
 * Runs the storm, which picks a colour and clears its pieces by stars that hit them a second
 * later. Preparation or traversal fixes the colour and the target cells, the duration methods
 * answer from those cells, and disposal sends the flights and turns the tile into a normal one.
 * The hits are queued functions that look the board up afresh, since pieces may have moved or gone
 * by then. All storms share the set of colours already taken, which lasts until
 * clearAffectedColors() is called.
 */
#include "Tiles/Cells/StormBoostTile.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "App/Utility.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/JamDecoration.h"
#include "Items/DisposeNearItem.h"
#include "Items/NormalItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Match/DisposeChainModel.h"
#include "Match/DropLockItemManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Match/MatchPattern.h"
#include "Match/StormShockHelper.h"
#include "Tiles/Cells/StormFlight.h"
#include "Tiles/ColorCells.h"
#include "platform/action/Actions.h"
#include "platform/scene/Clipping.h"

#include <algorithm>
#include <map>
#include <memory>
#include <set>

namespace {

constexpr float Rest = 0.2f; // after the last flight
constexpr int FlashZ = 14;
constexpr float WindowEdge = 3; // of the cell's frame

// Colours of pieces that stand for a whole kind, and what clears them.
constexpr int Uncoloured[] = {-1, 21, 22, 23, 24, 25}, OneKind[] = {24, 25}, OtherKind[] = {21, 22, 23};

// Filled when a storm fires and read when one without a usable colour of its own looks for the
// most frequent.
std::set<int> takenColors;

// Cells whose piece is not a NormalItem don't count. The map is sorted by colour, which settles
// ties in getDisposeColor().
std::map<int, int> countColors(const Board &board) {
    std::map<int, int> counts;
    for (Vec2 cell : WindowCells)
        if (const auto *piece = dynamic_cast<const NormalItem *>(board.getItem(cell))) ++counts[piece->getColor()];
    return counts;
}

// Runs at the end of a flight, so the cell may be empty by now, or its piece falling or locked;
// then nothing happens.
void hit(Vec2 cell, int color, bool carriesJam) {
    Board *board = Board::instance();
    // These references keep tile and piece alive through the calls below, which may take them off
    // the board.
    const RefPtr<BaseTile> tile = board ? board->getTile(cell) : nullptr;
    const RefPtr<BaseItem> item = tile ? tile->getItem() : nullptr;
    if (!item || item->isFalling() || DropLockItemManager::getInstance()->isLockItem(item)) return;
    DisposeNearItem::tryToBreakNearItem(cell, NearDisposeType::Storm);
    StormShockHelper::shockStormShockedItems(cell, color);
    if (carriesJam) board->addJamDecoration(int(cell.x), int(cell.y), 0);
    // A flower takes the hit with its colour instead of being disposed of, and its cell doesn't
    // light up.
    if (item->getType() == FlowerType) {
        tile->onHit(color);
        return;
    }
    tile->onSpecialDisposed(nullptr);
    BoostTile::runTileLightenAnimation(int(cell.x), int(cell.y), 0);
}

} // namespace

StormBoostTile *StormBoostTile::create(int x, int y) { return createRef<StormBoostTile>(x, y, StormTile); }

bool StormBoostTile::init(int x, int y, int code) {
    // The rainbow is made once and outlives a second init(). An empty sprite replaces a picture
    // that can't be loaded, so the other methods may use rainbow_ without a test.
    if (!rainbow_) {
        rainbow_ = Sprite::create("boost_rainbow_colour.png");
        if (!rainbow_) rainbow_ = Sprite::create();
        addChild(putInWindow(rainbow_), -1);
    }
    activatedColor_ = -1;
    disposedPatternColor_ = 0;
    hitCells_.clear();
    chained_ = durationReported_ = false;
    return BoostTile::init(x, y, code);
}

Node *StormBoostTile::putInWindow(Sprite *rainbow) {
    const float side = CellSize - 2 * WindowEdge;
    // Clips the picture to the cell without its frame, 3 units less on each side, so its corners
    // don't show as it turns.
    ClippingRect *window = ClippingRect::create({side, side});
    window->setPosition(WindowEdge, WindowEdge);
    rainbow->setScale(0.5f);
    rainbow->setPosition(side / 2, side / 2);
    window->addChild(rainbow);
    return window;
}

void StormBoostTile::updateContent() {
    BoostTile::updateContent();
    showPicture("boost_rainbow_frame.png");
    // Without this each update would add one more rotation. It may also cut off a blink or fade
    // halfway, hence the full opacity next.
    rainbow_->stopAllActions();
    rainbow_->setOpacity(255);
    const bool blinks = needBlink();
    rainbow_->runAction(act::repeatForever(act::rotateBy(1, -360)));
    if (blinks) rainbow_->runAction(blink());
}

void StormBoostTile::clearAffectedColors() { takenColors.clear(); }

int StormBoostTile::getDisposeColor() const {
    const int own = getColor();
    // The piece on the tile decides, by its last digit: 13 clears colour 3. A storm set off by
    // another of the same colour skips this.
    if (getItem() && !chained_ && !isOneOf(Uncoloured, own)) return own % 10;
    if (isOneOf(OneKind, own)) return 24;
    if (isOneOf(OtherKind, own)) return 21;

    const Board *board = Board::instance();
    int best = 0, most = 0;
    for (const auto &[color, count] : board ? countColors(*board) : std::map<int, int>()) {
        // Only a higher count replaces the best, so the lower colour wins a tie: with 9 of colour
        // 1 and 12 each of 2 and 4 the answer is 2, or 4 once 2 is taken. If no colour is left, it
        // stays 0.
        if (count <= most || takenColors.contains(color) || (getItem() && color == own)) continue;
        best = color;
        most = count;
    }
    return best;
}

std::vector<Vec2> StormBoostTile::getAffectedPoints(int color, Vec2 own, const MatchPattern *match) {
    return findColorCells(color, own, match);
}

void StormBoostTile::clearAffectedPoints() {
    hitCells_.clear();
    // 0 and not -1, because disposal would choose a colour anew for anything below 0.
    activatedColor_ = 0;
}

void StormBoostTile::onPreparation() {
    // Colour and cells have to stand before the base method runs, as mayChainTo() and
    // getAffectedPoints() answer from them.
    activatedColor_ = getDisposeColor();
    hitCells_ = getAffectedPoints(activatedColor_, getPoint(), nullptr);
    BoostTile::onPreparation();
}

void StormBoostTile::onTraverse(Ref *cause) {
    activatedColor_ = getDisposeColor();
    // A cause that is null or no match gives a null pattern here.
    hitCells_ = getAffectedPoints(activatedColor_, getPoint(), dynamic_cast<MatchPattern *>(cause));
    BoostTile::onTraverse(cause);
}

// Another storm on a piece of this one's colour takes a new colour, or none at all.
bool StormBoostTile::mayChainTo(BaseTile &tile) {
    auto *other = dynamic_cast<StormBoostTile *>(&tile);
    if (!other || !other->getItem() || other->getColor() != activatedColor_) return true;
    if (BoardPlayModel::instance()->getIsStormOverDispose()) {
        // Makes the other storm's getDisposeColor() pass over its piece's colour and take the most
        // frequent one still free.
        other->chained_ = true;
        return true;
    }
    other->clearAffectedPoints();
    return false;
}

float StormBoostTile::onDisposed(Ref *cause) {
    // Holds the tile until the method ends, since becoming a normal tile may drop the last other
    // reference.
    const RefPtr<StormBoostTile> alive = this;
    // Only a storm that no preparation or traversal has reached still has to choose.
    if (activatedColor_ < 0) onTraverse(cause);
    BaseTile::onDisposed(cause);
    return fire();
}

float StormBoostTile::onSpecialDisposed(Ref *cause) {
    if (isUnderWeed()) return 0;
    const RefPtr<StormBoostTile> alive = this;
    if (activatedColor_ < 0) onTraverse(nullptr);
    const float wait = BaseTile::onSpecialDisposed(cause);
    return std::max(wait, fire());
}

float StormBoostTile::fire() {
    // Must come before the tile turns normal, as it reads the chosen cells, the colour and the
    // position.
    const float wait = disposeItems();
    becomeNormalTile();
    SoundModel::instance()->playEffect("Music/Effect/RainbowUse.mp3");
    return wait;
}

float StormBoostTile::disposeItems() {
    Board *board = Board::instance();
    if (!board || hitCells_.empty()) return 0;
    const Vec2 own = getPoint();
    const int color = activatedColor_;
    takenColors.insert(color);
    // Read now and handed to each hit, which happens a second later.
    const bool carriesJam = board->getJamDecoration(own);
    // Chosen a while ago, in a long cascade.
    const std::vector<Vec2> current = getAffectedPoints(color, own, nullptr);
    float longest = 0;
    for (Vec2 cell : hitCells_) {
        // Only cells that were chosen then and still qualify now are hit.
        if (std::ranges::find(current, cell) == current.end()) continue;
        longest = std::max({longest, board->getTile(cell)->getHitAnimationDuration(-1),
                            StormShockHelper::getStormShockedDuring(cell)});
        StormFlight::fly(own, cell, StormFlight::Clearing);
        // The piece waits for its hit, whatever falls around it.
        ItemDisposeHelper::getInstance()->insert(
            StormFlight::Time, [=, held = std::make_shared<DropLock>(cell)]() mutable {
                // Lets go of the lock before the hit, not when the queued function is destroyed.
                held = nullptr;
                hit(cell, color, carriesJam);
                SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/RainbowReached.mp3", 10);
            });
    }
    board->tryToDrop(0, own);
    chained_ = false;
    // With a chain number of 1 and a longest animation of 0.5 this gives 1 + 0.2 + 0.5 = 1.7
    // seconds.
    return float(DisposeChainModel::getInstance()->getStormChainNum(own)) + Rest + longest;
}

// False when the time was told already.
bool StormBoostTile::startReport() {
    if (durationReported_) return false;
    // Set before any other tile is asked, so two storms that reach each other don't ask in
    // circles.
    durationReported_ = true;
    // A tile that the chain hasn't visited may have no targets yet, and the callers loop over them
    // next.
    if (!DisposeChainModel::getInstance()->isAlreadyVisited(getPoint())) onTraverse(nullptr);
    return true;
}

float StormBoostTile::getHitAnimationDuration(int) {
    const Board *board = Board::instance();
    if (!board || !startReport()) return 0;
    const DisposeChainModel *chain = DisposeChainModel::getInstance();
    const bool skipsAncestors = BoardPlayModel::instance()->getIsStormOverDispose();
    float longest = 0;
    for (Vec2 cell : hitCells_) {
        BaseTile *tile = board->getTile(cell);
        // When storms may set each other off, the cells that the chain reports here are left out
        // of the count.
        if (!tile || (skipsAncestors && chain->checkIsChild(cell, getPoint()))) continue;
        const bool isStorm = tile->getTileCode() == StormTile;
        // Flight time is not part of this answer; getSpecialDisposedDuration() adds it.
        longest = std::max(longest, isStorm ? tile->getHitAnimationDuration(-1) : tile->getSpecialDisposedDuration());
    }
    return restingItem() ? std::max(longest, BaseTile::getSpecialDisposedDuration()) : longest;
}

float StormBoostTile::getSpecialDisposedDuration() {
    const Board *board = Board::instance();
    if (!board || !startReport()) return 0;
    float longest = 0;
    for (Vec2 cell : hitCells_)
        if (BaseTile *tile = cell == getPoint() ? nullptr : board->getTile(cell))
            longest = std::max(longest, tile->getSpecialDisposedDuration());
    const float flights = float(DisposeChainModel::getInstance()->getStormChainNum(getPoint())) + Rest;
    // With a chain number of 2, a base time of 0.4 and a longest target of 0.5 the result is 0.5 +
    // max(2.2, 0.4) = 2.7 seconds.
    return longest + std::max(flights, BaseTile::getSpecialDisposedDuration());
}

int StormBoostTile::getAddAccumulateColor() {
    const Board *board = Board::instance();
    const int made = disposedPatternColor_;
    // Such a colour is cut to its last digit and stored that way: 14 becomes 4. It is preferred if
    // a goal wants it; otherwise one of the wanted colours is drawn at random.
    const bool isSet = made != 0 && (made < 6 || made == 7 || made == 8 || (made >= 11 && made <= 16));
    if (isSet) disposedPatternColor_ %= 10;
    std::vector<int> wanted;
    for (const auto &[color, count] : board ? countColors(*board) : std::map<int, int>())
        if (color != SuperPiece && WinConditionManager::instance()->getTargetIndex(TargetData::Item, color, false) >= 0)
            wanted.push_back(color);
    if (isSet && std::ranges::find(wanted, disposedPatternColor_) != wanted.end()) return disposedPatternColor_;
    if (wanted.empty()) return -1;
    return wanted[std::size_t(RandomGenerator::getInstance()->randomArrayIndex(int(wanted.size())))];
}

float StormBoostTile::onBoostCreated() {
    const int color = getAddAccumulateColor();
    BoostTile::onBoostCreated();
    SoundModel::instance()->playEffectWithNumLimit("Music/Effect/RainbowCreate.mp3", 5, 100);
    playBoostCreateAnimation();
    // Has to follow the base call, whose update of the picture would make the rainbow opaque
    // again. It stays hidden for 0.2 seconds while the flash plays.
    rainbow_->setOpacity(0);
    rainbow_->runAction(act::sequence({act::wait(0.2f), act::fadeIn(0.1f)}));

    const Board *board = Board::instance();
    bool flies = false;
    // With no wanted colour the list is empty, no star flies and the method returns 0.
    for (Vec2 cell : color < 0 ? std::vector<Vec2>() : getAffectedPoints(color, getPoint(), nullptr)) {
        const RefPtr<NormalItem> piece = board ? dynamic_cast<NormalItem *>(board->getItem(cell)) : nullptr;
        if (!piece) continue;
        StormFlight::fly(getPoint(), cell, StormFlight::Greeting);
        // The reference keeps the piece alive until its star arrives, even if it leaves the board
        // meanwhile.
        ItemDisposeHelper::getInstance()->insert(StormFlight::Time,
                                                 [piece] { piece->addAccumulate(Integer::create(1), true); });
        flies = true;
    }
    return flies ? StormFlight::Time + Rest : 0;
}

void StormBoostTile::playBoostCreateAnimation() {
    Action *film = Utility::getFrameAnimate("rainbow%02d.png", 22, 2, 0.02f, 1);
    if (!film || !getParent()) return;
    Sprite *flash = Sprite::create();
    flash->setScale(2.4f);
    flash->setPosition(getPosition() + Vec2(CellSize, CellSize) / 2);
    // Added to the parent, as the flash isn't part of the tile; it removes itself when the film
    // ends.
    getParent()->addChild(flash, FlashZ);
    flash->runAction(act::sequence({film, act::removeSelf()}));
}
