/*
 * Fills the function slots through which scene and level code gets its booster bar, the boosters
 * played in at the start, the demonstration board and the guide file, without having to know these
 * classes. It has to run before those slots are used.
 */
#include "Boosters/Enrol.h"

#include "Boosters/GamePowerBoard.h"
#include "Boosters/GuideBoard.h"
#include "Boosters/GuidePowers.h"
#include "Boosters/MapPowerDisposeBoard.h"
#include "Level/LevelEnrolment.h"
#include "Scene/GameLayer.h"
#include "Scene/SceneEnrolment.h"

namespace {
constexpr int PlayInZ = 50;
}

void enrolBoosters() {
    sceneEnrolment().boosterBar = []() -> BoosterBar * { return GamePowerBoard::create(); };
    sceneEnrolment().boosterPlayIn = [] {
        MapPowerDisposeBoard *board = MapPowerDisposeBoard::create();
        GameLayer::instance()->addChild(board, PlayInZ);
        board->DisposePowers();
    };
    sceneEnrolment().boosterDemo = [](int slot, Color frame) -> Node * {
        GuideBoard *board = GuideBoard::create(true, 0, 5, 4, frame);
        // A negative slot asks for the bare board, with no content and no animation.
        if (slot < 0) return board;
        if (!board->updateContent(slot)) return nullptr;
        board->playGuideAnimation(true);
        return board;
    };
    levelEnrolment().guideFile = getGuideDefaultFile;
}
