/*
 * Drives scroll views and tables with made-up touches and checks offsets, cells and callbacks.
 * Touches are posted to the Director's dispatcher and the views are looked at after a step, so a
 * test posts, steps and then compares. The table tests use one object as both data source and
 * delegate, which counts the cells it makes and logs what the table tells it.
 */
#include "SceneFixture.h"

#include "platform/scene/ScrollView.h"

using Phase = TouchDispatcher::Phase;

class ScrollTest : public SceneTest {
protected:
    // Moves in equal parts with a step after each, so the view sees a steady drag; the last part
    // lands exactly on from + way.
    void drag(Vec2 from, Vec2 way, int frames = 5) {
        director.touches().post(Phase::Began, 0, from);
        step();
        for (int i = 1; i <= frames; ++i) {
            director.touches().post(Phase::Moved, 0, from + way * (static_cast<float>(i) / static_cast<float>(frames)));
            step();
        }
        director.touches().post(Phase::Ended, 0, from + way);
        step();
    }
};

// A table of 20 rows, 10 high each.
struct Rows : TableDataSource, TableDelegate {
    int rows = 20, made = 0;
    std::string log;
    Size tableCellSize(TableView *, int) override { return {50, 10}; }
    int tableCellCount(TableView *) override { return rows; }
    TableCell *tableCellAt(TableView *table, int) override {
        // Takes a used cell if the table has one to spare, so made counts only the cells that
        // reuse couldn't supply.
        if (TableCell *old = table->dequeueCell()) return old;
        ++made;
        return TableCell::create();
    }
    void tableCellTouched(TableView *, TableCell *cell) override { log += "t" + std::to_string(cell->getIndex()); }
    void tableCellHighlighted(TableView *, TableCell *) override { log += "h"; }
    void tableCellUnhighlighted(TableView *, TableCell *) override { log += "u"; }
};

TEST_F(ScrollTest, FollowsTheFingerAndSpringsBack) {
    ScrollView *view = ScrollView::create({100, 100});
    view->setInnerSize({100, 300});
    view->setDirection(ScrollView::Direction::Vertical);
    scene->addChild(view);
    // 300 of content in a view of 100 lets y run from -200, the top end, to 0.
    view->setContentOffset({0, -200});
    // Too short a way to count as a drag, so the offset stays put.
    drag({50, 50}, {2, 3});
    EXPECT_FALSE(view->isTouchMoved());
    EXPECT_EQ(view->getContentOffset(), Vec2(0, -200));

    director.touches().post(Phase::Began, 0, {50, 20});
    director.touches().post(Phase::Moved, 0, {80, 50});
    step();
    EXPECT_TRUE(view->isTouchMoved());
    // The finger rose by 30, and -200 + 30 = -170. Its 30 to the right are dropped, as the view
    // only scrolls vertically.
    EXPECT_EQ(view->getContentOffset(), Vec2(0, -170));
    director.touches().post(Phase::Moved, 0, {80, 0});
    director.touches().post(Phase::Moved, 0, {80, -50});
    step();
    EXPECT_LT(view->getContentOffset().y, -200); // pulled over the end
    director.touches().post(Phase::Ended, 0, {80, -50});
    steps(2);
    EXPECT_EQ(view->getContentOffset(), Vec2(0, -200));

    view->setBounceable(false);
    // Pulls past the end again, but without bouncing the offset stops at -200.
    drag({50, 90}, {0, -60});
    EXPECT_EQ(view->getContentOffset(), Vec2(0, -200));
    view->setContentOffset({0, -50}, true);
    // An animated change starts from the old offset and gets there with the steps that follow.
    EXPECT_EQ(view->getContentOffset(), Vec2(0, -200));
    steps(0.3f);
    EXPECT_EQ(view->getContentOffset(), Vec2(0, -50));
}

TEST_F(ScrollTest, ATouchCutShortDoesntLockTheView) {
    // Holds the view while it is out of the scene, where no parent does.
    const RefPtr<ScrollView> view = ScrollView::create({100, 100});
    scene->addChild(view);
    director.touches().post(Phase::Began, 0, {50, 50});
    step();
    EXPECT_TRUE(view->isDragging());
    view->removeFromParent();
    scene->addChild(view);
    // The first touch never ended. The view must have let go of it on leaving the scene, or this
    // one would find it still busy.
    director.touches().post(Phase::Began, 0, {50, 50});
    step();
    EXPECT_TRUE(view->isDragging());
}

TEST_F(ScrollTest, TableBuildsWhatIsInSight) {
    Rows rows;
    TableView *table = TableView::create(&rows, {50, 45});
    table->setDelegate(&rows);
    scene->addChild(table);
    // A height of 45 shows four and a half rows of 10, so rows 0 to 4 have cells and row 5 has
    // none.
    EXPECT_NE(table->cellAt(0), nullptr);
    EXPECT_NE(table->cellAt(4), nullptr);
    EXPECT_EQ(table->cellAt(5), nullptr);
    // 20 rows are 200 high, so the offset goes from 45 - 200 = -155, the first row, to 0, the
    // last.
    for (float y = -155; y <= 0; y += 5) table->setContentOffset({0, y});
    EXPECT_NE(table->cellAt(19), nullptr);
    EXPECT_EQ(table->cellAt(0), nullptr);
    // Five rows are in sight at a time; without reuse the way down would make 20 cells.
    EXPECT_LE(rows.made, 8);

    rows.rows = 2; // fewer than fill the view: they hang from its top
    table->reloadData();
    // Row 0 takes the top 10 of 45, so its lower edge is at 35.
    EXPECT_EQ(table->cellAt(0)->convertToWorldSpace({}), Vec2(0, 35));
    EXPECT_EQ(table->cellAt(2), nullptr);
}

TEST_F(ScrollTest, TableTellsTapsFromDrags) {
    Rows rows;
    TableView *table = TableView::create(&rows, {50, 50});
    table->setDelegate(&rows);
    scene->addChild(table);
    drag({10, 25}, {1, 1});
    // The touch is 25 below the top, within row 2, which spans 20 to 30. The highlight goes before
    // the tap is told.
    EXPECT_EQ(rows.log, "hut2");
    rows.log.clear();
    drag({10, 25}, {0, 20});
    // Dragging takes the highlight back and no tap follows.
    EXPECT_EQ(rows.log, "hu");
}
