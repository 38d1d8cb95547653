#pragma once

#include "platform/scene/Layer.h"

class HudLayer;
class MapButtonLayer;
struct MapPopup;
struct MapVisit;
class WorldLayer;

// The scene of the world map: the map itself, the bar above it, the buttons at its edges.
class MapLayer : public Layer {
public:
    static inline bool s_bIsFirstToMapLayer = true; // since the launch

    static Scene *scene();
    static MapLayer *create() { return createRef<MapLayer>(); }
    static MapLayer *instance(); // the latest one that `scene` has made, or null
    static MapVisit thisVisit();
    ~MapLayer() override;
    bool init();

    void goToGameLayer(); // into the level that the play model holds
    // Opens the one window that is due, if any; after a win that opened a level that waits for the player's walk there.
    void handleClientControlPopupWindow();
    void handlePopupWindowAfterCloseWindow(); // the reward for time played, if it is due

    // Null without a world or pictures.
    WorldLayer *getWorldLayer() const { return worldLayer_; }
    HudLayer *getHudLayer() const { return hudLayer_; }
    MapButtonLayer *getButtonLayer() const { return buttonLayer_; }
    bool getClientWindowPopuped() const { return clientWindowPopuped_; }

    void onEnter() override;
    void onExit() override;
    void onKeyReleased(KeyEvent &event) override;

private:
    bool popUp(const MapPopup &popup);
    // Children.
    WorldLayer *worldLayer_ = nullptr;
    HudLayer *hudLayer_ = nullptr;
    MapButtonLayer *buttonLayer_ = nullptr;
    bool clientWindowPopuped_ = false;
};
