/*
 * Declares an item that loses one layer to an ordinary clearing and all that are left to a full
 * one.
 */
#pragma once

#include "Blockers/Layers/LayeredItem.h"
#include "Items/DropAbleAndNearByItem.h"

// Falls and is swapped like a piece; bursts in three stages.
class LemonItem : public LayeredItem<DropAbleAndNearByItem> {
public:
    static LemonItem *create(int code) { return createRef<LemonItem>(code); }
    LemonItem();
    bool canBeSwapped() const override { return true; }
    // Unlike the layered base, which says no.
    bool canBeDisposed() const override { return true; }
    float onDisposed(Ref *cause) override;
    float onCleared(Ref *) override { return takeAllLayers(); }
    // The seconds to wait that onDisposed returns are dropped here.
    void disposeItem(Ref *cause) override { onDisposed(cause); }
    void showSelectStatus() override;

protected:
    void showHit(int layers, bool wanted) override;
};
