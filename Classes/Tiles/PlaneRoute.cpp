/*
 * Plans a plane's whole way before it takes off: the start, the lift of the take-off, the bends
 * and the time along the spline. plan fixes the end of the lift first, since the bends are laid
 * out from there, and measures the finished points last, since the time follows from their length.
 */
#include "Tiles/PlaneRoute.h"

#include "App/Utility.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>

namespace {

constexpr float Speed = 650, ShortestFlight = 0.7f; // units a second, seconds
constexpr float ShortHop = 200, Wide = 150;         // distances
constexpr float Tension = 0;
constexpr int LengthSamples = 200;
constexpr float HolderTurn = 40, LiftDistance = 50;
constexpr Vec2 FirstOfPair{-7, -3}, SecondOfPair{8.5f, 5}, FirstBend{-26, 50};

// Ways vary, but each pair of places always has the same one: the flight's time belongs to the game.
class Chance {
public:
    // The seed comes from whole coordinates alone, so equal places repeat the same draws. Adding
    // or reordering calls of upTo changes the ways and so their flight times.
    Chance(Vec2 from, Vec2 target)
        : dice_(unsigned(int(from.x) * 31 + int(from.y) * 1009 + int(target.x) * 9176 + int(target.y) * 77003)) {}
    float upTo(float most) { return most * float(dice_() % 1000) / 1000; }

private:
    std::minstd_rand dice_;
};

// Curves over or beside the straight way; a short hop makes a loop.
std::vector<Vec2> findBends(Vec2 from, Vec2 target, Chance chance) {
    const Vec2 way = target - from;
    const float width = std::abs(way.x), height = std::abs(way.y);
    if (way.length() < ShortHop) {
        // The loop swings away from the target first and comes back past it. From (300, 200) to
        // (200, 200), with all draws 0, it bends at (365, 300), (250, 380) and (135, 300).
        const float side = target.x <= from.x ? 1.f : -1.f;
        const float first = chance.upTo(50), top = std::max(from.y, target.y) + 100 + chance.upTo(50);
        const float peak = chance.upTo(50), last = chance.upTo(50);
        return {{from.x + side * (65 + first), top},
                {from.x + way.x / 2, top + 80 + peak},
                {target.x - side * (65 + last), top}};
    }
    if (width >= Wide && height >= Wide) {
        if (target.y <= from.y) return {{from.x + way.x / 2, from.y}, {target.x, from.y + way.y / 2}};
        return {{from.x, from.y + way.y / 2}, {from.x + way.x / 2, target.y}};
    }
    if (width >= Wide) {
        const float y = std::max(from.y + 100, target.y) + chance.upTo(50);
        return {{from.x + way.x / 3, y}, {from.x + way.x * 2 / 3, y}};
    }
    const float aside = 100 + chance.upTo(50);
    const float x = from.x + (target.x <= from.x ? aside : -aside);
    return {{x, from.y + way.y / 3}, {x, from.y + way.y * 2 / 3}};
}

} // namespace

PlaneRoute PlaneRoute::plan(Vec2 from, Vec2 target, int code, float angle, bool isSmall) {
    PlaneRoute route;
    route.code = code;
    route.angle = angle;
    route.isSmall = isSmall;
    route.target = target;
    route.start = from;
    if (isSmall) route.start += angle <= 0 ? FirstOfPair : SecondOfPair;

    const float turn = (angle - HolderTurn) * std::numbers::pi_v<float> / 180;
    // The absolute values make the lift go left and up whatever the angle. At angle 0 the turn is
    // -40 degrees, which gives about (-32, 38).
    route.lift = {-std::abs(LiftDistance * std::sin(turn)), std::abs(LiftDistance * std::cos(turn))};
    const Vec2 begin = route.start + route.lift;
    route.points = {begin, begin + FirstBend};
    for (Vec2 bend : findBends(begin, target, Chance(from, target))) route.points.push_back(bend);
    route.points.push_back(target);
    const float length = Utility::getCardinalSplineLength(route.points, Tension, LengthSamples);
    // A way of 1300 units takes 2 seconds; one under 455 is slowed down to fill ShortestFlight.
    route.flightTime = std::max(length / Speed, ShortestFlight);
    return route;
}
