/*
 * Builds one day's cell of the check-in as pictures and texts laid out from the middle of its
 * board. `init` picks one of two layouts by the day and adds the board first, because the board's
 * size becomes the cell's and gives the middle that the other places count from. The day, the
 * icon, the amount and, for a claimed day, a tick follow. The day and the reward aren't kept, so a
 * cell goes on showing what it was created with.
 */
#include "Progress/CheckIn/DayCell.h"

#include "App/PropertyModel.h"
#include "App/Utils.h"
#include "Progress/Rewards/RewardTexts.h"
#include "Scene/WindowParts.h"

namespace {

constexpr Color DayLine{182, 72, 39, 255}, AmountColour{176, 47, 8, 255};
constexpr TextStyle DayText{30, styles::Cream, DayLine, 2};
constexpr TextStyle NumberText{30, styles::Cream, DayLine, 2, 0, 0, true};
constexpr float IconWidth = 90;
constexpr Vec2 BadgeShift{-5, 10}; // for goods that expire, from the icon's upper left

// Places from the middle of the cell.
struct Look {
    const char *open, *claimed;
    Vec2 dayPlace, numberPlace, iconPlace, amountPlace, tickPlace;
    TextStyle amountText;
};
constexpr Look CommonDay{"window/checkin/day_board_nocheck.png",
                         "window/checkin/day_board_checked.png",
                         {-20, 68},
                         {20, 66},
                         {0, -10},
                         {0, -50},
                         {66, -54},
                         {35, AmountColour, Color::White, 2, 2, 0, true}};
constexpr Look LastDay{"window/checkin/day7_board_nocheck.png",
                       "window/checkin/day7_board_checked.png",
                       {-20, 70},
                       {20, 68},
                       {-130, -20},
                       {50, -20},
                       {-60, -54},
                       {50, AmountColour, Color::White, 2, 2, 0, true}};
constexpr int Last = 7;

} // namespace

DayCell *DayCell::create(int day, const PropertyData &reward, bool claimed) {
    return createRef<DayCell>(day, reward, claimed);
}

bool DayCell::init(int day, const PropertyData &reward, bool claimed) {
    const Look &look = day == Last ? LastDay : CommonDay;
    // Goes in without a place: the middle isn't known until the board's size has become the
    // cell's.
    Sprite *board = addPicture(this, claimed ? look.claimed : look.open, {});
    if (!board) return false;
    setContentSize(board->getContentSize());
    setAnchorPoint({0.5f, 0.5f});
    const Vec2 middle = getContentSize().half();
    board->setPosition(middle);
    addText(this, "Day", middle + look.dayPlace, DayText);
    addText(this, num2str(day), middle + look.numberPlace, NumberText);
    const bool isHeap = day == Last;
    const std::string picture = isHeap ? "window/checkin/big_gold.png" : PropertyModel::instance()->getResName(reward);
    if (Sprite *icon = addPicture(this, picture, middle + look.iconPlace)) {
        // The heap on day 7 keeps its picture's own size; the other icons are fitted to a width of
        // 90.
        if (!isHeap) fitWidth(icon, IconWidth);
        // The badge is the icon's child, so its place counts from the icon's lower left: height
        // 100 gives {-5, 110} for the badge's own upper left corner.
        if (reward.getType() == PropertyPower && reward.getValidTime() > 0)
            if (Sprite *badge = addPicture(icon, "Powers/limited_property_icon.png",
                                           Vec2(0, icon->getContentSize().height) + BadgeShift))
                badge->setAnchorPoint({0, 1});
    }
    addText(this, amountText(reward, "+"), middle + look.amountPlace, look.amountText);
    // A day that isn't claimed ends here without asking for a tick. A missing icon or badge was
    // passed over above.
    return !claimed || addPicture(this, "window/checkin/gou.png", middle + look.tickPlace);
}
