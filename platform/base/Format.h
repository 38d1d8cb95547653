#pragma once

#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

// Fills %d %s %f %0Nd %.Nf and %% of a text that may come from a file. A missing argument gives
// nothing, one of another kind is converted, anything unknown stays as it stands.
using FormatArg = std::variant<long long, double, std::string>;

std::string formatText(std::string_view pattern, const FormatArg *args, int count);

// The number a text begins with, blanks before it skipped; 0 when there is none.
long long leadingInteger(std::string_view text);
double leadingReal(std::string_view text);

template <class T> FormatArg formatArg(const T &value) {
    if constexpr (std::is_floating_point_v<T>)
        return static_cast<double>(value);
    else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>)
        return static_cast<long long>(value);
    else if constexpr (std::is_convertible_v<T, const char *>) {
        const char *text = value;
        return std::string(text ? text : "");
    } else
        return std::string(value);
}

template <class... Args> std::string formatText(std::string_view pattern, const Args &...args) {
    const FormatArg list[sizeof...(Args) + 1] = {formatArg(args)..., FormatArg(0LL)};
    return formatText(pattern, list, static_cast<int>(sizeof...(Args)));
}
