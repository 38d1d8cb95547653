#pragma once

#include <optional>
#include <utility>
#include <vector>

// Finds room for small pictures on one large square: shelves of like heights, each parted into cells. What is
// free joins its free neighbours, so that the next scene's pictures find as much room as the first one's.
class AtlasPage {
public:
    static constexpr int Side = 2048;
    std::optional<std::pair<int, int>> place(int width, int height); // left and top of a free cell
    void release(int x, int y);

private:
    struct Cell {
        int x, width;
        bool taken;
    };
    struct Shelf {
        int y, height;
        std::vector<Cell> cells; // over the whole width
        bool isEmpty() const { return cells.size() == 1 && !cells.front().taken; }
    };
    static Shelf emptyShelf(int y, int height) { return {y, height, {{0, Side, false}}}; }
    Shelf *shelfFor(int width, int height, int highest);

    std::vector<Shelf> shelves_{emptyShelf(0, Side)}; // over the whole height
};
