#pragma once

#include <cstdint>
#include <string>
#include <string_view>

std::int64_t readDate(std::string_view text); // seconds since 1970; what no clock shows is bounded

// A date that was saved while the phone's clock was ahead would hold things up until then: true once it has been seen
// to lie in the future for more than `seconds`. A clock that is only set back for a while changes nothing. The key is
// the user default that remembers since when; ask at each look, so that it forgets a clock that was set right.
bool isLeftByAWrongClock(const std::string &key, std::int64_t date, int seconds);
