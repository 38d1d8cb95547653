#pragma once

#include "Items/BaseItem.h"

// Nothing reaches it, and no level has one yet.
class BuildingBlockItem : public BaseItem {
public:
    static BuildingBlockItem *create(int code, bool) { return createRef<BuildingBlockItem>(code); }
    int getColor() const override { return -1; }
    bool canBeSwapped() const override { return false; }
    bool canBeDisposed() const override { return false; }
    bool canBeDisposedByStorm(Vec2) const { return false; }
};
