#include "Scene/VideoRequest.h"

#include "Scene/SceneEnrolment.h"
#include "platform/app/Director.h"
#include "platform/base/SavedFiles.h"

#include <utility>

namespace {
VideoService *videos() { return sceneEnrolment().videos ? sceneEnrolment().videos() : nullptr; }
} // namespace

VideoRequest::VideoRequest(int place, Answer answer, Failures failures)
    : place_(place), answer_(std::move(answer)), failures_(failures) {
    Events &events = Director::instance().events();
    events.observe(static_cast<const void *>(this), "EventADWatchVideoSuccess", [this](Ref *) { end(true); });
    events.observe(static_cast<const void *>(this), "EventADWatchVideoFailed", [this](Ref *) { end(false); });
}

VideoRequest::~VideoRequest() { Director::instance().events().ignoreAll(static_cast<const void *>(this)); }

bool VideoRequest::isOffered(int place) { return videos() && videos()->whetherShow(place); }

bool VideoRequest::ask() {
    if (waiting_ || !videos() || !videos()->isAdReady()) return false;
    waiting_ = true;
    videos()->showVideoAd(place_);
    return true;
}

void VideoRequest::end(bool watched) {
    const bool isOwn = std::exchange(waiting_, false);
    if (!isOwn && (watched || failures_ == OwnFailures)) return;
    const OneSave whole; // the video is counted with what it brought
    if (watched && place_ != OnlineRewardVideo && videos()) videos()->onShow(place_); // that one has no limit a day
    const Answer answer = answer_; // it may close the window, and with it this
    answer(watched);
}
