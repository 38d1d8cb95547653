/*
 * Registers the bubble, gum, chain and foam classes under their item types and hangs their
 * level-wide steps on board moments, so the board can reach them without naming them. It has to
 * run before a level is built.
 */
#include "Blockers/Enrol.h"

#include "Blockers/Bubbles/BubbleGumItem.h"
#include "Blockers/Bubbles/BubbleNormalItem.h"
#include "Blockers/Bubbles/ChainItem.h"
#include "Blockers/Bubbles/SoapBubbleItem.h"
#include "Board/BoardEnrolment.h"
#include "Board/BoardHooks.h"
#include "Board/ItemPool.h"

void enrolBubbles() {
    ItemPool::enrol<BubbleGumItem>(BubbleGumType);
    ItemPool::enrol<BubbleNormalItem>(BubblePieceType);
    ItemPool::enrol<ChainItem>(ChainType);
    ItemPool::enrol<SoapBubbleItem>(SoapBubbleType);

    BoardHooks::act(BoardMoment::LevelBuild, BubbleGumItem::clearFlyingBubbleSet);
    BoardHooks::act(BoardMoment::CoversCreation, ChainItem::createChainItems);
    BoardHooks::enrol(BoardMoment::BubblesFly, BubbleGumItem::flyingBubbles2Target);
    boardEnrolment().entersAsBubble = BubbleGumItem::checkNeedChange2BubbleNormalItem;
}
