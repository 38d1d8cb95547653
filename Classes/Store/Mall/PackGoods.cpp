/*
 * Draws a pack's goods as icons with amounts on two boards, one on each side of the row's middle.
 * The same list goes through addBoard twice, and a test on the type picks what belongs on each
 * board.
 */
#include "Store/Mall/PackGoods.h"

#include "App/PropertyModel.h"
#include "Progress/Rewards/RewardTexts.h"
#include "Scene/WindowParts.h"

#include <iterator>

namespace {

constexpr Vec2 LeftBoard{12, 37}, RightBoard{218, 37};                 // from the row's middle
constexpr Vec2 Slots[] = {{-40, 50}, {40, 50}, {-40, -50}, {40, -50}}; // from the board's; a pack never has more
constexpr Vec2 AmountShift{12, -14}, GoldAmount{0, -10};
constexpr float IconWidth = 64; // a fifth of it is empty
constexpr TextStyle AmountText{30, {162, 70, 12, 255}, Color::White, 2, 0, 0, true};

bool isOnLeft(int type) { return type == PropertyHardCurrency || type == PropertyPower; }
bool isOnRight(int type) {
    return type == PropertyMapPower || type == PropertyUnlimitedMapPower || type == PropertyEnergy;
}

void addBoard(Node *row, Vec2 place, const std::vector<PropertyData> &goods, bool (*belongs)(int type)) {
    // Places inside a parent count from its lower left corner, so half its size is added to reach
    // the middle.
    Sprite *board = addPicture(row, "window/goldmall/item_board.png", row->getContentSize().half() + place);
    if (!board) return;
    const Vec2 middle = board->getContentSize().half();
    std::size_t used = 0;
    for (const PropertyData &good : goods) {
        if (!belongs(good.getType())) continue;
        // Gold sits in the board's middle and uses no slot, so four boosters still fit around it.
        if (good.getType() == PropertyHardCurrency) {
            addPicture(board, "window/goldmall/gold_lv8.png", middle);
            addText(board, amountText(good, ""), middle + GoldAmount, AmountText, 1);
            continue;
        }
        // Goes on instead of stopping, because gold may come later in the list and needs no slot.
        if (used == std::size(Slots)) continue;
        // Slots fill from the upper left to the upper right, then the lower row in the same way.
        const Vec2 slot = middle + Slots[used++];
        fitWidth(addPicture(board, PropertyModel::instance()->getResName(good), slot), IconWidth);
        addText(board, amountText(good, ""), slot + AmountShift, AmountText, 1);
    }
}

} // namespace

void addPackGoods(Node *row, const std::vector<PropertyData> &goods) {
    addBoard(row, LeftBoard, goods, isOnLeft);
    addBoard(row, RightBoard, goods, isOnRight);
}
