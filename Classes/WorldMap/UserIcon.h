#pragma once

#include "platform/scene/Sprite.h"

#include <string>

// A player's head, cut round if wanted.
class CircleSprite : public Node {
public:
    static constexpr Size CircleIconSize{120, 120};

    static CircleSprite *create() { return createRef<CircleSprite>(); }
    bool init();
    void updateContent(const std::string &picture); // an empty name changes nothing
    void updateContent(const std::string &picture, bool circle, bool isLocal);
    void genarateCircleSprite(const std::string &picture);
    bool getIsLocalIcon() const { return isLocalIcon_; } // from the game's own folders

private:
    bool isLocalIcon_ = false;
};

// The bubble that shows on the map where a player is. It stands on its tip.
class UserIcon : public Node {
public:
    static constexpr char OwnId[] = "MyID";

    static UserIcon *create(int level, const std::string &id) { return createRef<UserIcon>(level, id); }
    bool init(int level, const std::string &id); // nobody of that id: it stays invisible
    int getLevel() const { return level_; }
    const std::string &getId() const { return id_; }

private:
    int level_ = 1;
    std::string id_;
};

// The player's own, at the level to play next.
class MyIcon : public UserIcon {
public:
    static MyIcon *create() { return createRef<MyIcon>(); }
    bool init();
};
