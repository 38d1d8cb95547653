// What a large flower sends out when it blooms. The board's queue keeps the time; what flies is only for show.

#include "Blockers/Flowers/LargeFlowerItem.h"

#include "App/Utility.h"
#include "App/Utils.h"
#include "Blockers/Flowers/BloomTargets.h"
#include "Blockers/Flowers/ChangingColorFlowerItem.h"
#include "Blockers/Flowers/PumpkinItem.h"
#include "Blockers/Layers/ChocolateItem.h"
#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Board/TilePool.h"
#include "Engine/MotionActions.h"
#include "Engine/Show.h"
#include "Engine/StreakSprite.h"
#include "Level/BoardPlayModel.h"
#include "Match/DropLockItemManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Tiles/BaseTile.h"
#include "Tiles/Cells/BoostTile.h"
#include "platform/scene/ParticleSystem.h"

#include <algorithm>

namespace {

// Seconds, except Speed, which is the path's length flown per second. LongestFlight caps far
// targets, so those petals simply fly faster.
constexpr float FlightStarts = 0.6f, Speed = 400, LongestFlight = 1, Rests = 0.2f, Settles = 0.2f;
constexpr float SpiritTime = 1, AllAtOnce = 32767;
constexpr int PathSamples = 200, ParticlesZ = 200, SpiritZ = 10;

void setPicture(ParticleSystem &particles, const char *name) {
    particles.setDisplayFrame(Utility::getSpriteFrameByName(name));
}

// Takes world points and converts them to the scene's space, where the particles live. Both
// effects follow the same curve. Without a scene nothing is shown, and the boosts still arrive by
// the queue.
void flyPetals(Vec2 from, Vec2 to, float seconds) {
    Node *scene = LevelStage::instance().getNode();
    if (!scene) return;
    from = scene->convertToNodeSpace(from);
    to = scene->convertToNodeSpace(to);
    if (ParticleSystem *petals = addParticles(scene, "Effect/largeFlowerPetals.plist", from, ParticlesZ)) {
        setPicture(*petals, "Item/LargeFlower/flower_piece_light.png");
        petals->setDuration(seconds + 0.1f);
        petals->runAction(ParticleLineBezierTo::create(seconds, swingOut(from, to)));
    }
    if (ParticleSystem *glitter = addParticles(scene, "Effect/largeFlowerPetals2.plist", from, ParticlesZ)) {
        glitter->setEmitCountPerFrame(1);
        glitter->setDuration(seconds);
        glitter->setPositionType(ParticleSystem::Free);
        glitter->setScale(0.6f);
        glitter->runAction(ParticleLineBezierTo::create(seconds, swingOut(from, to)));
    }
}

// Runs from the queue well after the bloom began, so the board is looked up anew. A code that
// makes no BoostTile leaves the tile as it was, but the petals still burst.
void onBonusArriveToTarget(Vec2 cell, int tileCode) {
    Board *board = Board::instance();
    if (!board) return;
    const int x = int(cell.x), y = int(cell.y);
    if (auto *boost = dynamic_cast<BoostTile *>(TilePool::instance()->createTile(x, y, tileCode))) {
        // The tile has to be on the board before it is told that it was created.
        board->changeTile(x, y, boost);
        boost->onBoostCreated();
    }
    Node *scene = LevelStage::instance().getNode();
    if (!scene) return;
    if (ParticleSystem *petals = addParticles(scene, "Effect/largeFlowerExplode.plist",
                                              scene->convertToNodeSpace(cellCentreInWorld(cell)), ParticlesZ)) {
        setPicture(*petals, "Item/LargeFlower/flower_piece.png");
        petals->setEmissionRateOverride(AllAtOnce);
    }
}

// Expects a running board; disposeToDisposeOthers has checked for one before it calls this.
void flySpirit(Vec2 from, Vec2 to) {
    Board *board = Board::instance();
    StreakSprite *spirit = StreakSprite::create("Effect/streakContent2.png", "Effect/streakTail2.png",
                                                StreakSprite::HeadAnchor, 0.33f, StreakSprite::BurstingStar, 30);
    if (!spirit) return;
    const Vec2 start = cellCorner(from) + Vec2(CellSize, 0), end = cellCentre(to); // from the pond's middle
    board->addChild(spirit, SpiritZ);
    spirit->setPosition(start);
    spirit->flyAndGo(act::easeIn(StreakBezierTo::create(SpiritTime, swingOut(start, end)), 1.5f));
}

// Hits whatever is in the cell when the spirit arrives, and returns how long that takes. An empty
// cell gives 0.
float onDisposeTargetItems(Vec2 cell, bool spreadsJam) {
    Board *board = Board::instance();
    // These references keep tile and item alive during the hit, which may take them off the board.
    const RefPtr<BaseTile> tile = board ? board->getTile(cell) : nullptr;
    const RefPtr<BaseItem> item = tile ? tile->getItem() : nullptr;
    if (!item) return 0;
    if (spreadsJam) board->addJamDecoration(int(cell.x), int(cell.y), 0);
    // Pots, flowers and chocolate have their own answer to such a hit; everything else is cleared
    // through its tile.
    if (auto *pot = dynamic_cast<PumpkinItem *>(item.get())) return pot->onPowerSpoonUse(nullptr);
    if (auto *flower = dynamic_cast<ChangingColorFlowerItem *>(item.get())) return flower->onPowerSpoonUse();
    if (auto *chocolate = dynamic_cast<ChocolateItem *>(item.get()))
        return chocolate->onNearByDispose(ChocolateItem::getRandomColor(NoCell), true, board);
    return tile->onSpecialDisposed(nullptr);
}

} // namespace

// Returns how long the board has to wait, or 0 when no rule is active for this flower's cell. The
// work is queued here and happens later.
float LargeFlowerItem::disposeToCreateBoosters() {
    const Board *board = Board::instance();
    const LargeFlowerRule *level = BoardPlayModel::instance()->getLargeFlowerRule();
    const BoosterEmitRule *rule =
        board && level && tile_ ? level->getActiveBoosterEmitRule(tile_->getPoint()) : nullptr;
    if (!rule) return 0;
    const auto [cells, elements] = findTargetBoosterPoints(*rule);
    // A rule whose cells and elements don't pair up places nothing, as the loop below reads both
    // lists by one index.
    if (cells.size() != elements.size()) return 0;

    const Vec2 from = getLargeItemCenterWorldPoint();
    float longest = 0;
    for (std::size_t i = 0; i < cells.size(); ++i) {
        if (!dynamic_cast<NormalTile *>(board->getTile(cells[i]))) continue;
        const Vec2 to = cellCentreInWorld(cells[i]);
        const BezierPath path = swingOut(from, to);
        // Measures the curve and not the straight line, so petals on a wide swing keep the same
        // speed. A length of 300 takes 0.75 s; one of 600 would take 1.5 s and is cut to 1.
        const float length = Utility::getCubicBezierLength(from, path.control1, path.control2, to, PathSamples);
        const float flight = std::min(length / Speed, LongestFlight);
        longest = std::max(longest, flight);
        ItemDisposeHelper *queue = ItemDisposeHelper::getInstance();
        queue->insert(FlightStarts, [from, to, flight] { flyPetals(from, to, flight); });
        // Arrival follows the petals' landing by Rests: for a flight of 0.75 s it comes at 0.6 +
        // 0.75 + 0.2 = 1.55 s. Each callback carries a hold on blooming_, so the bloom isn't over
        // until the last boost is placed.
        queue->insert(FlightStarts + flight + Rests, [cell = cells[i], code = elements[i].getCode(),
                                                      hold = blooming_.hold()] { onBonusArriveToTarget(cell, code); });
    }
    // Covers the slowest arrival and a short pause: 1.75 s when the longest flight is 0.75 s.
    return longest + FlightStarts + Rests + Settles;
}

// Sends one spirit for each entry in the list, so a cell that is listed twice is hit twice.
// Returns 0 without targets.
float LargeFlowerItem::disposeToDisposeOthers() {
    const Board *board = Board::instance();
    const LargeFlowerRule *rule = BoardPlayModel::instance()->getLargeFlowerRule();
    const std::vector<Vec2> targets = board && rule && tile_ ? getTargetPoints(*rule) : std::vector<Vec2>();
    if (targets.empty()) return 0;

    const Vec2 from = tile_->getPoint();
    // Read once at the start: a flower standing on jam spreads it to every cell its spirits hit.
    const bool spreadsJam = board->getJamDecoration(from);
    float flight = 0, hit = 0;
    for (Vec2 cell : targets) {
        BaseTile *tile = board->getTile(cell);
        if (!tile || !tile->getItem()) continue;
        flight = SpiritTime;
        // All spirits fly equally long, so only the slowest hit counts. The tile is asked once per
        // spirit and before any lands; a cell listed twice is asked twice, which lets an item
        // allow for both hits.
        hit = std::max({hit, tile->getHitAnimationDuration(tile->getColor()), tile->getSpecialDisposedDuration()});
        flySpirit(from, cell);
        // What it will hit stays where it is.
        ItemDisposeHelper::getInstance()->insert(
            SpiritTime, [cell, spreadsJam, hold = blooming_.hold(), lock = std::make_shared<DropLock>(cell)] {
                const float seconds = onDisposeTargetItems(cell, spreadsJam);
                // The lock passes on to a second callback, so the cell stays held until the hit
                // has played out. Only then is it released and the fall tried, on a board looked
                // up again because it may be gone by now.
                ItemDisposeHelper::getInstance()->insert(seconds, [cell, hold, lock]() mutable {
                    lock.reset();
                    if (Board *running = Board::instance()) running->tryToDrop(0, cell);
                });
            });
    }
    // With a slowest hit of 0.2 s this is 1 + 0.2 + 0.2 = 1.4 s. If no target holds an item, only
    // Settles remains.
    return flight + hit + Settles;
}
