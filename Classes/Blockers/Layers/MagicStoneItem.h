#pragma once

#include "Blockers/Layers/LayeredItem.h"

// Only what strikes its own cell wears it down: boosts and boosters, never a match beside it.
class MagicStoneItem : public LayeredItem<BaseItem> {
public:
    static MagicStoneItem *create(int code) { return createRef<MagicStoneItem>(code); }
    MagicStoneItem();
    bool canBeSwapped() const override { return false; }
    float onSpecialDisposed(Ref *) override { return takeLayer(); }
    float onCleared(Ref *) override { return takeAllLayers(); }
};
