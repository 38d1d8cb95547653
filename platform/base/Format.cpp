/*
 * Fills text patterns and reads the numbers at the start of texts. formatText copies plain text
 * and hands each percent sign to readPlaceholder; fill then converts the next argument to the kind
 * asked for, whatever kind it holds. Text arguments become numbers through leadingInteger and
 * leadingReal, which give 0 where no number is found.
 */
#include "platform/base/Format.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdio>

namespace {

constexpr int WidestNumber = 64; // a text from a file may ask for any width

bool isDigit(char c) { return c >= '0' && c <= '9'; }

std::string_view numberStart(std::string_view text) {
    while (!text.empty() && (text.front() == ' ' || (text.front() >= '\t' && text.front() <= '\r')))
        text.remove_prefix(1);
    // from_chars doesn't accept a plus sign, so it is dropped here: "+5" reads as 5. In "+-5" it
    // stays, which makes the result 0.
    if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
    return text;
}

long long toWhole(double value) {
    // Just below 2^63, because converting a double outside the range of long long is undefined.
    // NaN passes through clamp, hence its own test.
    constexpr double Limit = 9.2e18;
    return std::isnan(value) ? 0 : static_cast<long long>(std::clamp(value, -Limit, Limit));
}

std::string shortest(double value) {
    char buffer[32];
    const auto end = std::to_chars(buffer, buffer + sizeof buffer, value);
    return {buffer, end.ptr};
}

struct AsInteger {
    long long operator()(long long v) const { return v; }
    long long operator()(double v) const { return toWhole(v); }
    long long operator()(const std::string &v) const { return leadingInteger(v); }
};
struct AsReal {
    double operator()(long long v) const { return static_cast<double>(v); }
    double operator()(double v) const { return v; }
    double operator()(const std::string &v) const { return leadingReal(v); }
};
struct AsText {
    std::string operator()(long long v) const { return std::to_string(v); }
    std::string operator()(double v) const { return shortest(v); }
    std::string operator()(const std::string &v) const { return v; }
};

// One placeholder: %d, %s, %f, %0Nd or %.Nf.
struct Placeholder {
    char kind = 0; // 0: not one of ours
    int number = -1;
    std::size_t length = 0;
};

// Expects text that starts at the percent sign. "%05d" gives kind 'd', number 5 and length 4;
// "%05f" gives kind 0, as a leading zero goes only with 'd'.
Placeholder readPlaceholder(std::string_view text) {
    std::size_t at = 1;
    char flag = 0;
    int number = -1;
    if (at < text.size() && (text[at] == '0' || text[at] == '.')) {
        flag = text[at++];
        const std::size_t digits = at;
        // Capping at every digit keeps the product small: "%0999d" goes 9, 64, 64 and can't
        // overflow.
        for (number = 0; at < text.size() && isDigit(text[at]); ++at)
            number = std::min(number * 10 + (text[at] - '0'), WidestNumber);
        // A '0' or '.' without digits after it is no placeholder.
        if (at == digits) return {};
    }
    if (at >= text.size()) return {};
    const char kind = text[at];
    const bool known = flag == '0'   ? kind == 'd'
                       : flag == '.' ? kind == 'f'
                                     : kind == 'd' || kind == 's' || kind == 'f';
    return known ? Placeholder{kind, number, at + 1} : Placeholder{};
}

std::string padded(long long value, int width) {
    std::string text = std::to_string(value);
    const std::size_t sign = value < 0;
    // Zeros go in after the minus sign: -5 at width 4 gives "-005". The width of -1 from a plain
    // %d adds nothing.
    if (static_cast<int>(text.size()) < width) text.insert(sign, width - text.size(), '0');
    return text;
}

std::string fixed(double value, int decimals) {
    // With the sign, the point and at most 64 decimals that makes 375 characters, so the result
    // always fits. Without a given precision, 6 decimals are printed.
    char buffer[400]; // the largest double has 309 digits before the point
    const int length = std::snprintf(buffer, sizeof buffer, "%.*f", decimals < 0 ? 6 : decimals, value);
    return {buffer, static_cast<std::size_t>(length)};
}

std::string fill(const Placeholder &place, const FormatArg &arg) {
    if (place.kind == 'd') return padded(std::visit(AsInteger{}, arg), place.number);
    if (place.kind == 'f') return fixed(std::visit(AsReal{}, arg), place.number);
    return std::visit(AsText{}, arg);
}

} // namespace

long long leadingInteger(std::string_view text) {
    text = numberStart(text);
    long long value = 0;
    const auto end = std::from_chars(text.data(), text.data() + text.size(), value);
    // Too large a number stops at the nearest limit. The text can't be empty here, since this
    // error needs digits.
    if (end.ec == std::errc::result_out_of_range) return text.front() == '-' ? INT64_MIN : INT64_MAX;
    return value;
}

double leadingReal(std::string_view text) {
    text = numberStart(text);
    double value = 0;
    const auto end = std::from_chars(text.data(), text.data() + text.size(), value);
    // from_chars also accepts "inf" and "nan"; these give 0, and so does a number out of range
    // such as "1e999".
    return end.ec == std::errc() && std::isfinite(value) ? value : 0;
}

std::string formatText(std::string_view pattern, const FormatArg *args, int count) {
    std::string out;
    out.reserve(pattern.size() + 16);
    int next = 0;
    for (std::size_t at = 0; at < pattern.size();) {
        const std::size_t percent = std::min(pattern.find('%', at), pattern.size());
        out += pattern.substr(at, percent - at);
        at = percent;
        if (at == pattern.size()) break;
        if (pattern.substr(at, 2) == "%%") {
            out += '%';
            at += 2;
        } else if (const Placeholder place = readPlaceholder(pattern.substr(at)); place.kind) {
            if (next < count) out += fill(place, args[next]);
            // Counts placeholders even when the arguments have run out: "%d/%d" with only 3 gives
            // "3/".
            ++next;
            at += place.length;
        } else {
            // Copies just the percent sign and scans on from the next character, so "50% off"
            // comes out unchanged.
            out += pattern[at++];
        }
    }
    return out;
}
