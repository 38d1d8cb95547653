/*
 * Declares a stone that loses one layer to a clearing or a shock alike, and that draws itself.
 */
#pragma once

#include "Blockers/Layers/LayeredItem.h"

// Fixed, of three layers; also on demonstration boards.
class StoneItem : public LayeredItem<BaseItem> {
public:
    static StoneItem *create(int code) { return createRef<StoneItem>(code); }
    StoneItem();
    void updateContent() override;
    bool canBeSwapped() const override { return false; }
    float onDisposed(Ref *cause) override { return onShocked(cause); }
    float onShocked(Ref *) override { return takeLayer(); }
    float onSpecialDisposedForGuideBoard(DemoBoard *board) override;

protected:
    void showHit(int layers, bool wanted) override;

private:
    // Shows the next picture after a delay, so the caller must lower the code right after the
    // call.
    void burst(int layers, Vec2 place, Node *parent);
};
