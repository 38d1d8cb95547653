#include "App/AppDelegate.h"

#include "App/Enrolment.h"
#include "App/GameModel.h"
#include "App/GameTextModel.h"
#include "App/LocalizationModel.h"
#include "App/PowerModel.h"
#include "App/Utils.h"
#include "platform/app/Director.h"
#include "platform/base/UserDefaults.h"
#include "platform/scene/Layer.h"

#include <atomic>
#include <utility>

namespace {

constexpr float DesignWidth = 720;

std::atomic<bool> launching{false}; // or launched; read from the host's thread

bool platformHasOwnScreens() { return isBuildFor(AndroidStore, AppleStore, VideoStore); }

} // namespace

bool AppDelegate::launchFinished() {
    launching = true;
    Director &director = Director::instance();
    const Size frame = director.getFrameSize();
    if (frame.width > 0) director.setDesignSize({DesignWidth, frame.height / frame.width * DesignWidth});

    LocalizationModel::instance()->init();
    GameTextModel::instance()->init();
    PowerModel::instance()->init();
    if (enrolment().initAllWorlds) enrolment().initAllWorlds();
    if (Scene *scene = enrolment().loadingScene ? enrolment().loadingScene() : nullptr) director.runScene(scene);
    GameModel::instance()->loginService();
    return true;
}

void AppDelegate::enteredBackground() {
    Director::instance().stopAnimation();
    Director::instance().events().post("EventEnterBackground");
    UserDefaults::flush(); // the app may never come back
}

void AppDelegate::willEnterForeground() {
    Director &director = Director::instance();
    director.startAnimation();
    if (GameModel::instance()->getSwitchOther()) {
        if (platformHasOwnScreens()) director.events().post("InsideAdEventEnterForeground");
        return;
    }
    if (enrolment().energy) enrolment().energy()->stopEnergyTimer();
    director.events().post("EventEnterForeground");
    GameModel::instance()->loginService();
}

void AppDelegate::becameActive() {
    if (platformHasOwnScreens() && enrolment().showAppOpenAds) enrolment().showAppOpenAds();
}

void AppDelegate::onHostAction(std::string action, std::string parameter) {
    Director &director = Director::instance();
    director.resume(); // the game paused itself for the host's screen, and a paused one runs no tasks
    director.performOnGameThread([action = std::move(action), parameter = std::move(parameter)] {
        const auto handler = enrolment().hostActions.find(action);
        if (handler != enrolment().hostActions.end() && handler->second) handler->second(parameter);
    });
}

void AppDelegate::onHostApplicationStart() {
    if (launching) Director::instance().performOnGameThread(becameActive);
}
