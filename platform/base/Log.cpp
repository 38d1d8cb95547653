/*
 * Prints by explicit length, since a string_view needn't end in a null.
 */
#include "platform/base/Log.h"

#include <cstdio>

void logLine(std::string_view line) { std::fprintf(stderr, "%.*s\n", static_cast<int>(line.size()), line.data()); }
