#pragma once

#include "platform/scene/Layer.h"

#include <functional>
#include <vector>

// A window onto a larger container that follows the finger, glides on and springs back. The offset is where
// the container's lower-left corner lies.
class ScrollView : public Layer {
public:
    enum class Direction { Horizontal, Vertical, Both };
    static ScrollView *create(Size viewSize, Node *container = nullptr);
    bool init(Size viewSize, Node *container);
    void setViewSize(Size size);
    Size getViewSize() const { return viewSize_; }
    void setDirection(Direction direction) { direction_ = direction; }
    Direction getDirection() const { return direction_; }
    void setBounceable(bool on) { bounceable_ = on; }
    Node *getContainer() const { return container_; }
    void setContainer(Node *container);
    void setInnerSize(Size size); // the container's content size
    Vec2 minContainerOffset() const;
    Vec2 maxContainerOffset() const;
    virtual void setContentOffset(Vec2 offset, bool animated = false);
    void setContentOffsetInDuration(Vec2 offset, float duration);
    Vec2 getContentOffset() const;
    bool isTouchMoved() const { return moved_; }
    bool isDragging() const { return dragging_; }
    std::function<void()> onScroll;

    // Children live in the container.
    using Layer::addChild;
    void addChild(Node *child, int z, int tag = InvalidTag) override;
    void removeChild(Node *child, bool cleanup = true) override;
    void removeAllChildren(bool cleanup = true) override;
    void visit(Renderer &renderer, const Transform &parent) override;
    void onExit() override;
    bool onTouchBegan(const Touch &touch) override;
    void onTouchMoved(const Touch &touch) override;
    void onTouchEnded(const Touch &touch) override;
    void onTouchCancelled(const Touch &touch) override;
    std::string describe() const override { return "ScrollView"; }

protected:
    virtual void onOffsetChanged() {}
    Vec2 settled(Vec2 offset) const; // the nearest place where it may rest
    Size viewSize_;
    RefPtr<Node> container_;
    Direction direction_ = Direction::Both;
    bool bounceable_ = true, moved_ = false, dragging_ = false;

private:
    void place(Vec2 offset);
    void glide(float dt);
    Vec2 dragged_, speed_; // units since the last frame; units a second
    Vec2 from_, to_;       // an animated move
    float moveTime_ = 0, moveLeft_ = 0;
};

class TableView;

class TableCell : public Node {
public:
    static TableCell *create();
    int getIndex() const { return index_; }
    void setIndex(int index) { index_ = index; }

private:
    int index_ = -1;
};

class TableDataSource {
public:
    virtual ~TableDataSource() = default;
    virtual Size tableCellSize(TableView *table, int index) = 0;
    virtual TableCell *tableCellAt(TableView *table, int index) = 0; // may reuse table->dequeueCell()
    virtual int tableCellCount(TableView *table) = 0;
};

class TableDelegate {
public:
    virtual ~TableDelegate() = default;
    virtual void tableCellTouched(TableView *table, TableCell *cell) = 0;
    virtual void tableCellHighlighted(TableView *, TableCell *) {}
    virtual void tableCellUnhighlighted(TableView *, TableCell *) {}
};

// A scroll view that builds only the cells in sight. The first cell is at the top, or at the left.
class TableView : public ScrollView {
public:
    static TableView *create(TableDataSource *source, Size viewSize, Node *container = nullptr);
    bool init(TableDataSource *source, Size viewSize, Node *container);
    void setDelegate(TableDelegate *delegate) { delegate_ = delegate; }
    void reloadData();
    TableCell *cellAt(int index) const;
    TableCell *dequeueCell();
    void updateCellAt(int index);
    bool onTouchBegan(const Touch &touch) override;
    void onTouchMoved(const Touch &touch) override;
    void onTouchEnded(const Touch &touch) override;
    void onTouchCancelled(const Touch &touch) override;
    std::string describe() const override { return "TableView"; }

protected:
    TableDataSource *source_ = nullptr;
    TableDelegate *delegate_ = nullptr;
    RefPtr<TableCell> touchedCell_;
    void onOffsetChanged() override { fillSight(); }

private:
    void fillSight();
    void letGo(bool pressed);
    std::vector<float> starts_; // of each cell from the first one's edge, and the end of the last
    std::vector<RefPtr<TableCell>> shown_, spare_;
};
