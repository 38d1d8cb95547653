#pragma once

#include "Tiles/BaseBottomElement.h"

// A puddle that takes one clearing, and keeps it from the floor below.
class MeltedChocolateBottomElement : public BaseBottomElement {
public:
    static MeltedChocolateBottomElement *create(int type, int code, bool mainBoard);
    bool init(int type, int code, bool mainBoard);

    void updateContent() override;
    float onDisposed(Ref *) override;
    float onDisposedForGuideBoard(DemoBoard *board) override;
    void doDisposed();
};
