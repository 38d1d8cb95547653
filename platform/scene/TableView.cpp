/*
 * Keeps cells in the container just for the part of a table that can be seen, and turns touches
 * into calls of the delegate. reloadData() asks the source for the sizes and sums them into
 * starts_, from which the other methods work out places; it has to run again when the count or a
 * size changes. As the offset changes, fillSight() moves cells that left the view from shown_ to
 * spare_ and fetches missing ones through updateCellAt(), where the source may take a spare one
 * back by dequeueCell().
 */
#include "platform/scene/ScrollView.h"

#include <algorithm>

TableCell *TableCell::create() { return createRef<TableCell>(); }

TableView *TableView::create(TableDataSource *source, Size viewSize, Node *container) {
    return createRef<TableView>(source, viewSize, container);
}

bool TableView::init(TableDataSource *source, Size viewSize, Node *container) {
    if (!ScrollView::init(viewSize, container)) return false;
    source_ = source;
    // Has to be set before reloadData(), which measures the cells along it.
    direction_ = Direction::Vertical;
    reloadData();
    return true;
}

void TableView::reloadData() {
    const bool across = direction_ == Direction::Horizontal;
    // The cells become spare before new ones are asked for, so the source can reuse them. Emptying
    // shown_ also drops their indices, which may lie beyond the end of the new starts_.
    for (const auto &cell : shown_) container_->removeChild(cell);
    std::move(shown_.begin(), shown_.end(), std::back_inserter(spare_));
    shown_.clear();
    // Serves to keep the top edge in place: a table that grows from 1000 to 1200 at offset -500
    // goes to -700, and its top stays at 500. On a first load at offset 0, a view of 300 and cells
    // of 1000 give 300 - 1000 = -700.
    const float before = starts_.empty() ? viewSize_.height : starts_.back(); // at first the top is in sight
    starts_.assign(1, 0);
    float breadth = 0;
    for (int i = 0, count = source_ ? source_->tableCellCount(this) : 0; i < count; ++i) {
        const Size size = source_->tableCellSize(this, i);
        starts_.push_back(starts_.back() + (across ? size.width : size.height));
        breadth = std::max(breadth, across ? size.height : size.width);
    }
    setInnerSize(across ? Size(starts_.back(), breadth) : Size(breadth, starts_.back()));
    // The same cells stay in sight although the lower edge moved.
    if (!across) container_->setPosition(getContentOffset() + Vec2(0, before - starts_.back()));
    container_->setPosition(settled(getContentOffset()));
    fillSight();
}

void TableView::fillSight() {
    if (!source_ || starts_.empty()) return;
    const bool across = direction_ == Direction::Horizontal;
    const float total = starts_.back(), scale = across ? container_->getScaleX() : container_->getScaleY();
    const Vec2 offset = getContentOffset() * (scale != 0 ? 1 / scale : 1);
    const float length = (across ? viewSize_.width : viewSize_.height) / (scale != 0 ? scale : 1);
    // Distance of the view from the first cell's edge, in container units, hence the divisions by
    // scale. In a vertical table the offset is that of the lower edge: a total of 1000 at offset
    // -700 in a view of 300 gives 1000 - 700 - 300 = 0. A cell that merely touches the view's edge
    // isn't in sight.
    const float from = across ? -offset.x : total + offset.y - length;
    const auto inSight = [&](int i) { return starts_[i + 1] > from && starts_[i] < from + length; };

    for (const auto &cell : shown_)
        if (!inSight(cell->getIndex())) {
            container_->removeChild(cell);
            spare_.push_back(cell);
        }
    // Waits until the loop is over, because erasing within it would invalidate its iterators.
    std::erase_if(shown_, [&](const auto &cell) { return !inSight(cell->getIndex()); });
    if (spare_.size() > shown_.size() + 2)
        spare_.erase(spare_.begin()); // a source that takes none mustn't pile them up
    for (int i = 0; i + 1 < static_cast<int>(starts_.size()); ++i)
        if (inSight(i) && !cellAt(i)) updateCellAt(i);
}

TableCell *TableView::cellAt(int index) const {
    for (const auto &cell : shown_)
        if (cell->getIndex() == index) return cell;
    return nullptr;
}

TableCell *TableView::dequeueCell() {
    if (spare_.empty()) return nullptr;
    // The cell put away last comes back first. The extra reference passes to the pool, so the cell
    // outlives this local one and the caller has time to add it.
    const RefPtr<TableCell> cell = spare_.back();
    spare_.pop_back();
    cell->retain();
    AutoreleasePool::add(cell.get());
    return cell;
}

void TableView::updateCellAt(int index) {
    if (!source_ || index < 0 || index + 1 >= static_cast<int>(starts_.size())) return;
    // The old cell is spare before the source is asked, so it can be refilled for the same index.
    // Its size isn't asked for again.
    if (const RefPtr<TableCell> old = cellAt(index)) {
        container_->removeChild(old);
        std::erase(shown_, old);
        spare_.push_back(old);
    }
    TableCell *cell = source_->tableCellAt(this, index);
    if (!cell) return;
    cell->setIndex(index);
    cell->setAnchorPoint({0, 0});
    // With three cells 40 high, starts_ is 0, 40, 80, 120 and cell 0 lies at y = 120 - 40 = 80.
    cell->setPosition(direction_ == Direction::Horizontal ? Vec2(starts_[index], 0)
                                                          : Vec2(0, starts_.back() - starts_[index + 1]));
    shown_.emplace_back(cell);
    container_->addChild(cell);
}

bool TableView::onTouchBegan(const Touch &touch) {
    if (!ScrollView::onTouchBegan(touch)) return false;
    const Vec2 place = container_->convertToNodeSpace(touch.getLocation());
    const bool across = direction_ == Direction::Horizontal;
    const float along = across ? place.x : starts_.back() - place.y;
    for (const auto &cell : shown_)
        if (along >= starts_[cell->getIndex()] && along < starts_[cell->getIndex() + 1]) touchedCell_ = cell;
    if (touchedCell_ && delegate_) delegate_->tableCellHighlighted(this, touchedCell_);
    return true;
}

void TableView::letGo(bool pressed) {
    // Cleared before the delegate is told, so a later call finds nothing to do: once a drag has
    // let go, the end of that touch can't count as a press. The local reference keeps the cell
    // alive if the delegate reloads the table.
    const RefPtr<TableCell> cell = std::exchange(touchedCell_, nullptr);
    if (!cell || !delegate_) return;
    delegate_->tableCellUnhighlighted(this, cell);
    if (pressed) delegate_->tableCellTouched(this, cell);
}

void TableView::onTouchMoved(const Touch &touch) {
    ScrollView::onTouchMoved(touch);
    if (moved_) letGo(false);
}

void TableView::onTouchEnded(const Touch &touch) {
    const Rect view{0, 0, viewSize_.width, viewSize_.height};
    ScrollView::onTouchEnded(touch);
    letGo(view.contains(convertToNodeSpace(touch.getLocation())));
}

void TableView::onTouchCancelled(const Touch &touch) {
    ScrollView::onTouchCancelled(touch);
    letGo(false);
}
