#pragma once

#include "Tiles/BaseBottomElement.h"

// Stays for the whole level; some rules ask where it grows.
class GrassBottomElement : public BaseBottomElement {
public:
    static GrassBottomElement *create(int type, int code, bool mainBoard);
    bool init(int type, int code, bool mainBoard);

    void updateContent() override;
    float onDisposed(Ref *) override { return 0; }
};
