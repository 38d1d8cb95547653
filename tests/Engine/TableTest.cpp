/*
 * Feeds 20 cells, each 50 high, to a view 200 high and checks which touches count for a cell and
 * how far the table scrolls.
 */
#include "Engine/CustomTableView.h"
#include "Engine/ToolkitFixture.h"

namespace {

class TableTest : public ToolkitTest, protected TableDataSource, protected TableDelegate {
protected:
    Size tableCellSize(TableView *, int) override { return {200, 50}; }
    int tableCellCount(TableView *) override { return 20; }
    TableCell *tableCellAt(TableView *, int) override { return TableCell::create(); }
    void tableCellTouched(TableView *, TableCell *cell) override { touched = cell->getIndex(); }
    int touched = -1;
};

} // namespace

TEST_F(TableTest, ACellIsTouchedWhereverTheFingerIsLifted) {
    const auto table = show(CustomTableView::create(this, {200, 200}), {0, 0});
    table->setDelegate(this);
    touch(Phase::Began, {100, 190});
    // 205 is above the view's edge at 200, yet the cell where the touch began is reported.
    touch(Phase::Ended, {100, 205});
    EXPECT_EQ(touched, 0);
    touched = -1;
    touch(Phase::Began, {100, 100});
    touch(Phase::Moved, {100, 160}); // it scrolls
    touch(Phase::Ended, {100, 160});
    EXPECT_EQ(touched, -1);
}

TEST_F(TableTest, ExtraOffsetIsForThoseWhoAsk) {
    const auto table = show(MyTableView::create(this, {200, 200}, 30), {0, 0});
    // The cells are 1000 high together, so the lowest offset is 200 - 1000 = -800; the extra 30
    // raises it to -770 in the table's own method.
    EXPECT_EQ(table->ScrollView::minContainerOffset(), Vec2(0, -800));
    EXPECT_EQ(table->minContainerOffset(), Vec2(0, -770));
    EXPECT_TRUE(CustomTableView::create());
}
