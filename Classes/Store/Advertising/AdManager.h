#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

// Advertising networks. The host knows them by name and holds their code.
enum AdType { NoAd = 0, FirstAd = 1, MediationAd = 9, LastAd = 12 };

// Tells the host which network to start, load and show, and hears how that went. A mediation looks after the others
// itself; of single networks the next of the list takes over when one fails.
class AdManager {
public:
    using ShowCallback = std::function<void(AdType, bool shown)>;
    using LoadCallback = std::function<void(AdType, bool loaded, const std::string &message)>;

    static AdManager *getInstance();
    AdManager *init();                                         // as if no network had been started
    static std::string getAdPlatformNameByADType(AdType type); // "none" without one
    static AdType getADTypeByAdPlatformName(std::string_view name);
    static std::string getAdPlatformInitString(AdType type);

    // Once a network is started, the first mediation to come stays for good.
    void initAds(ShowCallback onShown, LoadCallback onLoaded, const std::vector<AdType> &networks, bool useMediation);
    void initOneAd(AdType type);
    void manualLoadAds(AdType type, const std::string & = "");

    AdType isAdReady() const;              // the network that has a video now
    bool showAd(const std::string &place); // false: the host can't
    void onPlatformCallback(const std::string &news);
    void loadCallback(AdType type, bool loaded, const std::string &message);
    void showCallback(AdType type, bool shown);

    // Their answer says whether one is on the screen.
    bool showIntersitialAd(const std::string & = "");
    bool showAppOpenAds();
    void showAdBanner(const std::string & = "");
    void hideBanner(const std::string & = "");

private:
    bool hasMediation() const;

    AdType started_ = NoAd;
    std::vector<AdType> ready_, networks_;
    ShowCallback onShown_;
    LoadCallback onLoaded_;
};
