/*
 * Lays out the level's boosters in a row and turns taps on them into uses. onClick lets a tap
 * through only in certain board states, then offers more of a booster that has run out, uses one
 * at once, or marks it as chosen and opens the layer for picking a cell. The choice lasts from
 * choosePower to unChoosePower, which also dim and brighten the other boosters. Outside callers
 * reach a booster by its id or by its slot.
 */
#include "Boosters/GamePowerBoard.h"

#include "App/ItemCodes.h"
#include "App/MobileDevice.h"
#include "App/SoundModel.h"
#include "App/UserModel.h"
#include "Board/Board.h"
#include "Board/BoardStateMachine.h"
#include "Boosters/BaseGamePower.h"
#include "Engine/PopupMessage.h"
#include "Level/BoardPlayModel.h"
#include "Match/ItemDisposeHelper.h"
#include "Scene/GameLayer.h"
#include "Scene/LevelTutorial.h"
#include "Scene/SceneEnrolment.h"
#include "Scene/WindowParts.h"
#include "platform/action/Actions.h"
#include "platform/app/Director.h"
#include "platform/input/Input.h"
#include "platform/render/PictureGroups.h"

#include <algorithm>

namespace {

constexpr float PauseWidth = 125, SideMargins = 65, NotchMargin = 30, Bottom = 10;
constexpr float BarsHeight = 260; // above and below a board
constexpr float DimScale = 0.9f, DimTime = 0.2f, RestTime = 0.5f;
constexpr Color Dim{191, 191, 191, 255}, Bright{255, 255, 255, 255};
constexpr int TapStates[] = {StateStable, StatePrompt, StateReshuffleFail, StateSelectPower};

void enter(int state) {
    if (const Board *board = Board::instance()) board->getStateMachine()->setState(state);
}

void click() { SoundModel::instance()->playEffect("Music/Effect/ButtonClick.mp3"); }

void tellTutorial() {
    const GameLayer *level = GameLayer::instance();
    const LevelTutorial *tutorial = level ? level->getTutorialLayer() : nullptr;
    // The tutorial moves on only if its current step waits for a tap.
    if (tutorial && tutorial->getGestureType() == LevelTutorial::TapGesture)
        Director::instance().events().post("TutorialNextStepHandler");
}

} // namespace

GamePowerBoard *GamePowerBoard::create() { return createRef<GamePowerBoard>(); }

bool GamePowerBoard::init() {
    BoosterBar::init();
    setCascadeOpacityEnabled(true);
    const auto &powers = BoardPlayModel::instance()->getPowerConfigs();
    const float bottom = (MobileDevice::isIPhoneX() ? NotchMargin : 0) + Bottom;
    const int count = int(powers.size());
    // Whole units only, and 0 for an empty bar, which avoids dividing by zero. A width of 750 with
    // 5 boosters gives 560 / 5 = 112.
    const int step = count ? int(getContentSize().width - PauseWidth - SideMargins) / count : 0;
    const float first = (count == 5 ? 45 : 40) + getPowerHeight() / 2; // boosters are as wide as high
    boosterScale_ = getPowerHeight() / PowerTray::Side;
    for (int slot = 0; slot < count; ++slot)
        addBooster(slot, powers[std::size_t(slot)].powerID, {first + float(step * slot), bottom});
    listen();
    for (const char *folder : {"UI/Window/", "UI/help/"}) PictureGroups::readAhead(folder); // of what it says and shows
    return true;
}

void GamePowerBoard::addBooster(int slot, int id, Vec2 place) {
    BaseGamePower *booster = BaseGamePower::create(id);
    // An id without a booster leaves a gap in the row: the later ones keep their slot numbers and
    // places.
    if (!booster) return;
    booster->setScale(boosterScale_);
    booster->setPosition(place);
    addChild(booster);
    boosters_.push_back(booster);
    bySlot_[slot] = booster;
}

void GamePowerBoard::listen() {
    const auto inside = [this](const Touch &touch) {
        const Size size = getContentSize();
        return Rect{0, 0, size.width, size.height}.contains(convertToNodeSpace(touch.getLocation()));
    };
    TouchListener *taps = TouchListener::create();
    taps->onBegan = inside;
    // The touch began inside, or it would not have been taken. It must end inside as well, so
    // sliding off the bar cancels the tap.
    taps->onEnded = [this, inside](const Touch &touch) {
        if (inside(touch))
            onClick(convertToNodeSpace(touch.getStartLocation()), convertToNodeSpace(touch.getLocation()));
    };
    taps->swallows = [] { return true; };
    Director::instance().touches().add(taps, this);
}

void GamePowerBoard::onClick(Vec2 start, Vec2 point) {
    const Board *board = Board::instance();
    // Without a board the state is StateNone, which is not among the tap states, so the tap does
    // nothing.
    const int state = board ? board->getStateMachine()->getCurState() : StateNone;
    if (!isOneOf(TapStates, state)) return;
    tellTutorial();
    // With a booster chosen, a tap anywhere on the bar puts it down, even if it lands on another
    // booster.
    if (state == StateSelectPower) {
        click();
        return getPowerBoardController()->unChoosePower();
    }
    BaseGamePower *booster = findBooster(start, point);
    // A locked place has id 0 and is treated like the empty space between boosters.
    const int id = booster ? booster->getPowerID() : 0;
    if (id == 0) return;
    // The order matters: a booster that has run out leads to the offer, and the threshold message
    // is kept for one the player still has.
    if (booster->getTmpNum() + UserModel::instance()->getPowerNumIncludeLimited(id) < 1) return offerMore(id);
    if (booster->isReachConsumeThreshold()) return;
    if (!booster->needsCell()) {
        // Recorded only if the use went ahead, and with an empty place, as no cell was pointed at.
        if (usePower(id, false, true)) getPowerBoardController()->recordUsePowerInfo(id, {});
        return;
    }
    getPowerBoardController()->choosePower(id);
    // addBooster fills both containers together, so a booster found in the bar has a slot here
    // too.
    const auto slot = std::ranges::find(bySlot_, booster, [](const auto &entry) { return entry.second; });
    if (GameLayer *level = GameLayer::instance()) level->createPowerSelectingLayer(id, slot->first);
}

BaseGamePower *GamePowerBoard::findBooster(Vec2 start, Vec2 point) const {
    for (BaseGamePower *booster : boosters_) {
        const Vec2 place = booster->getPosition();
        const float side = booster->getScale() * PowerTray::Side;
        // A booster's position is the middle of its bottom edge. With a side of 100 at x 200 the
        // area runs from 150 to 250. Start and end must both lie in it, so a slide from one
        // booster to the next picks neither.
        const Rect area{place.x - side / 2, place.y, side, side};
        if (area.contains(start) && area.contains(point)) return booster;
    }
    return nullptr;
}

void GamePowerBoard::offerMore(int id) {
    click();
    const auto &shop = sceneEnrolment().boosterShop;
    // The message steps in both when no shop is enrolled and when its window cannot be shown.
    if (!shop || !showOnScene(shop(id))) PopupMessage::show(gameText("power_none_left"));
}

void GamePowerBoard::choosePower(int id) {
    chosen_ = id;
    for (BaseGamePower *booster : boosters_)
        if (booster->getPowerID() == id)
            booster->playSelectedAnimation(true);
        else
            setPowerBright(booster, Dim, DimScale);
}

void GamePowerBoard::unChoosePower() {
    // Must come before the id is reset, since the booster is looked up by it.
    if (BaseGamePower *booster = getGamePower(chosen_)) booster->clear();
    chosen_ = -1;
    for (BaseGamePower *booster : boosters_)
        if (booster->getIsSelected())
            booster->playUnSelectedAnimation(false);
        else
            setPowerBright(booster, Bright, 1);
}

float GamePowerBoard::setPowerBright(BaseGamePower *booster, Color color, float size) const {
    if (!booster) return 0;
    // A dimming still under way would otherwise go on changing the scale and the colour against
    // the new actions.
    booster->stopAllActions(); // the other way
    // The size is a share of the bar's own scale. A value outside 0 to 1, or 0 itself, gives the
    // normal scale.
    booster->runAction(act::scaleTo(DimTime, size > 0 && size <= 1 ? boosterScale_ * size : boosterScale_));
    booster->runAction(act::tintTo(DimTime, color));
    return DimTime;
}

float GamePowerBoard::getBoardBottomOffset(float bottom) {
    const auto [width, height] = Director::instance().getWinSize();
    // The board counts as a square as wide as the screen. On 750 by 1334 with a bottom of 150, 174
    // is left over, and a third of it lifts the board to 208.
    const float spare = height - bottom - width - BarsHeight;
    return spare >= 0 ? spare / 3 + bottom : height - bottom - BarsHeight;
}

bool GamePowerBoard::usePower(int id, bool freeUse, bool stockCheck) {
    BaseGamePower *booster = getGamePower(id);
    return booster && booster->usePower(freeUse, stockCheck);
}

bool GamePowerBoard::usePower(int id, Vec2 cell, bool freeUse, bool stockCheck) {
    // A paid use needs a chosen booster. A free one does not, and it leaves the player's choice as
    // it is.
    if (!freeUse && chosen_ == -1) return false;
    BaseGamePower *booster = getGamePower(id);
    if (!booster) return true;
    // A refused use keeps the booster chosen.
    if (!booster->usePower(cell, freeUse, stockCheck)) return false;
    if (!freeUse) unChoosePower();
    return true;
}

void GamePowerBoard::holdBoard(int id, float seconds) {
    enter(StateUsePower);
    choosePower(id);
    ItemDisposeHelper *queue = ItemDisposeHelper::getInstance();
    // The queued call holds a reference, so the bar still exists when its turn comes, even if it
    // has left the scene.
    queue->insert(seconds, [bar = RefPtr<GamePowerBoard>(this)] { bar->unChoosePower(); });
    // The bar brightens first and the board becomes stable half a second later: for 2 seconds, at
    // 2 and at 2.5.
    queue->insert(seconds + RestTime, [] { enter(StateStable); });
}

BaseGamePower *GamePowerBoard::getGamePower(int id) const {
    const auto found = std::ranges::find_if(boosters_, [id](auto *booster) { return booster->getPowerID() == id; });
    return found == boosters_.end() ? nullptr : *found;
}

void GamePowerBoard::updatePowerNum(int id) {
    if (BaseGamePower *booster = getGamePower(id)) booster->updatePowerNum();
}

void GamePowerBoard::remindOf(int id, bool on) {
    BaseGamePower *booster = getGamePower(id);
    if (!booster) return;
    // A booster whose uses have reached the threshold is not advertised, and a notice already
    // running on it is stopped.
    if (on && booster->getUsePowerNum() < booster->getConsumeThreshold())
        booster->playNoticeAnimation();
    else
        booster->stopNoticeAnimation();
}

bool GamePowerBoard::changeTmpPowerNum(int id, int change) {
    BaseGamePower *booster = getGamePower(id);
    if (!booster) return false;
    booster->setTmpNum(booster->getTmpNum() + change);
    // setTmpNum only stores the number, so the badge has to be redrawn here.
    booster->updatePowerNum();
    return true;
}

BaseGamePower *GamePowerBoard::boosterIn(Vec2 slot) const {
    // Only x counts: it carries the slot number.
    const auto found = bySlot_.find(int(slot.x));
    return found == bySlot_.end() ? nullptr : found->second;
}

void GamePowerBoard::addOneTmpPowerOnPos(Vec2 slot) {
    if (const BaseGamePower *booster = boosterIn(slot)) changeTmpPowerNum(booster->getPowerID(), 1);
}

Vec2 GamePowerBoard::tile2OrdinaryPos(Vec2 slot) const {
    const BaseGamePower *booster = boosterIn(slot);
    // In the bar's own coordinates, and (0, 0) for a slot without a booster.
    return booster ? booster->getPosition() : Vec2();
}
