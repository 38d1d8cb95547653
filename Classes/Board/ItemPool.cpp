/*
 * Makes items and floor elements through makers enrolled by type, and reuses items of pooled
 * types. createItem first looks for a pooled item that nobody else holds and initialises it again;
 * failing that it calls the maker and, for a pooled type, keeps a reference for later. Makers must
 * be enrolled before their type is asked for.
 */
#include "Board/ItemPool.h"

#include "App/ItemCodes.h"
#include "Items/BaseItem.h"
#include "Tiles/BaseBottomElement.h"
#include "Tiles/BaseTile.h"
#include "platform/base/Log.h"

namespace {

// Built on first use, so enrolling works even during static initialisation, in whatever order that
// runs.
std::map<int, ItemPool::Maker> &makers() {
    static std::map<int, ItemPool::Maker> table;
    return table;
}

std::map<int, ItemPool::BottomMaker> &bottomMakers() {
    static std::map<int, ItemPool::BottomMaker> table;
    return table;
}

} // namespace

ItemPool *ItemPool::instance() {
    static auto *pool = new ItemPool();
    return pool;
}

void ItemPool::enrol(int itemType, Maker maker) { makers()[itemType] = std::move(maker); }

bool ItemPool::isMade(int itemType) { return makers().contains(itemType); }

void ItemPool::enrolBottomElement(int bottomType, BottomMaker maker) { bottomMakers()[bottomType] = std::move(maker); }

BaseItem *ItemPool::createItem(int code, BaseTile *tile, Ref *extra) {
    // NoItem returns before the tile is touched, so what the tile holds stays.
    if (code == NoItem) return nullptr;
    const int type = itemCode2ItemType(code);
    BaseItem *item = findAvailableItemFromPool(code, type);
    if (item) {
        item->retain(); // its caller's until the end of the frame, as if it were new
        AutoreleasePool::add(item);
        item->unscheduleUpdate();
        if (!item->init(code)) item = nullptr;
    } else {
        item = createNewItem(code, type, tile, extra);
        if (item && cachedByPool(type)) items_[type].emplace_back(item);
    }
    if (tile) tile->attachItem(item);
    return item;
}

BaseItem *ItemPool::createNewItem(int code, int type, BaseTile *tile, Ref *extra) {
    const auto maker = makers().find(type);
    if (maker != makers().end()) return maker->second(code, tile, extra);
    // Each unknown code is logged once, and negative codes not at all.
    static std::set<int> told;
    if (code >= 0 && told.insert(code).second) logText("[ItemPool] Nothing makes item %d of type %d", code, type);
    return nullptr;
}

BaseItem *ItemPool::findAvailableItemFromPool(int, int type) {
    if (!cachedByPool(type)) return nullptr;
    for (const RefPtr<BaseItem> &item : items_[type])
        if (item->refCount() == 1) return item;
    return nullptr;
}

bool ItemPool::cachedByPool(int type) { return hasTrait(type, Pooled); }

BaseBottomElement *ItemPool::createBottomElement(int type, int code, bool isMainBoard, Vec2 cell) {
    const auto maker = bottomMakers().find(type);
    return code == 0 || maker == bottomMakers().end() ? nullptr : maker->second(type, code, isMainBoard, cell);
}

// Drops the pool's references; items held elsewhere live on.
void ItemPool::clear() { items_.clear(); }
