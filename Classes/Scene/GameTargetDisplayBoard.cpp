/*
 * Opens a level with a panel of its goals, or of the opponent in modes that don't count goals.
 * displayTarget zooms it in, holds it for two seconds, sends the goals off and closes; a tap
 * during the hold jumps to the last two steps. Sending makes a copy of each goal picture, which
 * flies to its item on the goal board, and on landing board2TargetActionEnd reveals the items
 * there. If nothing can fly, they are revealed directly where that is needed.
 */
#include "Scene/GameTargetDisplayBoard.h"

#include "App/ActionExtension.h"
#include "App/ItemCodes.h"
#include "App/Utility.h"
#include "App/Utils.h"
#include "Engine/AnimationManager.h"
#include "Engine/MotionActions.h"
#include "Level/BoardPlayModel.h"
#include "Scene/GameLayer.h"
#include "Scene/GameTargetBoard.h"
#include "Scene/GameTargetNode.h"
#include "Scene/WindowParts.h"
#include "platform/app/Director.h"

namespace {

constexpr float HoldTime = 2, CloseTime = 0.3f;
// The path is done after 0.9 s, so the icon turns and shrinks on the spot for the last 0.1 s.
constexpr float FlightTime = 1, PathTime = 0.9f;
constexpr int FlightZ = 100;
constexpr int DarkClouds = 260;
constexpr int GoalsByCount[] = {0, 5}; // play modes

constexpr TextStyle TitleText{60, styles::Cream, styles::Brown, 4, 0, 420};
constexpr TextStyle OpponentText{30, {198, 10, 107, 255}, Color::White, 2, -2, 380};
constexpr TextStyle CountText{35, Color::White, Color::Black, 3, -1, 0, true};

constexpr float IconScale = 0.8f, IconWidth = 80, RowY = -20;
constexpr Vec2 CountOffset{20, -18}, AvatarPlace{12, 14};

const std::vector<TargetData> &levelGoals() { return BoardPlayModel::instance()->getTargets(); }

bool countsGoals() {
    const int mode = BoardPlayModel::instance()->getPlayMode();
    return mode == GoalsByCount[0] || mode == GoalsByCount[1];
}

float gapFor(std::size_t goals) { return goals == 2 ? 90.f : goals == 3 ? 50.f : goals == 4 ? 35.f : 30.f; }

GameTargetBoard *goalBoard() { return GameLayer::instance() ? GameLayer::instance()->getTargetBoard() : nullptr; }

} // namespace

GameTargetDisplayBoard *GameTargetDisplayBoard::create() { return createRef<GameTargetDisplayBoard>(); }

std::string GameTargetDisplayBoard::getTargetDisplayTitle() const { return gameText("level_target_title"); }

bool GameTargetDisplayBoard::init() {
    Sprite *background = addPicture(this, "game/target_display_board.png", {});
    if (!background) return false;
    setContentSize(background->getContentSize());
    setAnchorPoint({0.5f, 0.5f});
    background->setPosition(getContentSize().half());
    if (countsGoals())
        addGoals();
    else
        addOpponent();
    // Lets the fade in closing take the children along with the panel.
    setCascadeOpacityEnabled(true);
    listenForTap();
    return true;
}

void GameTargetDisplayBoard::addOpponent() {
    const auto [width, height] = getContentSize();
    addText(this, getTargetDisplayTitle(), {width * 0.5f, height * 0.85f}, TitleText);
    Sprite *frame = addPicture(this, "Tutorial/guide_avatar_board.png", {width * 0.235f, height * 0.41f});
    // Only role 0 has an avatar and a text; the others get the title and an empty frame.
    if (!frame || BoardPlayModel::instance()->getRoleIndex() != 0) return;
    frame->setCascadeOpacityEnabled(true);
    if (Sprite *avatar = addPicture(frame, "Character/icon_witch1.png", AvatarPlace)) avatar->setAnchorPoint({0, 0});
    addText(this, gameText("level_target_witch1_desc"), {width * 0.51f + 25, height * 0.445f}, OpponentText);
}

void GameTargetDisplayBoard::addGoals() {
    const Vec2 middle = getContentSize().half();
    addText(this, getTargetDisplayTitle(), middle + Vec2(0, 210), TitleText);
    const std::vector<TargetData> &goals = levelGoals();
    const float count = float(goals.size()), gap = gapFor(goals.size());
    // Centres the row for two or more goals. On a panel 600 wide, three goals need 240 for the
    // icons and 100 for the gaps: (600 - 121 - 240 - 100) / 2 + 94.5 = 164, and the next ones
    // stand at 294 and 424.
    const float row = (getContentSize().width - 121 - IconWidth * count - gap * (count - 1)) / 2 + 40 + 54.5f;
    Vec2 place = middle + Vec2(0, RowY);
    if (goals.size() != 1) place.x = row;
    for (std::size_t i = 0; i < goals.size(); ++i, place.x += gap + IconWidth) {
        if (GameTargetNode *icon = GameTargetNode::create(goals[i].getType(), goals[i].getCode(), false, 0)) {
            icon->setPanelScale(IconScale);
            icon->setPosition(place);
            addChild(icon);
            // The index is stored because a goal without a picture is skipped, after which
            // positions in goals_ no longer match those on the goal board. Its place and its
            // number stay.
            goals_.push_back({int(i), icon});
        }
        if (const int number = goals[i].getNumber()) addText(this, num2str(number), place + CountOffset, CountText);
    }
}

void GameTargetDisplayBoard::listenForTap() {
    TouchListener *listener = TouchListener::create();
    listener->swallows = [] { return true; };
    listener->onBegan = [this](const Touch &) { return canSkip_; };
    listener->onEnded = [this](const Touch &touch) {
        // canSkip_ is asked again on release, since the hold may have ended while the finger was
        // down. The goals would otherwise be sent twice.
        if (!canSkip_ || !Utility::nodeTouched(this, touch)) return;
        // Drops the rest of displayTarget's sequence, which would send the goals and close a
        // second time.
        stopAllActions();
        sendGoals();
        runAction(closing());
    };
    Director::instance().touches().add(listener, this);
}

void GameTargetDisplayBoard::displayTarget() {
    setScale(0.8f);
    // Taps count only after the zoom-in, and until sendGoals clears the flag.
    runAction(act::sequence({
        ActionExtension::actionZoomInWithEase(0.1f, 0.1f, 1.02f, 2.5f),
        act::call([this] { canSkip_ = true; }),
        act::wait(HoldTime),
        act::call([this] { sendGoals(); }),
        closing(),
    }));
}

void GameTargetDisplayBoard::sendGoals() {
    canSkip_ = false;
    playAnimationBoard2Target();
}

Action *GameTargetDisplayBoard::closing() {
    // The removal stands last because it ends the panel and its actions; the hand-over has to come
    // before it.
    return act::sequence({
        act::together({ActionExtension::actionZoomOutWithEase(0.1f, 0.1f, 1.02f, 2.5f), act::fadeOut(CloseTime)}),
        act::call([] {
            if (GameLayer *level = GameLayer::instance()) level->disposePreSelectedPower();
        }),
        act::removeSelf(),
    });
}

void GameTargetDisplayBoard::playAnimationBoard2Target() {
    const std::vector<TargetData> &goals = levelGoals();
    const bool onlyClouds = goals.size() == 1 && goals[0].getCode() == DarkClouds;
    if (goals_.empty()) {
        // Items start hidden in modes that count goals, so they must be revealed even when nothing
        // flies. A level whose single goal is dark clouds gets the same in the other modes.
        if (countsGoals() || onlyClouds) board2TargetActionEnd();
        return;
    }
    bool flying = false;
    // flyToGoal stands before the ||, or the first successful flight would keep the remaining
    // goals from starting.
    for (const auto &[index, icon] : goals_) flying = flyToGoal(index, icon) || flying;
    if (!flying) board2TargetActionEnd();
}

bool GameTargetDisplayBoard::flyToGoal(int index, GameTargetNode *shown) {
    // The goal board holds at most four items while the panel lists all goals. A fifth one finds
    // no item, doesn't fly and fades with the panel.
    GameTargetItem *goal = goalBoard() ? goalBoard()->getTargetItem(index) : nullptr;
    const int type = shown->getTargetType(), code = shown->getTargetCode();
    GameTargetNode *icon = goal ? GameTargetNode::create(type, code, false, 0) : nullptr;
    if (!icon) return false;

    const bool flower = type == TargetData::Item && itemCode2ItemType(code) == FlowerType;
    const float scale = shown->getScale();
    const Size size = shown->getContentSize();
    icon->setScale(scale);
    icon->setAnchorPoint(flower ? Vec2(0.5f, 0.5f) : Vec2());
    // Flowers are placed by their middle, other goals by their lower left corner. A picture 100
    // wide and high, at scale 0.8 and centred on (200, 100), has that corner at (160, 60).
    icon->setPosition(convertToWorldSpace(flower ? shown->getPosition()
                                                 : shown->getPosition() - Vec2(size.width, size.height) * (scale / 2)));
    const Vec2 start = icon->getPosition(), end = goal->getTargetWorldPosition(flower ? Vec2(27.5f, 27.5f) : Vec2());
    // The curve first swings 200 to the left of the start and then comes in from the lower left of
    // the goal.
    const BezierPath path{end, start - Vec2(200, 0), end - Vec2(50, 50)};
    // Each landing reveals the whole board, not just its own goal. All flights take the same
    // second, so they land together.
    icon->runAction(act::sequence({
        act::together({BezierEase::create(PathTime, AnimationManager::getLeftBezierPoint(start.x, path), path),
                       act::rotateBy(FlightTime, flower ? 720 : 360),
                       act::scaleTo(FlightTime, flower ? 0.54f : 0.6f * shown->panelFactor())}),
        act::call(board2TargetActionEnd),
        act::removeSelf(),
    }));
    // The copy belongs to the level and not to the panel, which is removed before the flight is
    // over.
    GameLayer::instance()->addChild(icon, FlightZ);
    shown->stopAllActions();
    shown->setVisible(false);
    return true;
}

void GameTargetDisplayBoard::board2TargetActionEnd() {
    const GameTargetBoard *board = goalBoard();
    // Ends at the first null, which getTargetItem gives past the last item; without a board it
    // ends at once. Several flights run this repeatedly, which only restarts the bounces and asks
    // for the sound again.
    for (int i = 0; GameTargetItem *goal = board ? board->getTargetItem(i) : nullptr; ++i) {
        goal->setVisible(true);
        goal->Board2TargetEndAnimation();
    }
}
