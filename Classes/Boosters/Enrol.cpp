#include "Boosters/Enrol.h"

#include "Boosters/GamePowerBoard.h"
#include "Boosters/GuideBoard.h"
#include "Boosters/GuidePowers.h"
#include "Boosters/MapPowerDisposeBoard.h"
#include "Level/LevelEnrolment.h"
#include "Scene/SceneEnrolment.h"

void enrolBoosters() {
    sceneEnrolment().boosterBar = []() -> BoosterBar * { return GamePowerBoard::create(); };
    sceneEnrolment().boosterPlayIn = MapPowerDisposeBoard::create;
    sceneEnrolment().boosterDemo = [](int slot, Color frame) -> Node * {
        GuideBoard *board = GuideBoard::create(true, 5, 4, frame);
        if (slot < 0) return board;
        if (!board->updateContent(slot)) return nullptr;
        board->playGuideAnimation(true);
        return board;
    };
    levelEnrolment().guideFile = getGuideDefaultFile;
}
