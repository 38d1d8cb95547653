#pragma once

#include "Engine/SimpleButton.h"

#include <array>

// Up to three stars below a level's button.
class LevelStarBoard : public Node {
public:
    static LevelStarBoard *create() { return createRef<LevelStarBoard>(); }
    bool init();
    void updateContent(int stars);

private:
    std::array<Sprite *, 3> stars_{}; // children; null without their pictures
};

// A level on the map's path: won, next or locked. Far from the screen it is only a place without anything to see.
class MapLevelButton : public Node {
public:
    static inline bool s_bEnableButton = false; // the map is built

    static MapLevelButton *create(int level, int worldType);    // complete
    static MapLevelButton *preCreate(int level, int worldType); // only a place
    bool init(int level, int worldType);
    void delayInit(); // completes it
    void reduce();    // the reverse; a gift box stays

    int getLevel() const { return level_; }
    int getWorldType() const { return worldType_; }
    bool getInitOver() const { return complete_; }
    SimpleButton *getButton() const { return button_; }

    Node *getGiftBox() const { return giftBox_; }
    void setGiftBox(Node *box, Vec2 place);

    static const char *getButtonResourceName(bool current, bool open);
    Vec2 getUserIconWorldPosition() const; // where a player's bubble would stand
    void updateContent();
    void startFocusAnimation();
    void stopFocusAnimation();
    void playOpenAnimation(); // from locked to next
    void onButtonPressed(Ref *sender);
    void onExit() override;

private:
    bool isCurrent() const;
    void show(const char *picture, bool open);

    int level_ = 0, worldType_ = 0;
    bool complete_ = false;
    // Children; null as long as it isn't complete, and without their pictures.
    SimpleButton *button_ = nullptr;
    LevelStarBoard *stars_ = nullptr;
    Node *face_ = nullptr; // the number, or the crown at the end of the road
    Node *giftBox_ = nullptr;
};
