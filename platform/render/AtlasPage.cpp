/*
 * Packs rectangles onto a square page in shelves and takes them back. A request's height is
 * rounded up, then tried on a shelf in use of about that height, on one cut from an empty stretch,
 * and last on a taller shelf in use. Shelves cover the whole height and cells the whole width
 * without gaps.
 */
#include "platform/render/AtlasPage.h"

#include <algorithm>

namespace {

constexpr int ShelfStep = 16; // heights are rounded up to it, so that shelves get shared

// Joins a free part with free neighbours.
template <class Part, class Free, class Join>
void joinFree(std::vector<Part> &parts, std::size_t at, Free isFree, Join join) {
    // The part behind goes first: joining with the one before erases the part at this index. One
    // look each way is enough, since free parts don't lie side by side between calls.
    if (at + 1 < parts.size() && isFree(parts[at + 1])) {
        join(parts[at], parts[at + 1]);
        parts.erase(parts.begin() + std::ptrdiff_t(at) + 1);
    }
    if (at > 0 && isFree(parts[at - 1])) {
        join(parts[at - 1], parts[at]);
        parts.erase(parts.begin() + std::ptrdiff_t(at));
    }
}

} // namespace

// The lowest shelf in use that has room.
AtlasPage::Shelf *AtlasPage::shelfFor(int width, int height, int highest) {
    Shelf *best = nullptr;
    for (Shelf &shelf : shelves_) {
        if (shelf.isEmpty() || shelf.height < height || shelf.height > highest) continue;
        if (best && best->height <= shelf.height) continue;
        if (std::ranges::any_of(shelf.cells, [=](const Cell &cell) { return !cell.taken && cell.width >= width; }))
            best = &shelf;
    }
    return best;
}

std::optional<std::pair<int, int>> AtlasPage::place(int width, int height) {
    // A height of 50 needs 64, and shelves in use up to 80 are tried first, so that little height
    // is wasted.
    const int needed = (height + ShelfStep - 1) / ShelfStep * ShelfStep;
    if (width > Side || needed > Side) return std::nullopt;
    Shelf *shelf = shelfFor(width, needed, needed * 5 / 4);
    if (!shelf) {
        const auto empty =
            std::ranges::find_if(shelves_, [=](const Shelf &s) { return s.isEmpty() && s.height >= needed; });
        if (empty != shelves_.end()) {
            const int y = empty->y, rest = empty->height - needed;
            empty->height = needed;
            // Kept as an index, since the insertion may move the shelves and leave the iterator
            // dangling.
            const auto at = empty - shelves_.begin();
            if (rest > 0) shelves_.insert(empty + 1, emptyShelf(y + needed, rest));
            shelf = &shelves_[std::size_t(at)];
        } else {
            shelf = shelfFor(width, needed, Side);
        }
    }
    if (!shelf) return std::nullopt;
    const auto cell = std::ranges::find_if(shelf->cells, [=](const Cell &c) { return !c.taken && c.width >= width; });
    const int x = cell->x, rest = cell->width - width;
    *cell = {x, width, true};
    if (rest > 0) shelf->cells.insert(cell + 1, {x + width, rest, false});
    return std::pair(x, shelf->y);
}

void AtlasPage::release(int x, int y) {
    const auto shelf = std::ranges::find(shelves_, y, &Shelf::y);
    if (shelf == shelves_.end()) return;
    const auto cell = std::ranges::find(shelf->cells, x, &Cell::x);
    if (cell == shelf->cells.end()) return;
    cell->taken = false;
    joinFree(
        shelf->cells, std::size_t(cell - shelf->cells.begin()), [](const Cell &c) { return !c.taken; },
        [](Cell &left, const Cell &right) { left.width += right.width; });
    // With its last picture gone the cells have joined into one over the whole width, so the shelf
    // can merge with empty ones above and below.
    if (shelf->isEmpty())
        joinFree(
            shelves_, std::size_t(shelf - shelves_.begin()), [](const Shelf &s) { return s.isEmpty(); },
            [](Shelf &upper, const Shelf &lower) { upper.height += lower.height; });
}
