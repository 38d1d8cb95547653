/*
 * Offers five more moves when a level has run out of them, for a booster the player owns, for gold
 * or for a video. The ways that succeed in time meet in playOn, which adds the moves and hands the
 * board back to its state machine. Closing means the level is lost: the stored combo is dropped,
 * the listeners are told and the level window opens. A video that ends too late for the level
 * gives a booster to keep.
 */
#include "Scene/AddFiveStepWindow.h"

#include "App/BIModel.h"
#include "App/GameTextModel.h"
#include "App/PropertyModel.h"
#include "App/SoundModel.h"
#include "App/UserModel.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/BoardStateMachine.h"
#include "Engine/PopupMessage.h"
#include "Level/BoardPlayModel.h"
#include "Level/LevelListener.h"
#include "Level/WinConditionManager.h"
#include "Scene/BaseCharacter.h"
#include "Scene/BoosterBar.h"
#include "Scene/GameLayer.h"
#include "Scene/GameStepBoard.h"
#include "Scene/LoseTipBoard.h"
#include "Scene/PreLevel/MapLevelWindow.h"
#include "Scene/SceneEnrolment.h"
#include "Scene/TargetItemBoard.h"
#include "Scene/WindowParts.h"
#include "platform/app/Director.h"

namespace {

constexpr int Moves = 5, BuyReason = 24, LostAdPlace = 2;

constexpr Vec2 TitlePlace{0, 280}, ClosePlace{272, 195}, GoalsPlace{0, 43}, DescriptionPlace{0, -110},
    PicturePlace{0, -200}, BuyPlace{0, -400}, BuyBesideVideo{-150, -400}, WatchPlace{150, -400}, WarningPlace{0, 35};

constexpr TextStyle TitleText{60, styles::Cream, styles::Brown, 4, -2, 280};
constexpr TextStyle DescriptionText{35, styles::Brown, Color::White, 0, 0, 500};
constexpr TextStyle ContinueText{40, styles::Cream, styles::GreenLine, 2, 0, 250};
constexpr TextStyle PlayOnText{30, styles::Cream, styles::GreenLine, 2, -2, 250};
constexpr TextStyle WatchText{45, styles::Cream, styles::BlueLine, 3, 0, 150};
constexpr TextStyle PriceText{24, styles::Cream, {3, 97, 0, 255}, 2, -2, 70, true};

int ownedBoosters() { return UserModel::instance()->getPowerNumIncludeLimited(BoosterBar::FiveMovesId); }

// The shop is reached through a hook that may be empty. Without an offer the price is 0 and a
// purchase does nothing.
std::optional<ShopOffer> shopOffer() {
    const auto &offer = sceneEnrolment().boosterOffer;
    return offer ? offer(BoosterBar::FiveMovesId) : std::nullopt;
}

// The level went on or ended without them.
void keepForLater() {
    // The booster has one id as a power and another as a property, and goods are presented by the
    // latter.
    const int id = PropertyModel::powerID2propertyID(BoosterBar::FiveMovesId);
    if (const auto &present = sceneEnrolment().presentGoods) present({{PropertyPower, id, 1, 0}});
}

} // namespace

AddFiveStepWindow::AddFiveStepWindow()
    : video_(FiveMovesVideo, [this](bool watched) {
          // A watched video adds the moves directly and takes no booster from the player's stock.
          // While the window is leaving, the level has been decided, so the reward becomes a
          // booster.
          if (watched) isLeaving() ? keepForLater() : playOn();
      }) {}

AddFiveStepWindow *AddFiveStepWindow::create() { return createRef<AddFiveStepWindow>(); }

bool AddFiveStepWindow::init() {
    // Set before anything here can fail. playOn and onCloseButtonPressed take it back.
    if (GameLayer *level = GameLayer::instance()) level->setAlreadyShowAddFiveWindow(true);
    // Comes before addBuyButton, whose price is multiplied by the manager's count of offers on
    // this level.
    WinConditionManager::instance()->onAddFiveStep();
    if (!BasePopupWindow::init(Zoom)) return false;
    std::string title, message;
    getFailMessage(title, message);
    centre_ = addWindowBoard(this, "window/addfivestep/window_board.png");
    addText(centre_, title, TitlePlace, TitleText, 2);
    addCloseButton(this, centre_, ClosePlace);
    goals_ = TargetItemBoard::create(TargetItemBoard::OutOfMoves);
    if (goals_) {
        goals_->setPosition(GoalsPlace);
        centre_->addChild(goals_);
    }
    addText(centre_, GameTextModel::instance()->getTextWithParameter("five_step_win_desc", Moves), DescriptionPlace,
            DescriptionText);
    addPicture(centre_, "window/addfivestep/img_5moves.png", PicturePlace);
    const bool withVideo = video_.isOffered();
    // Alone, the buy button stands in the middle; with a video it moves 150 to the left to make
    // room for the other.
    addBuyButton(withVideo ? BuyBesideVideo : BuyPlace);
    if (withVideo)
        addFreeButton();
    else
        buttonVibrateWhilePopup(buyButton_, 1, 1);
    addGoldBoardToTop();
    return true;
}

void AddFiveStepWindow::addFreeButton() {
    SimpleButton *button = addButton(centre_, "window/common/btn_blue.png", WatchPlace,
                                     [this](Ref *sender) { onFreeButtonPressed(sender); });
    if (!button) return;
    button->setVibrate(true);
    addVideoCaption(button, WatchText);
}

void AddFiveStepWindow::addBuyButton(Vec2 place) {
    buyButton_ =
        addButton(centre_, "window/common/btn_green.png", place, [this](Ref *sender) { onBuyButtonPressed(sender); });
    if (!buyButton_) return;
    buyButton_->setVibrate(true);
    // An owned booster costs nothing more, so the button says continue and shows no price.
    if (ownedBoosters() > 0) {
        addCaption(buyButton_, gameText("continue_btn"), ContinueText);
        return;
    }
    const Vec2 middle = buyButton_->getContentSize().half();
    addCaption(buyButton_, gameText("btn_playon_text"), PlayOnText, {0.285f, 0.5f});
    Node *face = buyButton_->getContainer();
    addPicture(face, "window/common/gold_bg.png", middle + Vec2(38, 0));
    // The price shown and the price charged in onBuyButtonPressed both come from getPrice, so they
    // follow the same rule.
    addText(face, num2str(getPrice()), middle + Vec2(33, 0), PriceText);
    addPicture(face, "window/common/icon_gold.png", middle + Vec2(78, 0));
}

void AddFiveStepWindow::getFailMessage(std::string &title, std::string &message) const {
    title = gameText("five_step_win_title1");
    message = gameText("five_step_win_msg_common");
}

// Each offer on the same level costs once more.
int AddFiveStepWindow::getPrice() const {
    const std::optional<ShopOffer> offer = shopOffer();
    // With an offer at 10 and a count of 3 the price is 30.
    return offer ? offer->cost * WinConditionManager::instance()->getAddFiveStepCountOnLevel() : 0;
}

void AddFiveStepWindow::onBuyButtonPressed(Ref *) {
    if (isLeaving()) return;
    if (buyButton_) buyButton_->setVibrate(false);
    // A purchase adds no moves by itself. It goes on to useFiveStepPower, which takes one booster
    // just as it does from a player who already had some.
    if (ownedBoosters() == 0) {
        const std::optional<ShopOffer> offer = shopOffer();
        const auto &buy = sceneEnrolment().buyGoods;
        if (!offer || !buy) return;
        // On failure the window stays open behind the gold shop, and the button can be pressed
        // again.
        if (!buy(offer->shopId, 1, getPrice(), BuyReason, BoardPlayModel::instance()->getCurLevel()))
            return onGoldNotEnough();
    }
    BIModel::instance()->logAdd5Step(false);
    useFiveStepPower();
}

void AddFiveStepWindow::onFreeButtonPressed(Ref *) {
    if (isLeaving()) return;
    // keepForLater is passed along because it works without this window and its level: it hands
    // out a booster instead of moves.
    if (video_.ask(keepForLater))
        BIModel::instance()->logAdd5Step(true);
    else
        PopupMessage::show(gameText("video_ad_not_ready"));
}

void AddFiveStepWindow::onGoldNotEnough() { openGoldShop(); }

void AddFiveStepWindow::useFiveStepPower() {
    // The level is tested first, so no booster is spent when there is no board to add moves to.
    if (!GameLayer::instance() || !UserModel::instance()->usePower(BoosterBar::FiveMovesId, 1)) return;
    playOn();
}

void AddFiveStepWindow::playOn() {
    GameLayer *level = GameLayer::instance();
    if (!level || isLeaving()) return;
    WinConditionManager *goals = WinConditionManager::instance();
    // The moves go in before the state changes, because that state checks the game's result and
    // must find the new count.
    goals->setRestStep(goals->getRestStep() + Moves);
    level->getBoard()->getStateMachine()->setState(StateCheckGameResult);
    level->getGamePowerBoard()->updatePowerNum(BoosterBar::FiveMovesId);
    level->getStepBoard()->showAddStepAnimation(Moves);
    SoundModel::instance()->playEffect("Music/Effect/ExtraMoves.mp3");
    level->getCharacter()->onResurrection();
    // Takes back the flag from init, now that the level goes on.
    level->setAlreadyShowAddFiveWindow(false);
    exitWithAnimation();
}

void AddFiveStepWindow::onCloseButtonPressed(Ref *) {
    if (isLeaving()) return;
    // The first attempt to close may only bring up the warning. loseTipShown_ is set by then, so
    // the next one closes.
    if (checkShowLoseTipBoard()) return showLoseTipBoard();
    exitWithAnimation();
    const SceneEnrolment &later = sceneEnrolment();
    // The combo in storage is dropped only with activity index 0, the same condition under which
    // InspireComboModel puts it there.
    if (later.streak && BoardPlayModel::instance()->getActivityIndex() == 0) later.streak()->clearComboCountStorage();
    // The listeners hear of the loss before the interstitial, and that the result is shown after
    // it. Keep this order when adding a step.
    LevelListener::tellAll([](LevelListener &listener) { listener.onLevelFailed(); });
    if (later.showInterstitial) later.showInterstitial(LostAdPlace);
    LevelListener::tellAll([](LevelListener &listener) { listener.onResultShown(false); });
    GameLayer *level = GameLayer::instance();
    if (!level) return;
    level->setAlreadyShowAddFiveWindow(false);
    // If the level window cannot be shown, the player goes to the map instead of staying on a
    // finished board.
    if (!showOnScene(MapLevelWindow::create(BoardPlayModel::instance()->getCurLevel()))) level->goToMapLayer();
}

bool AddFiveStepWindow::checkShowLoseTipBoard() const { return !loseTipShown_ && LoseTipBoard::isRunAtStake(); }

void AddFiveStepWindow::showLoseTipBoard() {
    // Set before the warning is created, so a failure there cannot hold up the next attempt to
    // close.
    loseTipShown_ = true;
    Node *warning = LoseTipBoard::create();
    if (!warning) return;
    // The warning takes nearly the same place as the goals, 35 against 43, so they would overlap.
    if (goals_) goals_->setVisible(false);
    warning->setPosition(WarningPlace);
    centre_->addChild(warning);
}
