#pragma once

#include "platform/base/Geometry.h"

#include <vector>

// The way of one plane, in the space of its board. Its length decides when the target is hit, so it is
// the same whether anything can be seen or not.
struct PlaneRoute {
    static constexpr float TakeOffTime = 0.45f;
    static constexpr float LockPart = 0.75f; // of the flight, after which nothing falls into the target

    int code = 0;             // what the plane carries
    float angle = 0;          // of the take-off, in degrees: 0 for a plane alone
    bool isSmall = false;     // two planes take off together
    Vec2 start, target;       // where the plane stands, and the middle of the cell that it hits
    Vec2 lift;                // how far the take-off carries it, to the left and up
    std::vector<Vec2> points; // of the spline from there to the target
    float flightTime = 0;     // along the spline

    float lockTime() const { return TakeOffTime + LockPart * flightTime; }
    float arrivalTime() const { return TakeOffTime + flightTime; }

    static PlaneRoute plan(Vec2 from, Vec2 target, int code, float angle, bool isSmall);
};
