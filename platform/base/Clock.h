#pragma once

#include <cstdint>
#include <functional>

// Two clocks: the wall clock for dates, the monotonic one for intervals.
// Tests and the driver set both by hand.
class Clock {
public:
    static std::int64_t wallSeconds(); // since 1970
    static std::int64_t wallMillis();
    static std::int64_t monotonicMillis();

    static void useSystem();
    static void useManual(double wallSeconds); // stands still until advanced
    static void advance(double seconds);       // does nothing on the system clock
};

// The dice that only vary looks, names and treasure. Play draws from RandomGenerator.
class Dice {
public:
    static void seed(std::uint32_t seed);
    static int next();     // 0 to 2^31 - 1
    static float next01(); // [0, 1)
};
