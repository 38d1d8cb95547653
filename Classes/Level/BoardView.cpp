#include "Level/BoardView.h"

#include <vector>

namespace {

// The next level's board may be made before the old one is gone.
std::vector<BoardView *> &boards() {
    static auto *list = new std::vector<BoardView *>();
    return *list;
}

} // namespace

BoardView::BoardView() { boards().push_back(this); }
BoardView::~BoardView() { std::erase(boards(), this); }
BoardView *BoardView::current() { return boards().empty() ? nullptr : boards().back(); }
