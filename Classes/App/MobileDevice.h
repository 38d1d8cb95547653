#pragma once

#include <string>

// The only place from which the game calls its host.
class MobileDevice {
public:
    static bool isIPhoneX();
    static int getCpuTime();       // seconds since the device started
    static int getNetworkStatus(); // 0 none, 1 Wi-Fi, else another
    static int getSafeBottomMarginInPixels();
    static void openDownloadUrl(const std::string &link);
    static void rateFiveStar(const std::string &link);
    static void exit();

    static void initPayment(const std::string &parameters);
    static bool startPayment(const std::string &request);  // false: the host has no such method
    static bool finishPayment(const std::string &request); // the paid answer is taken, and needn't be repeated

    static void initAds(const std::string &parameters);
    static void manualLoadAds(const std::string &request);
    static std::string isAdReady();
    static bool showAd(const std::string &request); // the same
    static bool showAppOpenAds();
    static bool showIntersitialAds();
    static void showAdBanner();
    static void hideAdBanner();
    static int getAdBannerHeightInPixels();

    static std::string getJni(const std::string &classPath, const std::string &method);
    static std::string pushJni(const std::string &classPath, const std::string &method, const std::string &text);

    // Answered inside the game.
    static std::string getName(); // for a new player
    static int getDeviceHeight(); // pixels
    static void restorePurchase() {}
    static void vibrate() {}
};

class FacebookSDKManager {
public:
    static void logPurchase(double amount, const std::string &currency);
    static void logAchievedLevel(int level);
};
