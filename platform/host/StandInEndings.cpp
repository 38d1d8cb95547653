/*
 * Turns the name of an ending into the results that a purchase or video sends back. playEnding()
 * picks the table rows for a method and ending, builds each result's JSON around the id found in
 * the request, and returns it with its delay or puts it into `owed` for the next start.
 * endingNames() reads the same table. No state is kept here: waiting and storing are the caller's
 * part.
 */
#include "platform/host/StandInEndings.h"

#include <cstdlib>
#include <jansson.h>
#include <memory>

namespace {

// NextStart is a mark and not a delay; being negative, it can't be mistaken for one.
constexpr double Soon = 0.05, Late = 30, NextStart = -1;

struct Ending {
    std::string_view method, name;
    const char *result; // a purchase's state; null: no result. For a video whether it worked
    double after = Soon;
    int times = 1;
};
// Rows with the same method and name make one ending: "corrected" sends 10001 after 0.05 s and
// 10000 after 30 s. Keep them next to each other, as endingNames() compares only neighbours. A row
// without a result still makes its name known.
constexpr Ending Endings[] = {
    {"startPurchase", "paid", "10000"},           {"startPurchase", "cancelled", "10004"},
    {"startPurchase", "failed", "10001"},         {"startPurchase", "offline", nullptr}, // there is no network
    {"startPurchase", "pending", "10000", Late},  {"startPurchase", "never", nullptr},
    {"startPurchase", "twice", "10000", Soon, 2}, {"startPurchase", "restart", "10000", NextStart},
    {"startPurchase", "corrected", "10001"},      {"startPurchase", "corrected", "10000", Late},
    {"startPurchase", "missing", nullptr}, // the host has no such method
    {"loadAdvertisement", "loaded", "true"},      {"loadAdvertisement", "failed", "false"},
    {"showAdvertisement", "seen", "true"},        {"showAdvertisement", "failed", "false"},
    {"showAdvertisement", "never", nullptr},      {"showAdvertisement", "twice", "true", Soon, 2},
    {"showAdvertisement", "late", "true", Late},  {"showAdvertisement", "missing", nullptr},
};

using Json = std::unique_ptr<json_t, decltype([](json_t *json) { json_decref(json); })>;

std::string write(const Json &json) {
    const std::unique_ptr<char, decltype(&std::free)> text(json_dumps(json.get(), JSON_COMPACT), &std::free);
    return text ? text.get() : "";
}

// The id goes in first, so that the result begins as the request does: {"productId":"a"} with
// "paid" gives {"productId":"a","state":"10000"}.
std::string resultText(const Ending &ending, const std::string &request) {
    const bool purchase = ending.method == "startPurchase";
    const char *about = purchase ? "productId" : "platform";
    // Text that isn't JSON gives null, which the jansson getters pass on as null, and the id
    // becomes "". `what` points into `asked`, which has to live until json_pack has copied it.
    const Json asked(json_loads(request.c_str(), 0, nullptr));
    const json_t *object = json_is_array(asked.get()) ? json_array_get(asked.get(), 0) : asked.get();
    const char *what = json_string_value(json_object_get(object, about));
    const Json result(json_pack("{s:s}", about, what ? what : ""));
    if (purchase) {
        json_object_set_new(result.get(), "state", json_string(ending.result));
    } else {
        json_object_set_new(result.get(), "status", json_string(ending.method[0] == 'l' ? "load" : "show"));
        json_object_set_new(result.get(), "result", json_boolean(ending.result[0] == 't'));
    }
    return write(result);
}

} // namespace

std::vector<HostResult> playEnding(std::string_view method, std::string_view ending, const std::string &request,
                                   std::vector<std::string> &owed) {
    std::vector<HostResult> results;
    for (const Ending &row : Endings) {
        // Rows without a result must go no further: resultText() reads the first letter of a
        // video's.
        if (row.method != method || row.name != ending || !row.result) continue;
        const std::string text = resultText(row, request);
        if (row.after == NextStart) owed.push_back(text);
        // "twice" gives two equal results with the same delay; a row for the next start gives none
        // now.
        for (int i = 0; i < row.times && row.after != NextStart; ++i)
            results.push_back({row.after, method == "startPurchase" ? "purchaseAction" : "videoAdAction", text});
    }
    return results;
}

std::vector<std::string> endingNames(std::string_view method) {
    std::vector<std::string> names;
    for (const Ending &row : Endings)
        if (row.method == method && (names.empty() || names.back() != row.name)) names.emplace_back(row.name);
    return names;
}
