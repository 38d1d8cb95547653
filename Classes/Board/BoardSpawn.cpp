/*
 * Chooses the item code for a piece about to enter the board at a map cell. getNewDroppableItem
 * lets the level's special rules answer in a fixed order and otherwise has the matching spawn
 * definition name the rule to draw from, with the draw steered away from codes whose count is
 * already enough. Two counts, the real step and the spawn turn, are brought up to date before any
 * rule is asked. What each cell received last is remembered until clearComboData. The rest tracks
 * boost columns and finds the most and least frequent colours in the window.
 */
#include "Board/Board.h"

#include "App/ItemCodes.h"
#include "App/SettingModel.h"
#include "Board/BoardEnrolment.h"
#include "Items/BaseItem.h"
#include "Level/BagRule.h"
#include "Level/BaseDropRule.h"
#include "Level/BoardPlayModel.h"
#include "Level/BubbleRules.h"
#include "Level/GingerRule.h"
#include "Level/LevelSwitches.h"
#include "Level/MonsterRule.h"
#include "Level/SpecialItemDropRule.h"
#include "Level/WinConditionManager.h"
#include "Match/ControlItemCountManager.h"
#include "Tiles/BaseTile.h"

#include <array>

namespace {

constexpr int ScrollFreeMode = 4; // play mode without spawn cells above the window
constexpr int MostDraws = 1000;

} // namespace

// Called for each new piece, but the turn goes up at most once per step and once per used power,
// because the step and the power are marked as counted. When the step goes from 4 to 5 and three
// pieces enter, the first adds one and the other two add nothing. A new step and a new power seen
// in the same call add one together.
void Board::countSpawnTurn() {
    const int step = WinConditionManager::instance()->getRealStep();
    const bool newMove = step != lastSpawnStep_;
    lastSpawnStep_ = step;
    const bool newPower = usedPower_ && !powerSpawnCounted_;
    if (newPower) powerSpawnCounted_ = true;
    if (newMove || newPower) ++spawnTurnCount_;
}

// The first rule that activates ends the search, so the rules after it are not even asked for this
// piece; moving a rule changes how often the others get a turn. Zero means that nothing enters
// here. Of the rules, only the special item rule is given innerCode.
int Board::getNewDroppableItem(int mapX, int mapY, int &innerCode) {
    BoardPlayModel *model = BoardPlayModel::instance();
    const bool isWon = WinConditionManager::instance()->isWin();
    countSpawnTurn();

    // After a win the default rule feeds each cell, past the special rules and the count limits,
    // unless one of these three switches keeps the normal way.
    if (isWon && !SettingModel::instance()->getCloseDropNormalItemAfterWin() && !model->getHasSweetTimeRule() &&
        !model->getWhetherDisableEffect("sweet"))
        return ItemSpawnRule::getDefaultRule().getGeneratedItemCode();

    int code = 0;
    if (GingerRule *rule = model->getGingerRule(); rule && rule->tryToActivate(mapX, mapY, lastSpawnStep_))
        return rule->getGingerCode();
    // Iced gum counts as gum here, so icing a piece doesn't make room for another one.
    if (BubbleGumRule *rule = model->getBubbleGumRule();
        rule &&
        rule->tryToActivate(mapX, mapY, spawnTurnCount_,
                            getOneTypeItemNuminMap(BubbleGumType) + getOneTypeItemNuminMap(IcedBubbleGumType), code))
        return code;
    if (BubbleNormalRule *rule = model->getBubbleNormalRule();
        rule && !boostTileColumns_.contains(mapX) &&
        rule->tryToActivate(mapX, mapY, spawnTurnCount_, getOneTypeItemNuminMap(BubblePieceType), code))
        return code;
    if (BagRule *rule = model->getBagRule();
        rule && rule->tryToActivate(mapX, mapY, getOneTypeItemNuminMap(CandyBagType), spawnTurnCount_, code))
        return code;
    if (SpecialItemDropRule *rule = model->getSpecialItemDropRule();
        rule && !isWon && rule->tryToActivate(mapX, mapY, code, innerCode, lastSpawnStep_))
        return code;

    code = getCodeOfSpawnDefinition(mapX, mapY);
    if (code == 0) return 0; // nothing comes, so nothing is wrapped or counted
    // The hook may be unset, so it is tested before it is called. A wrapped piece leaves here and
    // doesn't raise the monster rule's count below; nor do pieces from the special rules above.
    if (const auto &isWrapped = boardEnrolment().entersAsBubble; isWrapped && isWrapped(code)) return code + InBubble;
    if (MonsterRule *rule = model->getNewMonsterRule()) rule->setNonMonsterItemNum(rule->getNonMonsterItemNum() + 1);
    return code;
}

int Board::getCodeOfSpawnDefinition(int mapX, int mapY) {
    BoardPlayModel *model = BoardPlayModel::instance();
    const auto &cells = model->getCurrentSpawnTileDefinitions();
    const BaseTile *tile = getMapTile(mapX, mapY);
    // A cell of type 0 fits either orientation, type 2 only a flipped tile, and type 1 an
    // unflipped or absent one. The first fitting cell in the list wins.
    const int orientation = tile && tile->getFlipY() ? 2 : 1;
    for (const SpawnTileData &cell : cells)
        if (cell.getX() == mapX && cell.getY() == mapY && (cell.getType() == 0 || cell.getType() == orientation))
            return getAvailableGeneratedItemCode(mapX, mapY, cell.getRuleName());

    // A scrolled window is fed by the nearest spawn cell above it.
    if (model->getPlayMode() == ScrollFreeMode || tileOffsetV_ < 1) return 0;
    const SpawnTileData *nearest = nullptr;
    // Takes the largest y above the window's top row. With an offset of 9 and cells at y 0 and 7
    // in this column, the one at 7 feeds it. On equal y the later entry wins, and the type isn't
    // looked at.
    for (const SpawnTileData &cell : cells)
        if (cell.getX() == mapX && cell.getY() < tileOffsetV_ && (!nearest || cell.getY() >= nearest->getY()))
            nearest = &cell;
    return nearest ? getAvailableGeneratedItemCode(mapX, mapY, nearest->getRuleName()) : 0;
}

int Board::getAvailableGeneratedItemCode(int mapX, int mapY, const std::string &ruleName) {
    ItemSpawnRule *rule = BoardPlayModel::instance()->getCurrentSpawnRule(ruleName);
    if (!rule) return 1;
    const ControlItemCountManager *counts = ControlItemCountManager::getInstance();
    const Vec2 cell{float(mapX), float(mapY)};
    // The count is the number of earlier visits to this cell since the last clear: the first piece
    // stores 0, the third sees 2. It picks the probability of a repeat below.
    const auto [count, isFirst] = spawnCountByCell_.try_emplace(cell, 0);
    if (!isFirst) ++count->second;
    increasedComboProbability_ = DropControlModel::getInstance()->getProbability(count->second);

    // Repeats the cell's last colour to help a cascade along. The random draw comes last, so it is
    // spent only when all the other conditions hold. With a probability of 0.3, a draw of 0.3 or
    // less repeats.
    if (increasedComboProbability_ > 0 && isIncreasedComboProbabilityEffective_ && isManualDispose_) {
        const auto last = lastSpawnCodeByCell_.find(cell);
        if (last != lastSpawnCodeByCell_.end() && last->second <= LastColor &&
            !counts->isEnoughForItemCount(last->second) &&
            RandomGenerator::getInstance()->getRandom01() <= increasedComboProbability_)
            return last->second;
    }

    int code = rule->getGeneratedItemCode();
    // Redraws while the code's count is enough, up to the limit, since the rule may have nothing
    // else to give. After that the entries are tried in order; if each is at its limit, the last
    // one's code is used all the same, so the cell still gets a piece.
    for (int i = 1; i < MostDraws && counts->isEnoughForItemCount(code); ++i) code = rule->getGeneratedItemCode();
    for (const RuleEntry &entry : rule->getEntries()) {
        if (!counts->isEnoughForItemCount(code)) break;
        code = entry.getCode();
    }
    return lastSpawnCodeByCell_[cell] = code;
}

bool Board::checkItemAvailable(int, int, int code) const {
    return !ControlItemCountManager::getInstance()->isEnoughForItemCount(code);
}

// Each cell's count and last code go together, so the next piece starts again from count 0 with
// nothing to repeat. Whether the control is effective is read here and kept until the next clear.
void Board::clearComboData() {
    spawnCountByCell_.clear();
    lastSpawnCodeByCell_.clear();
    isDroppingStarted_ = isManualDispose_ = false;
    increasedComboProbability_ = 0;
    isIncreasedComboProbabilityEffective_ = DropControlModel::getInstance()->isProbabilityControlEffective();
}

// The column goes to three places: the board's own set, which keeps normal bubbles out, the ginger
// rule and the drop rules. forgetBoostColumns has to undo all three.
void Board::markBoostColumn(int mapColumn) {
    boostTileColumns_.insert(mapColumn);
    if (GingerRule *rule = BoardPlayModel::instance()->getGingerRule()) rule->setBoostTileX(mapColumn);
    BaseDropRule::markBoostTileX(mapColumn);
}

void Board::forgetBoostColumns() {
    boostTileColumns_.clear();
    if (GingerRule *rule = BoardPlayModel::instance()->getGingerRule()) rule->setBoostTileX(-1);
    BaseDropRule::markBoostTileX(-1);
}

// Slot 0 is never counted up, so code 0 serves as "none" with a count of 0. Ties go to the lower
// code. Code 1 and the level's goals can be the maximum but not the minimum. With counts of 9, 4,
// 4 and 6 for codes 1 to 4 and no goals, the maximum is 1 and the minimum 2.
void Board::findMaxAndMinNormalItem() {
    std::array<int, LastColor + 1> counts{};
    for (Vec2 cell : WindowCells) {
        const BaseItem *item = getItem(cell);
        if (item && item->getItemCode() >= 1 && item->getItemCode() <= LastColor)
            ++counts[std::size_t(item->getItemCode())];
    }
    auto countOf = [&](int code) { return counts[std::size_t(code)]; };
    maxNormalItem_ = minNormalItem_ = 0;
    for (int code = 1; code <= LastColor; ++code) {
        if (countOf(code) > countOf(maxNormalItem_)) maxNormalItem_ = code;
        const bool isGoal = WinConditionManager::instance()->getTargetIndex(TargetData::Item, code, false) >= 0;
        if (code == 1 || isGoal || countOf(code) == 0) continue;
        if (minNormalItem_ == 0 || countOf(code) < countOf(minNormalItem_)) minNormalItem_ = code;
    }
    // Equal counts leave no real minority, so the minimum is dropped and the maximum stays.
    if (countOf(minNormalItem_) == countOf(maxNormalItem_)) minNormalItem_ = 0;
}
