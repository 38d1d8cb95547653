#pragma once

#include "Boosters/BaseGamePower.h"

// Boosters that need no cell: a tap uses them. They live in the bar, which shows them as chosen meanwhile.

// A star for every piece that a goal wants.
class PlusOneGamePower : public BaseGamePower {
public:
    static PlusOneGamePower *create() { return createRef<PlusOneGamePower>(); }
    static constexpr int Id = 2;
    bool init() { return BaseGamePower::init(Id); }
    using BaseGamePower::usePower;
    bool usePower(bool freeUse, bool stockCheck) override;

protected:
    static void addStar(Node *parent, Vec2 from, Vec2 to, float wait, float flight);

private:
    float flyTo(Vec2 cell, int index); // seconds until it is over
};

class PlusStepGamePower : public BaseGamePower {
public:
    static PlusStepGamePower *create() { return createRef<PlusStepGamePower>(); }
    bool init();
    using BaseGamePower::usePower;
    bool usePower(bool freeUse, bool stockCheck) override;
};
