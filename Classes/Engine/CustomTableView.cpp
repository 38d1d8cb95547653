/*
 * Reports a tap on a table cell to the delegate when the finger lifts, then lets the scroll view
 * finish the touch.
 */
#include "Engine/CustomTableView.h"

CustomTableView *CustomTableView::create(TableDataSource *source, Size viewSize, Node *container) {
    return createRef<CustomTableView>(source, viewSize, container);
}

void CustomTableView::onTouchEnded(const Touch &touch) {
    if (!isVisible()) return;
    // Taken out first, so that the table has no touched cell while the delegate runs; the local
    // reference keeps the cell alive through both calls.
    const RefPtr<TableCell> cell = std::exchange(touchedCell_, nullptr);
    if (cell && delegate_) delegate_->tableCellUnhighlighted(this, cell);
    if (cell && delegate_) delegate_->tableCellTouched(this, cell);
    ScrollView::onTouchEnded(touch);
}

MyTableView *MyTableView::create(TableDataSource *source, Size viewSize, float extraOffset) {
    return createRef<MyTableView>(source, viewSize, extraOffset);
}

bool MyTableView::init(TableDataSource *source, Size viewSize, float extraOffset) {
    extraOffset_ = extraOffset;
    return CustomTableView::init(source, viewSize, nullptr);
}

// With an extra offset of 20, a lowest offset of -300 becomes -280.
Vec2 MyTableView::minContainerOffset() const { return CustomTableView::minContainerOffset() + Vec2(0, extraOffset_); }
