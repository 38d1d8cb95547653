#pragma once

#include "Items/BaseItem.h"

#include <vector>

class MatchPattern;

// Never moves or breaks; the pieces of a match beside it count double for their goal.
class DoubleItem : public BaseItem {
public:
    static DoubleItem *create(int code) { return createRef<DoubleItem>(code); }
    int getColor() const override { return -1; }
    bool canBeSwapped() const override { return false; }
    bool canBeDisposed() const override { return false; }

    static bool needToCheckDoubleItem(const std::vector<Vec2> &cells);
    static bool isDoubleItemWork(MatchPattern *match); // doubles it
    static void PlayNormalItemAnimation(const std::vector<Vec2> &cells);
    static int getDoubleTimes(const MatchPattern *match); // how many doubles would work on it
    void PopUpAnimation(int direction);                   // recoils; 0 below, 1 above, 2 right, 3 left was the match

    static float doubleNextMatch(); // seconds until the match, now doubled, is cleared

protected:
    void build() override;
    bool reset(int code) override;
};
