#pragma once

#include "Items/DroppableItem.h"
#include "platform/skeleton/Armature.h"

// A coloured creature that eats a piece of its colour each turn. Two hits knock it out.
class MonsterItem : public DroppableItem {
public:
    static MonsterItem *create(int code) { return createRef<MonsterItem>(code); }
    enum State { Stable, Dizzy, StillDizzy, Lost, GoesToTarget, Eats };
    static bool checkMonsterHaveTarget(); // every stable one on the board chooses; whether any found one

    int getColor() const override { return itemCode_ % 10; }
    bool canBeSwapped() const override { return true; }
    bool canBeDisposed() const override { return false; }
    float onSpecialDisposed(Ref *) override { return onShocked(nullptr); }
    float onShocked(Ref *) override;
    float onStepEnd() override;
    float onSpecialDisposedForGuideBoard(DemoBoard *) override;
    void playWrapAnimation() override {}

    int getState() const { return state_; }
    void setState(int state);
    bool findItemTarget(); // claims a piece of its colour

protected:
    bool reset(int code) override;

private:
    void goToTarget();
    void eatTarget();
    void knockOut();
    void show(const char *movement, bool eating = false);

    int state_ = Stable;
    RefPtr<Armature> normalArmature_, eatArmature_;
    RefPtr<BaseItem> target_;
};
