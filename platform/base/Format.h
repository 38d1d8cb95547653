#pragma once

#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

// Fills %d %s %f %0Nd %.Nf and %% of a text that may come from a file. A missing argument gives
// nothing, one of another kind is converted, anything unknown stays as it stands.
using FormatArg = std::variant<long long, double, std::string>;

std::string formatText(std::string_view pattern, const FormatArg *args, int count);

template <class T> FormatArg formatArg(const T &value) {
    if constexpr (std::is_floating_point_v<T>) return static_cast<double>(value);
    else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) return static_cast<long long>(value);
    else return std::string(value);
}

template <class... Args> std::string formatText(std::string_view pattern, const Args &...args) {
    const FormatArg list[sizeof...(Args) + 1] = {formatArg(args)..., FormatArg(0LL)};
    return formatText(pattern, list, static_cast<int>(sizeof...(Args)));
}
