/*
 * Hooks the generator, the bag and the builder into the item pool and the board's moments.
 */
#include "Blockers/Enrol.h"

#include "Blockers/Emitters/BuilderItem.h"
#include "Blockers/Emitters/CandyBagItem.h"
#include "Blockers/Emitters/CandyGeneratorItem.h"
#include "Board/BoardHooks.h"
#include "Board/ItemPool.h"
#include "Scene/SceneEnrolment.h"

void enrolEmitters() {
    ItemPool::enrol<CandyGeneratorItem>(CandyGeneratorType);
    BoardHooks::act(BoardMoment::BeforeGameStart, CandyGeneratorItem::clearEmittingData);
    // This one is asked, not just run: its answer tells whether the fall has to wait.
    BoardHooks::ask(BoardMoment::FallHeld, CandyGeneratorItem::hasEmittingCandyGenerator);

    ItemPool::enrol<CandyBagItem>(CandyBagType);
    BoardHooks::act(BoardMoment::PositionsChecked, CandyBagItem::checkCollectPoints);
    // emitMarked bursts only bags marked here, so this has to run before BagsEmit.
    BoardHooks::act(BoardMoment::FallEnds, CandyBagItem::markBottomItems);
    BoardHooks::ask(BoardMoment::BagsEmit, CandyBagItem::emitMarked);
    sceneEnrolment().bagArrows = CandyBagItem::updateArrowSprites;

    ItemPool::enrol<BuilderItem>(BuilderType);
    BoardHooks::enrol(BoardMoment::BuildersFire, BuilderItem::onBuilderItemsFire);
}
