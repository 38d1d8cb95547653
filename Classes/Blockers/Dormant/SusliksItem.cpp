/*
 * Picks grass cells and throws items onto them from the left edge of the scene while a marmot
 * looks on. onCreateSusliks takes its candidates from getTargetPos, lets the level's rule decide
 * where a marmot's hole goes, and hands each throw to throwTo. The flying picture and the change
 * of the board are separate: throwHoleAnimation only draws, and a timer of the same FlightTime
 * swaps the item.
 */
#include "Blockers/Dormant/SusliksItem.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/ItemPool.h"
#include "Board/LevelStage.h"
#include "Engine/Show.h"
#include "Items/BaseItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/SusliksRule.h"
#include "Level/WeightedPick.h"
#include "Level/WinConditionManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"
#include "platform/app/Director.h"
#include "platform/skeleton/Armature.h"

#include <algorithm>

namespace {

constexpr int ComingOut = 527;
constexpr int EmptyHoles = 2; // thrown along with the marmot's own
constexpr float FlightTime = 0.4f, MarmotStays = 1.4f;

// The figure removes itself after 0.4 + 1.4 = 1.8 s, so the caller needn't keep track of it.
void showMarmot(Vec2 place) {
    Armature::addFile("Item/susliks/marmot.ExportJson");
    Armature *marmot = Armature::create("marmot");
    Node *scene = LevelStage::instance().getNode();
    if (!marmot || !scene) return;
    marmot->setPosition(place);
    marmot->setScale(1.1f);
    scene->addChild(marmot);
    marmot->play("appear_bian");
    marmot->runAction(act::sequence({act::wait(FlightTime + MarmotStays), act::removeSelf()}));
}

void throwTo(Vec2 from, Vec2 cell, int code) {
    const Board *board = Board::instance();
    SusliksItem::throwHoleAnimation(from, LevelStage::inScene(board, cellCentre(cell)));
    // The board is looked up again on landing, since it may be gone after the flight.
    ItemDisposeHelper::getInstance()->insert(FlightTime, [cell, code] {
        if (Board *here = Board::instance())
            here->changeItem(int(cell.x), int(cell.y), ItemPool::instance()->createItem(code));
        if (code == ComingOut) SoundModel::instance()->playEffect("Music/Effect/SusliksCreate.mp3");
    });
}

} // namespace

// Yields 0 without a rule, once the goals are met, or when no cell is activated. Otherwise it
// yields one FlightTime, however many throws there are, because they all start together.
float SusliksItem::onCreateSusliks() {
    SusliksRule *rule = BoardPlayModel::instance()->getSusliksRule();
    const WinConditionManager *goals = WinConditionManager::instance();
    if (!rule || goals->isWin()) return 0;
    std::vector<Vec2> cells = getTargetPos();
    // The size is read before the move: arguments are evaluated in no fixed order, and a
    // moved-from list may already be empty.
    const int count = int(cells.size());
    cells = RANDOM_SELECT_N(std::move(cells), count);
    const Vec2 start{-95, Director::instance().getWinSize().height / 2};
    int holes = 0;
    float wait = 0;
    for (Vec2 cell : cells) {
        // An activated cell makes the next two cells plain holes without asking the rule; after
        // them it is asked again. If the second of five cells is activated, the third and fourth
        // get holes and the fifth is asked. A list that ends early leaves fewer holes.
        if (holes > 0) {
            throwTo(start, cell, SuslikHole);
            --holes;
        } else if (rule->tryToActivate(int(cell.x), int(cell.y), goals->getRealStep())) {
            showMarmot(start);
            throwTo(start, cell, ComingOut);
            rule->addCurrentSusliksNum();
            holes = EmptyHoles;
            wait = FlightTime;
        }
    }
    return wait;
}

// A cell qualifies if it holds a plain piece on grass with neither melted chocolate nor cherry jam
// on its floor. The item is tested first, so the tile is read only where a piece was found.
std::vector<Vec2> SusliksItem::getTargetPos() {
    std::vector<Vec2> cells;
    const Board *board = Board::instance();
    if (!board) return cells;
    std::ranges::copy_if(WindowCells, std::back_inserter(cells), [&](Vec2 cell) {
        const BaseTile *tile = board->getTile(cell);
        const BaseItem *item = board->getItem(cell);
        return item && item->getType() == PieceType && tile->getBottomElementByBottomType(GrassFloor) &&
               !tile->getBottomElementByBottomType(MeltedChocolateFloor) &&
               !tile->getBottomElementByBottomType(CherryJamFloor);
    });
    return cells;
}

float SusliksItem::throwHoleAnimation(Vec2 from, Vec2 to) {
    const Board *board = Board::instance();
    Sprite *hole =
        addPicture(LevelStage::instance().getNode(), BaseItem::getResouceName(SuslikHole), from + Vec2(150, 0), 200);
    if (!hole || !board) return 0;
    // Fits the picture to one cell at the board's scale. A picture two cells wide on a board of
    // scale 1 gives 0.5, so it starts at 0.375 and grows to 0.5 on the way.
    const float size = board->getScale() * CellSize / hole->getContentSize().width;
    hole->setScale(0.75f * size);
    hole->runAction(act::sequence({act::together({act::easeIn(act::moveTo(FlightTime, to), 3),
                                                  act::rotateBy(FlightTime, 360), act::scaleTo(FlightTime, size)}),
                                   act::removeSelf()}));
    return FlightTime;
}
