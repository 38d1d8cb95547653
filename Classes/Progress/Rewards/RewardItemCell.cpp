/*
 * Builds the card from its picture, the good's icon and its amount, laid out in the picture's own
 * size and then scaled as a whole to one width. If either picture is missing, init fails.
 */
#include "Progress/Rewards/RewardItemCell.h"

#include "App/PropertyModel.h"
#include "Progress/Rewards/RewardTexts.h"
#include "Scene/WindowParts.h"

namespace {

constexpr float Width = 170, IconHeight = 0.6f, AmountHeight = 0.25f; // parts of the card's height
constexpr Vec2 BadgeOffset{-30, 40};
constexpr TextStyle AmountText{60, Color::White, {109, 43, 8, 255}, 4, -2, 0, true};

} // namespace

bool RewardItemCell::init(const PropertyData &reward) {
    reward_ = reward;
    Sprite *card = addPicture(this, "window/onlinereward/img_card.png", {});
    if (!card) return false;
    const Size size = card->getContentSize();
    card->setPosition(size.width / 2, size.height / 2);
    setContentSize(size);
    setAnchorPoint({0.5f, 0.5f});
    setScale(Width / size.width);

    // In the card's unscaled units, since the scale set above applies to the children too.
    const Vec2 place{size.width / 2, size.height * IconHeight};
    Sprite *icon = addPicture(this, PropertyModel::instance()->getResName(reward), place);
    if (!icon) return false;
    fitWidth(icon, Width);
    // Only boosters with a valid time of at least 1 get the badge, 30 left of and 40 above the
    // icon's middle.
    if (reward.getType() == PropertyPower && reward.getValidTime() >= 1)
        addPicture(this, "Powers/limited_property_icon.png", place + BadgeOffset);
    addText(this, amountText(reward, "X"), {size.width / 2, size.height * AmountHeight}, AmountText);
    return true;
}
