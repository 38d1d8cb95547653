#pragma once

#include "Items/BaseAccumulateItem.h"

// A pear. It falls and is swapped like a piece; clearing its cell or one beside it collects it.
class FruitItem : public BaseAccumulateItem {
public:
    static FruitItem *create(int code) { return createRef<FruitItem>(code); }
    void updateContent() override;
    int getColor() const override { return -1; }
    bool canBeSwapped() const override { return true; }
    bool canBeDisposed() const override { return true; }
    float onDisposed(Ref *cause) override { return onShocked(cause); }
    float onShocked(Ref *cause) override;
    float onSpecialDisposedForGuideBoard(DemoBoard *demo) override;
    bool isDropableNearByItem() const override { return true; }
    float onNearByDispose(int, bool, Node *) override { return onShocked(nullptr); }
    void playWrapAnimation() override;
    void addAccumulate(Ref *number, bool atMostNine) override;
    // Another way to its goal, as juice over the goal board's neck. No level collects pears so.
    void playNormalCollectAnimation(int goal, int count);

protected:
    void build() override;
    bool reset(int code) override;

private:
    void splash(Node *host, Vec2 place);

    float fullSize_ = 1; // the picture's scale at rest
};
