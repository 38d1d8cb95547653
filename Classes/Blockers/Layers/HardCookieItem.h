#pragma once

#include "Blockers/Layers/LayeredItem.h"
#include "Items/DroppableItem.h"

// A donut of cream, chocolate and bread that falls and can be swapped.
class HardCookieItem : public LayeredItem<DroppableItem> {
public:
    static HardCookieItem *create(int code) { return createRef<HardCookieItem>(code); }
    HardCookieItem();
    bool canBeSwapped() const override { return true; }
    float onDisposed(Ref *) override { return takeLayer(); }
    float getSpecialDisposedDuration() override { return 0.3f; }
    float onShocked(Ref *cause) override { return isFalling() ? 0 : onDisposed(cause); }
    float onCleared(Ref *) override { return takeAllLayers(); }
    void showSelectStatus() override;
};
