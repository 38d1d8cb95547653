/*
 * Builds one row of the gold mall and starts the purchase behind its button. The product decides
 * the shape: a pack gets the big board with title, goods and picture, anything else an amount of
 * gold to pay for or, on the video platform, to watch a video for. init creates the board, button
 * and price first, and the chosen filler then places the button and adds the rest. The product id
 * and gold amount are copied at that time, for use when the button is pressed.
 */
#include "Store/Mall/NewGoldMallCell.h"

#include "App/BIModel.h"
#include "App/Utils.h"
#include "Engine/PopupMessage.h"
#include "Engine/SimpleButtonInScrollView.h"
#include "Progress/Rewards/RewardObtainWindow.h"
#include "Scene/WindowParts.h"
#include "Store/Mall/PackGoods.h"
#include "Store/Purchases/InAppPurchaseModel.h"
#include "Store/Purchases/PromotionModel.h"
#include "platform/app/Director.h"

#include <algorithm>
#include <cmath>

namespace {

// Heights that rowHeight reports for stacking. They are separate from the pictures' sizes, so a
// new board picture may need a new number here.
constexpr float BigRow = 302, SmallRow = 130;
constexpr int GoldId = 1;

// From the middle of the row's board.
constexpr Vec2 BuyOfPack{193, -98}, BuyOfGold{185, 0}, BuyForVideo{190, 5};
constexpr Vec2 TitlePlace{-127, -97}, PackPlace{-210, 38};
constexpr Vec2 GoldBoard{-110, 0}, GoldPicture{-130, 0}, VideoGoldBoard{-140, 10}, VideoGoldPicture{-105, 0};
constexpr Vec2 AmountPlace{15, -2}, PricePlace{0, 1};
constexpr float BuyOfPackScale = 0.88f; // it stays within the frame
constexpr float VideoGoldScale = 0.8f;

constexpr float SmallestHeap = 0.72f, HeapGrowth = 0.14f; // for each nought more
constexpr int LeastGold = 1000;

constexpr TextStyle PriceText{42, styles::Cream, styles::GreenLine, 3, 0, 186};
constexpr TextStyle GoldText{40, {154, 75, 71, 255}, Color::White, 2, 0, 150, true};
constexpr TextStyle TitleText{50, Color::White, {120, 17, 27, 255}, 3, 0, 340};
constexpr TextStyle WatchText{40, Color::White, {32, 152, 13, 255}, 2, -2, 120};

constexpr int LastPackPicture = 6; // all later packs have it

void giveGold(int amount) { RewardObtainWindow::present({{PropertyHardCurrency, GoldId, amount, 0}}); }

// Both flags are needed. A gift pack that isn't in the shop gets a small row.
bool isPack(const InAppPurchaseData &product) { return product.getInShop() && product.getIsGiftPack(); }

} // namespace

NewGoldMallCell *NewGoldMallCell::create(ScrollView *view, const std::string &productId) {
    return createRef<NewGoldMallCell>(view, productId);
}

// Static, so a row can be measured without being built. It must use the same test as init, or the
// row would get a space that doesn't fit its board. An unknown product counts as a small row.
float NewGoldMallCell::rowHeight(const std::string &productId) {
    const InAppPurchaseData *product = InAppPurchaseModel::instance()->getProductDataByProductID(productId);
    return product && isPack(*product) ? BigRow : SmallRow;
}

bool NewGoldMallCell::init(ScrollView *view, const std::string &productId) {
    const InAppPurchaseData *product = InAppPurchaseModel::instance()->getProductDataByProductID(productId);
    // Left before anything is added, as all that follows reads the product.
    if (!product) return false;
    productId_ = productId;
    gold_ = product->getGoldNum();
    isBig_ = isPack(*product);

    background_ = addPicture(this, isBig_ ? "window/goldmall/big_cell.png" : "window/goldmall/small_cell.png", {});
    if (!background_) return false;
    // Anchored at the middle of its lower edge, so the board stands on the cell's origin and rises
    // from there. Whoever places the cell sets its foot.
    background_->setAnchorPoint({0.5f, 0});
    background_->setPosition(Director::instance().getWinSize().width / 2, 0);
    buyButton_ = SimpleButtonInScrollView::create(
        view, "window/goldmall/anniu.png", [this](Ref *sender) { onBuyButtonPressed(sender); }, SimpleButton::PassOn);
    background_->addChild(buyButton_, 1);
    price_ = addText(buyButton_->getContainer(), product->getLocalizedPrice(),
                     buyButton_->getContentSize().half() + PricePlace, PriceText);

    // The pack test comes first, so a pack keeps its big board and its price on the video platform
    // too.
    if (isBig_)
        addBigCellCommodity(productId);
    else if (isBuildFor(VideoStore))
        addVideoAdsCellCommodity(productId);
    else
        addSmallCellCommodity(productId);
    return true;
}

void NewGoldMallCell::addBigCellCommodity(const std::string &productId) {
    const Vec2 middle = background_->getContentSize().half();
    buyButton_->setPosition(middle + BuyOfPack);
    buyButton_->setScale(BuyOfPackScale);
    const PromotionData *pack = PromotionModel::instance()->getPromotionDataByProductID(productId);
    // Without a promotion the row keeps its board, button and price, but gets no title, goods or
    // picture.
    if (!pack) return;
    addText(background_, gameText(pack->getTitle()), middle + TitlePlace, TitleText);
    addPackGoods(background_, pack->getAllItems());
    // Promotion 4 shows pack4.png, while 9 is cut down to pack6.png.
    const int picture = std::min(pack->getPromotionID(), LastPackPicture);
    addPicture(background_, "window/goldmall/pack" + num2str(picture) + ".png", middle + PackPlace);
}

// The place counts from the middle of the row's board, but the picture and the amount count from
// the middle of the smaller gold board, their parent. Moving that board therefore moves both
// along.
void NewGoldMallCell::addGold(Vec2 place, Vec2 picture, float scale) {
    Sprite *board =
        addPicture(background_, "window/goldmall/gold_board2.png", background_->getContentSize().half() + place);
    if (!board) return;
    const Vec2 middle = board->getContentSize().half();
    if (Sprite *gold = addPicture(board, "window/goldmall/gold_big.png", middle + picture)) gold->setScale(scale);
    addText(board, num2str(gold_), middle + AmountPlace, GoldText);
}

void NewGoldMallCell::addSmallCellCommodity(const std::string &) {
    buyButton_->setPosition(background_->getContentSize().half() + BuyOfGold);
    // The heap grows with the logarithm: 1000 gold gives 0.72, 10000 gives 0.86 and 100000 gives
    // 1. Raising smaller amounts to 1000 keeps the logarithm from going below 0, and from failing
    // at 0.
    addGold(GoldBoard, GoldPicture,
            SmallestHeap + HeapGrowth * std::log10(float(std::max(gold_, LeastGold)) / LeastGold));
}

void NewGoldMallCell::addVideoAdsCellCommodity(const std::string &) {
    buyButton_->setPosition(background_->getContentSize().half() + BuyForVideo);
    addGold(VideoGoldBoard, VideoGoldPicture, VideoGoldScale);
    // The caption takes the place of the price on the same button. The label may be null, so it is
    // tested first.
    if (price_) price_->setVisible(false);
    addVideoCaption(buyButton_, WatchText, {.sign = {-50, 5}, .words = {30, 5}, .signScale = 0.85f});
}

void NewGoldMallCell::onBuyButtonPressed(Ref *) {
    InAppPurchaseModel *store = InAppPurchaseModel::instance();
    // The platform is asked at each press, and the product id or gold amount saved by init is what
    // the chosen way uses.
    switch (__getCurrentPlatform()) {
    case VideoStore:
        // The amount is captured by value, so the callback doesn't reach into this cell. If the
        // request is refused, a message appears and nothing is logged.
        if (!video_.ask([gold = gold_] { giveGold(gold); })) return PopupMessage::show(gameText("video_ad_not_ready"));
        return BIModel::instance()->logGoldMallCell();
    case OldAppleStore:
    case AppleStore: return store->iosPurchase(productId_);
    default: return store->androidPurchaseGiftPackage(productId_);
    }
}

void NewGoldMallCell::onVideoEnded(bool watched) {
    // A video that wasn't watched to a reward gives nothing.
    if (watched) giveGold(gold_);
}
