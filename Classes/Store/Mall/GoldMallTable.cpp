/*
 * Lists the products of one type in a scrolling table and starts the purchase of the one pressed.
 * Row 0 is empty space at the top, the products follow from row 1, and a last empty row is added
 * when a banner takes up height. A cell is drawn either as a low row of gold or as a high row for
 * a pack. Product data and prices come from InAppPurchaseModel and a pack's contents from
 * PromotionModel, both found by product id.
 */
#include "Store/Mall/GoldMallTable.h"

#include "App/MobileDevice.h"
#include "App/PropertyModel.h"
#include "App/Utils.h"
#include "Engine/CustomTableView.h"
#include "Engine/SimpleButtonInScrollView.h"
#include "Progress/Rewards/RewardTexts.h"
#include "Scene/WindowParts.h"
#include "Store/Purchases/InAppPurchaseModel.h"
#include "Store/Purchases/PromotionModel.h"
#include "platform/app/Director.h"

#include <iterator>

namespace {

constexpr float HeaderRow = 100, HeaderRowWithNotch = 160, BigRow = 356, SmallRow = 131;
constexpr int FewestToScroll = 4, AdPlace = 1;

// From a row's lower left.
constexpr Vec2 BuyOfGold{510, 65}, BuyOfPack{510, 88}, GoldBoard{186, 70}, NoAdsOfGold{280, 32};
constexpr Vec2 TitlePlace{345, 315}, PackGoldBoard{186, 243}, ChestPlace{500, 162};
// Two columns by three rows, filled from left to right and then downwards.
constexpr Vec2 Slots[] = {{110, 186}, {262, 186}, {110, 126}, {262, 126}, {110, 66}, {262, 66}};
constexpr Size GoldSize{280, 65}, PackGoldSize{282, 51}, SlotSize{140, 51};
constexpr Rect BoardMiddle{30, 25, 68, 1};
constexpr float IconWidth = 60;

constexpr Color Amber{181, 66, 22, 255};
constexpr TextStyle PriceText{40, Color::White, {59, 122, 25, 255}, 2, 0, 200};
constexpr TextStyle GoldText{35, Amber, Color::White, 0, 0, 190, true};
constexpr TextStyle AmountText{30, Amber, Color::White, 0, 0, 90, true};
constexpr TextStyle TitleText{34, Color::White, {180, 14, 90, 255}, 2, 0, 600};

const InAppPurchaseData *findProduct(const std::string &id) {
    return InAppPurchaseModel::instance()->getProductDataByProductID(id);
}

// Decides both the height of a row and what is drawn in it, so tableCellSize and updateContent
// must both go by this test. An unknown product counts as no pack.
bool isPack(const std::string &id) {
    const InAppPurchaseData *product = findProduct(id);
    return product && product->getInShop() && product->getIsGiftPack();
}

// A stretched board with a picture at its left end and an amount beside it.
void addAmount(Node *parent, Vec2 place, Size size, const std::string &picture, float width, const std::string &amount,
               const TextStyle &style) {
    NineSlice *board = NineSlice::create("window/goldmall/packBackground.png", BoardMiddle);
    if (!board) return;
    board->setContentSize(size);
    board->setAnchorPoint({0.5f, 0.5f});
    board->setPosition(place);
    parent->addChild(board);
    // The picture takes the left end and the amount is centred in what remains. On a board 140
    // wide with a picture of 60, the picture's middle is at 30 and the amount's at (140 + 60) / 2
    // = 100.
    fitWidth(addPicture(board, picture, {width / 2, size.height / 2}), width);
    addText(board, amount, {(size.width + width) / 2, size.height / 2}, style);
}

} // namespace

bool GoldMallTable::init(int productType, float margin) {
    productType_ = productType;
    // Fetched before the table is made, because the table gets its rows from this object.
    products_ = InAppPurchaseModel::instance()->getProductIDsByType(productType);
    const Size screen = Director::instance().getWinSize();
    MyTableView *table = MyTableView::create(this, {screen.width, screen.height - margin}, -1);
    addChild(table);
    setContentSize(table->getViewSize());
    // A list of three stands still, one of four can be moved.
    if (getCellNum() < FewestToScroll) table->setTouchEnabled(false);
    return true;
}

int GoldMallTable::tableCellCount(TableView *) {
    // Five products make 6 rows with the one at the top, or 7 with a banner. The last row lets the
    // final product scroll clear of the banner.
    return getCellNum() + (getAdBannerHeightInWinSize(AdPlace) > 0 ? 2 : 1);
}

Size GoldMallTable::tableCellSize(TableView *, int row) {
    const float width = Director::instance().getWinSize().width;
    if (row == 0) return {width, MobileDevice::isIPhoneX() ? HeaderRowWithNotch : HeaderRow};
    // Row 0 is already dealt with, so a row that isn't a product can only be the one for the
    // banner.
    if (!isProduct(row)) return {width, getAdBannerHeightInWinSize(AdPlace)};
    // Rows are one ahead of the list because of the top row: row 1 is products_[0]. The isProduct
    // test above keeps the index in range.
    return {width, isPack(products_[std::size_t(row) - 1]) ? BigRow : SmallRow};
}

TableCell *GoldMallTable::tableCellAt(TableView *table, int row) {
    // The space at the top and at the banner needs a cell too, but an empty one.
    if (!isProduct(row)) return TableCell::create();
    GoldMallCell *cell = GoldMallCell::create(table, productType_);
    if (cell) cell->updateContent(products_[std::size_t(row) - 1]);
    return cell;
}

bool GoldMallCell::init(TableView *table, int productType) {
    productType_ = productType;
    background_ = addPicture(this, "window/goldmall/coinBuyButton.png", {});
    if (!background_) return false;
    // Anchored at its lower middle, the picture is centred across the screen and stands on the
    // row's bottom edge, from which the places above are measured.
    background_->setAnchorPoint({0.5f, 0});
    background_->setPosition(Director::instance().getWinSize().width / 2, 0);
    buyButton_ = SimpleButtonInTableView::create(
        table, "window/common/btn_green.png", [this](Ref *sender) { onBuyButtonPressed(sender); },
        SimpleButton::PassOn);
    background_->addChild(buyButton_, 1);
    // The button and its price label are made once and stay; updateContent changes only the text
    // and the position.
    price_ = addCaption(buyButton_, "", PriceText);
    return true;
}

void GoldMallCell::updateContent(const std::string &productId) {
    const InAppPurchaseData *product = findProduct(productId);
    // For an unknown product the cell keeps its former contents and id, so what it shows and what
    // it sells still match.
    if (!product) return;
    productId_ = productId;
    isBig_ = isPack(productId);
    background_->setSpriteFrame(isBig_ ? "window/goldmall/packBackground1.png" : "window/goldmall/coinBuyButton.png");
    // The old parts hang on one node, so removing it clears them together. Otherwise a second call
    // would draw over the first.
    if (content_) content_->removeFromParent();
    content_ = Node::create();
    background_->addChild(content_);
    isBig_ ? addBigCellCommodity(productId) : addSmallCellCommodity(productId);
    showNumber(price_, product->getLocalizedPrice(), PriceText.maxWidth);
}

void GoldMallCell::addSmallCellCommodity(const std::string &productId) {
    buyButton_->setPosition(BuyOfGold);
    const InAppPurchaseData *product = findProduct(productId);
    addAmount(content_, GoldBoard, GoldSize, "window/goldmall/gold_big.png", 64, num2str(product->getGoldNum()),
              GoldText);
    if (product->getRemoveAds()) addPicture(content_, "window/goldmall/remove_ads.png", NoAdsOfGold);
}

void GoldMallCell::addBigCellCommodity(const std::string &productId) {
    // Placed before the pack is looked up, so the button stands right for a high row even when
    // there is no promotion to draw.
    buyButton_->setPosition(BuyOfPack);
    const PromotionData *pack = PromotionModel::instance()->getPromotionDataByProductID(productId);
    if (!pack) return;
    addText(content_, gameText(pack->getTitle()), TitlePlace, TitleText);
    // Counts only goods other than gold, which has a board of its own above the slots. With gold
    // and two boosters, the gold goes to (186, 243) and the boosters to (110, 186) and (262, 186),
    // wherever the gold stands in the list.
    std::size_t used = 0;
    for (const PropertyData &good : pack->getAllItems())
        if (good.getType() == PropertyHardCurrency)
            addAmount(content_, PackGoldBoard, PackGoldSize, "window/goldmall/gold_lv7.png", IconWidth,
                      amountText(good, ""), AmountText);
        else if (used < std::size(Slots)) // those that come last have no room
            addAmount(content_, Slots[used++], SlotSize, PropertyModel::instance()->getResName(good), IconWidth,
                      amountText(good, ""), AmountText);
    addPicture(content_, "window/goldmall/20001.png", ChestPlace);
}

void GoldMallCell::onBuyButtonPressed(Ref *) {
    InAppPurchaseModel *store = InAppPurchaseModel::instance();
    // The type the table was made for chooses the store, and productId_ is the last product that
    // updateContent accepted.
    productType_ == AppleProducts ? store->iosPurchase(productId_) : store->androidPurchaseGiftPackage(productId_);
}
