#pragma once

#include <cstdint>
#include <string>

std::string minutesText(int seconds); // "02:05", "62:05"

// The texts for what is left of an activity, each with two numbers.
struct TimeLeftKeys {
    const char *dayHour, *hourMinute, *minuteSecond;
};
inline constexpr TimeLeftKeys ActivityTimeKeys{"dragon_day_hour", "dragon_hour_min", "dragon_min_sec"};
inline constexpr TimeLeftKeys GiftBoxTimeKeys{"giftbox_day_hour", "giftbox_hour_min", "giftbox_min_sec"};

// For at least one second. `interval` becomes the seconds after which to ask again: 3600, 60 or 1.
std::string timeLeftText(std::int64_t seconds, const TimeLeftKeys &keys, float &interval);
