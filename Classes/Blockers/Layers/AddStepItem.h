#pragma once

#include "Items/DropAbleAndNearByItem.h"

// Falls and is swapped like a piece. Clearing it, or something beside it, gives one to five more moves.
class AddStepItem : public DropAbleAndNearByItem {
public:
    static AddStepItem *create(int code) { return createRef<AddStepItem>(code); }
    void updateContent() override;
    int getColor() const override { return -1; }
    bool canBeSwapped() const override { return true; }
    bool canBeDisposed() const override { return true; }
    float onDisposed(Ref *) override;
    float onCleared(Ref *) override { return collect(); }
    void disposeItem(Ref *cause) override { onDisposed(cause); }
    void showSelectStatus() override;

protected:
    void build() override;
    bool reset(int code) override;

private:
    int moves() const; // 0: collected
    float collect();
    void playDisposeAnimation();

    RefPtr<Skeleton> skeleton_;
};
