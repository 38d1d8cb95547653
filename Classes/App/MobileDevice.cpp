/*
 * Turns typed calls into string-named calls on the host and turns its text answers back into
 * numbers and flags. Device questions, payments with ads, and reports each go to a host class of
 * their own, whose path stands at the top. Two small helpers carry most calls, one for methods
 * that answer with text and one for those that answer nothing. The player name and the screen
 * height are found without the host.
 */
#include "App/MobileDevice.h"

#include "App/Utils.h"
#include "platform/app/Director.h"
#include "platform/base/Clock.h"
#include "platform/base/Format.h"
#include "platform/host/Host.h"

namespace {

constexpr char DeviceManager[] = "com/brambleoak/client/jni/DeviceManager";
constexpr char Activity[] = "com/brambleoak/willowcrafts/ControllerActivity";
constexpr char ReportActivity[] = "com/brambleoak/orchardtumbles/ControllerActivity";

// The signature is part of the lookup: the host method must take nothing and return a String. A
// call without a result becomes empty text, so callers can't tell it from an empty answer.
std::string ask(const std::string &classPath, const char *method) {
    return Host::current().call(classPath, method, "()Ljava/lang/String;", {}).value_or("");
}

void tell(const char *classPath, const char *method) { Host::current().call(classPath, method, "()V", {}); }

// The result says whether the call went through, not how a purchase or an ad turned out, since a
// void method has nothing to report.
bool tell(const char *classPath, const char *method, const std::string &text) {
    return Host::current().call(classPath, method, "(Ljava/lang/String;)V", {text}).has_value();
}

} // namespace

// Exactly "1" means yes; any other text, or no answer, means no.
bool MobileDevice::isIPhoneX() { return ask(DeviceManager, "isIphoneX") == "1"; }
int MobileDevice::getCpuTime() { return str2num(ask(DeviceManager, "getCpuTime")); }
int MobileDevice::getNetworkStatus() { return str2num(ask(DeviceManager, "getNetworkStatus")); }
int MobileDevice::getSafeBottomMarginInPixels() { return str2num(ask(DeviceManager, "getSafeBottomMarginInPixels")); }
void MobileDevice::openDownloadUrl(const std::string &link) { tell(DeviceManager, "openDownloadUrl", link); }
void MobileDevice::rateFiveStar(const std::string &link) { tell(DeviceManager, "rateFiveStar", link); }
void MobileDevice::exit() { tell(DeviceManager, "exit"); }

void MobileDevice::initPayment(const std::string &parameters) { tell(Activity, "initPurchase", parameters); }
bool MobileDevice::startPayment(const std::string &request) { return tell(Activity, "startPurchase", request); }
bool MobileDevice::finishPayment(const std::string &request) { return tell(Activity, "finishPurchase", request); }

void MobileDevice::initAds(const std::string &parameters) { tell(Activity, "initAdvertisement", parameters); }
void MobileDevice::manualLoadAds(const std::string &request) { tell(Activity, "loadAdvertisement", request); }
// Goes through pushJni because this host method is declared with a String parameter, and ask would
// name a signature without one.
std::string MobileDevice::isAdReady() { return pushJni(Activity, "isAdvertisementReady", ""); }
bool MobileDevice::showAd(const std::string &request) { return tell(Activity, "showAdvertisement", request); }
bool MobileDevice::showAppOpenAds() { return ask(Activity, "showAppOpenAds") == "1"; }
bool MobileDevice::showIntersitialAds() { return ask(Activity, "showIntersitialAds") == "1"; }
void MobileDevice::showAdBanner() { tell(Activity, "showAdBanner"); }
void MobileDevice::hideAdBanner() { tell(Activity, "hideAdBanner"); }
int MobileDevice::getAdBannerHeightInPixels() { return str2num(ask(Activity, "getAdBannerHeightInPixels")); }

std::string MobileDevice::getJni(const std::string &classPath, const std::string &method) {
    return ask(classPath, method.c_str());
}

std::string MobileDevice::pushJni(const std::string &classPath, const std::string &method, const std::string &text) {
    return Host::current().call(classPath, method, "(Ljava/lang/String;)Ljava/lang/String;", {text}).value_or("");
}

// The remainder stays below 1000 and is padded to four digits, so 42 gives "player0042". Names can
// repeat.
std::string MobileDevice::getName() { return formatText("player%04d", Dice::next() % 1000); }

int MobileDevice::getDeviceHeight() { return static_cast<int>(Director::instance().getFrameSize().height); }

void FacebookSDKManager::logPurchase(double amount, const std::string &currency) {
    // The arguments must follow the signature in order and type: D is the double, then comes the
    // String.
    Host::current().call(ReportActivity, "logPurchase", "(DLjava/lang/String;)V", {amount, currency});
}

void FacebookSDKManager::logAchievedLevel(int level) {
    Host::current().call(ReportActivity, "logAchievedLevel", "(I)V", {level});
}
