#pragma once

#include "Items/DroppableItem.h"
#include "platform/scene/Label.h"

// A falling item that can stand for several of its kind.
class BaseAccumulateItem : public DroppableItem {
public:
    void onPreparation() override { toBeDisposed_ = true; }

    int getAccNum() const { return accNum_; }
    Label *getNumLabel() const { return numLabel_; }
    bool getToBeDisposed() const { return toBeDisposed_; }
    void setToBeDisposed(bool on) { toBeDisposed_ = on; }

    virtual void collectItem(); // the whole count flies to its goal
    virtual void addAccumulate(Ref *number, bool flag) = 0;
    void updateAccumulateNumber();
    void runAccAnimation();
    void clearAccumulate();
    void setZero() { accNum_ = 0; }

protected:
    void build() override;
    bool reset(int code) override;

    int accNum_ = 1;

private:
    RefPtr<Label> numLabel_;
    bool toBeDisposed_ = false;
};
