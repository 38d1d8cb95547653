/*
 * Keeps two lists of product ids as text in the user defaults: requests still open, and products
 * settled but not yet reported to the host. Each call loads a list, changes it and writes it back,
 * so nothing is lost with the object. An id stands in the first list once for each request, in the
 * second at most once.
 */
#include "Store/Purchases/OpenPurchases.h"

#include "App/Utils.h"
#include "platform/base/SavedFiles.h"
#include "platform/base/UserDefaults.h"

#include <algorithm>
#include <vector>

namespace {

// An id with a blank in it would come back as two.
constexpr char Asked[] = "OpenPurchases", Unfinished[] = "UnfinishedPurchases"; // product ids, a blank between two
constexpr int Most = 9; // of one product: where the store always fails, each try leaves one

std::vector<std::string> load(const char *key = Asked) {
    std::vector<std::string> products;
    if (const std::string saved = UserDefaults::getText(key); !saved.empty()) stringSplit(saved, " ", products);
    return products;
}

void save(const std::vector<std::string> &products, const char *key = Asked) {
    std::string text;
    for (const std::string &product : products) text += (text.empty() ? "" : " ") + product;
    UserDefaults::setText(key, text);
    UserDefaults::flush();
}

} // namespace

bool OpenPurchases::add(const std::string &productId) {
    std::vector<std::string> products = load();
    // At the limit the purchase may go on without a new entry: settle needs only one.
    if (std::ranges::count(products, productId) >= Most) return true;
    products.push_back(productId);
    save(products);
    if (SavedFiles::save()) return true;
    // Entries of one product are alike, so it doesn't matter which of them is removed.
    withdraw(productId);
    return false;
}

void OpenPurchases::withdraw(const std::string &productId) {
    std::vector<std::string> products = load();
    const auto found = std::ranges::find(products, productId);
    if (found == products.end()) return;
    products.erase(found);
    save(products);
}

bool OpenPurchases::settle(const std::string &productId) {
    std::vector<std::string> products = load();
    // Removes every entry of the product: after three requests and one payment the list holds
    // none, and a second answer gets false.
    if (std::erase(products, productId) == 0) return false;
    // Both lists change in one save, so a product can't be lost from the first without reaching
    // the second.
    const OneSave whole;
    save(products);
    if (isUnfinished(productId)) return true;
    std::vector<std::string> unfinished = load(Unfinished);
    unfinished.push_back(productId);
    save(unfinished, Unfinished);
    return true;
}

bool OpenPurchases::isUnfinished(const std::string &productId) const {
    const std::vector<std::string> unfinished = load(Unfinished);
    return std::ranges::find(unfinished, productId) != unfinished.end();
}

void OpenPurchases::finish(const std::string &productId) {
    std::vector<std::string> unfinished = load(Unfinished);
    if (std::erase(unfinished, productId) > 0) save(unfinished, Unfinished);
}
