/*
 * Draws a window's panel with up to four goals, or with the gold reward. init picks the background
 * by kind and takes its size, which must come first because updateContent places everything from
 * the middle of that size. The goals and their totals come from BoardPlayModel, what is left of
 * them from WinConditionManager, matched by index.
 */
#include "Scene/TargetItemBoard.h"

#include "App/Utils.h"
#include "Level/BoardPlayModel.h"
#include "Level/LevelListener.h"
#include "Level/WinConditionManager.h"
#include "Scene/GameTargetNode.h"
#include "Scene/WindowParts.h"
#include "platform/base/Format.h"

#include <algorithm>
#include <iterator>

namespace {

constexpr std::size_t MostGoals = 4;

// The kind is the index into Looks, so the unused kind 0 has an empty row. Within places the first
// index is the number of goals less one: three goals on the OutOfMoves panel stand at -125, 0 and
// 125.
struct Look {
    const char *background;
    float rowY, iconScale;
    float places[MostGoals][MostGoals]; // by the number of goals, from the middle
};
// By kind.
constexpr Look Looks[] = {
    {},
    {"window/maplevel/goal_board.png", 0, 0.7f, {{0}, {-75, 75}, {-115, 0, 115}, {-150, -50, 50, 150}}},
    {"window/addfivestep/target_board.png", 15, 0.8f, {{0}, {-80, 80}, {-125, 0, 125}, {-165, -55, 55, 165}}},
    {"window/win/goal_board.png", 0, 0.7f, {{0}, {-55, 55}, {-95, 0, 95}, {-135, -45, 45, 135}}},
    {"window/win/goal_board.png", 0, 0, {}},
};

constexpr TextStyle TitleText{40, styles::Brown, Color::White, 0, 0, 300};
constexpr TextStyle CountText{33, Color::White, Color::Black, 2, -1, 0, true};
constexpr TextStyle DoneText{30, {205, 50, 93, 255}, Color::White, 2, 0, 0, true};
constexpr TextStyle GoldText{38, Color::White, Color::Black, 2, -1, 0, true};
constexpr float GoldWidth = 80;
constexpr char Tick[] = "window/win/gou.png", Cross[] = "window/addfivestep/img_x.png";

// In the other play modes the number labels are still made and listed, but hidden.
bool countsGoals() {
    const int mode = BoardPlayModel::instance()->getPlayMode();
    return mode == 0 || mode == 5;
}

// A goal that the manager doesn't list counts as done, and a number below zero as zero.
int leftOf(std::size_t goal) {
    const std::vector<TargetData> &goals = WinConditionManager::instance()->getTargets();
    return goal < goals.size() ? std::max(0, goals[goal].getNumber()) : 0;
}

} // namespace

TargetItemBoard *TargetItemBoard::create(int kind) { return createRef<TargetItemBoard>(kind); }

bool TargetItemBoard::init(int kind) {
    if (kind < BeforeLevel || kind > WonWithGold) return false;
    kind_ = kind;
    Sprite *background = addPicture(this, Looks[kind].background, {});
    if (!background) return false;
    setContentSize(background->getContentSize());
    setAnchorPoint({0.5f, 0.5f});
    const Vec2 middle = getContentSize().half();
    background->setPosition(middle);
    if (kind == BeforeLevel) addText(this, gameText("target_item_board_title"), middle + Vec2(0, 85), TitleText, 2);
    updateContent();
    return true;
}

void TargetItemBoard::updateContent() {
    if (kind_ == WonWithGold) return addGold();
    const Look &look = Looks[kind_];
    const std::vector<TargetData> &goals = BoardPlayModel::instance()->getTargets();
    // Goals after the fourth are not shown. With no goals the loop is skipped, so count - 1 is not
    // used as an index.
    const std::size_t count = std::min(goals.size(), MostGoals);
    for (std::size_t i = 0; i < count; ++i) {
        const Vec2 place = getContentSize().half() + Vec2(look.places[count - 1][i], look.rowY);
        if (GameTargetNode *icon = GameTargetNode::create(goals[i].getType(), goals[i].getCode())) {
            icon->setPanelScale(look.iconScale);
            icon->setPosition(place);
            addChild(icon);
            icons_.push_back(icon);
        }
        // On the Won panel each shown goal gets a tick without a look at what is left. On the
        // others a goal whose number is 0 gets neither label nor mark.
        if (kind_ == Won)
            addPicture(this, Tick, place + Vec2(20, -20));
        else if (const int number = goals[i].getNumber())
            addCount(place, number, leftOf(i));
    }
}

// Before the level this is the plain total. After it, a total of 20 with 5 left reads "15/20"
// beside a cross; with 0 left the label is hidden and a tick says enough.
void TargetItemBoard::addCount(Vec2 place, int number, int left) {
    const bool before = kind_ == BeforeLevel;
    Label *label = before ? addText(this, num2str(number), place + Vec2(20, -16), CountText)
                          : addText(this, formatText("%d/%d", number - left, number), place + Vec2(0, -55), DoneText);
    if (label) {
        label->setVisible(countsGoals() && (before || left > 0));
        numbers_.push_back(label);
    }
    if (before) return;
    if (Sprite *mark = addPicture(this, left > 0 ? Cross : Tick, place + Vec2(35, -20))) mark->setScale(0.75f);
}

void TargetItemBoard::addGold() {
    const Vec2 middle = getContentSize().half();
    fitWidth(addPicture(this, "UI/general_gold_icon.png", middle), GoldWidth);
    const int reward = WorldRewards::current().hardCurrency;
    // Without a reward the coin stands alone and numbers_ stays empty.
    Label *label = reward ? addText(this, num2str(reward), middle + Vec2(0, -30), GoldText) : nullptr;
    if (label) numbers_.push_back(label);
}
