#pragma once

#include "Board/Board.h"
#include "Board/BoardStateMachine.h"
#include "platform/scene/Layer.h"

#include <gtest/gtest.h>
#include <string>
#include <utility>
#include <vector>

// A real Board in a running scene, without a screen: stepped by hand, drawing from a fixed table.
// Boards are written as rows from the top, "112/3.1": a digit is a piece of that colour, (10113) any
// item code, . a cell without an item, x a hole that stops items, o one that lets them through, ? a piece
// drawn by the level's rule, on a cell that fires for - | + * (row, column, cross, storm). Cells that aren't written
// are holes.
class TestBoard {
public:
    static constexpr float Frame = 1.f / 60;

    TestBoard();
    ~TestBoard();
    TestBoard(const TestBoard &) = delete;
    TestBoard &operator=(const TestBoard &) = delete;

    static void useAssets(const std::string &folder); // "": there are none, as at first

    // What to build; read by start().
    int seed = 1, moves = 20;
    std::string refill; // codes that enter from above in turn, as "123"; empty: nothing falls in
    // Further keys of the level file, as JSON: key("targets", R"([{"type": 1, "code": 1, "num": 9}])").
    void key(std::string name, std::string json) { keys_.emplace_back(std::move(name), std::move(json)); }

    bool hasKey(std::string_view name) const;

    std::string levelText(std::string_view rows) const; // a level file
    void start(std::string_view rows);                  // builds the level and lets the board come to rest
    void build(std::string_view rows);                  // only builds it: nothing has fallen or matched yet
    bool startFile(const std::string &levelFile);

    Board &board() const { return *board_; }
    BoardStateMachine &states() const { return *board_->getStateMachine(); }
    int state() const { return states().getCurState(); }

    void run(float seconds);
    int frames() const { return frames_; }   // run so far
    bool runUntil(int state, float seconds); // false when the time is up
    // Until the player may move, a window is open or the level is over; false after `seconds`.
    bool settle(float seconds = 60);

    // As the level scene would; false when it would refuse.
    bool swap(Vec2 from, Vec2 to);
    bool press(Vec2 cell); // fires a boost
    bool mayPlay() const;  // also while pieces fall
    void put(Vec2 cell, int code);
    std::string rows() const;                                    // what start() takes, without the holes around it
    const std::vector<int> &entered() const { return entered_; } // states, since the level began

private:
    void finishBuild();
    std::vector<std::pair<std::string, std::string>> keys_;
    RefPtr<Board> board_;
    int frames_ = 0;
    std::vector<int> entered_;
};

class BoardFixture : public testing::Test, public TestBoard {};
