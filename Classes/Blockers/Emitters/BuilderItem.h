#pragma once

#include "Items/BaseItem.h"

// A whirlpool of one colour. The third hit throws up to four pieces of that colour onto others; while it finds none,
// it stays wound up and tries again after each clearing.
class BuilderItem : public BaseItem {
public:
    static BuilderItem *create(int code) { return createRef<BuilderItem>(code); }
    static constexpr int Ready = 3;

    virtual int getStatus() const { return status_; } // hits so far
    void restoreStatus(int status);

    void updateContent() override;
    int getColor() const override { return itemCode_ % 10; }
    bool canBeSwapped() const override { return false; }
    bool canBeDisposed() const override { return false; }
    float onSpecialDisposed(Ref *) override { return onShocked(nullptr); }
    float onShocked(Ref *cause) override;
    float onSpecialDisposedForGuideBoard(DemoBoard *board) override; // it winds up, but never fires

    float emitItems();                 // seconds, 0 without a target
    static float onBuilderItemsFire(); // all that are wound up; the longest

protected:
    void build() override;
    bool reset(int code) override;

private:
    std::vector<Vec2> chooseTargets() const;
    void playFlight(Vec2 cell) const;
    void land(Vec2 cell);

    int status_ = 0;
    Gate inTheAir_;
    RefPtr<Sprite> cover_;
};
