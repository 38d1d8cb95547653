/*
 * Shows each booster's effect on the sample board. A booster looks up the target item, plays the
 * same animation as its counterpart in the level, and leaves the effect to a delayed action on the
 * content layer. The effect works on the real items through their guide-board methods, with no
 * charge or count of stock here. usePower returns false when the board lacks what the booster
 * needs. Nothing is put back afterwards, as GuideBoard rebuilds the cells after each round.
 */
#include "Boosters/GuidePowers.h"

#include "App/ItemCodes.h"
#include "App/Utils.h"
#include "Blockers/Layers/ChocolateItem.h"
#include "Boosters/GuideBoard.h"
#include "Items/NormalItem.h"
#include "Scene/GameStepBoard.h"
#include "Tiles/Cells/LineBoostTile.h"
#include "platform/action/Actions.h"

namespace {

// Items are placed by their corner; adding this gives the centre of the cell.
constexpr Vec2 Middle{CellSize / 2, CellSize / 2};
constexpr float FlightTime = 0.5f, LollipopScale = 0.4f;
constexpr int ChocolateTurnsInto = 1;
constexpr float StarGap = 0.1f, StarSecondsPerPixel = 0.002f;
constexpr int MoreMoves = 5;
constexpr float MovesDelay = 0.5f, MovesTime = 1;

// What a spoon's blow does to the level, but doesn't show here.
constexpr int SpoonStrikes[] = {PieceType,   MonsterType,     StoneType,       BuilderType, IceType,        FlowerType,
                                PumpkinType, BubbleGumType,   BubblePieceType, CherryType,  DarkCloudsType, 29,
                                TreeType,    FruitType,       LargeFlowerType, 46,          PopRocksType,   49,
                                SuslikType,  FruitBasketType, PiggyBankType};

BaseItem *targetOf(const GuideBoard &board) { return board.getItem(board.getBoardData().getPowerTarget()); }

// By the board's own actions: they end with it, and with each new round.
template <class Effect> void strikeAfter(GuideBoard &board, float seconds, Effect effect) {
    // The target is looked up again when the time is up, so the effect gets the item that lies
    // there then, or isn't run if the cell is empty. The reference keeps that item alive while it
    // is being struck.
    board.getContentLayer()->runAction(act::sequence({act::wait(seconds), act::call([&board, effect] {
                                                          if (const RefPtr<BaseItem> item = targetOf(board))
                                                              effect(board, *item);
                                                      })}));
}

// Collects the cells before anything is struck, so that the choice doesn't depend on what earlier
// strikes change.
template <class Test> std::vector<Vec2> cellsWhere(const GuideBoard &board, Test test) {
    std::vector<Vec2> cells;
    for (int x = 0; x < board.getGuideBoardWidth(); ++x)
        for (int y = 0; y < board.getGuideBoardHeight(); ++y)
            if (const Vec2 cell{float(x), float(y)}; test(cell)) cells.push_back(cell);
    return cells;
}

void strikeCells(GuideBoard &board, const std::vector<Vec2> &cells) {
    // Each item is fetched just before its strike, because one before it may have emptied or
    // changed the cell. The reference holds it even if it leaves the board.
    for (Vec2 cell : cells)
        if (const RefPtr<BaseItem> item = board.getItem(cell)) item->onSpecialDisposedForGuideBoard(&board);
}

void strikeWithSpoon(GuideBoard &board, BaseItem &item) {
    // Chocolate has its own reaction and is tested first. Other types are struck only if they are
    // in SpoonStrikes.
    if (auto *chocolate = dynamic_cast<ChocolateItem *>(&item))
        chocolate->onNearByDispose(ChocolateTurnsInto, false, board.getContentLayer());
    else if (isOneOf(SpoonStrikes, item.getType()))
        item.onSpecialDisposedForGuideBoard(&board);
}

void burstBomb(GuideBoard &board, BaseItem &item) {
    // Copied before the strikes, which may take the item off its tile; the closing animation still
    // needs the place.
    const Vec2 centre = item.getTile()->getPoint();
    // The whole row and column. Around (2, 2) on a board of 5 by 5 that is 5 + 5 - 1 = 9 cells,
    // from which some of those with large items are then left out.
    std::vector<Vec2> cells = cellsWhere(board, [=](Vec2 cell) { return cell.x == centre.x || cell.y == centre.y; });
    CrossBombGamePower::leaveOutLargeItems(cells, &board);
    strikeCells(board, cells);
    CrossBoostTile::runDisposeAnimationForGuideBoard(centre, &board);
}

void strikeWithLollipop(GuideBoard &board, BaseItem &item) {
    const int color = StormGamePower::getDisposeColor(item), type = item.getType();
    const bool ofType = StormGamePower::isSpecialStormDisposeItemType(type);
    // Without a color, shown by -1, and without a special type there is nothing to compare the
    // other cells with.
    if (color == -1 && !ofType) return;
    strikeCells(board, cellsWhere(board, [&](Vec2 cell) {
                    const BaseItem *other = board.getItem(cell);
                    if (!other) return false;
                    // A special type goes before color: then only items of that type are struck.
                    // Otherwise it is those of the same color and those waiting for it.
                    return ofType ? other->getType() == type
                                  : other->getColor() == color || other->waitsForColor(color);
                }));
}

} // namespace

bool SpoonGuidePower::usePower(GuideBoard *board) {
    if (!board) return false;
    const BaseItem *item = targetOf(*board);
    if (!check(item)) return false;
    SpoonGamePower::playSpoon(board->getContentLayer(), *item, item->getPosition());
    strikeAfter(*board, SpoonGamePower::StrikeTime, strikeWithSpoon);
    return true;
}

bool CrossBombGuidePower::usePower(GuideBoard *board) {
    if (!board) return false;
    const BaseItem *item = targetOf(*board);
    if (!item) return false;
    const Vec2 to = item->getPosition() + Middle;
    const BezierPath path{to, {-10, 0}, {0, to.y - 100}};
    // flyBomb starts the flight and returns the seconds to wait, so the burst follows the bomb's
    // arrival.
    strikeAfter(*board, CrossBombGamePower::flyBomb(board->getContentLayer(), {}, path, FlightTime), burstBomb);
    return true;
}

bool StormGuidePower::usePower(GuideBoard *board) {
    if (!board) return false;
    const BaseItem *item = targetOf(*board);
    if (!check(item)) return false;
    StormGamePower::playLollipop(board->getContentLayer(), item->getPosition(), LollipopScale);
    strikeAfter(*board, StormGamePower::StrikeTime, strikeWithLollipop);
    return true;
}

bool GloveGuidePower::usePower(GuideBoard *board) {
    if (!board) return false;
    // The partner is always the neighbour to the right: a target of (1, 2) swaps with (2, 2). A
    // sample must therefore have items in both cells, or nothing is shown.
    const Vec2 first = board->getBoardData().getPowerTarget(), second = first + Vec2(1, 0);
    const BaseItem *a = board->getItem(first), *b = board->getItem(second);
    if (!a || !b) return false;
    GloveGamePower::showHand(board->getContentLayer(), a->getPosition() + Middle, b->getPosition() + Middle);
    // Waits for the same grab as in the level. The struck item isn't needed, as swapItem finds
    // both by their cells and checks them again.
    strikeAfter(*board, GloveGamePower::GrabTime,
                [first, second](GuideBoard &shown, BaseItem &) { shown.swapItem(first, second); });
    return true;
}

bool PlusOneGuidePower::usePower(GuideBoard *board) {
    const BaseItem *target = board ? targetOf(*board) : nullptr;
    if (!target) return false;
    const int code = target->getItemCode();
    Node *layer = board->getContentLayer();
    // The icon lies outside the content layer, so its place is converted to the layer's
    // coordinates, in which the pieces are positioned.
    const Vec2 from = layer->convertToNodeSpace(getIconWorldPosition());
    int index = 0;
    // Stars go to every item with the target's code, not just to the target.
    for (Vec2 cell : cellsWhere(*board, [=](Vec2 place) {
             const BaseItem *item = board->getItem(place);
             return item && item->getItemCode() == code;
         })) {
        const RefPtr<NormalItem> piece = dynamic_cast<NormalItem *>(board->getItem(cell));
        if (!piece) continue;
        const Vec2 to = piece->getPosition() + Middle;
        // Stars leave 0.1 s apart and take time by distance. The third, with 500 pixels to go,
        // waits 0.3 s, flies 1 s and lands after 1.3 s. The last has to land before GuideBoard
        // rebuilds the cells, after 3.5 s. Skipped items use up no turn, since index grows only
        // here.
        const float wait = StarGap * float(++index), flight = StarSecondsPerPixel * (to - from).length();
        addStar(layer, from, to, wait, flight);
        // The piece gains its count as its star lands. The captured reference keeps it valid even
        // if it has left the board by then.
        layer->runAction(act::sequence(
            {act::wait(wait + flight), act::call([piece] { piece->addAccumulateForGuideBoard(Integer::create(1)); })}));
    }
    return true;
}

bool PlusStepGuidePower::usePower(GuideBoard *board) {
    GameStepBoard *counter = board ? board->getStepBoard() : nullptr;
    if (!counter) return false;
    playSelectedAnimation(false);
    // Runs on the booster itself: selected at once, moves added after 0.5 s, unselected after 1.5
    // s. The counter is held by reference because the board may drop it in between.
    runAction(act::sequence({act::wait(MovesDelay), act::call([counter = RefPtr<GameStepBoard>(counter)] {
                                 counter->showAddStepAnimationForGuideBoard(MoreMoves);
                             }),
                             act::wait(MovesTime), act::call([this] { playUnSelectedAnimation(false); })}));
    return true;
}
