/*
 * Holds what the two booster windows share: the drawing of the offer and the showing of what was
 * won. The caller adds its own button to the node that addBoosterOffer returns, and calls
 * presentBooster once the booster is paid for or earned.
 */
#include "Store/Mall/BoosterParts.h"

#include "App/PropertyModel.h"
#include "App/Utils.h"
#include "Progress/Rewards/RewardObtainWindow.h"
#include "Scene/BoosterBar.h"
#include "Scene/GameLayer.h"
#include "Scene/WindowParts.h"
#include "Store/Mall/MallModel.h"

namespace {

constexpr Vec2 ClosePlace{272, 214}, TitlePlace{0, 305}, IconPlace{0, 45}, CountPlace{92, -14}, WordsPlace{0, -165};
constexpr Size WordsBox{540, 200};
constexpr float IconWidth = 190;
constexpr TextStyle TitleText{60, styles::Cream, styles::Brown, 4, 0, 300};
constexpr TextStyle CountText{70, Color::White, Color::Black, 3, 0, 0, true};
constexpr TextStyle WordsText{36, styles::Brown, Color::White};

} // namespace

Node *addBoosterOffer(BasePopupWindow *window, const ShopData &booster, int count) {
    Node *centre = addWindowBoard(window, "window/buy/window_board.png");
    addCloseButton(window, centre, ClosePlace);
    addText(centre, gameText(booster.getNameKey()), TitlePlace, TitleText);
    fitWidth(addPicture(centre, booster.getIconInShop(), IconPlace), IconWidth);
    addText(centre, "x" + num2str(count), CountPlace, CountText);
    addParagraph(centre, gameText(booster.getDescKey()), WordsPlace, WordsText, WordsBox);
    return centre;
}

void presentBooster(const ShopData &booster, int count, bool credit) {
    const int id = booster.getItemID();
    // A booster of the level and one of the map have separate numberings, so the type picks both
    // the kind of property and the conversion of the id.
    const bool inLevel = booster.getItemType() == ShopData::Booster;
    const PropertyData good(inLevel ? PropertyPower : PropertyMapPower,
                            inLevel ? PropertyModel::powerID2propertyID(id) : PropertyModel::mapPowerID2propertyID(id),
                            count, 0);
    // The callback copies the id and the flag, so it doesn't depend on the shop entry staying
    // alive.
    RewardObtainWindow::present({good}, {.credit = credit}, [id, inLevel](Ref *) {
        // The level is looked up when the callback runs, as it may have ended by then. Without a
        // level, or for a map booster, there is no bar to refresh.
        const GameLayer *level = GameLayer::instance();
        if (BoosterBar *bar = inLevel && level ? level->getGamePowerBoard() : nullptr) bar->updatePowerNum(id);
    });
}
