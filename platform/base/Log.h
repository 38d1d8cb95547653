#pragma once

#include "platform/base/Format.h"

// One line to the error stream; the pattern is formatText's. Never pass keys or player data.
void logLine(std::string_view line);

template <class... Args> void logText(std::string_view pattern, const Args &...args) {
    logLine(formatText(pattern, args...));
}
