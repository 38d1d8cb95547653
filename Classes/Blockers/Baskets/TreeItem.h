#pragma once

#include "Items/BaseItem.h"

#include <array>

// A pear tree: it blossoms, bears, and with the third hit throws pears onto the cells around it. It never leaves.
class TreeItem : public BaseItem {
public:
    static TreeItem *create(int code) { return createRef<TreeItem>(code); }
    static float onTreeItemsFruitRipe(); // all that stand ripe

    void updateContent() override;
    int getColor() const override { return -1; }
    bool canBeSwapped() const override { return false; }
    bool canBeDisposed() const override { return false; }
    float onSpecialDisposed(Ref *) override { return onShocked(nullptr); }
    float onShocked(Ref *) override;
    float onSpecialDisposedForGuideBoard(DemoBoard *demo) override;
    float onFruitRipe();

protected:
    void build() override;
    bool reset(int code) override;

private:
    std::vector<Vec2> fruitTargets() const;
    void throwFruit(Vec2 cell, std::size_t pear);
    void emitParticle() const;
    void playStatusChangeAnimation();

    std::array<RefPtr<Sprite>, 3> flowers_, fruits_;
};
