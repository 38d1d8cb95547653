#pragma once

#include <optional>
#include <utility>
#include <vector>

// Finds room for small pictures on one large square: shelves of like heights, filled from the left.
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
        int y, height, used = 0;
        std::vector<Cell> cells;
    };
    std::vector<Shelf> shelves_;
    int used_ = 0;
};
