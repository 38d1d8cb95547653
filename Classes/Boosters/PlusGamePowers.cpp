/*
 * Carries out two boosters that act on the whole level: one sends stars that add to the pieces the
 * goals want, the other adds moves. Both look at the stock first and charge only when the effect
 * goes ahead. Then they hold the bar's board until the effect is over.
 */
#include "Boosters/PlusGamePowers.h"

#include "App/ItemCodes.h"
#include "Board/Board.h"
#include "Board/FlyingStar.h"
#include "Boosters/GamePowerBoard.h"
#include "Boosters/StartGift.h"
#include "Engine/MotionActions.h"
#include "Engine/PopupMessage.h"
#include "Items/BaseAccumulateItem.h"
#include "Level/BoardPlayModel.h"
#include "Match/ItemDisposeHelper.h"
#include "Scene/WindowParts.h"
#include "platform/base/Containers.h"

#include <algorithm>

namespace {

constexpr int MoreMoves = 5;
constexpr float MovesTime = 1;
constexpr float StarDelay = 0.5f, StarGap = 0.04f, SecondsPerPixel = 0.001f, ArrivedTime = 1.2f;

constexpr StarLook PlusStar{"Effect/streakContent1.png", "Effect/streakTail1.png", "Effect/streakTail5.png", 0.2f, 20};

// Once for each goal that wants the piece.
std::vector<Vec2> findWantedPieces() {
    const std::vector<TargetData> &goals = BoardPlayModel::instance()->getTargets();
    std::vector<Vec2> cells;
    // Spares the walk over the board when no goal asks for a plain colour, code 1 to LastColor.
    const bool wantsPieces = std::ranges::any_of(goals, [](const TargetData &goal) {
        return goal.getType() == TargetData::Item && goal.getCode() >= 1 && goal.getCode() <= LastColor;
    });
    if (!wantsPieces) return cells;
    for (Vec2 cell : WindowCells) {
        const BaseItem *item = Board::instance()->getItem(cell);
        if (!item || item->getType() != PieceType) continue;
        for (const TargetData &goal : goals)
            if (goal.getCode() == item->getItemCode()) cells.push_back(cell);
    }
    return cells;
}

} // namespace

bool PlusOneGamePower::usePower(bool freeUse, bool stockCheck) {
    if (!hasStock(freeUse, stockCheck) || !Board::instance()) return false;
    playSound();
    // Searched before charging, so a use that would reach no piece costs nothing and shows a
    // message instead.
    const std::vector<Vec2> cells = findWantedPieces();
    if (cells.empty()) {
        PopupMessage::show(gameText("plus_one_not_use"));
        return false;
    }
    charge(freeUse);
    float end = 0;
    for (std::size_t i = 0; i < cells.size(); ++i) end = std::max(end, flyTo(cells[i], int(i)));
    if (GamePowerBoard *powers = bar()) powers->holdBoard(getPowerID(), end);
    return true;
}

float PlusOneGamePower::flyTo(Vec2 cell, int index) {
    // Holds the item until its star lands, even if it leaves the board meanwhile; `piece` points
    // to the same object and relies on this.
    const RefPtr<BaseItem> item = Board::instance()->getItem(cell);
    auto *piece = dynamic_cast<BaseAccumulateItem *>(item.get());
    if (!piece) return 0;
    const Vec2 from = convertToNodeSpace(getIconWorldPosition()), to = convertToNodeSpace(cellCentreInWorld(cell));
    // The eleventh star (index 10) over 600 pixels waits 0.5 + 0.4 = 0.9 s and flies 0.6 s. It
    // counts at 1.5 s, and flyTo returns 2.7 s.
    const float wait = StarDelay + StarGap * float(index), flight = SecondsPerPixel * (to - from).length();
    addStar(this, from, to, wait, flight);
    // Timed apart from the star, so the piece gets its count even if no star could be made.
    ItemDisposeHelper::getInstance()->insert(wait + flight,
                                             [item, piece] { piece->addAccumulate(Integer::create(1), true); });
    return wait + flight + ArrivedTime;
}

void PlusOneGamePower::addStar(Node *parent, Vec2 from, Vec2 to, float wait, float flight) {
    StreakSprite *star = createStar(PlusStar);
    if (!star) return;
    star->setPosition(from);
    parent->addChild(star, -1);
    star->flyAndGo(act::sequence({act::wait(wait), StreakMoveTo::create(flight, to)}));
}

bool PlusStepGamePower::init() { return BaseGamePower::init(BoosterBar::FiveMovesId); }

bool PlusStepGamePower::usePower(bool freeUse, bool stockCheck) {
    if (!hasStock(freeUse, stockCheck)) return false;
    // Moves belong to no cell, hence NoCell.
    StartGift{StartGift::Moves, MoreMoves}.bringTo(NoCell);
    charge(freeUse);
    if (GamePowerBoard *powers = bar()) powers->holdBoard(getPowerID(), MovesTime);
    playSound();
    return true;
}
