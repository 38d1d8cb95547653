/*
 * Lays out the mall's rows from the top down and swaps the lower ones when the player asks for
 * more. init stacks the packs, then the other rows, then the button for more, and remembers where
 * the packs end. Pressing that button posts the roll-out event, which the page itself observes:
 * the lower rows and the button slide out to the right while the new rows slide in from the left.
 * The packs stay where they are.
 */
#include "Store/Mall/NewGoldMallPage.h"

#include "Engine/SimpleButtonInScrollView.h"
#include "Scene/WindowParts.h"
#include "Store/Mall/NewGoldMallCell.h"
#include "platform/action/Actions.h"
#include "platform/app/Director.h"

#include <utility>

namespace {

constexpr float RollTime = 0.5f, PulseTime = 0.5f, GapAboveMore = 10;
constexpr Vec2 ArrowPlace{80, 4}, MorePlace{-40, 5};
constexpr TextStyle MoreText{45, styles::Cream, {138, 22, 33, 255}, 3, 0, 190};

// Both groups move right by one window width: leaving rows from 0 to the width, new ones from
// minus the width to 0. Those that leave are removed from their parent at the end.
void roll(Node *node, bool goes) {
    const float width = Director::instance().getWinSize().width;
    node->runAction(
        act::sequence({act::easeSineInOut(act::moveBy(RollTime, {width, 0})), goes ? act::removeSelf() : nullptr}));
}

} // namespace

NewGoldMallPage *NewGoldMallPage::create(ScrollView *view, const MallRows &rows) {
    return createRef<NewGoldMallPage>(view, rows);
}

// The observer captures this page, so it has to be dropped before the page is gone.
NewGoldMallPage::~NewGoldMallPage() { Director::instance().events().ignoreAll(this); }

bool NewGoldMallPage::init(ScrollView *view, const MallRows &rows) {
    view_ = view;
    more_ = rows.more;
    // Heights are negative, as the origin is at the top. Two packs of 302 bring y from -50 to -352
    // and then to -654, which belowTop_ keeps.
    float y = -TopSpace;
    addRows(rows.top, 0, y);
    belowTop_ = y;
    for (Node *row : addRows(rows.others, 0, y)) leaving_.emplace_back(row);
    if (!more_.empty()) addMoreButton(y);
    Director::instance().events().observe(this, RollOutEvent, [this](Ref *sender) { onPageRollOut(sender); });
    return true;
}

std::vector<Node *> NewGoldMallPage::addRows(const std::vector<std::string> &products, float x, float &y) {
    std::vector<Node *> rows;
    for (const std::string &product : products) {
        Node *row = NewGoldMallCell::create(view_, product);
        if (!row) break;
        // The height is taken off before placing, because a row's origin is at its foot.
        y -= NewGoldMallCell::rowHeight(product);
        row->setPosition(x, y);
        addChild(row);
        rows.push_back(row);
    }
    return rows;
}

void NewGoldMallPage::addMoreButton(float y) {
    SimpleButton *button = SimpleButtonInScrollView::create(
        view_, "window/goldmall/board_more.png", [this](Ref *sender) { onMoreButtonPressed(sender); },
        SimpleButton::PassOn);
    const Size size = button->getContentSize();
    // The button is placed by its middle: with y at -784 and a height of 100, it sits at -844,
    // which leaves a gap of 10 above it.
    button->setPosition(Director::instance().getWinSize().width / 2, y - size.height / 2 - GapAboveMore);
    addChild(button);
    // Listed with the small rows, so the button rolls out with them.
    leaving_.emplace_back(button);
    button->runAction(
        act::repeatForever(act::sequence({act::scaleTo(PulseTime, 1, 1.06f), act::scaleTo(PulseTime, 1.03f, 1)})));
    addPicture(button->getContainer(), "window/goldmall/button_more.png", size.half() + ArrowPlace);
    addText(button->getContainer(), gameText("gold_mall_more"), size.half() + MorePlace, MoreText);
}

void NewGoldMallPage::onMoreButtonPressed(Ref *) { Director::instance().events().post(RollOutEvent); }

void NewGoldMallPage::onPageRollOut(Ref *) {
    // The exchange empties the member while the loop runs over the old list. A second event finds
    // nothing to roll, and more_ is emptied the same way below.
    for (const auto &node : std::exchange(leaving_, {})) roll(node, true);
    // Starting again from the packs' foot puts the new rows where the old ones were. They are
    // built one width to the left and roll into view.
    float y = belowTop_;
    for (Node *row : addRows(std::exchange(more_, {}), -Director::instance().getWinSize().width, y)) roll(row, false);
}
