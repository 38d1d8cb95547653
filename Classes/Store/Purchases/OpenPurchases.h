#pragma once

#include <string>

// What was asked of the host and was neither paid nor cancelled. It outlives the app: a payment may be confirmed days
// later. A store sells nothing a second time while the first is unpaid: one payment settles all requests for its
// product.
class OpenPurchases {
public:
    bool add(const std::string &productId);      // false, and not added, when it can't be saved
    void withdraw(const std::string &productId); // one request came to nothing
    bool settle(const std::string &productId);   // false when nothing was asked

    // A settled product is unfinished until the host has heard that its goods are saved.
    bool isUnfinished(const std::string &productId) const;
    void finish(const std::string &productId);
};
