/*
 * Splits the products of one type into rows, works out how tall the list is before and after its
 * further rows are rolled out, and puts a page with those rows into a vertical scroll view. init
 * sorts first, because the heights and the page are all built from the same MallRows. When the
 * page's roll-out event arrives, the inner area grows to the height worked out in init and the
 * scroll offset is corrected to match.
 */
#include "Store/Mall/NewGoldMallTable.h"

#include "App/Utils.h"
#include "Store/Mall/NewGoldMallCell.h"
#include "Store/Purchases/InAppPurchaseModel.h"
#include "Store/Purchases/PromotionModel.h"
#include "platform/app/Director.h"

#include <algorithm>

namespace {

constexpr std::size_t MostOnTop = 2, MostOthers = 2;
constexpr float FootSpace = 20;
constexpr int AdPlace = 1;

} // namespace

NewGoldMallTable *NewGoldMallTable::create(int productType, float viewHeight) {
    return createRef<NewGoldMallTable>(productType, viewHeight);
}

// The observer set in init captures this, so it has to go before the object does.
NewGoldMallTable::~NewGoldMallTable() { Director::instance().events().ignoreAll(this); }

bool NewGoldMallTable::init(int productType, float viewHeight) {
    const MallRows rows = outputTopAndOthersProductID(productType);
    const auto [collapsed, expanded] = outputContentHeight(rows);
    expandedHeight_ = std::max(expanded, viewHeight);

    view_ = ScrollView::create({Director::instance().getWinSize().width, viewHeight});
    view_->setDirection(ScrollView::Direction::Vertical);
    addChild(view_);
    page_ = NewGoldMallPage::create(view_, rows);
    view_->addChild(page_);
    // Neither height is ever less than the view's, so a short list still fills it.
    place(std::max(collapsed, viewHeight));
    view_->setContentOffset(view_->minContainerOffset());
    Director::instance().events().observe(this, NewGoldMallPage::RollOutEvent,
                                          [this](Ref *sender) { onPageRollOut(sender); });
    return true;
}

void NewGoldMallTable::place(float height) {
    view_->setInnerSize({view_->getViewSize().width, height});
    // The page hangs from the upper edge of the inner area, so it has to move whenever the height
    // changes.
    page_->setPosition(0, height);
}

// With fewer than two gift packs all gold is listed at once.
MallRows NewGoldMallTable::outputTopAndOthersProductID(int productType) {
    MallRows rows;
    std::vector<std::string> gold;
    for (const std::string &id : InAppPurchaseModel::instance()->getProductIDsByType(productType)) {
        if (!PromotionModel::instance()->getPromotionDataByProductID(id)) {
            gold.push_back(id);
            rows.more.push_back(id);
        } else {
            (rows.top.size() < MostOnTop ? rows.top : rows.more).push_back(id);
        }
    }
    // For packs P, Q, R and gold A, B, C listed as P, A, Q, B, R, C, top is P, Q, others is A, B,
    // and more is A, B, R, C. With P as the only pack, others is A, B, C and more is empty.
    if (rows.top.size() < MostOnTop)
        rows.more.clear();
    else
        gold.resize(std::min(gold.size(), MostOthers));
    rows.others = gold;
    return rows;
}

NewGoldMallTable::Heights NewGoldMallTable::outputContentHeight(const MallRows &rows) {
    const auto sum = [](const std::vector<std::string> &products) {
        float height = 0;
        for (const std::string &product : products) height += NewGoldMallCell::rowHeight(product);
        return height;
    };
    const float top = NewGoldMallPage::TopSpace + sum(rows.top) + getAdBannerHeightInWinSize(AdPlace);
    const bool hasMore = !rows.more.empty();
    // The first gold products stand in both others and more, so each height counts one of the two
    // lists, not both.
    return {top + sum(rows.others) + (hasMore ? NewGoldMallPage::MoreSlot : 0),
            top + (hasMore ? sum(rows.more) + FootSpace : 0)};
}

// It grows downwards: what the player sees stays where it is.
void NewGoldMallTable::onPageRollOut(Ref *) {
    // Has to be measured before place changes the minimum. If that goes from -200 to -700, an
    // offset of -150 is 50 from the top and becomes -650.
    const Vec2 fromTop = view_->getContentOffset() - view_->minContainerOffset();
    place(expandedHeight_);
    view_->setContentOffset(fromTop + view_->minContainerOffset());
}
