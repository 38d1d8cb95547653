#pragma once

#include <string>
#include <string_view>
#include <vector>

// What the stand-in sends back for a purchase or a video.
struct HostResult {
    double after; // seconds
    std::string action, parameter;
};

// `request` is the call's JSON text. Some purchases are only confirmed at the next start: `owed` gets their results.
std::vector<HostResult> playEnding(std::string_view method, std::string_view ending, const std::string &request,
                                   std::vector<std::string> &owed);
std::vector<std::string> endingNames(std::string_view method);
