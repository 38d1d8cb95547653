/*
 * Gives the player extra moves when the item is cleared. The item code holds how many, and setting
 * it to Collected marks the item as spent, since moves() is then 0 and the entry points return
 * early. The moves are added to the level at once; the flight to the counter is just for show. In
 * the bonus stage they turn into score instead. onDisposed() also asks the board to drop, which
 * collect() leaves to its caller.
 */
#include "Blockers/Layers/AddStepItem.h"

#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Engine/Show.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"

#include <algorithm>

namespace {

constexpr int Collected = 12430, MostMoves = 5, SoundGap = 100, FlightZ = 100;
constexpr float HitSeconds = 0.3f, GoneAfter = 0.9f, FadeSeconds = 0.3f;
constexpr float ShortestFlight = 1.3f, FlightGap = 0.5f, ArrivesBefore = 0.2f, CounterWaits = 1;
constexpr char Looks[] = "Item/AddStepItem/jiawubu1";
constexpr Pose Place{{0, -37}, 0.48f};

// With three moves the names are "jiawubu_3" at rest and "jiawubu_3_dianji" when selected.
std::string animation(const char *name, int moves) { return name + num2str(moves); }

IntervalAction *turn(float seconds, float degrees) { return act::easeOut(act::rotateBy(seconds, degrees), 2); }

// They count already: this only shows them on their way to the counter.
void flyToCounter(const Node *from, int moves) {
    LevelStage &stage = LevelStage::instance();
    Node *scene = stage.getNode();
    if (!scene || !stage.hasStepBoard()) return;
    // One flight after the other.
    const float time = std::max(ShortestFlight, stage.getRestFlyingTime() - FlightGap);
    stage.addFlyingStep(moves, time + CounterWaits);

    Node *holder = Node::create();
    const Vec2 start = LevelStage::inScene(from, Place.at);
    const Vec2 end = scene->convertToNodeSpace(stage.getStepLabelWorldPosition());
    holder->setPosition(start);
    scene->addChild(holder, FlightZ);
    play(addSkeleton(holder, Looks, {{}, Place.scale}), animation("jiawubu_daiji_", moves), true);
    const BezierPath path{end, start + Vec2(200, 300), end + Vec2(50, 50)};
    holder->runAction(act::sequence({
        act::together({
            act::easeSineIn(act::bezierTo(time, path)),
            act::sequence({act::scaleTo(time / 2, 1.5f), act::scaleTo(time / 2, 0)}),
            act::sequence({turn(time / 2, 90), turn(time / 2, -90)}),
        }),
        act::removeSelf(),
    }));
    // Run by the scene, not by the holder, which removes itself. The counter hears of the moves
    // 0.2 seconds before the flight ends, after 1.1 seconds of the shortest one.
    scene->runAction(act::sequence({act::wait(std::max(0.f, time - ArrivesBefore)),
                                    act::call([moves] { LevelStage::instance().onFlyingStepArrived(moves); })}));
}

} // namespace

// 12433 gives 3. Codes below the range give 0 and codes above it give 5, so the result fits the
// table of animations.
int AddStepItem::moves() const { return std::clamp(itemCode_ - Collected, 0, MostMoves); }

void AddStepItem::build() {
    DropAbleAndNearByItem::build();
    addContentSprite();
    contentSprite_->setCascadeOpacityEnabled(true);
    skeleton_ = addSkeleton(contentSprite_, Looks, Place);
    if (skeleton_) skeleton_->setCascadeOpacityEnabled(true);
}

bool AddStepItem::reset(int code) {
    if (!DropAbleAndNearByItem::reset(code)) return false;
    // playDisposeAnimation() hides the sprite, so an item put to use again has to show it.
    contentSprite_->setVisible(true);
    updateContent();
    return true;
}

void AddStepItem::updateContent() { play(skeleton_, animation("jiawubu_", moves()), true); }

void AddStepItem::showSelectStatus() {
    if (moves() == 0) return;
    play(skeleton_, animation("jiawubu_", moves()) + "_dianji");
    // The selected look plays once, then the resting loop takes over.
    if (skeleton_) skeleton_->queue(0, animation("jiawubu_", moves()), true);
    DropAbleAndNearByItem::showSelectStatus();
}

float AddStepItem::onDisposed(Ref *) {
    if (isFalling_ || moves() == 0) return 0;
    const float duration = collect();
    if (Board *board = Board::instance(); board && tile_) board->tryToDrop(HitSeconds, tile_->getPoint());
    return duration;
}

float AddStepItem::collect() {
    if (moves() == 0) return 0;
    addScoreForSpecialItem(this);
    if (!tile_) return HitSeconds;
    // Has to run before the code is overwritten, because it reads moves() for the score, the
    // counter and the flight.
    playDisposeAnimation();
    itemCode_ = Collected;
    leaveBoard(GoneAfter);
    return HitSeconds;
}

void AddStepItem::playDisposeAnimation() {
    WinConditionManager &level = *WinConditionManager::instance();
    const Board *board = Board::instance();
    if (board && board->getInBonusStage()) {
        contentSprite_->runAction(act::fadeOut(FadeSeconds));
        level.addScore(float(moves() * BoardPlayModel::instance()->getOneRestStepScore()));
        return;
    }
    addScoreForSpecialItem(this);
    contentSprite_->setVisible(false);
    SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/bearCookies.mp3", SoundGap);
    // Changed before the flight starts, so the moves count even when there is no scene or step
    // counter to fly to.
    level.setRestStep(level.getRestStep() + moves());
    flyToCounter(contentSprite_, moves());
}
