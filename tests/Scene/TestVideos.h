/*
 * Nothing is played: showVideoAd only records the place asked for, onShow counts, and end posts an
 * event that listeners hear whether or not they asked for a video.
 */
#pragma once

#include "Scene/VideoRequest.h"
#include "platform/app/Director.h"

// Videos that end when a test says so.
struct TestVideos : VideoService {
    bool whetherShow(int) override { return isReady; }
    bool isAdReady() override { return isReady; }
    void showVideoAd(int place) override { asked = place; }
    void onShow(int) override { ++watched; }
    static void end(bool wasSeen) {
        Director::instance().events().post(wasSeen ? "EventADWatchVideoSuccess" : "EventADWatchVideoFailed");
    }
    bool isReady = true;
    int asked = 0, watched = 0;
};
