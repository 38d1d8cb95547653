#pragma once

#include "WorldMap/BaseWorldLayer.h"
#include "WorldMap/MapLevelButton.h"

#include <set>
#include <vector>

class MapLife;
class Sprite;
class World;

// The map that one scrolls: its pages, the level buttons on them, and what happens there after a level. Pictures and
// whole buttons exist only near the screen, however long the map is.
class WorldLayer : public BaseWorldLayer {
public:
    // A win has opened a level: the player's bubble walks there when the map opens.
    static inline bool s_bPlayGoToNextLevelAnimation = false;

    static WorldLayer *create() { return createRef<WorldLayer>(); } // null without a world that has a page
    bool init();

    MapLimits getDragableLimits() const override;
    using BaseWorldLayer::setPosition;
    void setPosition(Vec2 position) override;
    bool onTouchBegan(const Touch &touch) override;

    Vec2 getSuitablePositionForLevel(int level); // which has it in the middle; sets the usual scale
    void zoomCurrentLevel(int level);            // from nearby
    MapLevelButton *getLevelButton(int level) const;
    void refreshCurrentLevel();
    int getLevelButtonGroupIndex(float y) const; // the page at that height of the map
    void playRewardAnimation(int kind);          // as after a level: see AfterLevel

    // Gift boxes come and go with their days.
    void updateGiftboxLevelButton();
    void removeGiftboxLevelButton();

private:
    void addPages(int count);
    void addLevelButtons(const World &world);
    MapLevelButton *addLevelButton(int level, Vec2 place, bool complete);
    void placeGiftBox(int level);
    void showLevelInFocus();
    void showWhatIsNear();
    void showPages(MapRun pages);
    void completeButtons(MapRun pages);
    Vec2 positionWithCentre(Vec2 mapPoint) const;

    int worldType_ = 0;
    Size mapSize_;
    bool built_ = false, touchLocked_ = false;
    std::vector<RefPtr<MapLevelButton>> buttons_; // that of level i + 1; the last is the destination
    // Children.
    std::vector<Sprite *> pages_;
    Node *buttonLayer_ = nullptr; // holds the buttons that are complete
    MapLife *life_ = nullptr;

    std::vector<MapRun> buttonsOfPage_;
    MapRun shownPages_, nearPages_, firstComplete_;
    std::set<int> completePages_;
};
