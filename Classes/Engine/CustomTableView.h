#pragma once

#include "platform/scene/ScrollView.h"

// A table whose cells count as touched wherever the finger is lifted, unless it has scrolled.
class CustomTableView : public TableView {
public:
    static CustomTableView *create(TableDataSource *source = nullptr, Size viewSize = {}, Node *container = nullptr);
    void onTouchEnded(const Touch &touch) override;
};

class MyTableView : public CustomTableView {
public:
    static MyTableView *create(TableDataSource *source, Size viewSize, float extraOffset);
    using TableView::init;
    bool init(TableDataSource *source, Size viewSize, float extraOffset);
    // The lowest offset with the extra one, for callers that want it; the table scrolls by its own bounds.
    Vec2 minContainerOffset() const;

private:
    float extraOffset_ = 0;
};
