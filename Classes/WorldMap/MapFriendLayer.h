#pragma once

#include "platform/scene/Node.h"

class MyIcon;

// Where players are on the map; the only one known is oneself. After a win that opened a level, one's bubble walks
// there and the level's window opens.
class MapFriendLayer : public Node {
public:
    static MapFriendLayer *create() { return createRef<MapFriendLayer>(); }
    bool init();
    void onContentUpdated();
    void playGoToNextAnimation();
    void onEnterForeground();

private:
    void arriveAt(int level);
    MyIcon *myIcon_ = nullptr; // a child
};
