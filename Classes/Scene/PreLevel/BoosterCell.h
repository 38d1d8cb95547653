#pragma once

#include "platform/scene/Layer.h"

class CountDownLabel;
class Label;
class PowerTray;
class Sprite;

// One booster to take along into a level: a tap ticks it, or opens the shop when the player has none. Its owner
// spends what is ticked.
class BoosterCell : public Layer {
public:
    static BoosterCell *create(int powerId); // null for an unknown booster
    bool init(int powerId);

    int getPowerID() const { return powerId_; }
    int getPowerAmount() const { return amount_; } // as shown
    bool getIsLocked() const { return locked_; }
    enum SelectStatus { NotSelected = 0, FromStock = 3 };
    int getSelectStatus() const { return selected_ ? FromStock : NotSelected; }
    bool isResting() const; // nothing happens in its tray
    PowerTray *getPowerContainer() const { return tray_; }

    bool onTouchBegan(const Touch &touch) override;
    void onTouchEnded(const Touch &touch) override;
    void onGoldBoardButtonClicked();
    void onSelected();
    void onUnselected();
    void refreshNum(bool animate = false, int amount = -1); // after the stock has changed; -1: what it is now

private:
    void addParts();
    void refreshParts();
    void refreshCountDownLabel();

    int powerId_ = 0, amount_ = 0;
    bool locked_ = false, selected_ = false;
    // Children. The signs share a place: how many, that more can be bought, or that it is free for a time.
    PowerTray *tray_ = nullptr;
    Sprite *numberBoard_ = nullptr, *plus_ = nullptr, *infinite_ = nullptr, *timeBoard_ = nullptr, *tick_ = nullptr;
    Label *number_ = nullptr;
    CountDownLabel *timeLeft_ = nullptr;
};
