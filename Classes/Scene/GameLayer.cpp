/*
 * Builds the level's screen, fits the board between the top and bottom bars, and hands what the
 * board reports on to the step board, the goals and the mascot. scene() ends the old level, has
 * the new layer laid out, enters it as the level stage and only then fills its board. The pointer
 * to the running level is shared by scene(), retire() and the destructor, so that an old layer
 * still waiting to be destroyed leaves its successor alone.
 */
#include "Scene/GameLayer.h"

#include "App/BIModel.h"
#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/ItemPool.h"
#include "Board/TilePool.h"
#include "Engine/AnimationManager.h"
#include "Engine/SceneChange.h"
#include "Engine/Show.h"
#include "Engine/SimpleButton.h"
#include "Level/BoardPlayModel.h"
#include "Level/LevelListener.h"
#include "Level/WinConditionManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Scene/BoosterBar.h"
#include "Scene/GameStepBoard.h"
#include "Scene/GameStick.h"
#include "Scene/GameTargetBoard.h"
#include "Scene/GirlCharacter.h"
#include "Scene/SceneEnrolment.h"
#include "platform/app/Director.h"
#include "platform/render/PictureGroups.h"

#include <algorithm>

namespace {

// Order among the layer's children: the booster bar covers the board and top bar, and the pause
// button lies above the bar.
enum LayerZ {
    BackgroundZ = -1,
    BoardZ = 1,
    TopBarZ = 18,
    StepBoardZ = 20,
    MascotZ = 20,
    TargetBoardZ = 25,
    BagArrowsZ = 30,
    BoosterBarZ = 31,
    PauseButtonZ = 32,
};
constexpr float LevelTimeScale = 1.25f;
constexpr int LevelAdPlace = 2;

// Windows that may open over the level.
constexpr const char *WindowFolders[] = {"window/common/", "window/pause/",    "window/addfivestep/", "window/msgbox/",
                                         "window/win/",    "window/maplevel/", "window/goldmall/",    "window/buy/"};

// The board's room.
constexpr float TallShape = 1.5f, TallPart = 926.f / 1280, SquareRoom = 680, TopBar = 205;
constexpr float SideMargins = 40, TopMargin = 60;

GameLayer *running = nullptr;

} // namespace

GameLayer *GameLayer::instance() { return running; }

GameLayer *GameLayer::create() { return createRef<GameLayer>(); }

// The old level is retired before the new layer is created, because both use the same pools,
// dispose helper and stage. During init, instance() is therefore null. When the layer can't be
// created or its board can't be filled, null is returned and no level is running; the old one does
// not come back.
Scene *GameLayer::scene() {
    if (running) running->retire();
    GameLayer *layer = create();
    if (!layer) return nullptr;
    running = layer;
    LevelStage::enter(layer);
    if (!layer->board_->updateContent()) {
        layer->retire();
        return nullptr;
    }
    Scene *scene = Scene::create();
    scene->addChild(layer);
    return scene;
}

GameLayer::~GameLayer() {
    Director::instance().events().ignoreAll(this);
    // A retired layer has done its clean-up already and may die after the next level has begun.
    // Without this check, gameEnd would then end the new level's disposals.
    if (running != this) return;
    running = nullptr;
    ItemDisposeHelper::getInstance()->gameEnd(); // what still waits there must not reach the next level
}

// The order matters: the pools are emptied before the board is created, the booster bar is placed
// before placeBoard and addPauseButton measure it, and the board is placed before addBoardSprites
// converts positions from it.
bool GameLayer::init() {
    Layer::init();
    setAlreadyShowWinWindow(true); // until there is a win to show
    WinConditionManager::instance()->init();
    const SceneEnrolment &later = sceneEnrolment();
    ItemPool::instance()->clear();
    TilePool::instance()->clear();

    boosterBar_ = later.boosterBar ? later.boosterBar() : nullptr;
    // The plain bar stands in when no other is enrolled or the enrolled one yields null, so the
    // rest of the layer can use boosterBar_ without a check.
    if (!boosterBar_) boosterBar_ = BoosterBar::create();
    boosterBar_->setAnchorPoint({0, 0});
    boosterBar_->setPosition(0, getAdBannerHeightInWinSize(LevelAdPlace));
    addChild(boosterBar_, BoosterBarZ);
    board_ = Board::create();
    addChild(board_, BoardZ);
    placeBoard();

    initBackground();
    addTopBar();
    addPauseButton();
    setTouchEnabled(true);
    setKeyEnabled(true);

    StreakService *streak = later.streak ? later.streak() : nullptr;
    if (streak && BoardPlayModel::instance()->getActivityIndex() == 0 && streak->getIsActivityOpen()) {
        streak->interruptCombo();
        PictureGroups::readAhead("UI/Inspire/"); // of what it brings onto the board
    }
    for (const char *folder : WindowFolders) PictureGroups::readAhead(folder);
    readTutorialAhead();
    SoundModel::instance()->playBackgroundMusic("Music/Music/normalGame.mp3", true);
    BIModel::instance()->logGameStart();
    BIModel::instance()->logLevelStart();
    if (later.bagArrows) addBoardSprites(later.bagArrows(), BagArrowsZ);
    // The scheduler belongs to the director and not to this layer, so the faster time lasts until
    // clearBeforeSwitchLayer sets it back to 1.
    Director::instance().scheduler().setTimeScale(LevelTimeScale);
    if (later.showBanner) later.showBanner(LevelAdPlace);
    return true;
}

// As large as the room between the two bars allows, in its middle.
void GameLayer::placeBoard() {
    const auto [width, height] = Director::instance().getWinSize();
    const float banner = getAdBannerHeightInWinSize(LevelAdPlace);
    const float bar = boosterBar_->getContentSize().height * boosterBar_->getScaleY();
    const float room = height / width >= TallShape ? height * TallPart - (height - 1280) * 0.2f
                                                   : std::min(SquareRoom, height - TopBar);
    const float free = std::trunc(room - bar - TopMargin - banner);
    const float side = width < free ? std::trunc(width - SideMargins) : free;
    // The edge is scaled along with the board, since it is taken off a position in the layer's own
    // units.
    const float scale = side / (CellSize * WindowSize), edge = getTileEdgePixel() * scale;

    board_->setScale(scale);
    board_->setPosition((width - side) / 2 - edge,
                        banner + bar + (room + 10 - bar - side - banner) / 2 - edge + (width == 720 ? 0.f : 10.f));
}

void GameLayer::initBackground() {
    const Vec2 middle = Director::instance().getWinSize().half();
    coverScreen(addPicture(this, BoardPlayModel::instance()->getGameBackground(), middle, BackgroundZ));
}

// The stick has to be placed first: the step board, the goals and the mascot all take their
// positions from it.
void GameLayer::addTopBar() {
    const Size screen = Director::instance().getWinSize();
    topStick_ = GameStick::create();
    topStick_->setPosition(screen.width / 2, screen.height);
    addChild(topStick_, TopBarZ);

    stepBoard_ = GameStepBoard::create();
    stepBoard_->updateContent();
    stepBoard_->setPosition(topStick_->getStepBoardWorldPosition());
    addChild(stepBoard_, StepBoardZ);

    targetBoard_ = GameTargetBoard::create();
    targetBoard_->setPosition(topStick_->getTargetBoardWorldPosition());
    addChild(targetBoard_, TargetBoardZ);

    character_ = createRole(topStick_->getCharacterWorldPosition());
    // No z order is given here, as createRole has set it already.
    addChild(character_);
}

void GameLayer::showTopBar(bool visible) {
    // The four pointers have different types, so the list names Node * itself. All four must
    // exist, which holds once addTopBar has run.
    for (Node *part : std::initializer_list<Node *>{topStick_, stepBoard_, targetBoard_, character_})
        part->setVisible(visible);
}

BaseCharacter *GameLayer::createRole(Vec2 position) const {
    BaseCharacter *mascot = BaseCharacter::create(BoardPlayModel::instance()->getCharacterType());
    if (!mascot) mascot = GirlCharacter::create(); // every level has one
    mascot->setAnchorPoint({0.5f, 0});
    mascot->setPosition(position);
    mascot->setLocalZOrder(MascotZ);
    mascot->onGameStarted();
    return mascot;
}

void GameLayer::addPauseButton() {
    const auto pause = [this](Ref *sender) { onPauseButtonPressed(sender); };
    pauseButton_ = SimpleButton::create("game/game_setting.png", pause, SimpleButton::Swallow);
    if (pauseButton_) {
        pauseButton_->setPosition(boosterBar_->getSettingButtonWorldPosition());
        pauseButton_->setTouchAreaScale(1.2f);
        addChild(pauseButton_, PauseButtonZ);
    }
    // On this build, going to the background calls the same handler as a tap on the button. The
    // observer captures this; retire() and the destructor both remove it.
    if (isBuildFor(AndroidStore)) Director::instance().events().observe(this, "EventEnterBackground", pause);
}

PowerBoardController *GameLayer::getPowerBoardController() const { return boosterBar_->getPowerBoardController(); }

// Goes by way of world space, so the board's scale and position are both allowed for. It needs
// board_, which is null after retire().
Vec2 GameLayer::boardToLayer(Vec2 boardPosition) const {
    return convertToNodeSpace(board_->convertToWorldSpace(boardPosition));
}

// The sprites come with positions in the board's space and become children of the layer. They are
// converted once, so moving or scaling the board later would leave them behind.
void GameLayer::addBoardSprites(const std::vector<Sprite *> &sprites, int z) {
    for (Sprite *sprite : sprites) {
        sprite->setPosition(boardToLayer(sprite->getPosition()));
        addChild(sprite, z);
    }
}

// May be called more than once: board_ is cleared after its own retire, and running is cleared
// only if it still points here. The layer itself lives on as a node until its scene lets go of it.
void GameLayer::retire() {
    ItemDisposeHelper::getInstance()->gameEnd();
    Director::instance().events().ignoreAll(this);
    cleanup();
    if (board_) board_->retire();
    board_ = nullptr;
    LevelStage::leave(this);
    if (running == this) running = nullptr;
}

void GameLayer::clearBeforeSwitchLayer() {
    ItemPool::instance()->clear();
    TilePool::instance()->clear();
    retire();
    Director::instance().scheduler().setTimeScale(1);
}

void GameLayer::goToMapLayer() {
    if (running != this || !isRunning()) return; // it is left already, or only about to come
    clearBeforeSwitchLayer();
    PictureGroups::beginScene();
    if (const auto &map = sceneEnrolment().mapScene) changeScene(map());
}

// The argument is evaluated first, so this layer is already retired by the time changeScene is
// called.
void GameLayer::replay() { changeScene(scene()); }

void GameLayer::onMoveTaken() {
    stepBoard_->runMinusOneStepAnimation();
    stepBoard_->updateContent();
    createTutorialLayer();
}

void GameLayer::onScoreChanged(int score) {
    if (Label *label = topStick_->getScoreLabel()) label->setString(num2str(score));
}

// What the board asks of the top bar and the mascot.

void GameLayer::onStepPost() { character_->onStepPost(); }
void GameLayer::onStepEnd() { character_->onStepEnd(); }
void GameLayer::onSweetTime() {
    // Sweet time does not start behind an open pause window.
    closePauseWindow();
    character_->onSweetTime();
}
void GameLayer::onGameWin() { character_->onGameWin(); }
void GameLayer::onGameLose() { character_->onGameLose(); }

void GameLayer::updateStepBoard() { stepBoard_->updateContent(); }
void GameLayer::addFlyingStep(int moves, float seconds) { stepBoard_->addFlyingStep(moves, seconds); }
void GameLayer::onFlyingStepArrived(int moves) { stepBoard_->onFlyingStepArrived(moves); }
float GameLayer::getRestFlyingTime() const { return stepBoard_->getRestFlyingTime(); }
Vec2 GameLayer::getStepLabelWorldPosition() const { return stepBoard_->getStepLabelWorldPosition(); }

void GameLayer::refreshTargetCountDisplay() { targetBoard_->refreshTargetCountDisplay(); }

// Does nothing if the target board has no item for this goal, so an unknown goal is harmless here.
// Otherwise that item is handed to the animation as its target.
void GameLayer::runCollectAnimation(int goal, Vec2 cell, int type, int code, Vec2 offset, float scale,
                                    ClearedGroup group) {
    GameTargetItem *item = targetBoard_->getTargetItem(goal);
    if (item) AnimationManager::instance()->runCollectAnimation(cell, type, code, item, offset, scale, group);
}

Vec2 GameLayer::getGoalWorldPosition(int goal) const {
    const GameTargetItem *item = targetBoard_->getTargetItem(goal);
    // Without such a goal the result is (0, 0), which a caller can't tell from a real place there.
    return item ? item->convertToWorldSpace(item->getContentSize().half()) : Vec2();
}

Vec2 GameLayer::getGoalNeckWorldPosition() const { return targetBoard_->getBottleneckWorldPosition(); }

void GameLayer::runItemNumAppearAnimation(int count, Vec2 cell, int color) {
    AnimationManager::instance()->runItemNumAppearAnimation(count, cell, color);
}

// Makes up a record of its own and takes the same way as other collected items; the position
// passed in is not used.
void GameLayer::collectJam(int goal, Vec2) {
    onItemCollected(goal, CollectedItemData::create(1, 1, 0, 0, 0, CollectedItemData::GoalsOwn));
}

void GameLayer::onItemCollected(int goal, Ref *record) {
    if (GameTargetItem *item = targetBoard_->getTargetItem(goal)) item->playAnimation(record);
}

// The use is free and the stock is not checked. The plain BoosterBar has no powers, so with it the
// answer is false and usePower is not called.
bool GameLayer::useFreeCrossPower(Vec2 cell) {
    return boosterBar_->getGamePower(BoosterBar::CrossBombId) &&
           boosterBar_->usePower(BoosterBar::CrossBombId, cell, true, false);
}
