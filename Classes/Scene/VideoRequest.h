#pragma once

#include <functional>
#include <utility>

class Ref;

// Features that offer something for watching a video. Saved counters are named after these numbers.
enum VideoPlace {
    CheckInVideo = 1,
    EnergyVideo = 2,
    FiveMovesVideo = 3,
    OnlineRewardVideo = 5,
    MapPowerVideo = 6,
    GiftBoxVideo = 7,
    LevelGiftVideo = 9,
    WheelVideo = 10,
    FreeGiftVideo = 11,
    MallVideo = 12,
    FreeBoosterVideo = 13
};

// The rewarded videos: what the store's model answers.
class VideoService {
public:
    virtual ~VideoService() = default;
    virtual bool whetherShow(int place) = 0; // may one be offered now?
    virtual bool isAdReady() = 0;
    virtual void showVideoAd(int place) = 0; // its end is announced to all
    virtual void onShow(int place) = 0;      // counts one that was watched
};

// A window's wish for a video. What others have watched doesn't concern it. One that came to nothing may still be
// reported as seen, until the next is asked for: it pays once, whenever that is.
class VideoRequest {
public:
    using Answer = std::function<void(bool watched)>;
    using Pay = std::function<void()>;
    enum Failures { OwnFailures, AnyFailure }; // which ones are answered
    VideoRequest(int place, Answer answer, Failures failures = OwnFailures);
    ~VideoRequest();
    VideoRequest(const VideoRequest &) = delete;
    VideoRequest &operator=(const VideoRequest &) = delete;

    static bool isOffered(int place);
    bool isOffered() const { return isOffered(place_); }
    // False when there is no video to show; nothing follows then. `pay` is for one that is seen when this has gone.
    bool ask(Pay pay = nullptr);

    void end(bool watched); // of somebody's video

private:
    int place_;
    Answer answer_;
    Failures failures_;
    bool waiting_ = false;
};

// What a window that offers a video derives from.
class OffersVideo {
public:
    void onWatchVideoSuccess(Ref * = nullptr) { video_.end(true); }
    void onWatchVideoFail(Ref * = nullptr) { video_.end(false); }

protected:
    OffersVideo(int place, VideoRequest::Answer answer, VideoRequest::Failures failures = VideoRequest::OwnFailures)
        : video_(place, std::move(answer), failures) {}
    // Claims what a seen video brings, and closes when any video came to nothing.
    OffersVideo(int place, std::function<void()> claim, std::function<void()> close)
        : OffersVideo(
              place, [=](bool watched) { watched ? claim() : close(); }, VideoRequest::AnyFailure) {}
    VideoRequest video_;
};
