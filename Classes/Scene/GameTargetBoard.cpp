/*
 * Shows up to four goals of the level, each with a picture and a count or a tick. The board builds
 * the items in the order of the level's goals, so an index means the same goal in both. When
 * something is collected, playAnimation receives a CollectedItemData record, changes the shown
 * count, lets the picture react, adds to the step's disposed number and posts
 * "EventItemCollected". Goals that spread ignore this arithmetic: their count is read anew from
 * the level's helpers.
 */
#include "Scene/GameTargetBoard.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Match/OilHelper.h"
#include "Match/ParseImprison.h"
#include "Match/SoapBubbleHelper.h"
#include "Scene/GameTargetNode.h"
#include "Scene/GoalDisplays.h"
#include "Scene/WindowParts.h"
#include "platform/action/Actions.h"
#include "platform/app/Director.h"

#include <algorithm>

namespace {

// From the board's middle.
constexpr Vec2 TitlePlace{0, 88}, Bottleneck{0, 40};
constexpr float RowY = 10;
constexpr std::size_t MostGoals = 4;
// Row n - 1 holds the x offsets for n goals: three goals stand at -75, 0 and 75. The filler zeros
// after them are not read.
constexpr float GoalPlaces[MostGoals][MostGoals] = {{0}, {-50, 50}, {-75, 0, 75}, {-99, -33, 33, 99}};
constexpr TextStyle TitleText{36, styles::Earth, styles::Earth, 0, 0, 240};

constexpr int BigNumber = 99;
constexpr float IconScale = 0.6f, IconSize = 100;
constexpr Vec2 LabelPlace{0, -25}, TickPlace{5, -16};
constexpr TextStyle CountText{40, {246, 236, 175, 255}, Color::Black, 2, -1, 0, true};

constexpr int SoundGap = 100; // ms
constexpr int BloomingTreasure = 192;
constexpr int DarkCloudsGoal = 260;

int playMode() { return BoardPlayModel::instance()->getPlayMode(); }
bool countsGoals() { return playMode() == 0 || playMode() == 5; }
// In modes 3 and 4 the number starts hidden, and the first collected record brings up the number
// or the tick.
bool showsCollected() { return countsGoals() || playMode() == 3 || playMode() == 4; }

void playCollectSound() {
    SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/CollectJelly.mp3", SoundGap);
}

} // namespace

// One goal.

GameTargetItem *GameTargetItem::create(int type, int code, int count, bool bigNumbers) {
    return createRef<GameTargetItem>(type, code, count, bigNumbers);
}

bool GameTargetItem::init(int type, int code, int count, bool bigNumbers) {
    type_ = type;
    code_ = code;
    count_ = count;
    // Settled once, from the starting count. A goal that starts at 0 has nothing to count down
    // from, so records that leave the direction to the goal add to it.
    countsDown_ = count != 0;
    icon_ = GameTargetNode::create(type, code, false, count);
    if (icon_) {
        icon_->setPanelScale(IconScale);
        addChild(icon_);
    }
    label_ = addText(this, num2str(count), LabelPlace, CountText);
    if (label_) {
        label_->setScale(bigNumbers ? 0.68f : 0.8f);
        label_->setVisible(countsGoals());
    }
    tick_ = addPicture(this, "UI/general_yes_flag.png", TickPlace);
    if (tick_) tick_->setVisible(false);
    return true;
}

Vec2 GameTargetItem::getTargetWorldPosition(Vec2 iconPoint) {
    // Without an icon the point is worked out as if a 100 by 100 picture, scaled to 0.6, were
    // centred on the item: (50, 50) is the item's middle and (0, 0) lands at (-30, -30).
    return icon_ ? icon_->convertToWorldSpace(iconPoint)
                 : convertToWorldSpace((iconPoint - Vec2(IconSize, IconSize) / 2) * IconScale);
}

void GameTargetItem::playAnimation(Ref *object) {
    // Null or an object of another type gives null here and is ignored. The RefPtr keeps the
    // record alive to the end of the method, where it is read again.
    const RefPtr<CollectedItemData> record = dynamic_cast<CollectedItemData *>(object);
    if (!record) return;
    const int amount = record->getAccNum(), direction = record->getDirection();
    // Up and Down in the record win over the goal's own direction. A direction that is none of the
    // three leaves the count alone.
    const bool down = direction == CollectedItemData::Down || (direction == CollectedItemData::GoalsOwn && countsDown_);
    // More may arrive than is left: 3 arriving with 2 to go gives 0, not -1.
    if (down)
        count_ = std::max(0, count_ - amount);
    else if (direction == CollectedItemData::Up || direction == CollectedItemData::GoalsOwn)
        count_ += amount;
    // Has to follow the arithmetic, because for spreading goals it replaces the result. The tick
    // and the number below then go by the final count.
    updateNumberDisplay();
    if (showsCollected()) {
        if (label_) label_->setVisible(count_ != 0);
        if (tick_) tick_->setVisible(count_ == 0);
        if (label_ && count_ != 0) label_->setString(num2str(count_));
    }
    react();

    WinConditionManager *goals = WinConditionManager::instance();
    // Adds the full amount whatever the mode or direction, even where the shown count was clamped
    // at 0.
    goals->setStepDisposeNum(goals->getStepDisposeNum() + amount);
    Director::instance().events().post(
        "EventItemCollected", CollectedItemData::create(amount, record->getTotalItemNum(), record->getArriveOrder(),
                                                        record->getItemCode(), record->getPNGIndex(), direction));
    playCollectSound();
}

void GameTargetItem::react() {
    stopAllActions();
    Node *content = icon_ ? icon_->getContentItem() : nullptr;
    // Only Item goals have reactions of their own; the other types just bounce.
    if (type_ != TargetData::Item) return bounce();
    // There is no return here, so the cup fills and then goes on to the checks below.
    if (auto *cup = dynamic_cast<CrystalCup *>(content); cup && code_ == PearCode) cup->runWaterUpAnimation(count_);
    if (itemCode2ItemType(code_) == TreasureType) {
        auto *treasure = dynamic_cast<TreasureTargetDisplayItem *>(content);
        if (!treasure) return;
        if (code_ == BloomingTreasure) return treasure->playBloomAction();
        // Stopped first, so that a quick second arrival starts the turn anew instead of adding
        // another.
        treasure->stopRotateAction();
        return treasure->playRotateAction();
    }
    if (auto *bubble = dynamic_cast<BubbleTargerItem *>(content); bubble && code_ == BubbleCode)
        return bubble->onColloct();
    bounce();
}

void GameTargetItem::bounce() {
    // Both scales are absolute, so a bounce that interrupts another one still ends at 1. The
    // callers stop the old actions first.
    runAction(
        act::sequence({act::easeOut(act::scaleTo(0.05f, 1.2f), 2.5f), act::easeIn(act::scaleTo(0.05f, 1), 2.5f)}));
}

void GameTargetItem::Board2TargetEndAnimation() {
    stopAllActions();
    bounce();
    playCollectSound();
}

// 0 is a real answer, meaning that nothing is left on the board, so "does not apply" needs the
// separate value -1. A missing helper, or a level without that target, gives -1 too.
int GameTargetItem::spreadingCount() const {
    const BoardPlayModel *level = BoardPlayModel::instance();
    if (code_ == DarkCloudsGoal) {
        const auto *clouds = level->getImprisonParser<ParseImprison>();
        return clouds && clouds->getHasDarkCloudsTarget() ? clouds->getAllDarkCloudsCount() : -1;
    }
    if (code_ == SoapBubble) {
        const auto *bubbles = level->getSoapBubbleHelper<SoapBubbleHelper>();
        return bubbles && bubbles->getHasSoapBubbleTarget() ? bubbles->getAllSoapBubbleCount() : -1;
    }
    // Clouds and soap bubbles are known by their code alone, but oil needs the type as well. It is
    // tested first, so only the code of a Floor goal is looked up as a floor.
    if (type_ != TargetData::Floor || bottomEle2BottomEleType(code_) != OilFloor) return -1;
    const auto *oil = level->getOilHelper<OilHelper>();
    return oil && oil->getHasOilTarget() ? oil->getAllOilCount() : -1;
}

void GameTargetItem::updateNumberDisplay() {
    const int count = spreadingCount();
    if (count < 0) return;
    count_ = count;
    // Nothing is written at 0; swapping the number for the tick is left to playAnimation.
    if (label_ && count != 0) label_->setString(num2str(count));
}

// All of them.

GameTargetBoard *GameTargetBoard::create() { return createRef<GameTargetBoard>(); }

bool GameTargetBoard::init() {
    setAnchorPoint({0.5f, 0.5f});
    Sprite *background = addPicture(this, "game/target_board.png", {});
    if (background) setContentSize(background->getContentSize());
    const Vec2 middle = getContentSize().half();
    if (background) background->setPosition(middle);
    addText(this, gameText("goal_title"), middle + TitlePlace, TitleText);

    const std::vector<TargetData> &goals = BoardPlayModel::instance()->getTargets();
    const std::size_t count = std::min(goals.size(), MostGoals);
    // One number above 99 shrinks the labels of all items, so that they stay alike. Goals beyond
    // the fourth are not looked at.
    const bool bigNumbers = std::any_of(goals.begin(), goals.begin() + std::ptrdiff_t(count),
                                        [](const TargetData &goal) { return goal.getNumber() > BigNumber; });
    for (std::size_t i = 0; i < count; ++i) {
        const TargetData &goal = goals[i];
        GameTargetItem *item = GameTargetItem::create(goal.getType(), goal.getCode(), goal.getNumber(), bigNumbers);
        item->setPosition(middle + Vec2(GoalPlaces[count - 1][i], RowY));
        item->setVisible(!countsGoals()); // else it comes from the panel at the level's start
        addChild(item);
        // Every goal gets an entry, even when its picture is missing, so the indices have no gaps.
        items_.push_back(item);
    }
    return true;
}

GameTargetItem *GameTargetBoard::getTargetItem(int index) const {
    return index >= 0 && index < int(items_.size()) ? items_[std::size_t(index)] : nullptr;
}

void GameTargetBoard::refreshTargetCountDisplay() {
    for (GameTargetItem *item : items_) item->updateNumberDisplay();
}

Vec2 GameTargetBoard::getBottleneckWorldPosition() const { return convertToWorldSpace(Bottleneck); }
