#pragma once

#include "Items/BaseItem.h"
#include "platform/base/Geometry.h"
#include "platform/base/Ref.h"

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

class BaseBottomElement;
class BaseTile;
class MonsterItem;

// Makes items by item code and floor elements by type. The packages enrol a maker for each type;
// a type without one makes nothing.
class ItemPool {
public:
    using Maker = std::function<BaseItem *(int code, BaseTile *tile, Ref *extra)>;
    using BottomMaker = std::function<BaseBottomElement *(int type, int code, bool isMainBoard, Vec2 cell)>;

    static ItemPool *instance();
    static void enrol(int itemType, Maker maker);
    // For a class whose create takes the code or, for what lies over another item, the code and that item.
    template <class Item> static void enrol(int itemType);
    static bool isMade(int itemType); // has a maker
    static void enrolBottomElement(int bottomType, BottomMaker maker);

    // Attached to the tile when one is given. `extra` is the covered item, or a box's content.
    BaseItem *createItem(int code, BaseTile *tile = nullptr, Ref *extra = nullptr);
    BaseItem *createNewItem(int code, int type, BaseTile *tile, Ref *extra);
    BaseItem *findAvailableItemFromPool(int code, int type);
    static bool cachedByPool(int type);
    BaseBottomElement *createBottomElement(int type, int code, bool isMainBoard, Vec2 cell);
    std::vector<MonsterItem *> getMonsterItems(int /*state*/) const { return {}; } // nothing here makes any
    void clear();

    // Reads ahead what the level's items will need.
    void loadItemResources(const std::set<int> &itemTypes, const std::set<int> &itemCodes,
                           const std::map<std::string, bool> &effectSwitches);

private:
    std::map<int, std::vector<RefPtr<BaseItem>>> items_; // by item type
};

template <class Item> void ItemPool::enrol(int itemType) {
    enrol(itemType, [](int code, BaseTile *, Ref *extra) -> BaseItem * {
        if constexpr (requires { Item::create(code, static_cast<BaseItem *>(nullptr)); })
            return Item::create(code, dynamic_cast<BaseItem *>(extra));
        else
            return Item::create(code);
    });
}
