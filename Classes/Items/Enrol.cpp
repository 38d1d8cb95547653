#include "Items/Enrol.h"

#include "Board/ItemPool.h"
#include "Items/NormalItem.h"

void enrolItems() {
    ItemPool::enrol(0, [](int code, BaseTile *, Ref *) { return NormalItem::create(code); });
}
