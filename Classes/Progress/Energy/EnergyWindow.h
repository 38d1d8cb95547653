#pragma once

#include "Engine/BasePopupWindow.h"
#include "Scene/VideoRequest.h"

class SimpleButton;

// Sells energy: all of it or two endless hours for gold, potions for a video.
class EnergyWindow : public BasePopupWindow, public OffersVideo {
public:
    EnergyWindow();
    static EnergyWindow *create() { return createRef<EnergyWindow>(); }
    bool init();
    void updateContent();
    void onFullEnergyButtonPressed(Ref * = nullptr);
    void onInfiniteEnergyButtonPressed(Ref * = nullptr);
    void onWatchVideoButtonPressed(Ref * = nullptr);
    void onEnergyChangedWindow(Ref *key);
    void onRestTimeUpdated(Ref *seconds);
    static void playInfiniteEnergyAnimation(int hours);

private:
    void addHeader();
    void addOffers();
    bool buy(int entry); // false: nothing to buy, or the gold shop opens instead
    void close();
    void onVideoEnded(bool watched);

    Node *centre_ = nullptr; // what follows lies in it
    SimpleButton *fill_ = nullptr, *watch_ = nullptr;
    Label *energy_ = nullptr, *countdown_ = nullptr, *full_ = nullptr;
};
