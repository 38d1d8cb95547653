/*
 * Picks cells for thrown pieces and shapes the Bezier paths that lead to them, keeping no state
 * between calls. The choice is random within ranks; the paths follow from the two end points
 * alone.
 */
#include "Blockers/Emitters/Throws.h"

#include "App/Utils.h"
#include "Level/WeightedPick.h"

#include <algorithm>
#include <cmath>

std::vector<Vec2> chooseThrowTargets(const std::vector<ThrowTarget> &targets, int count) {
    std::vector<Vec2> buckets[6];
    for (const ThrowTarget &target : targets) {
        // Ranks 0 to 3 hold other colours, unwrapped before wrapped and, within each, unwanted
        // before wanted: a wrapped, wanted piece gets 2 + 1 = 3. A later bucket only fills what
        // the earlier ones left short.
        const int rank = target.hasOwnColor ? 4 + target.isWrapped : 2 * target.isWrapped + target.isWanted;
        buckets[rank].push_back(target.cell);
    }
    std::vector<Vec2> chosen;
    for (const auto &bucket : buckets)
        for (Vec2 cell : RANDOM_SELECT_N(bucket, count - int(chosen.size()))) chosen.push_back(cell);
    return chosen;
}

ThrowArc throwArc(Vec2 from, Vec2 to) {
    constexpr float FarAway = 270, FastSpeed = 900, Speed = 700, Shortest = 0.2f, Longest = 0.9f, Evened = 0.2f;
    const Vec2 way = to - from;
    const float distance = way.length();
    const float time = std::clamp(distance / (distance > FarAway ? FastSpeed : Speed), Shortest, Longest);

    const Vec2 top{from.x + (way.y * 0.3f / 600 + 0.5f) * way.x, from.y + std::max(way.y, 0.f) + CellSize};
    const float rise = std::sqrt(std::abs(top.y - from.y)), fall = std::sqrt(std::abs(top.y - to.y));
    // Splits the time by the roots of the two heights, as gravity would. A level throw of 0.4 s
    // gives 0.2 each way, then the rise shrinks to 0.18, so both together last less than time.
    float up = time * rise / (rise + fall), down = time - up;
    if (std::abs(up - down) > Evened) (up > down ? up : down) *= 0.9f;
    up *= 0.9f;

    return {{top, {from.x, (from.y + top.y) / 2}, {(from.x + top.x) / 2, top.y}},
            {to, {(top.x + to.x) / 2, top.y}, {to.x, (top.y + to.y) / 2}},
            up,
            down};
}

BezierPath vortexPath(Vec2 from, Vec2 to) {
    const Vec2 way = to - from;
    const float angle = std::atan2(way.y, way.x);
    const auto control = [&](float share, float turn) {
        return from + Vec2(std::cos(angle - turn), std::sin(angle - turn)) * (way.length() * share);
    };
    return {to, control(0.5f, float(M_PI) / 2), control(0.65f, float(M_PI) / 3)};
}
