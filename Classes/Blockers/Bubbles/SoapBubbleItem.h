#pragma once

#include "Items/DisposeNearItem.h"
#include "Match/SpreadZone.h"
#include "platform/skeleton/Skeleton.h"

// Soap foam that stands still. Any hit pops it; after a move in which none was hit it grows over a neighbouring piece
// (SoapBubbleHelper chooses which).
class SoapBubbleItem : public DisposeNearItem, public SoapBubbleSpreader {
public:
    static SoapBubbleItem *create(int code) { return createRef<SoapBubbleItem>(code); }
    int getColor() const override { return -1; }
    bool canBeSwapped() const override { return false; }
    bool canBeDisposed() const override { return false; }
    void disposeItem(Ref *) override;
    float onDisposed(Ref *) override { return 0; }
    float onCleared(Ref *cause) override;
    float spreadSoapBubbleInNormalZone(const SoapBubbleSpreadZone &zone) override;

    void updateContent() override;
    void onItemTouched() override;
    void playSpreadCreateAnimation();
    void playSpreadShakeAnimation(const char *animation);

protected:
    void build() override;
    bool reset(int code) override;

private:
    void playDisposeAnimation();
    void playStroke(const SoapBubbleSpreadZone &zone);

    RefPtr<Skeleton> foam_;
};
