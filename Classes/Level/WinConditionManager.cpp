/*
 * Keeps the state of the running level and judges from it who has won and with how many stars.
 * init() copies goals, moves and hit points, so BoardPlayModel must hold the level before it runs.
 * In play, matchTarget() tells the listeners and lets countGoal() move a goal or the hit points,
 * as the play mode asks, while onOneSwapFinished() takes off moves and addScore() adds points.
 * Star level, gap and totals aren't stored but worked out from that state on each call.
 */
#include "Level/WinConditionManager.h"

#include "App/EncryptionHandler.h"
#include "App/ItemCodes.h"
#include "App/SingletonTemplate.h"
#include "Level/BoardPlayModel.h"
#include "Level/LevelEnrolment.h"
#include "Level/LevelListener.h"
#include "Level/LevelWitchModel.h"
#include "Level/ParseScore.h"
#include "platform/app/Director.h"

#include <algorithm>

namespace {

constexpr int NormalMode = 0, WitchMode = 1, RaccoonMode = 2, EndlessMode = 3, CollectionMode = 4, SecondNormalMode = 5;
constexpr float HighestScore = 1'000'000;
constexpr float ShownPerUnit = 100; // of a score that counts goal units
constexpr float HighestStarLevel = 4;
// Indexed by the number of stars, so entry 0 only pads the list.
constexpr int StarGold[] = {0, 2, 3, 5};
constexpr int CodesThatCountAsPieces = 490; // 490 to 496 are colours 0 to 6

bool countsGoals(int playMode) { return playMode == NormalMode || playMode == SecondNormalMode; }
int playMode() { return BoardPlayModel::instance()->getPlayMode(); }
std::size_t at(int index) { return static_cast<std::size_t>(index); }

int sumOf(const std::vector<TargetData> &goals) {
    long long sum = 0;
    for (const TargetData &goal : goals) sum += goal.getNumber();
    // Clamped while still a long long, so that the cast to int can't overflow.
    return static_cast<int>(std::clamp(sum, -1'000'000'000LL, 1'000'000'000LL));
}

// How far `above` fills the span to the next star; an empty span counts as a whole one once it is passed.
float partOf(float above, float span) {
    if (span > 0) return above / span;
    return above > 0 ? 1.f : 0.f;
}

int countOnBoard(SpreadHelper *helper) { return helper ? helper->getAllCount() : 0; }

} // namespace

WinConditionManager *WinConditionManager::instance() { return SingletonTemplate<WinConditionManager>::getInstance(); }

bool WinConditionManager::init() {
    const BoardPlayModel *level = BoardPlayModel::instance();
    LevelListener::tellAll([](LevelListener &listener) { listener.onLevelInit(); });
    // Drops all of the previous level at once. A winLatched or isRecorded left over would keep the
    // next win from being noted and its points from counting. Listeners have just been told, so
    // what they set in state_ during onLevelInit() is lost here; startTime_ lies outside and
    // stays.
    state_ = {};
    setRestStep(level->getStepLimit());
    const bool hasHitPoints = level->getPlayMode() == WitchMode || level->getPlayMode() == RaccoonMode;
    setHitPoints(hasHitPoints ? LevelWitchModel::getInstance()->getWitchHitPoints() : 0);
    state_.goals = state_.collected = level->getTargets();
    // The copies keep type and code and start from 0. Both lists share their indexes, which
    // countGoal() relies on.
    for (TargetData &goal : state_.collected) goal.setNumber(0);
    LevelListener::tellAll([this](LevelListener &listener) { listener.addUnlockLevels(state_.unlockLevels); });
    return true;
}

// The number is kept as encrypted text, so read and write it through this pair and not through
// state_.restStep.
int WinConditionManager::getRestStep() const { return EncryptionHandler::simpleDecrypt(state_.restStep); }
void WinConditionManager::setRestStep(int steps) { state_.restStep = EncryptionHandler::simpleEncrypt(steps); }
int WinConditionManager::getHitPoints() const { return EncryptionHandler::simpleDecrypt(state_.hitPoints); }
void WinConditionManager::setHitPoints(int points) { state_.hitPoints = EncryptionHandler::simpleEncrypt(points); }

// Endless and collection mode end up at winSaveRaccoonMode() too, which is false, so only the goal
// modes and witch mode can be won.
bool WinConditionManager::isWin() const {
    if (countsGoals(playMode())) return winNormalMode();
    return playMode() == WitchMode ? winBeatWitchMode() : winSaveRaccoonMode();
}

bool WinConditionManager::isLose() const {
    if (playMode() == EndlessMode || playMode() == CollectionMode) return false;
    // Without hit points this mode is lost even while moves are left. In the other modes that can
    // be lost it takes the last move, and a win on that very move comes first.
    if (playMode() == RaccoonMode && getHitPoints() == 0) return true;
    return getRestStep() == 0 && !isWin();
}

bool WinConditionManager::winNormalMode() const {
    // A level without goals counts as won, since all_of is true for an empty list.
    return std::ranges::all_of(state_.goals, [](const TargetData &goal) { return goal.getNumber() == 0; });
}

int WinConditionManager::getTargetIndex(int type, int code, bool onlyUnfinished) const {
    const auto found = std::ranges::find_if(
        state_.goals, [&](const TargetData &goal) { return goal.getType() == type && goal.getCode() == code; });
    if (found == state_.goals.end()) return -1;
    // In witch mode a number of 0 doesn't mean finished, because countGoal() takes hit points
    // there and leaves the goal's number alone.
    const bool finished = onlyUnfinished && playMode() != WitchMode && found->getNumber() == 0;
    return finished ? -1 : static_cast<int>(found - state_.goals.begin());
}

int WinConditionManager::matchTarget(int type, int code, int count, int direction) {
    // Code 493 becomes 3 and so serves the goal for that colour. The listeners below get the
    // changed code as well.
    if (code >= CodesThatCountAsPieces && code <= CodesThatCountAsPieces + 6) code -= CodesThatCountAsPieces;
    const int index = getTargetIndex(type, code, false);
    // Told for items that serve no goal too, and before the goal moves, so a listener that reads
    // the goals still sees the old numbers.
    LevelListener::tellAll([=](LevelListener &listener) { listener.onCollected(type, code, count); });
    if (index != -1) countGoal(index, count, direction);
    // Only the first win is latched, so restStepWhenWin keeps the moves left at that moment,
    // whatever is matched or spent afterwards.
    if (!state_.winLatched && isWin()) {
        state_.winLatched = true;
        state_.restStepWhenWin = getRestStep();
    }
    return index;
}

void WinConditionManager::countGoal(int index, int count, int direction) {
    TargetData &goal = state_.goals[at(index)], &collected = state_.collected[at(index)];
    collected.setNumber(collected.getNumber() + count);
    // Here the count is damage: 5 points and a count of 8 leave 0, not -3. Raccoon mode adds the
    // count instead.
    if (playMode() == WitchMode) setHitPoints(std::max(0, getHitPoints() - count));
    if (playMode() == RaccoonMode) setHitPoints(getHitPoints() + count);
    // What was collected is counted in all modes, the goals themselves only in the goal modes.
    if (!countsGoals(playMode())) return;
    // A direction given by the caller goes before the goal's own. Going down, 3 left and a count
    // of 5 give 0, which winNormalMode() takes as reached.
    if (direction == OwnWay) direction = goal.getAccDirection() ? Down : Up;
    if (direction == Down) goal.setNumber(std::max(0, goal.getNumber() - count));
    if (direction == Up) goal.setNumber(goal.getNumber() + count);
}

void WinConditionManager::onOneSwapFinished() {
    setRestStep(getRestStep() - 1);
    ++state_.realStep;
    // Comes last, so that a listener reads the moves left after this swap.
    LevelListener::tellAll([](LevelListener &listener) { listener.onMoveTaken(); });
}

int WinConditionManager::getStarType() const {
    const ParseScore *score = BoardPlayModel::instance()->getScoreParser();
    return score ? score->getStarType() : 0;
}

void WinConditionManager::addScore(float points) {
    if (state_.isRecorded) return; // a skipped bonus goes on behind the win window
    // Points may be negative, but the score stays within 0 and HighestScore. Listeners get the
    // shown score, not this raw one.
    state_.score = std::clamp(state_.score + points, 0.f, HighestScore);
    LevelListener::tellAll([this](LevelListener &listener) { listener.onScoreChanged(getCurrentScore()); });
    Director::instance().events().post("EventGameScoreUpdated");
}

int WinConditionManager::getCurrentScore(bool raw) const {
    // The cast cuts off the fraction. A score of 12.5 is shown as 1250, but as 12 when raw is
    // asked for or the star type is 1.
    return static_cast<int>(raw || getStarType() == 1 ? state_.score : state_.score * ShownPerUnit);
}

// The base of which the star scores are percentages. With 100 they are plain scores; in the goal
// modes, goals of 30 and 20 make a base of 50, so a star score of 80 asks for 40. It takes the
// level's own targets, since state_.goals change during play and would move the thresholds.
float WinConditionManager::getWinStarScore() const {
    const BoardPlayModel *level = BoardPlayModel::instance();
    if (!level->getScoreParser() || getStarType() != 0) return 100;
    if (countsGoals(level->getPlayMode())) return static_cast<float>(sumOf(level->getTargets()));
    return level->getPlayMode() == WitchMode ? static_cast<float>(LevelWitchModel::getInstance()->getWitchHitPoints())
                                             : 0;
}

float WinConditionManager::getStarLevel() const {
    const ParseScore *score = BoardPlayModel::instance()->getScoreParser();
    if (!score) return 0;
    const float base = getWinStarScore();
    const auto threshold = [&](int star) { return base * static_cast<float>(score->getStarScores()[at(star)]) / 100; };
    const float first = threshold(0), second = threshold(1), third = threshold(2), now = state_.score;
    // Tested from the top, so that equal thresholds give the higher star. With 40, 60 and 80, a
    // score of 70 is 2 + 10 / 20 = 2.5.
    if (now >= third) {
        // No threshold ends the bar above three stars, so it gets half the span from the first to
        // the third: 40 and 80 put its end at 100. A score of 90 is then 3.5, and anything from
        // 100 on stays at 4.
        const float full = third + (third - first) * 0.5f;
        return std::min(3 + partOf(now - third, full - third), HighestStarLevel);
    }
    if (now >= second) return 2 + partOf(now - second, third - second);
    if (now >= first) return 1 + partOf(now - first, second - first);
    return partOf(now, first);
}

// A won level gives at least one star, even below the first threshold, and the fourth level of the
// bar still counts as three.
int WinConditionManager::getEarnedStars() const { return std::clamp(static_cast<int>(getStarLevel()), 1, 3); }

void WinConditionManager::refreshTargetCount() {
    const LevelData &level = BoardPlayModel::instance()->getData();
    // Sets the number outright, over whatever countGoal() left there. Without its helper a goal
    // becomes 0 and so counts as reached. Goals of other codes keep their number.
    for (TargetData &goal : state_.goals) {
        const int code = goal.getCode();
        if (code >= 260 && code <= 262)
            goal.setNumber(countOnBoard(level.imprisonParser)); // dark clouds
        else if (itemCode2ItemType(code) == SoapBubbleType)
            goal.setNumber(countOnBoard(level.soapBubbleHelper));
        else if (goal.getType() == TargetData::Floor && bottomEle2BottomEleType(code) == OilFloor)
            goal.setNumber(countOnBoard(level.oilHelper));
    }
}

int WinConditionManager::getTotalCollectionNum() const {
    return playMode() == CollectionMode ? static_cast<int>(state_.score) : sumOf(state_.collected);
}

int WinConditionManager::getMaxRemainTargetCode() const {
    // On a tie this is the first such goal.
    const auto most = std::ranges::max_element(state_.goals, {}, &TargetData::getNumber);
    return most == state_.goals.end() ? -1 : most->getCode();
}

int WinConditionManager::getTotalRemainTargetNum() const {
    int total = 0;
    // A negative number adds nothing, so it can't hide what another goal still needs.
    for (const TargetData &goal : state_.goals) total += std::max(0, goal.getNumber());
    return total;
}

int WinConditionManager::getRewardGoldNum(int stars) const { return stars >= 1 && stars <= 3 ? StarGold[stars] : 0; }

void WinConditionManager::onPowerUsed(int powerID) {
    // Moves left and gap are stored as they stand at this call; later changes don't touch the
    // entry.
    state_.powerUses.emplace_back(powerID, getRestStep(), getCurrentGap());
}

int WinConditionManager::getCurrentGap() const {
    if (playMode() == WitchMode) return getHitPoints();
    if (playMode() != NormalMode) return 0;
    const std::vector<TargetData> &asked = BoardPlayModel::instance()->getTargets();
    int gap = 0;
    // Stops at the shorter list.
    for (std::size_t i = 0; i < std::min(asked.size(), state_.goals.size()); ++i)
        gap += std::max(0, asked[i].getNumber() - state_.goals[i].getNumber());
    return gap;
}
