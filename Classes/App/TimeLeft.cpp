/*
 * Turns remaining seconds into a text with two numbers, in the largest pair of units that fits,
 * and tells the caller how soon that text needs renewing.
 */
#include "App/TimeLeft.h"

#include "App/GameTextModel.h"
#include "platform/base/Format.h"

namespace {
constexpr int Minute = 60, Hour = 3600, Day = 24 * Hour;
}

std::string minutesText(int seconds) { return formatText("%02d:%02d", seconds / Minute, seconds % Minute); }

std::string timeLeftText(std::int64_t seconds, const TimeLeftKeys &keys, float &interval) {
    const int left = int(seconds);
    const auto text = [](const char *key, int large, int small) {
        return GameTextModel::instance()->getTextWithParameter(key, large, small);
    };
    if (left >= Day + Hour) {
        // In the last hour before smaller units take over, the step is already the smaller one, so
        // the switch comes on time: 92000 gives 1 and 1, with 60.
        interval = left >= Day + 2 * Hour ? Hour : Minute;
        return text(keys.dayHour, left / Day, left % Day / Hour);
    }
    if (left >= Hour) {
        interval = left >= 2 * Hour ? Minute : 1;
        return text(keys.hourMinute, left / Hour, left % Hour / Minute);
    }
    interval = 1;
    return text(keys.minuteSecond, left / Minute, left % Minute);
}
