#include "Board/BoardFixture.h"
#include "Board/LayerText.h"

#include "Items/DisposeNearItem.h"
#include "Items/DropAbleAndNearByItem.h"

#include <functional>

namespace {

// disposeItem merely counts and leaves the item in its cell, so further hits can still reach it.
// The dispose time of 0.3 is what a successful hit reports back.
template <class Base> class Counting : public Base {
public:
    int broken = 0;
    static Counting *create() { return createRef<Counting>(); }
    bool init() { return BaseItem::init(10150); }
    int getColor() const override { return -1; }
    bool canBeSwapped() const override { return false; }
    bool canBeDisposed() const override { return false; }
    float getDisposeTime() override { return 0.3f; }
    void disposeItem(Ref *) override { ++broken; }
};
using Box = Counting<DisposeNearItem>;
using Lemon = Counting<DropAbleAndNearByItem>;

struct HitCase {
    const char *name;
    std::function<void(Box &)> hit;
    int breaks;
};
void PrintTo(const HitCase &row, std::ostream *out) { *out << row.name; }

constexpr Vec2 BoxCell{1, 1};
void match(std::vector<Vec2> cells, NearDisposeType kind = NearDisposeType::Near) {
    DisposeNearItem::tryToBreakNearItem(cells, kind);
}

// Two sides of one match make a single break, and so do a shock and Lightning, while Storm, Spoon
// and Dragon count separately and make 3. A match that includes the box's own cell doesn't hit it
// from the side. On an empty neighbour cell a Near match does nothing, but a Blast does.
const HitCase Hits[] = {
    {"nothing", [](Box &) {}, 0},
    {"one match on two sides",
     [](Box &) {
         match({{0, 1}, {1, 0}});
     },
     1},
    {"itself twice and a match",
     [](Box &box) {
         box.onSpecialDisposed(nullptr);
         box.onSpecialDisposed(nullptr);
         match({{0, 1}});
     },
     2},
    {"a shock and lightning",
     [](Box &box) {
         box.onShocked(nullptr);
         match({{0, 1}}, NearDisposeType::Lightning);
     },
     1},
    {"a storm, a spoon and a dragon",
     [](Box &) {
         for (auto kind : {NearDisposeType::Storm, NearDisposeType::Spoon, NearDisposeType::Dragon})
             match({{0, 1}}, kind);
     },
     3},
    {"cleared together with its neighbour",
     [](Box &) {
         match({{0, 1}, BoxCell});
     },
     0},
    {"behind a wall",
     [](Box &) {
         match({{2, 1}});
     },
     0},
    {"a match on an empty cell",
     [](Box &) {
         match({{1, 2}});
     },
     0},
    {"a blast on an empty cell",
     [](Box &) {
         match({{1, 2}}, NearDisposeType::Blast);
     },
     1},
};

} // namespace

class NearHit : public BoardFixture, public testing::WithParamInterface<HitCase> {};

TEST_P(NearHit, BreaksOnceAFrame) {
    // The wall stands between the box at {1, 1} and the piece at {2, 1}. It is there in all cases,
    // but only the one behind a wall hits from that side.
    key("verticalGridEdges", verticalWalls({{2, 1, 1}}));
    build("121/212/1.1");
    Box *box = Box::create();
    board().changeItem(1, 1, box);
    GetParam().hit(*box);
    // Nothing may break inside the hit itself, or hits that follow in the same frame could no
    // longer be merged with it.
    EXPECT_EQ(box->broken, 0);
    run(Frame);
    // A second frame would show a hit that was not forgotten after it had been carried out.
    run(Frame);
    EXPECT_EQ(box->broken, GetParam().breaks);
}
INSTANTIATE_TEST_SUITE_P(Table, NearHit, testing::ValuesIn(Hits));

using NearBreak = BoardFixture;

TEST_F(NearBreak, NothingHitsWhatFalls) {
    build("121/212/121");
    Lemon *lemon = Lemon::create();
    board().changeItem(1, 1, lemon);
    lemon->setFalling(true);
    // A falling item isn't hit and adds no waiting time. The single break counted at the end shows
    // that this try left nothing behind for later.
    EXPECT_EQ(DropAbleAndNearByItem::tryToBreakNearItem(Vec2(0, 1), NearDisposeType::Near), 0);
    lemon->setFalling(false);
    EXPECT_FLOAT_EQ(DropAbleAndNearByItem::tryToBreakNearItem(Vec2(0, 1), NearDisposeType::Near), 0.3f);
    run(Frame);
    EXPECT_EQ(lemon->broken, 1);
}
