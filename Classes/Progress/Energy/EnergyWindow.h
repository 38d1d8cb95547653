#pragma once

#include "Engine/BasePopupWindow.h"
#include "Scene/VideoRequest.h"

class SimpleButton;

// Sells energy: all of it or two endless hours for gold, potions for a video.
class EnergyWindow : public BasePopupWindow {
public:
    EnergyWindow();
    static EnergyWindow *create() { return createRef<EnergyWindow>(); }
    bool init();
    void updateContent();
    void onFullEnergyButtonPressed();
    void onInfiniteEnergyButtonPressed();
    void onWatchVideoButtonPressed();
    static void playInfiniteEnergyAnimation(int hours);

private:
    void addHeader();
    void addOffers();
    bool buy(int entry); // false: nothing to buy, or the gold shop opens instead
    void close();
    void onVideoEnded(bool watched);
    void onRestTimeUpdated(Ref *seconds);

    VideoRequest video_;
    Node *centre_ = nullptr; // what follows lies in it
    SimpleButton *fill_ = nullptr, *watch_ = nullptr;
    Label *energy_ = nullptr, *countdown_ = nullptr, *full_ = nullptr;
};
