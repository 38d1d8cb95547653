#include "App/ItemCodes.h"
#include "App/Utils.h"
#include "Board/ItemPool.h"
#include "Items/LargeItem.h"
#include "gallery/Page.h"

namespace {
constexpr int LastCode = 13000, Columns = 12;
constexpr float CellWidth = 58, CellHeight = 66, Top = 1195;
} // namespace

// Every item in every stage, at the size that it has on a small phone; its code below it.
void itemsPage(Node *page) {
    int shown = 0;
    for (int code = 1; code <= LastCode; ++code) {
        const int type = itemCode2ItemType(code);
        const bool sameAsBefore = type == PumpkinType || type == FlowerType; // thousands of them
        if (type < 0 || !ItemPool::isMade(type) || (sameAsBefore && type == itemCode2ItemType(code - 1))) continue;
        BaseItem *item = ItemPool::instance()->createItem(code);
        if (!item) continue;
        const Vec2 place{12 + float(shown % Columns) * CellWidth, Top - float(shown / Columns) * CellHeight};
        auto *large = dynamic_cast<LargeItem *>(item); // as the main part of two by two cells
        if (large) large->initContent({}, nullptr);
        put(page, item, large ? place + Vec2(0, CellHeight / 2) : place);
        item->setScale(large ? 0.35f : 0.7f);
        put(page, Utility::createLabel({Font, 13, 1}, num2str(code), Color::White, Brown), place + Vec2(26, -5));
        ++shown;
    }
}
