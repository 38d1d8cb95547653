/*
 * Gives out the chosen boosters, the double plane and the streak rewards before the level starts,
 * one show after the other. Each show returns its length in seconds, and the next is chained to
 * that time, until the last call removes the node and starts play. A cell is claimed when its
 * flight is planned, but filled only when the star has landed. The claimed cells stay in taken_
 * through all the shows and are passed to each new search. Between claim and arrival a target
 * travels as a point on the screen and is turned back into a cell at the end.
 */
#include "Boosters/MapPowerDisposeBoard.h"

#include "App/ItemCodes.h"
#include "App/PowerModel.h"
#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/FlyingStar.h"
#include "Board/LevelStage.h"
#include "Engine/MaskLayers.h"
#include "Engine/MotionActions.h"
#include "Engine/Show.h"
#include "Level/BoardPlayModel.h"
#include "Match/CastMagicHelper.h"
#include "Scene/GameLayer.h"
#include "Scene/SceneEnrolment.h"
#include "Tiles/Cells/BoostTile.h"
#include "platform/app/Director.h"
#include "platform/base/Format.h"

#include <algorithm>
#include <iterator>

namespace {

// Taken out of the booster list in init, because it claims no cell and has a show of its own.
constexpr int DoublePlaneId = 14;

enum Z { MaskZ = 9, StageZ = 10, FlightZ = 11, RewardZ = 12, PlanesZ = 100 };
constexpr Color MaskColor{0, 0, 0, 125};
constexpr int MaskOpacity = 90;

// A booster slides in, rests, shrinks, and goes on as a star.
constexpr float RestHeight = 0.46f, StageHeight = 0.4f, StageScale = 0.25f, IconWidth = 74, EntryWay = 400;
// The first booster is ready to fly after 0.5 + 0.3 + 0.3 = 1.1 s, and each later one rests 0.14 s
// longer.
constexpr float EntryTime = 0.5f, RestTime = 0.3f, Gap = 0.14f, ShrinkTime = 0.3f;
constexpr float SecondsPerUnit = 0.001f, ArriveTime = 0.1f, ShineTime = 0.6f;

constexpr Pose PlanesPose{{260, -100}, 0.6f, PlanesZ};
constexpr float PlanesTime = 2.48f, PlanesFade = 0.2f;

// Rewards jump out of a cake, fan out and fly on.
constexpr std::size_t MostRewards = 5;
constexpr float GlowHeight = 140, RewardWidth = 105;
constexpr float JumpAfter = 0.5f, JumpTime = 0.4f, RestAfterJump = 1.2f, FlightTime = 0.4f, FadeTime = 0.5f;
// The row for n rewards is n - 1 and must hold n offsets from the glow's place, so a higher
// MostRewards needs another row.
const std::vector<Vec2> Fans[MostRewards] = {
    {{0, 0}},
    {{50, 0}, {-50, 0}},
    {{0, 50}, {43.25f, -25}, {-43.25f, -25}},
    {{35.25f, 35.25f}, {35.25f, -35.25f}, {-35.25f, -35.25f}, {-35.25f, 35.25f}},
    {{0, 50}, {47.5f, 15}, {29.5f, -40}, {-29.5f, -40}, {-47.5f, 15}},
};

constexpr float ShineBelow = 30, ShineScale = 0.73f, LandingAfter = 0.3f, LowerAtMoves = 60, ScaleAtMoves = 1.7f;

constexpr StarLook BoosterStar{"Effect/streakContent2.png", "Effect/streakContent2.png", "Effect/streakTail5.png", 0.2f,
                               50};

// Turns a claimed place back into its cell; without a board the answer is NoCell.
Vec2 cellAt(Vec2 place) {
    const Board *board = Board::instance();
    return board ? ordinary2TilePos(board->convertToNodeSpace(place), WindowSize, getTileEdgePixel()) : NoCell;
}

// Takes fractions of the window: 0.5 and 0.4 on a 640 by 960 window give (320, 384).
Vec2 onScreen(float x, float y) {
    const Size screen = Director::instance().getWinSize();
    return {screen.width * x, screen.height * y};
}

// Its flight begins after `wait`.
void flyStar(Node *parent, Vec2 from, int z, float scale, float wait, Action *flight, float stay) {
    // The star stands at `from` during the whole wait, so it stays hidden until the flight begins.
    StreakSprite *star = createStar(BoosterStar);
    if (!star) return;
    star->setScale(scale);
    star->setVisible(false);
    parent->addChild(star, z);
    star->setPosition(from);
    star->flyAndGo(act::sequence({act::wait(wait), act::show(), flight}), ArriveTime, stay);
}

} // namespace

MapPowerDisposeBoard *MapPowerDisposeBoard::create() { return createRef<MapPowerDisposeBoard>(); }

bool MapPowerDisposeBoard::init() {
    boosters_ = BoardPlayModel::instance()->getSelectedPowers();
    // The erased count tells whether the double plane was chosen, and boosters_ keeps only what
    // flies to a target.
    doublePlane_ = std::erase(boosters_, DoublePlaneId) > 0;
    // Without a streak source rewards_ stays empty, which is why flyReward can call streak()
    // without asking again.
    if (const auto &streak = sceneEnrolment().streak) rewards_ = streak()->getCurrentComboPowers();
    // Fans has no row for more: of seven rewards the first five stay.
    if (rewards_.size() > MostRewards) rewards_.resize(MostRewards);
    return true;
}

// With nothing to bring, play starts at once and no mask appears. Otherwise the three shows must
// stay nested, since each one claims its cells and starts its clock only when it is called. A show
// with nothing to do returns 0 and the chain goes on.
void MapPowerDisposeBoard::DisposePowers() {
    if (boosters_.empty() && !doublePlane_ && rewards_.empty()) return onPreAnimationFinished();
    if (NormalMaskLayer *mask = NormalMaskLayer::create(MaskColor)) {
        mask->setOpacity(MaskOpacity);
        addChild(mask, MaskZ);
    }
    after(playBeanPowerAnimation(), [this] {
        after(playDoublePlaneAnimation(),
              [this] { after(playInspireComboAnimation(), [this] { onPreAnimationFinished(); }); });
    });
}

void MapPowerDisposeBoard::onPreAnimationFinished() {
    // Leaving the parent may drop the last reference while this method is still running, so `self`
    // holds the node until the end.
    const RefPtr<Node> self = this;
    removeFromParent();
    if (GameLayer *level = GameLayer::instance()) level->startPlay();
}

// Several of these waits run side by side, one or more for each flight.
void MapPowerDisposeBoard::after(float seconds, std::function<void()> call) {
    runAction(act::sequence({act::wait(seconds), act::call(std::move(call))}));
}

// Each call claims anew, so ask once for each gift and keep the answer. NoCell is not recorded.
Vec2 MapPowerDisposeBoard::claimCell(const StartGift &gift) {
    const Vec2 cell = gift.findCell(taken_);
    if (cell != NoCell) taken_.push_back(cell);
    return cell;
}

// On the screen.
Vec2 MapPowerDisposeBoard::claimPlace(const StartGift &gift) {
    if (gift.kind == StartGift::Nothing) return NoCell;
    // Gifts without a cell all fly to the move counter and leave taken_ as it is.
    if (!gift.needsCell()) return LevelStage::instance().getStepLabelWorldPosition();
    const Vec2 cell = claimCell(gift);
    return cell == NoCell ? NoCell : cellCentreInWorld(cell);
}

Vec2 MapPowerDisposeBoard::getDestPos(int id) { return claimPlace(StartGift::ofBooster(id)); }
Vec2 MapPowerDisposeBoard::getInspireComboPos(int id) { return claimPlace(StartGift::ofStreak(id)); }
// This and getBoostItemPos return the cell itself, while the onCreate methods expect a place on
// the screen.
Vec2 MapPowerDisposeBoard::getMapCrossBoosterPos() { return claimCell({StartGift::Cell}); }
Vec2 MapPowerDisposeBoard::getBoostItemPos(bool) { return claimCell({StartGift::Item}); }

void MapPowerDisposeBoard::onDispose(int id, Vec2 place) {
    if (id == DoublePlaneId) return onUseDoublePlane();
    StartGift::ofBooster(id).bringTo(cellAt(place));
}

void MapPowerDisposeBoard::onInspireBoostDispose(int id, Vec2 place) { StartGift::ofStreak(id).bringTo(cellAt(place)); }

void MapPowerDisposeBoard::onCreateBooster(int tileCode, Vec2 place, bool fireNow) {
    const Vec2 cell = cellAt(place);
    StartGift{StartGift::Cell, tileCode}.bringTo(cell);
    // Looked up only after bringTo, because the boost isn't in the cell before that. The cast
    // gives null if something else stands there, and then nothing fires.
    auto *boost = Board::instance() ? dynamic_cast<BoostTile *>(Board::instance()->getTile(cell)) : nullptr;
    if (boost && fireNow) boost->onSpecialDisposed(nullptr);
}

void MapPowerDisposeBoard::onCreateCrossBooster(Vec2 place) { onCreateBooster(CrossTile, place, false); }

void MapPowerDisposeBoard::onCreateItem(int itemCode, Vec2 place) {
    StartGift{StartGift::Item, itemCode}.bringTo(cellAt(place));
}

void MapPowerDisposeBoard::onPlusStep(int moves) { StartGift{StartGift::Moves, moves}.bringTo(NoCell); }

void MapPowerDisposeBoard::onUseDoublePlane() { BoardPlayModel::instance()->setUseDoublePlane(true); }

float MapPowerDisposeBoard::playBeanPowerAnimation() {
    if (boosters_.empty()) return 0;
    play(addSkeleton(this, "Powers/texiao", {onScreen(0.5f, StageHeight), StageScale, StageZ}), "play6");
    SoundModel::instance()->playEffect("Music/Effect/powers_fly_in.mp3");
    const Vec2 centre = onScreen(0.5f, RestHeight);
    std::vector<Vec2> places = CastMagicHelper::getMagicPos(centre, int(boosters_.size()));
    places.resize(boosters_.size(), centre); // more than there is room for
    float last = 0;
    // All icons start shifted by the same distance, so the row keeps its shape as it slides in.
    // The last one always starts at x = -400, since its own x cancels out. The show is as long as
    // its slowest booster.
    for (std::size_t i = 0; i < boosters_.size(); ++i)
        last = std::max(last, flyBooster(boosters_[i], int(i), places[i], places.back().x + EntryWay));
    return last;
}

float MapPowerDisposeBoard::flyBooster(int id, int index, Vec2 rest, float from) {
    const StartGift gift = StartGift::ofBooster(id);
    const float stay = RestTime + Gap * float(index), ready = EntryTime + stay + ShrinkTime;
    const MapPowerData *power = PowerModel::instance()->getMapPowerData(id);
    // A missing picture only costs the icon; the star and the gift still come.
    if (Sprite *icon = power ? addPicture(this, power->getBigResourceName(), rest - Vec2(from, 0), FlightZ) : nullptr) {
        fitWidth(icon, IconWidth);
        icon->runAction(act::sequence(
            {act::moveTo(EntryTime, rest), act::wait(stay), act::scaleTo(ShrinkTime, 0), act::removeSelf()}));
    }
    // Claims the cell now, not on arrival, so that the next booster in the loop searches with this
    // one in taken_. With NoCell the icon still comes and shrinks, but nothing is brought.
    const Vec2 place = getDestPos(id);
    if (place == NoCell) return ready;

    const Vec2 to = convertToNodeSpace(place);
    // For the first booster and a way of 500 units: 1.1 + 0.5 + 0.1 = 1.7 s.
    const float flight = rest.distance(to) * SecondsPerUnit, there = ready + flight + ArriveTime;
    const float shine = gift.needsCell() ? ShineTime : 0;
    flyStar(this, rest, FlightZ, 1, ready, StreakMoveTo::create(flight, to), shine);
    if (gift.needsCell()) after(there, [this, to] { playTileShineAnimation(to, 0, 1); });
    // A gift for a cell appears after its shine, at 2.3 s in that example; moves have no shine and
    // count at 1.7 s. It gets `place`, on the screen, and not `to`, which is in this node's space.
    after(there + shine, [this, id, place] { onDispose(id, place); });
    return there + shine;
}

float MapPowerDisposeBoard::playDoublePlaneAnimation() {
    if (!doublePlane_) return 0;
    // Set before the picture is made, so the effect holds even if the skeleton can't be loaded.
    onUseDoublePlane();
    Skeleton *planes = addSkeleton(this, "Powers/guojiandonghua", PlanesPose);
    if (!planes) return 0;
    play(planes, "animation");
    planes->runAction(act::sequence({act::wait(PlanesTime), act::fadeOut(PlanesFade)}));
    return PlanesTime + PlanesFade;
}

float MapPowerDisposeBoard::playInspireComboAnimation() {
    if (rewards_.empty()) return 0;
    const int count = int(rewards_.size());
    const Vec2 cakePlace = onScreen(0.5f, StageHeight), glowPlace = cakePlace + Vec2(0, GlowHeight);
    play(addSkeleton(this, "UI/Inspire/Combo/cake", {cakePlace, StageScale, StageZ}), formatText("play%d", count));
    // The glow stays hidden until the rewards jump, 0.5 s after the cake begins.
    if (Skeleton *glow = addSkeleton(this, "UI/Inspire/Combo/cake_texiao", {glowPlace, StageScale, FlightZ})) {
        glow->setVisible(false);
        glow->runAction(
            act::sequence({act::wait(JumpAfter), act::show(), act::call([glow] { play(glow, "texiao"); })}));
    }
    SoundModel::instance()->playEffect("Music/Effect/powers_fly_in.mp3");
    float last = 0;
    for (int i = 0; i < count; ++i)
        last = std::max(last, flyReward(rewards_[std::size_t(i)], glowPlace, Fans[count - 1][std::size_t(i)]));
    return last;
}

float MapPowerDisposeBoard::flyReward(int id, Vec2 cake, Vec2 offset) {
    const StartGift gift = StartGift::ofStreak(id);
    const Vec2 place = getInspireComboPos(id), rest = cake + offset;
    Sprite *icon = addPicture(this, sceneEnrolment().streak()->getPowerImage(id), cake, RewardZ);
    // The scale that makes the picture 105 wide. A picture 210 wide gives 0.5, so it pops up to
    // 0.375 and settles at 0.315.
    const float size = icon ? RewardWidth / icon->getContentSize().width : 1;
    if (icon) {
        icon->setScale(0);
        icon->runAction(act::sequence({act::wait(JumpAfter),
                                       act::together({act::moveBy(JumpTime, offset), act::scaleTo(0.3f, 0.75f * size)}),
                                       act::scaleTo(0.3f, 0.63f * size)}));
    }
    // The icon then stays where it landed until this whole node is removed.
    if (place == NoCell) return RestAfterJump;

    const Vec2 to = convertToNodeSpace(place);
    const BezierPath way = swingOut(rest, to + Vec2(0, 5));
    const float start = RestAfterJump + ArriveTime, there = start + FlightTime;
    // Runs beside the first sequence, which ends at 0.5 + 0.4 + 0.3 = 1.2 s. This one moves the
    // icon from 1.3 s, so the two don't pull at its scale together.
    if (icon)
        icon->runAction(act::sequence({act::wait(start),
                                       act::together({act::easeSineOut(act::scaleTo(FlightTime, 0.5f * size)),
                                                      act::easeSineOut(act::bezierTo(FlightTime, way))}),
                                       act::wait(FadeTime), act::removeSelf()}));
    // Same path, time and easing as the icon, so that the star stays with it.
    flyStar(this, rest, RewardZ, 2, start, act::easeSineOut(StreakBezierTo::create(FlightTime, way)), ShineTime);
    // The shine begins at 1.44 s, while the reward is still in the air.
    after(start + Gap, [this, to, onBoard = gift.needsCell()] {
        playTileShineAnimation(to, onBoard ? 0 : LowerAtMoves, onBoard ? 1 : ScaleAtMoves);
    });
    // Unlike a booster, a reward counts on landing, at 1.7 s, and the returned 2.3 s leaves room
    // for the shine.
    after(there, [this, id, place] { onInspireBoostDispose(id, place); });
    return there + ShineTime;
}

// At the move counter the shine sits 30 + 60 = 90 below the point, at a scale of 1.7 * 0.73 =
// 1.241.
void MapPowerDisposeBoard::playTileShineAnimation(Vec2 point, float lower, float scale) {
    play(addSkeleton(this, "Effect/throw", {point - Vec2(0, ShineBelow + lower), scale * ShineScale, FlightZ}), "fall");
    after(LandingAfter, [] { SoundModel::instance()->playEffect("Music/Effect/land_on_board.mp3"); });
}
