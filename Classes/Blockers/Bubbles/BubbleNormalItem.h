#pragma once

#include "Items/NormalItem.h"
#include "platform/skeleton/Skeleton.h"

class IntervalAction;

// A piece in a bubble: it plays as the plain one does. The bubble bursts with it, or flies to a goal that wants
// bubbles.
class BubbleNormalItem : public NormalItem {
public:
    static BubbleNormalItem *create(int code) { return createRef<BubbleNormalItem>(code); }
    void updateContent() override;
    float onDisposed(Ref *cause) override;
    float onSpecialDisposed(Ref *cause) override { return onDisposed(cause); }
    float onShocked(Ref *) override { return 0; }
    float onSpecialDisposedForGuideBoard(DemoBoard *demo) override;
    void addAccumulate(Ref *, bool) override {}
    bool canBeBuilderItemCover() const override { return false; }

    static IntervalAction *getBurstBubbleAction(); // films from bubbleRes.plist; null without their frames
    static IntervalAction *getSeparateBubbleAction();
    void setCanPlayStandAnimation(bool on) override;
    void onSwapBegin(float swell) override;
    void showSelectStatus() override;
    void stopPrompt() override;
    void decoratePrompt(Node *glow) override;

protected:
    void build() override;
    bool reset(int code) override;
    bool isHiddenByBubble() const override { return burst_; }

private:
    void restoreContent(); // where a swap has moved it
    void showBurst(bool wanted);

    RefPtr<Skeleton> bubble_;
    bool burst_ = false;
};
