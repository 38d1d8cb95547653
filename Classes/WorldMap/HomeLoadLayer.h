#pragma once

#include "platform/scene/Layer.h"

class ProgressBar;

// The first screen: sets up what map and shop need, reads the first pictures while a bar fills, and starts the game.
class HomeLoadLayer : public Layer {
public:
    static Scene *scene();
    static HomeLoadLayer *create() { return createRef<HomeLoadLayer>(); }
    static HomeLoadLayer *instance(); // the latest one that `scene` has made, or null
    ~HomeLoadLayer() override;
    bool init();
    void startGame(); // a new player plays level 1, others see the map

private:
    void addPictures();
    void initData();
    void loadNext();
    void onPictureLoaded();

    ProgressBar *bar_ = nullptr; // a child; null without its picture
    int loaded_ = 0;
};
