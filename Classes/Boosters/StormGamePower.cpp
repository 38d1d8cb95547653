/*
 * Strikes either the cells of the target's colour or the items of its type, as the target's type
 * decides. check settles whether an item may be chosen. When the power is used, onTraverse first
 * records the chain from the chosen cell to the cells it reaches; the strike follows later in use,
 * which works out the affected cells anew, hits them and reads the chain number to tell how long
 * the board must wait. Both steps must therefore split targets into colour and type in the same
 * way.
 */
#include "Boosters/StormGamePower.h"

#include "App/ItemCodes.h"
#include "Blockers/Flowers/ChangingColorFlowerItem.h"
#include "Board/Board.h"
#include "Board/JamDecoration.h"
#include "Board/LevelStage.h"
#include "Boosters/SpecialHits.h"
#include "Engine/Show.h"
#include "Items/DisposeNearItem.h"
#include "Match/DisposeChainModel.h"
#include "Match/PointGroup.h"
#include "Match/StormShockHelper.h"
#include "Scene/BoosterBar.h"
#include "Tiles/Cells/StormBoostTile.h"

#include <algorithm>

namespace {

constexpr float ShowTime = 0.85f, ShortestEffect = 0.8f;
constexpr int ShakenType = 46, UntouchableCode = 1000;
constexpr int Coloured[] = {PieceType,         MonsterType,     IceType, FlowerType, BubbleGumType,
                            IcedBubbleGumType, BubblePieceType, 46,      49,         ChainType};
constexpr int OneKind[] = {BuilderType, SmallItemType, ChocolateType, 29, TreeType, FruitType};

// Gives the seconds the hit takes. Small items of the chosen colour merge and add no time; those
// of another colour go on to the general hit.
float strikeOfKind(BaseItem &item, int color) {
    if (item.getType() == ChocolateType) return recolourChocolate(item);
    if (item.getType() == SmallItemType && item.getColor() == color) {
        mergeSmallItem(item);
        return 0;
    }
    auto *fixed = dynamic_cast<DisposeNearItem *>(&item);
    if (!fixed) return item.onSpecialDisposed(nullptr);
    fixed->disposeItem(nullptr);
    return fixed->getDisposeTime();
}

float strikeKind(int type, int color) {
    std::vector<RefPtr<BaseItem>> items; // a hit may take others along
    for (BaseItem *item : Board::instance()->getBoardItemsByType(type)) items.emplace_back(item);
    float longest = 0;
    // An item that an earlier hit took off its tile, or replaced there, is skipped; the reference
    // keeps it valid for this test.
    for (const auto &item : items)
        if (item->getTile() && item->getTile()->getItem() == item)
            longest = std::max(longest, strikeOfKind(*item, color));
    return longest;
}

// Sets off jam, neighbours, shock and the item's own hit together, so the result is the longest of
// the four and not their sum: 0.2, 0.5, 0 and 0.3 give 0.5 seconds. A cell without an item does
// nothing.
float strikeCell(Vec2 cell, int color, bool carriesJam) {
    Board *board = Board::instance();
    // Tile and item are held by reference, since the neighbours and the shock may change the board
    // before the item's own hit.
    const RefPtr<BaseTile> tile = board->getTile(cell);
    const RefPtr<BaseItem> item = tile ? tile->getItem() : nullptr;
    if (!item) return 0;
    const float jam = carriesJam ? board->addJamDecoration(int(cell.x), int(cell.y), 0) : 0;
    const float near = breakNearItems(cell, PointGroup(), NearDisposeType::Storm);
    const float shock = StormShockHelper::getStormShockedDuring(cell);
    StormShockHelper::shockStormShockedItems(cell, color);
    float own = 0;
    if (item->getType() == FlowerType)
        own = item->onHit(color);
    else if (item->getType() != ShakenType)
        own = tile->onSpecialDisposed(nullptr);
    return std::max({jam, near, shock, own});
}

} // namespace

bool StormGamePower::init() { return BaseGamePower::init(BoosterBar::StormId); }

bool StormGamePower::isSpecialStormDisposeItemType(int itemType) { return isOneOf(OneKind, itemType); }

int StormGamePower::getDisposeColor(const BaseItem &item) {
    const auto *flower = dynamic_cast<const ChangingColorFlowerItem *>(&item);
    return flower ? flower->getWhitePetalColor() : item.getColor();
}

bool StormGamePower::check(const BaseItem *item) {
    // A colour of -1 rules an item out even if its type alone would be struck.
    if (!item || item->getItemCode() == UntouchableCode || getDisposeColor(*item) == -1) return false;
    return isOneOf(Coloured, item->getType()) || isSpecialStormDisposeItemType(item->getType());
}

// Needs an item at the centre; usePower has made sure of that through check. Targets struck by
// type record no chain.
void StormGamePower::onTraverse(Vec2 centre) {
    const Board *board = Board::instance();
    const BaseItem *target = board->getItem(centre);
    if (isSpecialStormDisposeItemType(target->getType())) return;
    board->getTile(centre)->onTraverse(nullptr);
    const int color = getDisposeColor(*target);
    if (color == -1) return;
    DisposeChainModel *chain = DisposeChainModel::getInstance();
    for (Vec2 cell : StormBoostTile::getAffectedPoints(color, NoCell, nullptr)) {
        BaseTile *tile = cell == centre ? nullptr : board->getTile(cell);
        if (!tile) continue;
        chain->addChain(centre, cell);
        // A storm cell of the same colour has nothing left to clear.
        if (auto *storm = dynamic_cast<StormBoostTile *>(tile); storm && tile->getColor() == color) {
            chain->setAsVisited(cell);
            storm->clearAffectedPoints();
        } else {
            tile->onTraverse(nullptr);
        }
    }
}

float StormGamePower::playAnimation(const BaseItem &item, bool) {
    playLollipop(LevelStage::instance().getNode(), LevelStage::inScene(&item, {}), 0.5f);
    return StrikeTime;
}

void StormGamePower::playLollipop(Node *parent, Vec2 itemPlace, float scale) {
    playOnce(parent, "Powers/bangbang_candy", "hit", {itemPlace + Vec2(20, 50), scale, 50}, ShowTime);
}

float StormGamePower::use(BaseItem &item, Vec2 centre) {
    const int color = getDisposeColor(item);
    float longest = ShortestEffect;
    if (isSpecialStormDisposeItemType(item.getType())) {
        longest = std::max(longest, strikeKind(item.getType(), color));
    } else if (color != -1) {
        // Asked once before the first strike, so that each cell gets the same answer.
        const bool carriesJam = Board::instance()->getJamDecoration(centre);
        for (Vec2 cell : StormBoostTile::getAffectedPoints(color, NoCell, nullptr))
            longest = std::max(longest, strikeCell(cell, color, carriesJam));
    }
    playSound();
    // The wait is at least 0.8 seconds and also outlasts the chain: a chain number of 3 gives at
    // least 3.1 seconds, while 0 leaves the longest hit to decide.
    return std::max(longest, float(DisposeChainModel::getInstance()->getStormChainNum(centre)) + 0.1f);
}
