/*
 * Shows a level before it is played, and takes the player into it. Init loads the level, then
 * builds the booster cells and the buttons from what the play model holds. The play button and a
 * watched video both end in startGame, which makes sure that the right level is loaded, pays, and
 * only then changes to the game. Once payStart has set started_, the handlers for buttons and
 * video no longer start, ask or close. Changes of stock reach the cells by events.
 */
#include "Scene/PreLevel/MapLevelWindow.h"

#include "App/BIModel.h"
#include "App/Enrolment.h"
#include "App/GameTextModel.h"
#include "App/PowerModel.h"
#include "App/PropertyModel.h"
#include "App/SoundModel.h"
#include "App/UserModel.h"
#include "App/Utils.h"
#include "Engine/PopupMessage.h"
#include "Engine/SceneChange.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Scene/GameLayer.h"
#include "Scene/PowerTray.h"
#include "Scene/PreLevel/BoosterCell.h"
#include "Scene/PreLevel/LevelFiles.h"
#include "Scene/PreLevel/StarBoard.h"
#include "Scene/SceneEnrolment.h"
#include "Scene/TargetItemBoard.h"
#include "Scene/WindowParts.h"
#include "platform/app/Director.h"
#include "platform/base/Clock.h"
#include "platform/base/SavedFiles.h"

#include <algorithm>
#include <set>

namespace {

constexpr int WindowTag = 100191;
constexpr int StartEnergy = 5, SmallPotion = 1, LargePotion = 2;

// Counted on from 9, so StormItem is 13 and DoublePlane 14. The Shop table in BoosterCell.cpp uses
// the same numbers, so the order must stay.
enum MapPower { LineAndBomb = 9, RowItem, ColumnItem, BombItem, StormItem, DoublePlane };
constexpr int VideoGifts = 2;

constexpr Vec2 ClosePlace{272, 230}, TitlePlace{0, 315}, StarsPlace{0, 160}, GoalsPlace{0, -40};
constexpr Vec2 PlayPlace{0, -420}, PlayBesideVideo{-150, -420}, WatchPlace{150, -420};
constexpr Vec2 BoosterTitlePlace{0, -125}, CrownInset{20, 15};
constexpr float OfferDepth = -40, OfferIconWidth = 54, OfferIconHeight = 0.45f;
struct BoosterPlace {
    int id;
    Vec2 place;
};
constexpr BoosterPlace Boosters[] = {{LineAndBomb, {-225, -304}}, {StormItem, {-60, -304}}, {DoublePlane, {105, -304}}};

constexpr TextStyle BoosterTitle{33, styles::Brown, Color::White, 0, 0, 500, true};
constexpr TextStyle PlayText{50, styles::Cream, styles::GreenLine, 3, -2, 250};
constexpr TextStyle VideoText{50, styles::Cream, {20, 69, 174, 255}, 3, -2, 150};

constexpr float PulseInterval = 0.2f;

// Of them, an even choice.
std::size_t anyOf(std::size_t count) { return std::size_t(Dice::next01() * float(count)); }

// One is no piece itself, but brings a line and a bomb.
void addPieces(std::vector<int> &pieces, int id) {
    // With 9 and 13 ticked, the level gets 10 or 11, then 12, then 13.
    if (id != LineAndBomb) return pieces.push_back(id);
    pieces.push_back(Dice::next01() > 0.5f ? RowItem : ColumnItem);
    pieces.push_back(BombItem);
}

PropertyData asGood(int booster) {
    return PropertyData(PropertyMapPower, PropertyModel::mapPowerID2propertyID(booster), 1, 0);
}

// As it would be spent now: one of limited time keeps its end.
PropertyData nextOf(int booster) {
    PropertyData good = asGood(booster);
    if (const auto &limited = enrolment().limitedGoods)
        good.setValidTime(limited()->getNextEnd(good.getType(), good.getID()));
    return good;
}

// As boosters that can be taken along into another level. One brings a line and a bomb.
std::vector<PropertyData> asGoods(const std::vector<int> &pieces) {
    // A set, because a line and a bomb stand for the same booster: pieces 10, 12 and 13 become one
    // good for 9 and one for 13.
    std::set<int> boosters;
    for (int id : pieces) boosters.insert(id == StormItem || id == DoublePlane ? id : LineAndBomb);
    std::vector<PropertyData> goods;
    for (int id : boosters) goods.push_back(asGood(id));
    return goods;
}

// The level has begun without them.
void keepForLater(const std::vector<int> &pieces) {
    if (const auto &present = sceneEnrolment().presentGoods) present(asGoods(pieces));
}

// Where energy is short: small potions for all that is missing, or a large one.
void drinkPotions() {
    UserModel *user = UserModel::instance();
    // With 3 energy, 2 are missing: two small potions are used, or else one large. A single small
    // one is not used up, as it would not be enough.
    const int missing = StartEnergy - int(enrolment().energy()->getEnergy());
    if (missing <= 0) return;
    if (user->getPotionNumIncludeLimited(SmallPotion) >= missing)
        user->usePotion(SmallPotion, missing);
    else if (user->getPotionNumIncludeLimited(LargePotion) != 0)
        user->usePotion(LargePotion, 1);
}

} // namespace

MapLevelWindow::MapLevelWindow() : video_(MapPowerVideo, [this](bool watched) { onVideoEnded(watched); }) {}

// The observers set in addBoosters hold this window, so they must go with it.
MapLevelWindow::~MapLevelWindow() { Director::instance().events().ignoreAll(this); }

MapLevelWindow *MapLevelWindow::create(int level) { return createRef<MapLevelWindow>(level); }

bool MapLevelWindow::loadLevel(int level) { return LevelFiles::load(level); }

void MapLevelWindow::openCurrent() {
    const int level = UserModel::instance()->getCurrentLevel();
    // Only looks for the file, because making the window would already load the level into the
    // play model.
    if (LevelFiles::exists(level)) showOnScene(create(level));
}

bool MapLevelWindow::init(int level) {
    level_ = level;
    // Has to come before the cells, which compare their unlock level with the play model's level.
    // A failure doesn't stop the window; startGame reports it from loaded_.
    loaded_ = loadLevel(level);
    if (!BasePopupWindow::init(Bounce)) return false;
    setTag(WindowTag);
    centre_ = addWindowBoard(this, "window/maplevel/window_board.png");
    addCloseButton(this, centre_, ClosePlace);
    addText(centre_, GameTextModel::instance()->getTextWithParameter("win_maplevel_title", num2str(level)), TitlePlace,
            styles::WindowTitle);
    StarBoard *stars = StarBoard::create();
    stars->updateContent(UserModel::instance()->getLevelStar(level));
    stars->setPosition(StarsPlace);
    centre_->addChild(stars);
    if (Node *goals = TargetItemBoard::create(TargetItemBoard::BeforeLevel)) {
        goals->setPosition(GoalsPlace);
        centre_->addChild(goals);
    }
    if (!addBoosters()) return false;
    // Drawn once, before the buttons are made, so that a later recreateConfirmButton still offers
    // the same two boosters.
    if (video_.isOffered())
        offered_ = randomSelectPower({RowItem, ColumnItem, BombItem, StormItem, DoublePlane}, VideoGifts);
    recreateConfirmButton();
    if (!playButton_) return false; // nobody could get past it
    schedule(
        "pulse", [this](float) { powerTimer(); }, PulseInterval);
    return true;
}

bool MapLevelWindow::addBoosters() {
    addText(centre_, gameText("select_booster_title"), BoosterTitlePlace, BoosterTitle);
    // Falls from 3 to 1, so each cell lies above those that follow it.
    int z = int(std::size(Boosters));
    for (const auto &[id, place] : Boosters) {
        BoosterCell *cell = BoosterCell::create(id);
        if (!cell) return false;
        cell->setPosition(place);
        centre_->addChild(cell, z--);
        cells_.push_back(cell);
    }
    for (const char *event : {"EventUserPropertyChanged", "EventUserMapPowerChanged"})
        Director::instance().events().observe(this, event, [this](Ref *) {
            for (BoosterCell *cell : cells_) cell->refreshNum();
        });
    return true;
}

void MapLevelWindow::recreateConfirmButton() {
    // Whether a video is on offer may have changed, and with it the place of the play button, so
    // both are made anew. The video button may not come back, which is why its pointer is cleared.
    for (SimpleButton *button : {playButton_, videoButton_})
        if (button) button->removeFromParent();
    videoButton_ = nullptr;
    const bool withVideo = video_.isOffered();
    playButton_ = addButton(centre_, "window/common/btn_green.png", withVideo ? PlayBesideVideo : PlayPlace,
                            [this](Ref *sender) { onConfirmButtonPressed(sender); });
    addCaption(playButton_, gameText("map_play_title"), PlayText);
    if (withVideo) {
        videoButton_ = addButton(centre_, "window/common/btn_blue.png", WatchPlace,
                                 [this](Ref *sender) { onVideoAdFreeButtonInLevelEndPressed(sender); });
        addOffer();
    }
    if (SimpleButton *wanted = withVideo ? videoButton_ : playButton_) wanted->setVibrate(true);
    addCrown();
}

void MapLevelWindow::addOffer() {
    if (!videoButton_) return;
    addVideoCaption(videoButton_, VideoText);
    if (offered_.empty()) return;
    Sprite *board = addPicture(videoButton_->getContainer(), "window/maplevel/playlose_watch_board.png",
                               {videoButton_->getContentSize().width / 2, OfferDepth}, -1);
    if (!board) return;
    const auto [width, height] = board->getContentSize();
    for (std::size_t i = 0; i < offered_.size(); ++i) {
        // One icon sits in the middle; two sit at 0.3 and 0.7, which is 60 and 140 on a board 200
        // wide.
        const float x = offered_.size() == 1 ? 0.5f : i == 0 ? 0.3f : 0.7f;
        const MapPowerData *power = PowerModel::instance()->getMapPowerData(offered_[i]);
        Sprite *icon =
            power ? addPicture(board, power->getResouceName(), {width * x, height * OfferIconHeight}) : nullptr;
        fitWidth(icon, OfferIconWidth);
    }
}

// What a run of wins is worth now.
void MapLevelWindow::addCrown() {
    const auto &service = sceneEnrolment().streak;
    const StreakService *streak = service ? service() : nullptr;
    // The crown needs a run of at least one win. Pictures stop at 5, so a run of 8 shows the
    // fifth.
    if (!playButton_ || !streak || !streak->getIsActivityOpen() || streak->getComboCount() < 1) return;
    const Size size = playButton_->getContentSize();
    addPicture(playButton_->getContainer(), streak->getCrownIconRes(std::min(streak->getComboCount(), 5)),
               Vec2(size.width, size.height) - CrownInset);
}

// Not all trays begin to breathe at once.
void MapLevelWindow::powerTimer() {
    // Needs a cell to choose from, so the timer starts only after addBoosters. With three cells,
    // each is picked and let through in one of six pulses, about every 1.2 seconds, and then
    // breathes only if it is resting.
    const BoosterCell *cell = cells_[anyOf(cells_.size())];
    if (Dice::next01() > 0.5f && cell->isResting()) cell->getPowerContainer()->playBreathAnimation(false);
}

std::vector<int> MapLevelWindow::randomSelectPower(std::vector<int> ids, int count) {
    // Asking for as many as there are, or more, gives them all in their order. Otherwise each one
    // drawn is erased from the list, so none is chosen twice.
    if (count >= int(ids.size())) return ids;
    std::vector<int> chosen;
    for (; count > 0; --count) {
        const auto next = ids.begin() + std::ptrdiff_t(anyOf(ids.size()));
        chosen.push_back(*next);
        ids.erase(next);
    }
    return chosen;
}

void MapLevelWindow::onConfirmButtonPressed(Ref *) {
    if (started_ || isLeaving()) return;
    BIModel::instance()->logMapLevelPlayBtn();
    startGame();
}

void MapLevelWindow::onVideoAdFreeButtonInLevelEndPressed(Ref *) {
    if (started_ || isLeaving()) return;
    // The callback keeps its own copy of the boosters and not the window, so it can run without
    // it.
    if (video_.ask([pieces = offered_] { keepForLater(pieces); }))
        BIModel::instance()->logMapLevelAddMapPower();
    else
        PopupMessage::show(gameText("video_ad_not_ready"));
}

void MapLevelWindow::onVideoEnded(bool watched) {
    // The window can no longer start the level, but a watched video still earns its boosters: they
    // go to the player as goods.
    if (started_ || isLeaving()) return watched ? keepForLater(offered_) : void();
    if (!watched) return recreateConfirmButton();
    // Loading comes first, so that the gifts go into a model that already holds this level. The
    // second loadAgain in startGame then finds the level in place and doesn't read it again.
    loadAgain();
    BoardPlayModel::instance()->setWatchVideoPowers(offered_);
    startGame();
}

// Another window may have loaded another level meanwhile.
void MapLevelWindow::loadAgain() {
    if (BoardPlayModel::instance()->getCurLevel() != level_) loaded_ = loadLevel(level_);
}

void MapLevelWindow::startGame() {
    if (started_ || isLeaving()) return;
    loadAgain();
    // Checked before payStart, so a level that can't be read costs neither energy nor boosters.
    if (!loaded_) return PopupMessage::show("Level Data Error!");
    if (!payStart()) {
        if (const auto &window = sceneEnrolment().energyWindow) showOnScene(window());
        return;
    }
    playEnergyAnimation();
    goToLevel();
}

// Who has watched a video plays, with energy or without.
bool MapLevelWindow::payStart() {
    // Lives until the method returns, and so spans the potions, the energy and the boosters spent
    // in updateSelectedMapPower.
    const OneSave whole;
    if (const auto &energy = enrolment().energy) {
        drinkPotions();
        // The energy is asked for first, so a player with enough pays even after a video. The
        // video counts only when that fails. On false, started_ stays unset and the player can try
        // again.
        if (!energy()->subtractEnergy(StartEnergy) && BoardPlayModel::instance()->getWatchVideoPowers().empty())
            return false;
    }
    started_ = true;
    updateSelectedMapPower();
    return true;
}

void MapLevelWindow::updateSelectedMapPower() {
    UserModel *user = UserModel::instance();
    BoardPlayModel *model = BoardPlayModel::instance();
    // Two lists are filled side by side: the pieces that the level places, and the goods that the
    // player has given up for them or earned by the video.
    std::vector<int> pieces;
    std::vector<PropertyData> owed = asGoods(model->getWatchVideoPowers());
    for (BoosterCell *cell : cells_) {
        // What is ticked must not change any more once it is being paid for.
        cell->setTouchEnabled(false);
        if (!cell->getSelectStatus()) continue;
        const int id = cell->getPowerID();
        addPieces(pieces, id);
        // One that has expired since it was ticked still comes along.
        const int owned = user->getMapPowerNumIncludeLimited(id);
        // Nothing is taken unless the stock is still what the cell shows. If it shows 3 and only 2
        // are left, the piece comes along unpaid and is not owed.
        if (owned == 0 || owned != cell->getPowerAmount()) continue;
        // Read before spending, since afterwards the next end may be that of another piece.
        const PropertyData good = nextOf(id);
        user->useMapPower(id, 1);
        // A stock that goes from 3 to 2 has paid for this one. In a free time it stays at 3, and
        // nothing is owed.
        if (user->getMapPowerNumIncludeLimited(id) < owned) owed.push_back(good); // not one of a free time
    }
    for (int id : model->getWatchVideoPowers()) addPieces(pieces, id);
    model->setSelectedPowers(pieces);
    model->setTakenAlong(owed);
    if (const auto &owe = sceneEnrolment().oweGoods; owe && !owed.empty()) owe(owed);
}

void MapLevelWindow::playEnergyAnimation() {
    if (const auto &show = sceneEnrolment().showEnergyChange) show(-StartEnergy);
    SoundModel::instance()->playEffect("Music/Effect/EnergyConsume.mp3");
}

void MapLevelWindow::goToLevel() {
    const auto &isMapOpen = sceneEnrolment().isMapOpen;
    // goToGameLayer is called unchecked, so whoever sets isMapOpen must set it too. Without an
    // open map, the textures are loaded before the scene is changed.
    if (isMapOpen && isMapOpen()) return sceneEnrolment().goToGameLayer();
    BoardPlayModel::instance()->loadItemsTexture();
    changeScene(GameLayer::scene());
}

void MapLevelWindow::onCloseButtonPressed(Ref *) {
    if (started_ || isLeaving()) return;
    Director::instance().events().post("EventUserSoftCurrencyTempChanged",
                                       Integer::create(UserModel::instance()->getSoftCurrency()));
    exitWithAnimation();
    const WinConditionManager *goals = WinConditionManager::instance();
    GameLayer *level = GameLayer::instance();
    // The window can also lie over a level that has ended. Closing it then leads back to the map;
    // over a level still running, it only closes.
    if (level && (goals->isLose() || goals->isWin())) level->goToMapLayer();
}
