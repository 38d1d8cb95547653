/*
 * Passes a change in the number of items on to the drop counter of the spawn rule that governs the
 * item's kind; codes of other kinds change nothing.
 */
#include "Match/ControlItemCountManager.h"

#include "App/ItemCodes.h"
#include "Items/BaseItem.h"
#include "Level/BagRule.h"
#include "Level/BoardPlayModel.h"
#include "Level/BubbleRules.h"
#include "Level/GingerRule.h"
#include "Level/SusliksRule.h"

namespace {
// A null rule means that there is no counter to keep, so the change is dropped.
template <class Rule> void adjust(Rule *rule, int delta) {
    if (rule) rule->adjustDropCount(delta);
}
} // namespace

void ControlItemCountManager::adjustItemCountWithCode(int itemCode, int delta) {
    const BoardPlayModel *level = BoardPlayModel::instance();
    // These two codes are matched before the switch, so they reach this rule whatever type
    // itemCode2ItemType gives them.
    if (itemCode == 526 || itemCode == 527) return adjust(level->getSusliksRule(), delta);
    switch (itemCode2ItemType(itemCode)) {
    case GingerType: return adjust(level->getGingerRule(), delta);
    case BubbleGumType:
    case IcedBubbleGumType: return adjust(level->getBubbleGumRule(), delta);
    case BubblePieceType: return adjust(level->getBubbleNormalRule(), delta);
    case CandyBagType: return adjust(level->getBagRule(), delta);
    }
}

void ControlItemCountManager::adjustItemCountWithCoverOtherItemBottomCode(BaseItem *item, int delta) {
    if (item && item->getBottomCode()) adjustItemCountWithCode(item->getBottomCode(), delta);
}
