/*
 * Shows the energy with the time to the next point, and offers more in three rows, two for gold
 * and one for a video. `init` builds the header and the rows, fills them through `updateContent`
 * and then listens: a changed energy renews the number and the buttons, and the rest time renews
 * the countdown. The gold buttons go through `buy`, which gets its offers and the sale from
 * `sceneEnrolment`. A purchase or a watched video closes the window.
 */
#include "Progress/Energy/EnergyWindow.h"

#include "App/BIModel.h"
#include "App/TimeLeft.h"
#include "App/UserModel.h"
#include "App/Utils.h"
#include "Engine/PopupMessage.h"
#include "Progress/Energy/EnergyModel.h"
#include "Scene/SceneEnrolment.h"
#include "Scene/WindowParts.h"
#include "WorldMap/QSHudButton.h"
#include "platform/app/Director.h"
#include "platform/base/Format.h"

namespace {

// The first three count from the centre, `EnergyPlace` from the heart and the others from the
// panel. So the number lies at {0, 45} + {8, 128} + {0, 8} = {8, 181}.
constexpr Vec2 ClosePlace{272, 265}, TitlePlace{0, 350}, PanelPlace{0, 45}, HeartPlace{8, 128}, EnergyPlace{0, 8},
    RefillPlace{0, -2}, CountdownPlace{90, -2}, FullPlace{60, -2};
constexpr Color Lemon{251, 248, 178, 255}, Night{2, 39, 101, 255};
constexpr TextStyle EnergyText{75, Lemon, {158, 43, 43, 255}, 4, 0, 110, true};
constexpr TextStyle RefillText{30, Night, Color::White, 2, -2, 230, true};
constexpr TextStyle CountdownText{30, Color::White, Night, 2, 5, 0, true};
constexpr TextStyle FullText{30, Color::White, Night, 2, 0, 150, true};

// The offers, one below the other.
constexpr float FirstRowY = -50, RowPitch = 108;
// The first three count from the middle of a row, the sign and the price from the middle of the
// button.
constexpr Vec2 IconPlace{-195, 0}, WordsPlace{-48, 0}, ButtonPlace{150, 0}, SignPlace{-40, 2}, PricePlace{25, 0};
constexpr Size WordsBox{210, 90};
constexpr TextStyle WordsText{27, styles::Brown, Color::White, 0, 0, 0, true};
constexpr TextStyle PriceText{30, styles::Cream, styles::GreenLine, 2, -2, 76, true};
constexpr float VideoSignScale = 0.85f;

// These numbers are what `energyOffer` is asked with. The video's row has 0 instead, so no entry
// may be 0.
enum EnergyShopEntry { FillUp = 1, EndlessHours = 2 };
constexpr int SaleSource = 28, SoldHours = 2;
constexpr int SmallPotion = 1, PotionsForVideo = 5;

Label *addPrice(SimpleButton *button, const std::string &text) {
    return addText(button->getContainer(), text, button->getContentSize().half() + PricePlace, PriceText);
}

std::optional<ShopOffer> offerOf(int entry) {
    const auto &offers = sceneEnrolment().energyOffer;
    // The hook may be unset. The row then stands without a price, and `buy` refuses.
    return offers ? offers(entry) : std::nullopt;
}

// Needs no window: it is handed to `ask` as well as called by `onVideoEnded`.
void givePotions() {
    UserModel *user = UserModel::instance();
    user->setPotionNum(SmallPotion, user->getPotionNum(SmallPotion) + PotionsForVideo);
    QSHudButton::playValueChangeAnimation(QSHudButton::Energy, PotionsForVideo);
}

} // namespace

EnergyWindow::EnergyWindow() : OffersVideo(EnergyVideo, [this](bool watched) { onVideoEnded(watched); }) {}

bool EnergyWindow::init() {
    if (!BasePopupWindow::init(Zoom)) return false;
    centre_ = addWindowBoard(this, "window/energy/window_board.png");
    addCloseButton(this, centre_, ClosePlace);
    addText(centre_, gameText("energy_window_title"), TitlePlace, styles::WindowTitle);
    addHeader();
    addOffers();
    // Only now do the labels and buttons exist that it fills.
    updateContent();
    addGoldBoardToTop();
    Events &events = Director::instance().events();
    // The event is posted for other properties too; the key tells which one changed, and both
    // handlers get it.
    events.observe(this, "EventUserPropertyChanged", [this](Ref *key) {
        onHardCurrencyChanged(key);
        onEnergyChangedWindow(key);
    });
    events.observe(this, "EventUserEnergyRestTimeUpdated", [this](Ref *seconds) { onRestTimeUpdated(seconds); });
    return true;
}

void EnergyWindow::addHeader() {
    addPicture(centre_, "window/energy/juxing1.png", PanelPlace);
    const Vec2 heart = PanelPlace + HeartPlace;
    addPicture(centre_, "window/energy/aixin4.png", heart);
    energy_ = addText(centre_, "", heart + EnergyPlace, EnergyText);
    // Anchored at its right end, so that a longer translation grows to the left, away from the
    // countdown.
    if (Label *refill = addText(centre_, gameText("win_energy_regeneration"), PanelPlace + RefillPlace, RefillText))
        refill->setAnchorPoint({1, 0.5f});
    // The countdown and the words for full energy share this spot, and `updateContent` shows one
    // of them. The countdown is empty until the first rest time is heard.
    countdown_ = addText(centre_, "", PanelPlace + CountdownPlace, CountdownText);
    full_ = addText(centre_, gameText("full_energy"), PanelPlace + FullPlace, FullText);
}

void EnergyWindow::addOffers() {
    struct Row {
        const char *icon, *words, *sign;
        int entry;
        void (EnergyWindow::*press)(Ref *);
    };
    // The order here is the order on the screen. An entry of 0 makes a row the video's, with words
    // in place of a price.
    constexpr Row rows[] = {
        {"aixin", "buy_full_energy_desc", "window/energy/gold.png", FillUp, &EnergyWindow::onFullEnergyButtonPressed},
        {"aixin2", "buy_infinite_energy_desc", "window/energy/gold.png", EndlessHours,
         &EnergyWindow::onInfiniteEnergyButtonPressed},
        {"aixin3", "watchvideo_get_energy_desc", "window/common/icon_video.png", 0,
         &EnergyWindow::onWatchVideoButtonPressed},
    };
    Vec2 place{0, FirstRowY};
    for (const Row &row : rows) {
        addPicture(centre_, "window/energy/juxing2.png", place);
        addPicture(centre_, formatText("window/energy/%s.png", row.icon), place + IconPlace);
        addParagraph(centre_, gameText(row.words), place + WordsPlace, WordsText, WordsBox);
        // `press` is copied, as the button outlives the loop and its `row`.
        SimpleButton *button = addButton(centre_, "window/energy/anniu.png", place + ButtonPlace,
                                         [this, press = row.press](Ref *sender) { (this->*press)(sender); });
        // Moves on before the button is tested, so a missing one leaves the next row in its place:
        // -50, -158, -266.
        place.y -= RowPitch;
        if (!button) continue;
        Sprite *sign = addPicture(button->getContainer(), row.sign, button->getContentSize().half() + SignPlace);
        if (row.entry) {
            const auto offer = offerOf(row.entry);
            addPrice(button, offer ? num2str(offer->cost) : "");
            if (row.entry == FillUp) fill_ = button;
        } else {
            if (sign) sign->setScale(VideoSignScale);
            addPrice(button, gameText("watchvideo_btn_text"));
            watch_ = button;
        }
    }
}

void EnergyWindow::updateContent() {
    const EnergyModel *model = EnergyModel::getInstance();
    // The part of a point is cut off: 24.9 shows as 24 and doesn't count as full, so the refill
    // can still be bought. Below 1 the number is hidden.
    const int energy = int(model->getEnergy());
    const bool full = energy >= model->getMaxEnergy();
    if (energy_) {
        energy_->setVisible(energy >= 1);
        showNumber(energy_, num2str(energy), EnergyText.maxWidth);
    }
    if (watch_) watch_->setDisabled(!video_.isOffered(), false);
    if (fill_) fill_->setDisabled(full, false);
    if (full_) full_->setVisible(full);
    if (countdown_) countdown_->setVisible(!full);
}

void EnergyWindow::onEnergyChangedWindow(Ref *object) {
    const auto *key = dynamic_cast<Integer *>(object);
    // `EnergyModel` posts its own key for the energy, so `UserModel::KeyEnergy` must stay the same
    // number. An object of another type is ignored.
    if (key && key->value() == UserModel::KeyEnergy) updateContent();
}

void EnergyWindow::onRestTimeUpdated(Ref *object) {
    const auto *rest = dynamic_cast<Integer *>(object);
    if (rest && countdown_) countdown_->setString(minutesText(rest->value()));
}

void EnergyWindow::close() { onCloseButtonPressed(nullptr); }

// Offers. A window that is leaving sells nothing more.

bool EnergyWindow::buy(int entry) {
    const auto offer = offerOf(entry);
    const auto &buyGoods = sceneEnrolment().buyGoods;
    // Tested before the sale, so a second press while the window leaves costs nothing. In these
    // cases the gold shop stays shut.
    if (isLeaving() || !offer || !buyGoods) return false;
    if (buyGoods(offer->shopId, 1, offer->cost, SaleSource, 0)) return true;
    openGoldShop();
    return false;
}

void EnergyWindow::onFullEnergyButtonPressed(Ref *) {
    const EnergyModel *model = EnergyModel::getInstance();
    // Asked before `buy`, so that no gold goes for energy that is full already, even if the press
    // gets past the disabled button.
    if (int(model->getEnergy()) >= model->getMaxEnergy()) {
        PopupMessage::show(gameText("no_need_buy_energy_tip"));
        return;
    }
    if (!buy(FillUp)) return;
    QSHudButton::playValueChangeAnimation(QSHudButton::Energy, int(model->getEnergy()));
    updateContent();
    close();
}

void EnergyWindow::onInfiniteEnergyButtonPressed(Ref *) {
    if (!buy(EndlessHours)) return;
    // The figure is just shown, as "+2h"; it has to match what the offer brings.
    playInfiniteEnergyAnimation(SoldHours);
    updateContent();
    close();
}

void EnergyWindow::onWatchVideoButtonPressed(Ref *) {
    // If the request is refused, a message is shown and the window stays open.
    if (video_.ask(givePotions))
        BIModel::instance()->logAdd5Energy();
    else
        PopupMessage::show(gameText("video_ad_not_ready"));
}

void EnergyWindow::onVideoEnded(bool watched) {
    // A video broken off gives nothing and leaves the window open for another try.
    if (!watched) return;
    givePotions();
    updateContent();
    close();
}

void EnergyWindow::playInfiniteEnergyAnimation(int hours) {
    QSHudButton::floatBesideValue(QSHudButton::Energy, formatText("+%dh", hours), "Powers/prop_infinite_energy.png");
}
