/*
 * Declares the popup that offers a chest for a video; the constructor binds it to the free gift's
 * place and sends the result to onVideoEnded.
 */
#pragma once

#include "Scene/PreLevel/AutoPopWindow.h"
#include "Scene/VideoRequest.h"

// A chest that opens for a video.
class FreeGiftWindow : public AutoPopWindow, public OffersVideo {
public:
    FreeGiftWindow() : OffersVideo(FreeGiftVideo, [this](bool watched) { onVideoEnded(watched); }) {}
    static FreeGiftWindow *create() { return createRef<FreeGiftWindow>(); }
    bool init();
    void onWatchVideoButtonPressed(Ref *sender);
    void onCloseButtonPressed(Ref *sender) override;

private:
    void onVideoEnded(bool watched);
};
