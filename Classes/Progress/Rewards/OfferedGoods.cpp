/*
 * Lays out goods in a centred row, each with its picture and amount, and puts a plus before each
 * but the first.
 */
#include "Progress/Rewards/OfferedGoods.h"

#include "App/PropertyModel.h"
#include "Progress/Rewards/RewardTexts.h"
#include "Scene/WindowParts.h"

namespace {

constexpr float Gap = 150, IconWidth = 100;
constexpr Vec2 AmountOffset{0, -35};
constexpr TextStyle AmountText{40, styles::Cream, {158, 54, 25, 255}, 2, 0, 80, true};

} // namespace

void addOfferedGoods(Node *frame, const std::vector<PropertyData> &goods) {
    // The row starts half its length left of the middle: three goods stand at -150, 0 and 150 from
    // it.
    Vec2 place = frame->getContentSize().half() - Vec2(Gap * (float(goods.size()) - 1) / 2, 0);
    for (const PropertyData &good : goods) {
        // Compares addresses, not values, so equal goods still get their plus.
        if (&good != &goods.front()) addText(frame, "+", place - Vec2(Gap / 2, 0), AmountText);
        fitWidth(addPicture(frame, PropertyModel::instance()->getResName(good), place), IconWidth);
        addText(frame, offeredAmountText(good), place + AmountOffset, AmountText, 1);
        place.x += Gap;
    }
}
