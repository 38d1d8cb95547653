// The help beside the board while a booster waits for its target.

#include "App/Enrolment.h"
#include "App/PowerModel.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/BoardRoundingSquare.h"
#include "Level/BoardPlayModel.h"
#include "Scene/BoosterBar.h"
#include "Scene/GameLayer.h"
#include "Scene/LevelTutorial.h"
#include "Scene/SceneEnrolment.h"
#include "Scene/WindowParts.h"
#include "platform/action/Actions.h"
#include "platform/app/Director.h"
#include "platform/base/Files.h"
#include "platform/scene/Clipping.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace {

// Shows the help for a chosen booster beside the board, and the ring round the board.
// createPowerSelectingLayer loads the booster's section into the tutorial source, puts the result
// in help_ and hangs the demonstration, the name and the tip on it. removePowerSelectingLayer
// undoes this and has reloadTutorial put the level's own tutorial back into the source. A non-null
// help_ or ring_ is the sign that one is showing, and further calls to show it then do nothing.
constexpr int HelpZ = 400, RingZ = 401, BoardZ = 1, BoardAboveTopBarZ = 19;
constexpr float DemoScale = 0.55f, GroundScale = 0.56f, FadeTime = 0.8f;
constexpr float FromTopBar = 182, AboveBoard = 17;
constexpr Vec2 NamePlace{258, 150};
constexpr float NameShare = 0.45f, TipShare = 0.52f; // of the screen's width
constexpr Color FrameColor{62, 191, 169, 255}, TextLine{62, 80, 144, 255};
constexpr TextStyle HelpText{35, Color::White, TextLine, 2, 2};

// Sections of the help's file.
struct HelpKey {
    int boosterId;
    const char *key;
};
// A booster without a row here gets no help: loadHelp returns null and createPowerSelectingLayer
// stops there.
constexpr HelpKey HelpKeys[] = {{BoosterBar::SpoonId, "spoon"},
                                {BoosterBar::CrossBombId, "bomb"},
                                {BoosterBar::StormId, "lollipop"},
                                {BoosterBar::GloveId, "glove"}};

LevelTutorial *loadHelp(TutorialSource *source, int boosterId) {
    const auto *row = std::ranges::find(HelpKeys, boosterId, &HelpKey::boosterId);
    // The search gives the end of the table for an unknown id, so this test must come before
    // row->key is read.
    if (!source || row == std::end(HelpKeys)) return nullptr;
    // The copy in the writable folder wins; the bundled file is read only when that copy does not
    // load.
    const bool loaded = source->loadConfig(Files::writableDir() + "tutorial.json", row->key) ||
                        source->loadConfig("data/tutorial.json", row->key);
    return loaded ? source->createTutorial() : nullptr;
}

void fadeIn(Node *node) {
    node->setOpacity(0);
    node->runAction(act::fadeIn(FadeTime));
}

void addHelpText(Node *help, const std::string &text, Vec2 place, float width, float scale) {
    Label *label = addText(help, text, place, HelpText);
    if (!label) return;
    label->setAnchorPoint({0, 0.5f});
    label->setScale(scale);
    label->setDimensions(width / scale, 0);
    label->setAlignment(HAlign::Left, VAlign::Centre);
    fadeIn(label);
}

std::string nameOf(const GamePowerData &power) {
    const auto &shopName = enrolment().boosterNameKey;
    const std::string key = shopName ? shopName(power.getPowerID()) : "";
    // With no shop hook, or an empty key from it, the power's own name with "_name" added is
    // looked up.
    return gameText(key.empty() ? power.getName() + "_name" : key);
}

// False when it has nothing to show.
bool addDemonstration(Node *help, int slot, Vec2 place) {
    Sprite *ground = addPicture(help, "UI/Window/guide_bg.png", {});
    if (!ground) return false;
    ground->setAnchorPoint({0, 0});
    ground->setScale(GroundScale);
    const Size size = ground->getContentSize();
    // The ground is scaled 0.01 more than the demonstration, and moving it back by 0.005 of its
    // unscaled size splits the surplus over both sides. A picture 400 wide shows 224 against 220
    // and moves by 2.
    ground->setPosition(place - Vec2(size.width, size.height) * 0.005f);
    fadeIn(ground);

    const auto &make = sceneEnrolment().boosterDemo;
    Node *board = make ? make(slot, FrameColor) : nullptr;
    Sprite *window = Sprite::create("UI/Window/guide_mask.png");
    // The ground already hangs in the help at this point, so it stays there although the caller
    // gets false and adds no texts.
    if (!board || !window) return false;
    window->setAnchorPoint({0, 0});
    // This offset is in the clip's coordinates and shrinks with it: 4 becomes 2.2 on screen.
    window->setPosition(4, 4);
    ClippingNode *clip = ClippingNode::create(window);
    clip->setAlphaThreshold(0);
    clip->setPosition(place);
    clip->setScale(DemoScale);
    clip->addChild(board);
    help->addChild(clip);
    return true;
}

} // namespace

void GameLayer::createPowerSelectingLayer(int boosterId, int slot) {
    // The help never covers a running tutorial, and a second call keeps the help that is up.
    if (tutorial_ || help_) return;
    const auto &source = sceneEnrolment().tutorials;
    help_ = loadHelp(source ? source() : nullptr, boosterId);
    // The attempt may have displaced the level's tutorial in the source, so it is loaded again
    // even though nothing is shown.
    if (!help_) return reloadTutorial();
    addChild(help_, HelpZ);
    board_->setLocalZOrder(BoardAboveTopBarZ);
    help_->nextStepHandler(nullptr);

    const GamePowerData *power = PowerModel::instance()->getGamePowerData(boosterId);
    if (!power) return;
    const auto [width, height] = Director::instance().getWinSize();
    // At 720 by 1280 this gives 67.5 + 13.5 = 81. On a wide, low screen the limit in place takes
    // over: 640 by 960 gives 80, but 640 * 0.48 - 258 leaves 49, so that the tip still ends within
    // the screen.
    const float x = width * 90 / height * 1.333f + std::max(0.f, width - 666) * 0.25f;
    // Decides whether the top bar stays. A height of 1280 gives 17.68, just over AboveBoard, so
    // the bar is shown; 1200 gives 5.2, so the bar goes and the help stands 17 above the board.
    const float offset = height * 0.156f - FromTopBar;
    const Vec2 place(std::min(x, width * (1 - TipShare) - NamePlace.x),
                     board_->convertToWorldSpace(cellCorner({0, -1})).y + std::max(offset, AboveBoard));
    if (!addDemonstration(help_, slot, place)) return;
    showTopBar(offset >= AboveBoard); // else there is only room for one of them
    const Vec2 title = place + NamePlace;
    addHelpText(help_, nameOf(*power), title, width * NameShare, 1);
    addHelpText(help_, gameText(power->getName() + "_selecting_tip"), title - Vec2(0, 90), width * TipShare, 0.6f);
}

void GameLayer::removePowerSelectingLayer() {
    if (!help_) return;
    // help_ is null before the node is taken away, so nothing called from the removal can reach
    // the old help through it.
    std::exchange(help_, nullptr)->removeFromParent();
    showTopBar(true);
    if (board_) board_->setLocalZOrder(BoardZ);
    reloadTutorial();
}

// The help took its place, and it may still be due at a later move.
void GameLayer::reloadTutorial() {
    const auto &source = sceneEnrolment().tutorials;
    // Does nothing unless disposePreSelectedPower had loaded a tutorial for this level. The flag
    // stays as it was, whatever this load returns.
    if (tutorialLoaded_ && source) source()->loadConfig(BoardPlayModel::instance()->getCuMap(), "tutorial");
}

void GameLayer::showSelectingPowerAnimation() {
    if (ring_) return;
    const auto corner = [this](int x, int y) {
        return board_->convertToWorldSpace(cellCorner(Vec2(float(x), float(y))));
    };
    // Rows count downwards and cellCorner gives a cell's lower left corner, so the upper right end
    // of the board is one column further and one row higher. With columns 0 to 8 the width runs
    // from corner 0 to corner 9, which is nine cells.
    const Vec2 high = corner(board_->getRightEdge() + 1, board_->getTopEdge() - 1);
    const Vec2 low = corner(board_->getLeftEdge(), board_->getBottomEdge());
    ring_ = BoardRoundingSquare::create(high.x - low.x - 10, high.y - low.y + 10);
    if (!ring_) return;
    // The ring is 10 narrower and 10 taller than the board; this shift shares that out, 5 inwards
    // at each side and 5 outwards above and below.
    ring_->setPosition(low + Vec2(5, -5));
    addChild(ring_, RingZ);
}

void GameLayer::hideSelectingPowerAnimation() {
    // The pointer is cleared at once, so a new ring can be made while the old one is still going.
    if (ring_) std::exchange(ring_, nullptr)->disappearGradually();
}
