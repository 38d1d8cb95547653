#pragma once

#include "Board/BoardFixture.h"
#include "Items/BaseItem.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostItem.h"

// A full board without matches on which boosts are put and fired, and that tells what they cleared.
class BoostGame : public TestBoard {
public:
    static constexpr char Full[] =
        "123123123/456456456/123123123/456456456/123123123/456456456/123123123/456456456/123123123";

    BoostItem *boostAt(Vec2 cell) const { return dynamic_cast<BoostItem *>(board().getItem(cell)); }

    void remember() {
        items_.clear();
        for (Vec2 cell : WindowCells) items_.emplace_back(board().getItem(cell));
    }
    bool isCleared(Vec2 cell) const {
        const BaseItem *item = items_[std::size_t(cell.x) * WindowSize + std::size_t(cell.y)];
        return item && (!item->getParent() || item->getTile()->getItem() != item);
    }
    // Of the items remembered, a # for each that is gone.
    std::string cleared() const {
        std::string text;
        for (int y = 0; y < WindowSize; ++y) {
            if (y) text += '\n';
            for (int x = 0; x < WindowSize; ++x) text += isCleared(Vec2(float(x), float(y))) ? '#' : '.';
        }
        return text;
    }

private:
    std::vector<RefPtr<BaseItem>> items_;
};

class BoostBoard : public testing::Test, public BoostGame {};
