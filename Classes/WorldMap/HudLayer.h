#pragma once

#include "platform/scene/Node.h"

class QSEnergyHudButton;
class QSGoldHudButton;
class QSHudButton;

// The bar across the map's top: the player's energy and gold.
class HudLayer : public Node {
public:
    static HudLayer *create() { return createRef<HudLayer>(); } // null when a picture is missing
    bool init();
    void popup(); // slides in from above
    void disableAllButton();
    float getHudHeight() const;

    QSEnergyHudButton *getEnergyButton() const { return energy_; }
    QSGoldHudButton *getHardCurrencyButton() const { return gold_; }
    QSHudButton *getSoftCurrencyButton() const { return nullptr; } // not shown

    void onUserPropertyChanged(Ref *key);
    void onHardCurrencyTempChanged(Ref *amount);
    void onSettingButtonPressed(Ref *sender);

private:
    Node *bar_ = nullptr; // a child, as the buttons are its
    QSEnergyHudButton *energy_ = nullptr;
    QSGoldHudButton *gold_ = nullptr;
    float restY_ = 0;
};
