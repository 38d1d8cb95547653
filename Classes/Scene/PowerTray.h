#pragma once

#include "Scene/BasePowerContainer.h"

#include <string>

class Sprite;

// The round button that shows a booster or a potion. All that moves is its content: place, scale and colour of the
// tray itself are its owner's.
class PowerTray : public BasePowerContainer {
public:
    enum PowerType { MapPower = 0, GamePower = 1, PurpleMapPower = 2, Potion = 3 };
    enum TrayType { Blue = 0, Red = 1, Purple = 2, Orange = 3, Locked = 5 };
    static constexpr float Side = 145;

    static PowerTray *create(int powerType, int id); // null for an unknown booster
    static PowerTray *create(int trayType, int powerType, int id);
    bool init(int powerType, int id);
    bool init(int trayType, int powerType, int id);
    static int getTrayType(int powerType, int id); // from the stock now

    int getTrayType() const { return trayType_; }

    void refresh(); // after the stock has changed
    void updateTimeLimitedInfo();
    static std::string getLimitRewardRemainingTimeText(int validTime);

    void playSelectedAnimation(bool sound);
    void playUnSelectedAnimation(bool sound);
    void playBreathAnimation(bool once);
    void playNoticeAnimation();
    void stopNoticeAnimation() { resetContent(); }

protected:
    Node *content() const { return content_; }
    Vec2 getIconWorldPosition() const;

private:
    void resetContent();
    void addStars();
    void addGlow(bool sound);

    int trayType_ = 0;
    // Children; a missing picture leaves its one out.
    Node *content_ = nullptr;
    Sprite *tray_ = nullptr, *icon_ = nullptr, *timeBadge_ = nullptr;
};
