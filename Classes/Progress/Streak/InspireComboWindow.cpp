/*
 * Draws a ladder of three reward boxes beside an upright bar, filled as far as the model's current
 * combo. The combo is read once, while the window is built, and is not followed afterwards. Both
 * buttons start the leaving animation. Continue goes to the level window, while closing a window
 * that came by itself first looks for another popup that is due.
 */
#include "Progress/Streak/InspireComboWindow.h"

#include "Progress/ShownProgress.h"
#include "Progress/Streak/InspireComboModel.h"
#include "Scene/WindowParts.h"
#include "WorldMap/MapEnrolment.h"
#include "WorldMap/MapLayer.h"
#include "platform/scene/ProgressBar.h"

#include <algorithm>

namespace {

constexpr Vec2 ClosePlace{272, 235}, TitlePlace{0, 325}, ContinuePlace{0, -335}, BarPlace{-218, -25};
constexpr TextStyle TitleText{60, styles::Cream, styles::Brown, 4, 0, 400};
constexpr TextStyle ContinueText{55, styles::Cream, styles::GreenLine, 3, -2, 300};

constexpr float BoxX = 45, ArrowX = -215; // the arrow points at the player's own box
constexpr float CrownX = 60, BoxArrowX = 140, RewardX = 200, RewardGap = 65, RewardWidth = 60; // from its left edge
struct Step {
    float boxY, percentage;
};
// The boxes stand 140 apart, and the middle one is level with the bar's centre at -25. A combo of
// 2 marks the box at -25 and fills the bar to 66.5.
constexpr Step Steps[] = {{-165, 32.53f}, {-25, 66.5f}, {115, 100}}; // by combo level, from 1 on

// What may open next by itself, in this order.
constexpr MapPopupKind Following[] = {MapPopupKind::CheckIn, MapPopupKind::OnlineReward, MapPopupKind::RemoveAds,
                                      MapPopupKind::TimeLimitedOffer};

} // namespace

InspireComboWindow *InspireComboWindow::create() { return createRef<InspireComboWindow>(); }

bool InspireComboWindow::init() {
    if (!BasePopupWindow::init(Zoom)) return false;
    centre_ = addWindowBoard(this, "window/crown/window_board.png");
    addCloseButton(this, centre_, ClosePlace);
    addText(centre_, gameText("inspire_combo_window_title"), TitlePlace, TitleText);
    addCaption(addButton(centre_, "window/common/btn_green_l.png", ContinuePlace,
                         [this](Ref *sender) { onContinueButtonPressed(sender); }),
               gameText("continue_btn"), ContinueText);
    updateContent();
    return true;
}

void InspireComboWindow::updateContent() {
    // The cap keeps Steps[combo - 1] inside the table for any larger count. A combo of 0 marks no
    // box and leaves the bar empty.
    const int combo = std::min(InspireComboModel::getInstance()->getComboCount(), int(std::size(Steps)));
    for (int level = 1; level <= int(std::size(Steps)); ++level) addLevelBox(level, level == combo);
    addPicture(centre_, "window/crown/img_progress_crown.png", BarPlace);
    ProgressBar *bar = addProgressBar(centre_, "window/crown/img_progressbar_crown.png", BarPlace);
    if (!bar) return;
    // The midpoint at the bottom and a change rate in y alone make the bar grow upward.
    bar->setMidpoint({0, 0});
    bar->setBarChangeRate({0, 1});
    bar->setPercentage(combo > 0 ? Steps[combo - 1].percentage : 0);
}

void InspireComboWindow::addLevelBox(int level, bool isCurrent) {
    const InspireComboModel *model = InspireComboModel::getInstance();
    const float y = Steps[level - 1].boxY;
    Sprite *box =
        addPicture(centre_, isCurrent ? "window/crown/img_crownbox2.png" : "window/crown/img_crownbox1.png", {BoxX, y});
    if (isCurrent) addPicture(centre_, "window/crown/jiantou.png", {ArrowX, y}, 2);
    // The arrow hangs on the board, not on the box, so it is there even when the box's picture is
    // missing.
    if (!box) return;
    const float middle = box->getContentSize().height / 2;
    addPicture(box, model->getCrownIconRes(level), {CrownX, middle});
    addPicture(box, "window/crown/jiantou2.png", {BoxArrowX, middle});
    float x = RewardX;
    for (int kind : model->getComboReward(level)) {
        // Four rewards stand at 200, 265, 330 and 395. At a width of 60 that leaves 5 between
        // neighbours.
        fitWidth(addPicture(box, model->getPowerImage(kind), {x, middle}), RewardWidth);
        x += RewardGap;
    }
}

void InspireComboWindow::onContinueButtonPressed(Ref *) {
    // A second tap during the leaving animation would otherwise open the level window twice.
    if (isLeaving()) return;
    exitWithAnimation();
    MapLevelWindow::openCurrent();
}

void InspireComboWindow::onCloseButtonPressed(Ref *) {
    if (isLeaving()) return;
    exitWithAnimation();
    // Opened by hand, the window just closes and nothing follows it.
    if (!getAutoPop()) return;
    for (MapPopupKind kind : Following) {
        const MapPopup &popup = mapEnrolment().popup(kind);
        if (!popup.due || !popup.due(MapLayer::thisVisit())) continue;
        if (showOnScene(popup.make()) && popup.shown) popup.shown();
        // The first kind that is due ends the search, even if its window could not be shown. Its
        // shown callback runs only when it was.
        return;
    }
    // Nothing was due, so the player goes on to the level as with the continue button.
    MapLevelWindow::openCurrent();
}
