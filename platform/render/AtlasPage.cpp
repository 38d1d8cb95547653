#include "platform/render/AtlasPage.h"

namespace {
constexpr int ShelfStep = 16; // heights are rounded up to it, so that shelves get shared
}

std::optional<std::pair<int, int>> AtlasPage::place(int width, int height) {
    const int needed = (height + ShelfStep - 1) / ShelfStep * ShelfStep;
    // A shelf of just this height first; one up to twice as high before the page counts as full.
    for (const int highest : {needed, needed * 2}) {
        for (Shelf &shelf : shelves_) {
            if (shelf.height < needed || shelf.height > highest) continue;
            for (Cell &cell : shelf.cells)
                if (!cell.taken && cell.width >= width && cell.width <= width * 2) {
                    cell.taken = true;
                    return std::pair(cell.x, shelf.y);
                }
            if (shelf.used + width > Side) continue;
            shelf.cells.push_back({shelf.used, width, true});
            shelf.used += width;
            return std::pair(shelf.cells.back().x, shelf.y);
        }
        if (width <= Side && used_ + needed <= Side) {
            shelves_.push_back({used_, needed, width, {{0, width, true}}});
            used_ += needed;
            return std::pair(0, shelves_.back().y);
        }
    }
    return std::nullopt;
}

void AtlasPage::release(int x, int y) {
    for (Shelf &shelf : shelves_)
        if (shelf.y == y)
            for (Cell &cell : shelf.cells)
                if (cell.x == x) cell.taken = false;
}
