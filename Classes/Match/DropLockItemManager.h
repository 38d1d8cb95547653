#pragma once

#include "App/Matrix.h"
#include "App/SingletonTemplate.h"
#include "Items/BaseItem.h"
#include "platform/base/Ref.h"

#include <map>

// Holds cells and items of the visible board still. A fall ends only when nothing is held.
class DropLockItemManager {
public:
    static DropLockItemManager *getInstance() { return SingletonTemplate<DropLockItemManager>::getInstance(); }

    // Marks are counted: several owners can hold one cell. An owner that may be cancelled uses DropLock.
    void markAsNotAllowDrop(Vec2 cell);
    void unmarkNotAllowDrop(Vec2 cell);
    bool isAllowDrop(Vec2 cell) const { return !marks_.count(cell); }
    void markAsNotAllowDropForSomeTime(Vec2 cell, float seconds);
    void unmarkNotAllowDropAfterSomeTime(Vec2 cell, float seconds);
    // The next cell in the drop direction; nothing when there is none.
    void markBelowAsNotAllowDrop(Vec2 cell);
    void unmarkBelowNotAllowDrop(Vec2 cell);
    void markBelowAsNotAllowDropForSomeTime(Vec2 cell, float seconds);
    void unmarkBelowNotAllowDropAfterSomeTime(Vec2 cell, float seconds);
    int lockPositionCount() const { return static_cast<int>(marks_.size()); }

    // Items that something flies to. One that leaves the board is held no longer.
    void addLockItem(BaseItem *item);
    void removeLockItem(BaseItem *item);
    bool isLockItem(BaseItem *item) const; // false while it falls
    int lockItemCount();

    bool getAfterDisposeState() const { return afterDispose_; }
    void setAfterDisposeState(bool on) { afterDispose_ = on; }
    void clear();

private:
    friend class DropLock;

    CellMap<int> marks_;
    std::map<BaseItem *, RefPtr<BaseItem>> items_;
    bool afterDispose_ = false;
    int level_ = 0; // counts the clears, so that a late guard takes no one else's mark away
};

// Holds a cell for as long as the object lives. Let an action's closure own it (by shared_ptr), and a
// cancelled animation can't freeze the board.
class DropLock {
public:
    explicit DropLock(Vec2 cell);
    ~DropLock();
    DropLock(const DropLock &) = delete;
    DropLock &operator=(const DropLock &) = delete;

private:
    Vec2 cell_;
    int level_;
};
