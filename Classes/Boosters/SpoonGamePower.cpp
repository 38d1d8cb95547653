/*
 * Strikes one item with the spoon and returns how long the effect takes. The item's type and code
 * choose a reaction, and that one choice serves both the check beforehand and the blow itself.
 * Showing the blow changes nothing on the board; the change comes from affect, which both ways of
 * using the spoon share. Only the ordinary use adds the sound and a shortest duration.
 */
#include "Boosters/SpoonGamePower.h"

#include "App/ItemCodes.h"
#include "App/Utils.h"
#include "Blockers/Bubbles/ChainItem.h"
#include "Blockers/Flowers/PumpkinItem.h"
#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Boosters/SpecialHits.h"
#include "Engine/Show.h"
#include "Items/LargeItem.h"
#include "Items/NearBreak.h"
#include "Items/NormalItem.h"
#include "Level/WinConditionManager.h"
#include "Match/DisposeChainModel.h"
#include "Match/PointGroup.h"
#include "Scene/BoosterBar.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostCodes.h"
#include "platform/action/Actions.h"

#include <algorithm>
#include <iterator>

namespace {

constexpr float ShowTime = 0.85f, ShortestEffect = 0.8f;
constexpr Vec2 Place{35, 50};
constexpr int Swelling[] = {PieceType, BubbleGumType};
// The swelling picture is gone after 0.3 + 0.1 + 0.027 + 0.01 = 0.437 s, before the spoon's 0.85 s
// are over.
constexpr float BlowTime = 0.3f, SwellTime = 0.1f, SwellScale = 1.05f, StayTime = 0.027f, FadeTime = 0.01f;

enum Reaction {
    Breaks,
    Shakes, // as by a match beside it
    Takes,  // one hit, which it counts itself
    Merges,
    Recolours,
    Fills,
    Refuses,
};

// What the spoon does to a type of item. It breaks those that aren't here.
struct ReactionRow {
    int type;
    Reaction reaction;
};
// A new type that must refuse the spoon or count its own hits needs a row here, or it is broken
// like a plain piece.
constexpr ReactionRow Reactions[] = {
    {MonsterType, Shakes},        {StoneType, Shakes},
    {BuilderType, Shakes},        {SmallItemType, Merges},
    {AirItemType, Refuses},       {ChocolateType, Recolours},
    {FlowerType, Takes},          {PumpkinType, Fills},
    {DoubleType, Refuses},        {GingerType, Refuses},
    {CrystalType, Refuses},       {TreasureType, Refuses},
    {BubbleType, Refuses},        {CherryType, Shakes},
    {DarkCloudsType, Shakes},     {CandyBagType, Refuses},
    {TreeType, Shakes},           {FruitType, Shakes},
    {LargeFlowerType, Shakes},    {PopRocksType, Shakes},
    {SuslikType, Shakes},         {PopRocksBombType, Refuses},
    {PopcornType, Refuses},       {OrangeType, Refuses},
    {CherryCoverType, Shakes},    {SpreadingCherryCoverType, Shakes},
    {PaperBoxType, Shakes},       {SoapBubbleType, Shakes},
    {HardCookieType, Shakes},     {TicketType, Refuses},
    {LemonType, Shakes},          {MirrorType, Refuses},
    {CandyGeneratorType, Shakes}, {MagicStoneType, Takes},
    {AddStepType, Shakes},
};

Reaction reactionOf(const BaseItem &item) {
    const int type = item.getType(), code = item.getItemCode();
    // Comes before the table, so these are refused whatever their row says.
    if (type < 0 || code == SuslikHole) return Refuses;
    if (type == BoostItemType && !isSingleBoost(code)) return Refuses; // two boosts that are merging
    const auto *row = std::ranges::find(Reactions, type, &ReactionRow::type);
    return row == std::end(Reactions) ? Breaks : row->reaction;
}

float breakItem(BaseItem &item, Vec2 cell) {
    // The marks must be set before the tile is disposed of, or the item couldn't know then that
    // the spoon did it.
    if (auto *piece = dynamic_cast<NormalItem *>(&item)) piece->setDisposedBySpoon(true);
    if (auto *chain = dynamic_cast<ChainItem *>(&item)) chain->setDisposedBySpoon(true);
    // Fetched and held first, because the item may leave its tile during the calls below. The item
    // must be on a tile.
    const RefPtr<BaseTile> tile = item.getTile();
    tile->onTraverse(nullptr);
    const float seconds = tile->onSpecialDisposed(nullptr);
    // Waits for a storm chain at this cell too: a chain number of 2 makes it at least 2.1 s.
    return std::max(seconds, float(DisposeChainModel::getInstance()->getStormChainNum(cell)) + 0.1f);
}

float fill(BaseItem &item) {
    auto *pot = dynamic_cast<PumpkinItem *>(&item);
    return pot ? pot->onPowerSpoonUse(nullptr) : 0;
}

// A piece in its bubble is dug out, unless the piece itself is the first goal.
bool isDugOut(const BaseItem &item) {
    // With a goal for bubbles, each bubble piece is dug out. Without one, code 13 is only hit if
    // colour 3 is the goal at index 0, and dug out otherwise.
    const WinConditionManager *goals = WinConditionManager::instance();
    return item.getType() == BubblePieceType &&
           (goals->getTargetIndex(TargetData::Item, BubbleCode, false) != -1 ||
            goals->getTargetIndex(TargetData::Item, item.getItemCode() % 10, false) != 0);
}

// The item's picture, under the blow.
void swell(const BaseItem &item, bool inBubble) {
    // A copy laid over the item, so the item itself can change or go while the copy swells. Half a
    // cell is added to reach the middle.
    Sprite *picture = addPicture(item.getParent(), BaseItem::getResouceName(item.getItemCode()),
                                 item.getPosition() + Vec2(CellSize, CellSize) / 2, 100);
    if (!picture) return;
    const Size size = picture->getContentSize();
    fitWidth(picture, CellSize);
    // Lets the bubble, a child of the picture, fade together with it.
    picture->setCascadeOpacityEnabled(true);
    // The bubble is scaled along with its parent, so it is fitted to the picture's own width and
    // not to CellSize.
    if (Sprite *bubble = inBubble ? addPicture(picture, BaseItem::getResouceName(BubbleCode), size.half(), 1) : nullptr)
        fitWidth(bubble, size.width);
    // scaleTo sets an absolute scale, so the swelling is reckoned from the fitted one.
    picture->runAction(act::sequence({act::wait(BlowTime), act::scaleTo(SwellTime, picture->getScale() * SwellScale),
                                      act::wait(StayTime), act::fadeOut(FadeTime), act::removeSelf()}));
}

} // namespace

bool SpoonGamePower::init() { return BaseGamePower::init(BoosterBar::SpoonId); }

bool SpoonGamePower::check(const BaseItem *item) { return item && reactionOf(*item) != Refuses; }

float SpoonGamePower::playAnimation(const BaseItem &item, bool) {
    const auto *large = dynamic_cast<const LargeItem *>(&item);
    Node *scene = LevelStage::instance().getNode();
    Vec2 place = LevelStage::inScene(&item, {});
    // A large item is struck at the middle of its whole body, not at the cell that was picked.
    if (large && scene)
        place = scene->convertToNodeSpace(large->getLargeItemCenterWorldPoint()) - Vec2(CellSize, CellSize) / 2;
    playSpoon(scene, item, place);
    return StrikeTime;
}

void SpoonGamePower::playSpoon(Node *parent, const BaseItem &item, Vec2 place) {
    const bool digs = isDugOut(item);
    // A SuperPiece never swells, even if its type is in the list.
    if (digs || (isOneOf(Swelling, item.getType()) && item.getItemCode() != SuperPiece)) swell(item, digs);
    playOnce(parent, "Powers/spoon", digs ? "dig" : "hit", {place + Place, 0.5f, 50}, ShowTime);
}

float SpoonGamePower::use(BaseItem &item, Vec2 cell) {
    playSound();
    // An effect of 0.3 s still counts as 0.8 s.
    return std::max(affect(item, cell), ShortestEffect);
}

float SpoonGamePower::useSpoonAffect(Vec2 cell) {
    // The reference keeps the item alive while affect takes it off the board.
    const RefPtr<BaseItem> item = Board::instance() ? Board::instance()->getItem(cell) : nullptr;
    // -1 says that nothing was struck, unlike 0, a hit that takes no time.
    return check(item) ? affect(*item, cell) : -1;
}

float SpoonGamePower::affect(BaseItem &item, Vec2 cell) {
    // The neighbours are hit first, whatever the reaction, while the item is still in its place.
    // The result is the longer of the two times.
    const float near = breakNearItems(cell, PointGroup(), NearDisposeType::Spoon);
    switch (reactionOf(item)) {
    case Breaks: return std::max(near, breakItem(item, cell));
    case Shakes: return std::max(near, item.onShocked(nullptr));
    case Takes: return std::max(near, item.onSpecialDisposed(nullptr));
    case Fills: return std::max(near, fill(item));
    // Recolouring and merging add no time of their own, so only the neighbours' time is returned.
    case Recolours: recolourChocolate(item); break;
    case Merges: mergeSmallItem(item); break;
    case Refuses: break;
    }
    return near;
}
