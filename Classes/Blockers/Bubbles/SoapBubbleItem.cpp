/*
 * Keeps foam on its cell until a hit pops it, and grows it when asked. itemCode_ tells the state:
 * SpreadingSoapBubble can be popped and can spread, and popping turns it into SoapBubble, after
 * which both do nothing. reset() marks the foam with SoapBubbleHelper; disposeItem() takes the
 * mark off and tells the helper that spreading is off. Growing shows a stroke from the old cell,
 * pushes the foam round the new one and then puts a new item there.
 */
#include "Blockers/Bubbles/SoapBubbleItem.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "Board/Board.h"
#include "Board/ItemPool.h"
#include "Board/LevelStage.h"
#include "Engine/Show.h"
#include "Level/BoardPlayModel.h"
#include "Match/SoapBubbleHelper.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"

namespace {

constexpr char Foam[] = "Item/SoapBubbleItem/mianhuatang/mianhuatang",
               Shake[] = "Item/SoapBubbleItem/spreadShake/mianhuatang", Rest[] = "mianhuatang_jingzhen",
               ShakeName[] = "spread_animation_skeleton_name";
constexpr float FoamScale = 1.075f, StrokeScale = 0.9f;
constexpr float PopTime = 0.5f, RefillTime = 0.33333f, SpreadTime = 0.58f, StrokeTime = 0.73333f;

// The way that it grows, and how the stroke lies then.
struct Stroke {
    Vec2 way, at;
    float turn;
};
// The four places are one place turned round the point (37, 37): ToRight lies (-7.4, -14.8) from
// it, and a quarter turn clockwise gives (-14.8, 7.4), which is Below. Move one and the others
// have to follow.
constexpr Stroke Strokes[] = {{ToRight, {29.6f, 22.2f}, 0},
                              {Below, {22.2f, 44.4f}, 90},
                              {ToLeft, {44.4f, 51.8f}, 180},
                              {Above, {51.8f, 29.6f}, 270}};

// How foam that already stands round the new one gives way.
struct Push {
    Vec2 from; // the new one
    const char *animation;
};
// Each offset leads from the new foam to a neighbour, corners included. The foam that spreads is
// among them: when it grows to the right, it is the neighbour at (-1, 0).
constexpr Push Pushes[] = {{{0, 1}, "mianhuatang_qizi_shang"},    {{0, -1}, "mianhuatang_qizi_xia"},
                           {{-1, 0}, "mianhuatang_qizi_you"},     {{-1, 1}, "mianhuatang_qizi_youshang"},
                           {{-1, -1}, "mianhuatang_qizi_youxia"}, {{1, 0}, "mianhuatang_qizi_zuo"},
                           {{1, 1}, "mianhuatang_qizi_zuoshang"}, {{1, -1}, "mianhuatang_qizi_zuoxia"}};

// Can be null; both callers test for it.
SoapBubbleHelper *helper() { return BoardPlayModel::instance()->getSoapBubbleHelper<SoapBubbleHelper>(); }

} // namespace

void SoapBubbleItem::build() {
    DisposeNearItem::build();
    addContentSprite();
    foam_ = addSkeleton(contentSprite_, Foam, {{}, FoamScale});
}

bool SoapBubbleItem::reset(int code) {
    if (itemCode2ItemType(code) != SoapBubbleType || !DisposeNearItem::reset(code)) return false;
    updateContent();
    if (SoapBubbleHelper *all = helper()) all->markCreateSoapBubbleItem(this);
    return true;
}

void SoapBubbleItem::updateContent() { play(foam_, Rest); }

void SoapBubbleItem::onItemTouched() {
    play(foam_, "mianhuatang_stand");
    if (foam_) foam_->queue(0, Rest, false);
}

float SoapBubbleItem::onCleared(Ref *cause) {
    disposeItem(cause);
    return 0;
}

void SoapBubbleItem::disposeItem(Ref *) {
    // Popped foam stays visible for a while under its new code, so another hit in that time ends
    // here and scores nothing.
    if (itemCode_ != SpreadingSoapBubble) return;
    SoapBubbleHelper *all = helper();
    // Comes before the test for a tile, so a hit on living foam holds back the spread even when
    // the rest is skipped.
    if (all) all->setCanSpreadSoapBubble(false);
    if (!tile_) return;
    addScoreForSpecialItem(this);
    if (all) all->removeCreateSoapBubbleMark(this);
    itemCode_ = SoapBubble;
    LevelStage::collectOnTheSpot(*this, SoapBubble);
    playDisposeAnimation();
    // Without a skeleton there is nothing to watch, so the foam goes at once. With one it pops for
    // 0.5 seconds, and the drop begins after a third of a second, while it is still to be seen.
    leaveBoard(foam_ ? PopTime : 0);
    if (Board *board = Board::instance()) board->tryToDrop(RefillTime, tile_->getPoint());
}

void SoapBubbleItem::playDisposeAnimation() {
    SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/CherryShock.mp3", 100);
    if (!foam_) return;
    // A push may have hidden the foam behind its shaking double. Its action is stopped and the two
    // change places again, or the popping would not be seen.
    foam_->stopAllActions();
    foam_->setVisible(true);
    if (Node *shake = contentSprite_->getChildByName(ShakeName)) shake->setVisible(false);
    play(foam_, "mianhuatang_sui");
}

float SoapBubbleItem::spreadSoapBubbleInNormalZone(const SoapBubbleSpreadZone &zone) {
    Board *board = Board::instance();
    if (itemCode_ != SpreadingSoapBubble || !board) return 0;
    playStroke(zone);
    // The neighbours are looked up before the new item is set, so the new foam is not part of the
    // search.
    for (const Push &push : Pushes)
        if (auto *near = dynamic_cast<SoapBubbleItem *>(board->getItem(zone.target + push.from)))
            near->playSpreadShakeAnimation(push.animation);
    BaseItem *grown = ItemPool::instance()->createItem(SpreadingSoapBubble);
    board->changeItem(int(zone.target.x), int(zone.target.y), grown);
    if (auto *bubble = dynamic_cast<SoapBubbleItem *>(grown)) bubble->playSpreadCreateAnimation();
    return SpreadTime;
}

void SoapBubbleItem::playStroke(const SoapBubbleSpreadZone &zone) {
    for (const Stroke &row : Strokes) {
        // A target that is not one straight step away matches no row, and then only the sound is
        // played.
        if (zone.target - zone.source != row.way) continue;
        Skeleton *stroke = playOnce(Board::instance(), Foam, "mianhuatang_si",
                                    {cellCorner(zone.source) + row.at, StrokeScale, getLocalZOrder() + 1}, StrokeTime);
        if (stroke) stroke->setRotation(row.turn);
    }
    SoundModel::instance()->playEffect("Music/Effect/DarkCloudsSpread.mp3");
}

void SoapBubbleItem::playSpreadCreateAnimation() {
    play(foam_, "mianhuatang_zhuan");
    if (foam_) foam_->queue(0, Rest, true);
}

void SoapBubbleItem::playSpreadShakeAnimation(const char *animation) {
    Skeleton *shake = foam_ ? playOnce(contentSprite_, Shake, animation, {{}, FoamScale}, StrokeTime) : nullptr;
    if (!shake) return;
    // The name is how playDisposeAnimation() finds the double again.
    shake->setName(ShakeName);
    // The foam is hidden for StrokeTime, just as long as the double plays, so one takes over from
    // the other.
    foam_->runAction(act::sequence({act::hide(), act::wait(StrokeTime), act::show()}));
}
