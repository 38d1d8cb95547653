/*
 * Bounds saved dates, and notices one that has lain in the future for too long by keeping the time
 * of first sight in user defaults.
 */
#include "App/SavedDate.h"

#include "App/Utils.h"
#include "platform/base/Clock.h"
#include "platform/base/UserDefaults.h"

#include <algorithm>

namespace {
constexpr long long LatestDate = 1LL << 40;
}

std::int64_t readDate(std::string_view text) { return std::clamp(str2longlong(text), 0LL, LatestDate); }

bool isLeftByAWrongClock(const std::string &key, std::int64_t date, int seconds) {
    const std::int64_t now = Clock::wallSeconds(), since = readDate(UserDefaults::getText(key));
    // With now 1000, since 300 and 600 seconds allowed, 700 have passed, so a date of 5000 is
    // given up.
    const bool isKnown = since > 0 && since <= now, isLeft = date > now && isKnown && now - since > seconds;
    if (date > now && !isLeft) {
        // Written once per wait; renewing it at each look would keep the wait from ending.
        if (!isKnown) UserDefaults::setText(key, std::to_string(now));
    } else {
        UserDefaults::remove(key); // the next wrong clock is waited for anew
    }
    UserDefaults::flush();
    return isLeft;
}
