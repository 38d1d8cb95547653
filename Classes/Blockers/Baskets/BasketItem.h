#pragma once

#include "Items/LargeItem.h"

#include <optional>

class MatchPattern;

// A basket over several cells. It stands still, and every way to hit it takes something out.
class BasketItem : public LargeItem {
public:
    // A storm shakes each cell by itself.
    bool getShockedByStorm() const override { return BaseItem::getShockedByStorm(); }
    void setShockedByStorm(bool on) override { BaseItem::setShockedByStorm(on); }
    int getColor() const override { return -1; }
    bool canBeSwapped() const override { return false; }
    bool canBeDisposed() const override { return false; }
    float onDisposed(Ref *cause) override { return onShocked(cause); }

protected:
    bool reset(int code) override;
    // The way from this cell to the match's first one beside it, without a wall between.
    std::optional<Vec2> wayToMatch(const MatchPattern &match) const;
};
