#include "App/DailyCounter.h"

#include "platform/base/Clock.h"
#include "platform/base/UserDefaults.h"

#include <algorithm>

namespace {
constexpr int SecondsPerDay = 86400, MostADay = 1'000'000;
}

int DailyCounter::today() { return int(Clock::wallSeconds() / SecondsPerDay); }

int DailyCounter::get() const {
    if (UserDefaults::getInt(dayKey_) != today()) return 0;
    return std::clamp(UserDefaults::getInt(countKey_), 0, MostADay);
}

void DailyCounter::add() const {
    UserDefaults::setInt(countKey_, get() + 1);
    UserDefaults::setInt(dayKey_, today());
    UserDefaults::flush();
}
