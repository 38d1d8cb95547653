#pragma once

#include "WorldMap/MapGeometry.h"
#include "platform/base/Containers.h"
#include "platform/scene/Node.h"

#include <map>

// What moves a little on the map's pages: lanterns, water, butterflies, birds. Only pages in sight have any.
class MapLife : public Node {
public:
    static MapLife *create() { return createRef<MapLife>(); }
    bool init();
    void showPages(MapRun pages);

private:
    void addPage(int index);
    RefPtr<Dictionary> places_;   // made with the pages' pictures, in which they lie
    std::map<int, Node *> pages_; // children
};
