/*
 * Handles a fruit that carries an accumulated number and bursts into juice when hit. On the real
 * board a hit scores, splashes, reports the fruit as collected, leaves the cell and asks for a
 * drop; on a guide board it only splashes and leaves. Both share splash, whose later half runs on
 * the host node because the fruit is on its way out. A separate animation sends juice past the
 * neck into the goal and reports the count once it has arrived.
 */
#include "Blockers/Baskets/FruitItem.h"

#include "App/SoundModel.h"
#include "App/Utility.h"
#include "App/Utils.h"
#include "Blockers/Baskets/LemonJuice.h"
#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Engine/CollectedItemData.h"
#include "Engine/Show.h"
#include "Items/DemoBoard.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"
#include "platform/base/Clock.h"
#include "platform/scene/ParticleSystem.h"

#include <algorithm>

namespace {

constexpr float ShrinkTime = 0.1f, JuiceFrame = 0.04f, JuiceScale = 2.11f, StarSize = 20;
constexpr int FlightOrder = 2, StarsZ = 200, JuiceZ = 10, Most = 9;
constexpr float JuiceSpeed = 700, JuiceBend = 200, PourTime = 0.4f;
constexpr int FlyingJuiceZ = 151, PouredJuiceZ = 149;
constexpr Vec2 Middle{CellSize / 2, CellSize / 2};

Animation *juiceFilm() {
    FrameCache::loadSheet("Item/pearTree/PearJuice.plist");
    std::vector<std::string> frames;
    // Nine frames of 0.04 seconds make a film of 0.36.
    for (int i = 1; i <= 9; ++i) frames.push_back("pear_juice_" + num2str(i) + ".png");
    return Utility::createAnimation(frames, JuiceFrame, 1);
}

} // namespace

void FruitItem::build() {
    BaseAccumulateItem::build();
    // The sheet and the content sprite must be there before reset, which puts the fruit's picture
    // on that sprite.
    FrameCache::loadSheet("Item/pearTree/PearTreeItems.plist");
    addContentSprite();
}

bool FruitItem::reset(int code) {
    if (!BaseAccumulateItem::reset(code)) return false;
    updateContent();
    return true;
}

void FruitItem::updateContent() {
    showPicture(getResouceName(itemCode_));
    // Kept as the base for later scaling, so that shrinking and bouncing are relative to this
    // picture's own size.
    fullSize_ = contentSprite_->getScale();
}

float FruitItem::onShocked(Ref *) {
    // A fruit that its tile no longer holds, or that is still falling, ignores the hit and so
    // can't be collected again.
    if (!tile_ || tile_->getItem() != this || isFalling()) return 0;
    addScoreForSpecialItem(this);
    stopAllActions();
    if (Node *scene = LevelStage::instance().getNode()) splash(scene, LevelStage::inScene(this, {}));
    setDisposeAnimOrder(FlightOrder); // its icon follows the splash
    LevelStage::collect(*this, itemCode_, 1);
    SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/LemonSplash.mp3", 100);
    // Copied before leaveBoard, as the drop needs the cell after the fruit has left and tile_ may
    // no longer serve.
    const Vec2 cell = tile_->getPoint();
    leaveBoard(ShrinkTime);
    if (Board *board = Board::instance()) board->tryToDrop(0, cell);
    return 0;
}

float FruitItem::onSpecialDisposedForGuideBoard(DemoBoard *demo) {
    if (!demo || isFalling()) return 0;
    stopAllActions();
    splash(demo->getContentLayer(), getPosition());
    leaveBoard(ShrinkTime);
    return 0;
}

void FruitItem::splash(Node *host, Vec2 place) {
    if (!host) return;
    // Takes as long as leaveBoard is given, so the picture is hidden just as the stars and juice
    // appear.
    contentSprite_->runAction(act::sequence({act::scaleTo(ShrinkTime, 0.4f * fullSize_), act::hide()}));
    // The place is that of the fruit's corner; Middle moves it to the centre of the cell. Only
    // host and the point are captured, so the fruit may be gone by then.
    host->runAction(act::sequence({act::wait(ShrinkTime), act::call([host, at = place + Middle] {
                                       if (ParticleSystem *stars =
                                               addParticles(host, "Effect/IceStar.plist", at, StarsZ))
                                           stars->setStartSize(StarSize);
                                       Animation *film = juiceFilm();
                                       if (!film) return;
                                       Sprite *juice = Sprite::create();
                                       juice->setPosition(at);
                                       juice->setScale(JuiceScale);
                                       juice->setRotation(float(Dice::next() % 360));
                                       host->addChild(juice, JuiceZ);
                                       juice->runAction(act::sequence({act::animate(film), act::removeSelf()}));
                                   })}));
}

void FruitItem::addAccumulate(Ref *number, bool atMostNine) {
    const auto *more = dynamic_cast<Integer *>(number);
    // Anything but an Integer is ignored.
    if (!more) return;
    accNum_ += more->value();
    // 7 and 4 more make 9 with the limit and 11 without.
    if (atMostNine) accNum_ = std::min(accNum_, Most);
    updateContent();
}

void FruitItem::playWrapAnimation() {
    const float size = fullSize_;
    // A bounce that was cut short may have left the sprite shifted or squashed. Starting from the
    // middle at full size keeps the relative moves, -7 and then 7, from adding up over several
    // calls.
    contentSprite_->stopAllActions();
    contentSprite_->setPosition(Middle);
    contentSprite_->setScale(size);
    contentSprite_->runAction(act::easeSineOut(act::timed(act::sequence({
        act::together({act::scaleTo(0.15f, 1.1f * size, 0.6f * size), act::moveBy(0.2f, {0, -7})}),
        act::wait(0.05f),
        act::together({act::scaleTo(0.2f, 0.95f * size, 1.2f * size), act::moveBy(0.2f, {0, 7})}),
        act::scaleTo(0.15f, 1.05f * size, 0.9f * size),
        act::scaleTo(0.15f, size),
    }))));
}

void FruitItem::playNormalCollectAnimation(int goal, int count) {
    // Shared by all fruits: the first side is drawn once, then each flight bends to the other side
    // from the one before. Calls that return early don't use up a turn.
    static float side = Dice::next() % 2 ? 1.f : -1.f;
    LevelStage &stage = LevelStage::instance();
    Node *scene = stage.getNode();
    if (!scene || !tile_) return;
    side = -side;
    const Vec2 from = LevelStage::inScene(this, Middle),
               neck = scene->convertToNodeSpace(stage.getGoalNeckWorldPosition()) - Vec2(0, 10),
               end = scene->convertToNodeSpace(stage.getGoalWorldPosition(goal));
    // The middle point is pushed 200 sideways: from (100, 100) to a neck at (300, 700) it is (400,
    // 400) or (0, 400).
    const std::vector<Vec2> way{from, (from + neck) / 2 + Vec2(side * JuiceBend, 0), neck};
    // The time follows from the length, so the juice keeps its speed near or far: 1400 units take
    // 2 seconds.
    const float time = Utility::getCardinalSplineLength(way, 0, 200) / JuiceSpeed;
    LemonJuice *juice = LemonJuice::create("apple_juice_head.png", {0.5f, 0.5f}, time + PourTime);
    scene->addChild(juice, FlyingJuiceZ);
    juice->setPosition(from);
    juice->runAction(act::sequence({
        act::together({act::cardinalSplineTo(time, way, 0),
                       act::sequence({act::scaleTo(time / 2, 1.1f), act::scaleTo(time / 2, 0.9f)})}),
        act::call([juice] { juice->setHeight(PouredJuiceZ); }),
        act::together({act::moveTo(PourTime, end), act::scaleTo(PourTime, 0.66f)}),
        act::call([goal, count] {
            LevelStage::instance().onItemCollected(
                goal, CollectedItemData::create(count, 1, 0, 0, 0, CollectedItemData::GoalsOwn));
        }),
        act::removeSelf(),
    }));
}
