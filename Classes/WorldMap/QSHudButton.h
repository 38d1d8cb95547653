#pragma once

#include "Engine/SimpleButton.h"
#include "WorldMap/MapEnrolment.h"

// A value in the map's top bar: its board, icon and number. Won goods that still fly here are not yet counted in.
class QSHudButton : public SimpleButton, public RewardReceiver {
public:
    enum HudType { Energy, HardCurrency, SoftCurrency };

    bool init(HudType type, const std::string &board, const std::string &iconPicture, bool withPlusSign);
    int getHudType() const { return type_; }
    virtual void updateContent() = 0;
    void disableButton() { setTouchEnabled(false); } // for good
    Vec2 getIconWorldPosition() const;
    void onRewardIconArrived() override;

    // Floats a change beside the value, even where its button isn't in sight.
    static void playValueChangeAnimation(int type, int amount);
    static void floatBesideValue(int type, const std::string &text, const std::string &icon);

protected:
    static int &pendingReward(int type);
    void showValue(const std::string &text);

    HudType type_ = Energy;
    Label *value_ = nullptr;                   // these lie in the picture
    Sprite *plus_ = nullptr, *icon_ = nullptr; // no sign: null
};

class QSGoldHudButton : public QSHudButton {
public:
    static QSGoldHudButton *create() { return createRef<QSGoldHudButton>(); }
    bool init();
    void updateContent() override;
    void updateContentTemporary(int amount);
    void onGoldButtonPressed(Ref *);
};
