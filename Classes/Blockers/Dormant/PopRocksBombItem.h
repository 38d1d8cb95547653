#pragma once

#include "Items/BaseItem.h"
#include "platform/scene/Label.h"

// A pop-rocks bomb round a piece: after the next fall it clears a cross of five cells and gives the piece back.
class PopRocksBombItem : public BaseItem {
public:
    static PopRocksBombItem *create();
    static float disposeAll(); // those on the board; the longest time

    void setNormalItem(int code, int count);
    int getNormalItemCode() const { return normalItemCode_; }
    int getAccNum() const { return accNum_; }
    int getColor() const override { return normalItemCode_ % 10; }
    bool canBeSwapped() const override { return false; }
    bool canBeDisposed() const override { return false; }
    bool canBreakBottomItem() const override { return true; }

    float crossDispose();
    static float crossPattenJamDecoration(Vec2 cell); // jam gives itself to the neighbours

protected:
    void build() override;

private:
    int normalItemCode_ = 0, accNum_ = 1;
    RefPtr<Label> count_;
};
