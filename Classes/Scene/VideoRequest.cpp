/*
 * Lets a window ask for a rewarded video and makes sure what was promised is given once. ask()
 * notes the request in the shared `last` and shows the video; the announced result reaches end()
 * of the living requests, or payWithoutRequest() when the one that asked has been destroyed.
 */
#include "Scene/VideoRequest.h"

#include "Scene/SceneEnrolment.h"
#include "platform/app/Director.h"
#include "platform/base/SavedFiles.h"

#include <utility>

namespace {
VideoService *videos() { return sceneEnrolment().videos ? sceneEnrolment().videos() : nullptr; }

struct Unseen {
    const VideoRequest *request = nullptr; // null once it has gone
    int place = 0;
    VideoRequest::Pay pay;
};
Unseen last; // the video asked for last, until it was seen

void count(int place) {
    if (place != OnlineRewardVideo && videos()) videos()->onShow(place); // that one has no limit a day
}

// `last` is emptied before pay() runs, so a success announced twice finds nothing left to pay.
void payWithoutRequest() {
    if (last.request || !last.pay) return;
    const OneSave whole;
    const Unseen seen = std::exchange(last, {});
    count(seen.place);
    seen.pay();
}
} // namespace

VideoRequest::VideoRequest(int place, Answer answer, Failures failures)
    : place_(place), answer_(std::move(answer)), failures_(failures) {
    Events &events = Director::instance().events();
    events.observe(static_cast<const void *>(this), "EventADWatchVideoSuccess", [this](Ref *) { end(true); });
    events.observe(static_cast<const void *>(this), "EventADWatchVideoFailed", [this](Ref *) { end(false); });
}

VideoRequest::~VideoRequest() {
    Director::instance().events().ignoreAll(static_cast<const void *>(this));
    // Place and pay stay in `last`, ready for a success that comes later.
    if (last.request == this) last.request = nullptr;
}

bool VideoRequest::isOffered(int place) { return videos() && videos()->whetherShow(place); }

bool VideoRequest::ask(Pay pay) {
    if (waiting_ || !videos() || !videos()->isAdReady()) return false;
    waiting_ = true;
    last = {this, place_, std::move(pay)};
    Director::instance().events().observe(static_cast<const void *>(&last), "EventADWatchVideoSuccess",
                                          [](Ref *) { payWithoutRequest(); });
    videos()->showVideoAd(place_);
    return true;
}

void VideoRequest::end(bool watched) {
    const bool waited = std::exchange(waiting_, false);
    // A success belongs to whoever asked last, even if a failure was reported before, so `waited`
    // doesn't matter there. A failure counts for one that waited, or for AnyFailure.
    if (watched ? last.request != this : !waited && failures_ == OwnFailures) return;
    const OneSave whole; // the video is counted with what it brought
    if (watched) {
        last = {};
        count(place_);
    }
    const Answer answer = answer_; // it may close the window, and with it this
    answer(watched);
}
