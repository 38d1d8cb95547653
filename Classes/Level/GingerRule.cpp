/*
 * Decides when and where gingers drop, from the limits and points in the level's JSON. A granted
 * tryToActivate only stamps the move; the counts it tests change through addCurrentGingerNum,
 * subCurrentGingerNum and adjustDropCount, so callers must report each change.
 */
#include "Level/GingerRule.h"

#include "App/Matrix.h"
#include "Level/BoardView.h"
#include "Level/LevelRecord.h"
#include "Level/MapParser.h"
#include "Level/WinConditionManager.h"

#include <algorithm>

GingerRule *GingerRule::create(Dictionary *json) { return createRecord<GingerRule>(json); }

bool GingerRule::initWithJson(Dictionary *json) {
    if (!json || !MapParser::parsePoints(getArray(json, "dropPosition"), dropPoints_) ||
        !MapParser::parsePoints(getArray(json, "collectPosition"), collectPoints_))
        return false;
    limits_ = DropLimits(json);
    return true;
}

bool GingerRule::tryToActivate(int x, int y, int step) {
    if (x == boostTileX_ || step == lastStep_) return false;
    if (dropCount_ >= limits_.maxDrop || onBoard_ >= limits_.maxExist) return false;
    const Vec2 cell(static_cast<float>(x), static_cast<float>(y));
    if (std::ranges::find(dropPoints_, cell) == dropPoints_.end()) return false;
    // With minExist gingers present, more than midStep moves must have passed: with midStep 3 and
    // a last drop at move 5, move 9 is the first allowed.
    if (onBoard_ >= limits_.minExist && step - lastStep_ <= limits_.midStep) return false;
    lastStep_ = step;
    boostTileX_ = -1;
    return true;
}

void GingerRule::subCurrentGingerNum(bool) {
    // Leaving a full board restarts the wait from this move, so the test must come before the
    // decrement.
    if (onBoard_ == limits_.maxExist) lastStep_ = WinConditionManager::instance()->getRealStep();
    --onBoard_;
}

std::vector<Vec2> GingerRule::getValidGingerDropPoints() const {
    const BoardView *board = BoardView::current();
    const auto top = static_cast<float>(board ? board->getTileOffsetV() : 0);
    std::vector<Vec2> result;
    for (int x = 0; x < WindowSize; ++x) {
        const auto column = static_cast<float>(x);
        const auto before = result.size();
        bool above = false;
        for (const Vec2 point : dropPoints_) {
            if (point.x != column) continue;
            if (point.y > top) result.push_back(point);
            above = above || (point.y >= 0 && point.y <= top);
        }
        // Points from row 0 to the offset row give a single entry at row 0, and only if the column
        // has none further down.
        if (result.size() == before && above) result.emplace_back(column, 0.f);
    }
    return result;
}
