/*
 * Decides whether leaving would cost the player a run of wins, and builds the board that says so.
 * Both parts ask the streak service, which is optional: without it nothing is at stake and there
 * is no board. The board shows a crossed-out crown, an arrow and the rewards in a row.
 */
#include "Scene/LoseTipBoard.h"

#include "Level/BoardPlayModel.h"
#include "Scene/SceneEnrolment.h"
#include "Scene/WindowParts.h"

#include <algorithm>

namespace {

constexpr int HighestShown = 3;
constexpr float RewardWidth = 60, RewardGap = 70;
constexpr TextStyle WarningText{27, Color::White, {180, 82, 2, 255}, 2, 2, 0, true};

StreakService *streak() {
    const auto &service = sceneEnrolment().streak;
    return service ? service() : nullptr;
}

} // namespace

bool LoseTipBoard::isRunAtStake() {
    const StreakService *run = streak();
    // Only ordinary levels, with activity index 0, put a run at stake, and one win is enough.
    return run && run->getIsActivityOpen() && BoardPlayModel::instance()->getActivityIndex() == 0 &&
           run->getComboCountStorage() >= 1;
}

Node *LoseTipBoard::create() {
    const StreakService *run = streak();
    Sprite *board = run ? Sprite::create("window/addfivestep/kuang1.png") : nullptr;
    if (!board) return nullptr;
    const Vec2 middle = board->getContentSize().half();
    addParagraph(board, gameText("game_over_lose_tip"), middle + Vec2(0, 60), WarningText, {420, 90});
    // Longer runs share the highest level: after 5 wins the crown and rewards of level 3 are
    // shown.
    const int level = std::min(run->getComboCountStorage(), HighestShown);
    addPicture(board, run->getCrownIconRes(level), middle + Vec2(-170, -35));
    if (Sprite *cross = addPicture(board, "window/addfivestep/img_x.png", middle + Vec2(-145, -60)))
        cross->setScale(0.6f);
    addPicture(board, "window/addfivestep/jiantou.png", middle + Vec2(-85, -40));
    Vec2 place = middle + Vec2(-20, -40);
    for (int kind : run->getComboReward(level)) {
        fitWidth(addPicture(board, run->getPowerImage(kind), place), RewardWidth);
        // Rewards stand 70 apart, at -20, 50 and 120 from the middle for the first three.
        place.x += RewardGap;
    }
    return board;
}
