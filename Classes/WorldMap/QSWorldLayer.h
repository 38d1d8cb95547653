#pragma once

#include "Engine/SimpleButton.h"
#include "WorldMap/BaseWorldLayer.h"

// The one button of the single-screen map: it names the player's level.
class QSMapLevelButton : public SimpleButton {
public:
    static QSMapLevelButton *create() { return createRef<QSMapLevelButton>(); } // null without picture or font
    bool init();
    void updateContent();
    void onPressed(Ref *sender);
    void onPlayLevelTempChanged(Ref *level);
    float playOpenNextLevelAnimation(); // its length

private:
    void showLevel(int level);
    Label *label_ = nullptr; // a child
};

// A map of one screen: a level button and the level chest. It could take the place of WorldLayer.
class QSWorldLayer : public BaseWorldLayer {
public:
    static inline bool s_bPlayGoToNextLevelAnimation = false;

    static QSWorldLayer *create() { return createRef<QSWorldLayer>(); } // null without a world
    bool init();
    MapLimits getDragableLimits() const override;

    Vec2 getLevelButtonWorldPosition() const;
    Vec2 getLevelChestButtonWorldPosition() const;
    void playGoToNextAnimation();

private:
    void addBackground();
    QSMapLevelButton *levelButton_ = nullptr; // children
    Node *levelChestButton_ = nullptr;
};
