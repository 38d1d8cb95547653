/*
 * Loads the goals and board cells that automatic hits should favour, and hands both out during
 * play. Goals are read in groups and numbered in one run. loadACombinationOfPreference copies them
 * out and shifts their order by a weighted draw, leaving the groups untouched. The cells are a
 * stock that getPreferDisposePoint uses up by hits, so repeated calls give different answers.
 */
#include "Level/PreferDisposeRule.h"

#include "Level/BoardView.h"
#include "Level/LevelRecord.h"
#include "Level/MapParser.h"
#include "Level/WeightedPick.h"

#include <algorithm>

PreferDisposeRule *PreferDisposeRule::createWithJson(Dictionary *json) { return createRecord<PreferDisposeRule>(json); }

bool PreferDisposeRule::initWithJson(Dictionary *json) {
    groups_.clear();
    points_.clear();
    Array *entries = getArray(json, "targets");
    if (!entries) return true;
    int order = 0; // runs on through all groups
    const auto addGoal = [&](Dictionary *goal) {
        if (!goal) return;
        TargetData target;
        target.initWithJson(goal);
        target.setPreferDisposeOrder(order++);
        groups_.back().push_back(target);
    };
    for (int i = 0; i < entries->size(); ++i) {
        groups_.emplace_back();
        Array *group = entries->array(i);
        for (int j = 0; group && j < group->size(); ++j) addGoal(group->dictionary(j));
        // An entry may be an array of goals or a single goal object, which then forms a group of
        // one.
        addGoal(entries->dictionary(i));
    }
    if (!groups_.empty()) readPoints(getArray(json, "points"));
    return true;
}

void PreferDisposeRule::readPoints(Array *json) {
    for (int i = 0; json && i < json->size(); ++i) {
        Dictionary *entry = json->dictionary(i);
        PreferDisposePoint point{std::max(1, getIntValue(entry, "hitNum")), {}};
        if (MapParser::parsePoint(getArray(entry, "point"), point.position) && point.position != Vec2(-1, -1))
            points_.push_back(point);
    }
}

// The goal drawn from a group keeps its place, the others step back by one.
void PreferDisposeRule::loadACombinationOfPreference(std::vector<TargetData> &goals) const {
    goals.clear();
    for (const auto &group : groups_) {
        const int picked =
            group.size() < 2 ? 0 : pickByWeight(group, [](const TargetData &goal) { return goal.getWeight(); });
        for (int i = 0; i < static_cast<int>(group.size()); ++i) {
            goals.push_back(group[static_cast<std::size_t>(i)]);
            // With orders 2, 3 and 4 and the middle goal picked, the result is 3, 3 and 5.
            if (i != picked) goals.back().setPreferDisposeOrder(goals.back().getPreferDisposeOrder() + 1);
        }
    }
}

void PreferDisposeRule::getPreferDisposePoint(std::vector<Vec2> &points, int wanted, Vec2 excluded) {
    const BoardView *board = BoardView::current();
    for (PreferDisposePoint &point : points_) {
        if (static_cast<int>(points.size()) >= wanted) break;
        const auto holds = board ? board->whatIsAt(point.position) : BoardView::Holds::Nothing;
        // A locked item costs its cell no hit, so the cell stays in stock for a later call.
        if (holds == BoardView::Holds::LockedItem) continue;
        if (holds == BoardView::Holds::Item && point.position != excluded) points.push_back(point.position);
        // An empty or excluded cell loses a hit too, although it is not added.
        --point.hitCount;
    }
    // Spent cells are erased only after the loop, because erasing inside it would invalidate the
    // iteration.
    std::erase_if(points_, [](const PreferDisposePoint &point) { return point.hitCount < 1; });
}
