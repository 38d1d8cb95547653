#pragma once

#include "Blockers/Layers/LayeredItem.h"

// A magic book of up to six layers; it stands still.
class PaperBoxItem : public LayeredItem<BaseItem> {
public:
    static PaperBoxItem *create(int code) { return createRef<PaperBoxItem>(code); }
    PaperBoxItem();
    bool canBeSwapped() const override { return false; }
    float onDisposed(Ref *cause) override { return onShocked(cause); }
    float onShocked(Ref *) override;
    float onCleared(Ref *) override { return takeAllLayers(); }
};
