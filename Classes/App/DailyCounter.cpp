#include "App/DailyCounter.h"

#include "platform/base/Clock.h"
#include "platform/base/UserDefaults.h"

namespace {
constexpr int SecondsPerDay = 86400;
}

int DailyCounter::today() { return int(Clock::wallSeconds() / SecondsPerDay); }

int DailyCounter::get() const { return UserDefaults::getInt(dayKey_) == today() ? UserDefaults::getInt(countKey_) : 0; }

void DailyCounter::add() const {
    UserDefaults::setInt(countKey_, get() + 1);
    UserDefaults::setInt(dayKey_, today());
    UserDefaults::flush();
}
