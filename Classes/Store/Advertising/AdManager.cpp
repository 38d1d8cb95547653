/*
 * Passes requests for advertising to the host and keeps track of which networks have something to
 * show. initAds() stores the callbacks and starts a mediation or the first network of the list.
 * The host's answers enter through onPlatformCallback(), which sorts them into loadCallback() and
 * showCallback(). Those maintain ready_, from which showAd() takes the next network, and ask for
 * new loads. Under a mediation the host is asked instead of ready_.
 */
#include "Store/Advertising/AdManager.h"

#include "App/BaseData.h"
#include "App/BuildSettings.h"
#include "App/DataManager.h"
#include "App/MobileDevice.h"
#include "App/SingletonTemplate.h"
#include "App/Utils.h"
#include "platform/base/Log.h"

#include <algorithm>

namespace {

// A fixed description, not a state: isStarted says whether a start request carries name and
// identifiers. Which network was started last is kept in AdManager::started_.
struct Network {
    int type;
    const char *name;
    bool isStarted = false;        // by the game, with its name
    const char *setting = nullptr; // its identifiers, a comma between two
    bool isMediation = false;
};
// Looked up by type or name, so the order is free, but both must be unique. A type without a row
// is treated as "none".
constexpr Network Networks[] = {
    {1, "unityads", true, "ads_unityads"},
    {2, "vungle", true, "ads_vungle"},
    {3, "applovin", true},
    {4, "adcolony", true, "ads_adcolony"},
    {5, "chancead"},
    {6, "admob"},
    {7, "inmobi", true, "ads_inmobi"},
    {8, "mobvista"},
    {MediationAd, "admob_mediation", true, "ads_mediation", true},
    {12, "upltv", true, nullptr, true},
};

const Network *networkOf(AdType type) {
    const auto found = std::ranges::find(Networks, int(type), &Network::type);
    return found == std::end(Networks) ? nullptr : found;
}

Array *identifiersOf(const Network &network) {
    Array *identifiers = Array::create();
    if (!network.setting) return identifiers;
    std::string setting = network.setting;
    // The mediation has separate identifiers per store: "ads_mediation" for AndroidStore,
    // "ads_mediation_61" for AppleStore and VideoStore, "ads_mediation_other" elsewhere.
    if (network.type == MediationAd && !isBuildFor(AndroidStore))
        setting += isBuildFor(AppleStore, VideoStore) ? "_61" : "_other";
    std::vector<std::string> pieces;
    stringSplit(BuildSettings::get(setting), ",", pieces);
    for (const std::string &piece : pieces) identifiers->add(Text::create(piece));
    return identifiers;
}

Dictionary *named(AdType type) {
    Dictionary *request = Dictionary::create();
    request->setText("platform", AdManager::getAdPlatformNameByADType(type));
    return request;
}

// The host's calls for starting and loading take a list, here of one request; showAd() sends its
// request bare.
std::string listed(Ref *request) {
    Array *list = Array::create();
    list->add(request);
    return DataManager::instance()->array2String(list);
}

} // namespace

AdManager *AdManager::getInstance() { return SingletonTemplate<AdManager>::getInstance(); }

std::string AdManager::getAdPlatformNameByADType(AdType type) {
    const Network *network = networkOf(type);
    return network ? network->name : "none";
}

AdType AdManager::getADTypeByAdPlatformName(std::string_view name) {
    const auto found = std::ranges::find_if(Networks, [=](const Network &network) { return network.name == name; });
    return found == std::end(Networks) ? NoAd : AdType(found->type);
}

// For a network that isn't started by the game the result has empty parameters and no platform.
std::string AdManager::getAdPlatformInitString(AdType type) {
    const Network *network = networkOf(type);
    const bool isStarted = network && network->isStarted;
    Dictionary *start = Dictionary::create();
    start->set("parameters", isStarted ? identifiersOf(*network) : Array::create());
    if (isStarted) start->setText("platform", network->name);
    return DataManager::instance()->dict2String(start);
}

bool AdManager::hasMediation() const {
    const Network *network = networkOf(started_);
    return network && network->isMediation;
}

AdManager *AdManager::init() {
    started_ = NoAd;
    networks_.clear();
    return this;
}

void AdManager::initAds(ShowCallback onShown, LoadCallback onLoaded, const std::vector<AdType> &networks,
                        bool useMediation) {
    // A running mediation refuses any further start, and a running single network refuses a
    // mediation. Another list of single networks is accepted and replaces callbacks and list.
    if (hasMediation()) return logLine("AdManager, m_nInitedADType == kMediationSDK");
    if (started_ != NoAd && useMediation)
        return logLine("AdManager, m_nInitedADType != kMediationSDK && m_nInitedADType != kNone && useMediation");
    onShown_ = std::move(onShown);
    onLoaded_ = std::move(onLoaded);
    networks_ = networks;
    // With nothing to start, the new callbacks are kept all the same.
    if (!useMediation && networks.empty()) return;
    logLine(useMediation ? "AdManager, MobileDevice::initMediationAds" : "AdManager, MobileDevice::initAds");
    initOneAd(useMediation ? MediationAd : networks.front());
}

void AdManager::initOneAd(AdType type) {
    if (hasMediation()) return logLine("AdManager initOneAd, m_nInitedADType == kMediationSDK");
    // Set before the host answers, so once a mediation is requested hasMediation() holds and later
    // starts are turned away.
    started_ = type;
    MobileDevice::initAds(listed(DataManager::instance()->dataStream2Dict(getAdPlatformInitString(type))));
    manualLoadAds(type);
}

void AdManager::manualLoadAds(AdType type, const std::string &) { MobileDevice::manualLoadAds(listed(named(type))); }

AdType AdManager::isAdReady() const {
    // The host answers with a name; one that isn't in the table becomes NoAd.
    if (hasMediation()) return getADTypeByAdPlatformName(MobileDevice::isAdReady());
    return ready_.empty() ? NoAd : ready_.front();
}

// With nothing ready the request still goes out, under the name "none", and the host's answer is
// returned. A mediation is also told the place: "shop" becomes "scene_shop".
bool AdManager::showAd(const std::string &place) {
    const AdType type = isAdReady();
    Dictionary *request = named(type);
    if (const Network *network = networkOf(type); network && network->isMediation) {
        Array *parameters = Array::create();
        parameters->add(Text::create("scene_" + place));
        request->set("parameters", parameters);
    }
    // A loaded video is used up by showing it. The network returns to ready_ when loadCallback()
    // reports a new one.
    std::erase(ready_, type);
    return MobileDevice::showAd(DataManager::instance()->dict2String(request));
}

// A failure starts the next network of the list: with {1, 4, 7}, a failing 4 starts 7, while a
// failing 7 starts nothing because it is the last. A repeated success is entered once, so ready_
// keeps the order in which networks became ready.
void AdManager::loadCallback(AdType type, bool loaded, const std::string &message) {
    if (loaded) {
        if (std::ranges::find(ready_, type) == ready_.end()) ready_.push_back(type);
    } else if (const auto failed = std::ranges::find(networks_, type);
               failed != networks_.end() && failed + 1 != networks_.end()) {
        initOneAd(failed[1]);
    }
    if (onLoaded_) onLoaded_(type, loaded, message);
}

void AdManager::showCallback(AdType type, bool shown) {
    if (onShown_) onShown_(type, shown);
    // The next video is requested whether or not this one was shown.
    manualLoadAds(type);
}

void AdManager::onPlatformCallback(const std::string &news) {
    auto *answer = dynamic_cast<Dictionary *>(DataManager::instance()->dataStream2Dict(news));
    if (!answer) return;
    const AdType type = getADTypeByAdPlatformName(BaseData::getStringValue(answer, "platform"));
    const std::string status = BaseData::getStringValue(answer, "status");
    const bool worked = BaseData::getBoolValue(answer, "result");
    if (status == "load") loadCallback(type, worked, BaseData::getStringValue(answer, "errorMsg"));
    if (status == "show") showCallback(type, worked);
    // A failed start counts as a failed load, so the next network gets its turn. A successful one
    // needs no action, as initOneAd() has already asked for a load.
    if (status == "init" && !worked) loadCallback(type, false, "init error!");
}

// These four go straight to the host: the place is dropped, and neither ready_ nor started_ plays
// a part.
bool AdManager::showIntersitialAd(const std::string &) { return MobileDevice::showIntersitialAds(); }
bool AdManager::showAppOpenAds() { return MobileDevice::showAppOpenAds(); }
void AdManager::showAdBanner(const std::string &) { MobileDevice::showAdBanner(); }
void AdManager::hideBanner(const std::string &) { MobileDevice::hideAdBanner(); }
