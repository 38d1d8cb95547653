/*
 * Serves time from the system clocks or from two numbers set by hand, and random values from one
 * shared engine. The `manual` flag picks the source inside wall() and monotonic(), so a switch
 * takes effect from the next reading.
 */
#include "platform/base/Clock.h"

#include <chrono>
#include <cmath>
#include <random>

namespace {

bool manual = false;
double manualWall = 0, manualMonotonic = 0; // seconds

double since(auto now) { return std::chrono::duration<double>(now.time_since_epoch()).count(); }
double wall() { return manual ? manualWall : since(std::chrono::system_clock::now()); }
double monotonic() { return manual ? manualMonotonic : since(std::chrono::steady_clock::now()); }

// Sums of 1/60 fall a hair short of the whole millisecond.
std::int64_t whole(double value) { return static_cast<std::int64_t>(std::floor(value + 1e-3)); }

std::mt19937 &dice() {
    static std::mt19937 engine{std::random_device{}()};
    return engine;
}

} // namespace

std::int64_t Clock::wallSeconds() { return wallMillis() / 1000; }
std::int64_t Clock::wallMillis() { return whole(wall() * 1000); }
std::int64_t Clock::monotonicMillis() { return whole(monotonic() * 1000); }

void Clock::useSystem() { manual = false; }

void Clock::useManual(double wallSeconds) {
    // Read while the flag still has its old value, so manual time goes on from the clock in use
    // until now.
    manualMonotonic = monotonic(); // intervals never run backwards
    manualWall = wallSeconds;
    manual = true;
}

void Clock::advance(double seconds) {
    manualWall += seconds;
    manualMonotonic += seconds;
}

void Dice::seed(std::uint32_t seed) { dice().seed(seed); }
int Dice::next() { return static_cast<int>(dice()() >> 1); }
// The 24 bits kept fit a float exactly, so the largest result is (2^24 - 1) / 2^24 and rounding
// can't reach 1.
float Dice::next01() { return static_cast<float>(dice()() >> 8) * 0x1p-24f; }
