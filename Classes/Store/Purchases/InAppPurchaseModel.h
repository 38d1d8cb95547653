#pragma once

#include "Scene/WindowParts.h"
#include "Store/Purchases/InAppPurchaseData.h"
#include "Store/Purchases/OpenPurchases.h"

#include <vector>

// Which list a mall shows, and who sells it.
enum ProductType { NoProducts = 0, HostProducts = 7, AppleProducts = 100 };
ProductType currentProductType();

// What is sold for real money, and each purchase from the request to the goods. The host takes the money; its answer
// may come late, twice, after a restart or never, and counts only for a purchase that is open. A failure leaves it
// open.
class InAppPurchaseModel : public Ref {
public:
    static InAppPurchaseModel *instance();
    void init(); // while the game loads

    // The catalogue
    std::vector<std::string> getProductIDsByType(int = 0) const; // of the mall, in its order
    // Null when there is none. Valid until the next init.
    const InAppPurchaseData *getProductDataByProductID(const std::string &productId) const;
    std::string getRemoveAdProductId() const; // "" where it isn't sold

    // The host of this build
    void initAndroidPayment();
    std::string generateAndroidInitParameters() const; // holds the billing key: never log it
    void androidPurchaseGiftPackage(const std::string &productId);
    void androidPurchase(const std::string &productId, const std::string &platform);
    void androidPurchaseComplete(const std::string &result);

    // What a payment brings, whoever vouches for it. Nothing for an unknown product.
    void purchaseSuccess(const std::string &productId, const std::string &order = "",
                         const InAppPurchaseData *product = nullptr);
    void packagePurchaseSuccess(const std::string &productId, const std::string &order = "");
    void showPurchaseFailureWindow() const;

    // The other host
    void iosPurchase(const std::string &productId);
    void iosPurchaseComplete(const std::string &result);
    void iosRestorePurchase();
    void iosRestorePurchaseComplete(const std::string &result);

    // The goods of a pack from the mall were shown: the player comes back to it.
    void onProductSellFinished(Ref *) { openGoldShop(); }

    int getCurScene() const { return curScene_; }
    void setCurScene(int scene) { curScene_ = scene; }

private:
    void ask(const std::string &productId, bool pausesGame);
    void stopWaiting(const char *textKey); // null: without a word
    void onAnswer(const std::string &productId, int result, const char *failure = nullptr);
    void deliver(const std::string &productId);
    void finish(const std::string &productId);

    std::vector<InAppPurchaseData> products_;
    OpenPurchases open_;
    std::string awaited_; // the product for which the game waits
    int curScene_ = 0;
};
