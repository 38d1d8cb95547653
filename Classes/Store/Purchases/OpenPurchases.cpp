#include "Store/Purchases/OpenPurchases.h"

#include "App/Utils.h"
#include "platform/base/SavedFiles.h"
#include "platform/base/UserDefaults.h"

#include <algorithm>
#include <vector>

namespace {

constexpr char Key[] = "OpenPurchases"; // product ids, a blank between two
constexpr int Most = 9;                 // of one product: where the store always fails, each try leaves one

std::vector<std::string> load() {
    std::vector<std::string> products;
    if (const std::string saved = UserDefaults::getText(Key); !saved.empty()) stringSplit(saved, " ", products);
    return products;
}

void save(const std::vector<std::string> &products) {
    std::string text;
    for (const std::string &product : products) text += (text.empty() ? "" : " ") + product;
    UserDefaults::setText(Key, text);
    UserDefaults::flush();
}

} // namespace

bool OpenPurchases::add(const std::string &productId) {
    std::vector<std::string> products = load();
    if (std::ranges::count(products, productId) >= Most) return true;
    products.push_back(productId);
    save(products);
    if (SavedFiles::save()) return true;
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
    if (std::erase(products, productId) == 0) return false;
    save(products);
    return true;
}
