#pragma once

#include "Board/Cells.h"
#include "Board/LevelStage.h"
#include "Level/LevelListener.h"
#include "platform/scene/Layer.h"

#include <vector>

class BaseCharacter;
class Board;
class BoardRoundingSquare;
class BoosterBar;
class GameStepBoard;
class GameStick;
class GameTargetBoard;
class LevelTutorial;
class PowerBoardController;
class SimpleButton;
class SpecialDropTileNotice;
class Sprite;

// The level's scene: lays out the screen, turns touches into moves, and answers what the board asks.
class GameLayer : public Layer, public LevelStage, private LevelListener {
public:
    static constexpr int PauseWindowTag = 20200;
    static constexpr char WinWindowName[] = "WinWindow";

    // Layout and lifetime (GameLayer.cpp).
    static Scene *scene();        // a new one for the level that the play model holds; null when it can't be built
    static GameLayer *instance(); // the running level's, or null
    static GameLayer *create();
    bool init();
    ~GameLayer() override;
    void initBackground();
    void goToMapLayer();
    void clearBeforeSwitchLayer();
    void replay(); // the level as the play model holds it now
    BaseCharacter *createRole(Vec2 position) const;
    void updateLevelLable() {}

    Board *getBoard() const { return board_; }
    BoosterBar *getGamePowerBoard() const { return boosterBar_; }
    PowerBoardController *getPowerBoardController() const;
    SimpleButton *getPauseButton() const { return pauseButton_; }
    GameStick *getTopStick() const { return topStick_; }
    GameStepBoard *getStepBoard() const { return stepBoard_; }
    GameTargetBoard *getTargetBoard() const { return targetBoard_; }
    BaseCharacter *getCharacter() const { return character_; }
    const std::vector<SpecialDropTileNotice *> &getSpecialDropTileNotice() const { return dropNotices_; }
    const std::vector<Sprite *> &getGingerCreamSprite() const { return gingerMarkers_; }

    // Touches (GameLayerTouch.cpp).
    bool onTouchBegan(const Touch &touch) override;
    void onTouchMoved(const Touch &touch) override;
    void onTouchEnded(const Touch &touch) override;
    void tryToSelectItem(Vec2 cell);
    void exchangeAdjacentBaseItem(Vec2 from, Vec2 to); // swaps, or nudges the first piece
    void playInvalidMoveAnimation(Vec2 from, Vec2 to);
    void stopBloomStatus();
    void showBloomStatus(Vec2 cell);
    void checkSuperItem(Vec2 cell, bool &goesOn); // false once it has fired
    void clearSelectedStatus();
    void clearBoostItemSeletedStatus(Vec2 cell) override;
    Vec2 getSelectedCell() const { return selectedCell_; }

    // Level start (GameLayerStart.cpp).
    void displayTarget() override;
    void disposePreSelectedPower() override;
    void createTutorialLayer();
    void removeTutorialLayer();
    LevelTutorial *getTutorialLayer() const { return tutorial_; }
    void addMapPowerDisposeBoard() override;
    bool isHasCreatedMapPowerDisposeBoard() const override { return playInCreated_; }
    void startPlay(); // all that the level begins with is there
    void setHasCreatedMapPowerDisposeBoard(bool on) { playInCreated_ = on; }
    bool getLoadTutorialConfig() const { return tutorialLoaded_; }
    void setLoadTutorialConfig(bool on) { tutorialLoaded_ = on; }
    void createGemTutorial() {}

    // A booster's help (GameLayerHelp.cpp). The slot is the tapped one; with -1 nothing plays.
    void createPowerSelectingLayer(int boosterId, int slot);
    void removePowerSelectingLayer();
    LevelTutorial *getPowerSelectingLayer() const { return help_; }
    void showSelectingPowerAnimation(); // a ring of stars around the board
    void hideSelectingPowerAnimation() override;

    // Windows and overlays (GameLayerOverlays.cpp).
    void onPauseButtonPressed(Ref *sender);
    void onKeyReleased(KeyEvent &event) override;
    void openWinWindow() override;
    void openAddFiveStepWindow() override;
    void openReshuffleFailWindow() override;
    void showSlogan(int kind) override;
    void showSkipBonusTimeButton() override;
    void offerBonusAd() override;
    void onSkipBonusTimeButtonTouched(Ref *sender);
    void hideSkipBonusTimeButton() override;
    void updateSpecialDropTileNotice(bool hideAll) override;
    void playSpecialDropNotice(int index) override;
    void tryGenerateADGiftBox(Vec2 world) override;
    Vec2 getADGiftBoxDestPos() const; // on the screen
    void updateGingerCreamAndArrow() override;
    void clearGingerCreamAndArrow() override;

    // What the board asks of the top bar, the mascot and the tutorial.
    Node *getNode() override { return this; }
    void onStepPost() override;
    void onStepEnd() override;
    void onSweetTime() override;
    void onGameWin() override;
    void onGameLose() override;
    bool hasTutorial() const override { return tutorial_ != nullptr; }
    void onTutorialStable() override;
    bool isTutorialSwap() const override;
    TutorialSwap getTutorialSwap() const override;
    bool hasStepBoard() const override { return true; }
    void updateStepBoard() override;
    void addFlyingStep(int moves, float seconds) override;
    void onFlyingStepArrived(int moves) override;
    float getRestFlyingTime() const override;
    Vec2 getStepLabelWorldPosition() const override;
    void refreshTargetCountDisplay() override;
    Vec2 getGoalWorldPosition(int goal) const override;
    Vec2 getGoalNeckWorldPosition() const override;
    void runCollectAnimation(int goal, Vec2 cell, int type, int code, Vec2 offset, float scale,
                             ClearedGroup group) override;
    void runItemNumAppearAnimation(int count, Vec2 cell, int color) override;
    void collectJam(int goal, Vec2 world) override;
    void onItemCollected(int goal, Ref *record) override;
    bool useFreeCrossPower(Vec2 cell) override;

private:
    void placeBoard();
    void readTutorialAhead(); // its pictures
    void reloadTutorial();
    void addTopBar();
    void addPauseButton();
    void addBoardSprites(const std::vector<Sprite *> &sprites, int z);
    void retire(); // ends all that runs in the level; its pictures stay for the last frame
    Vec2 boardToLayer(Vec2 boardPosition) const;

    bool touchWithBooster(Vec2 cell); // true when it was used
    void dragGlove(const Touch &touch);
    void onBoosterUsed();
    bool mayPlay() const; // the board takes moves now
    bool isHeld(Vec2 cell) const;
    bool canExchange(Vec2 from, Vec2 to) const;
    void fireBoost(Vec2 cell);
    void markTutorialActionDone();

    void closePauseWindow();
    void showTopBar(bool visible);

    void onMoveTaken() override;
    void onScoreChanged(int score) override;

    // Children.
    Board *board_ = nullptr;
    BoosterBar *boosterBar_ = nullptr;
    SimpleButton *pauseButton_ = nullptr, *skipButton_ = nullptr;
    GameStick *topStick_ = nullptr;
    GameStepBoard *stepBoard_ = nullptr;
    GameTargetBoard *targetBoard_ = nullptr;
    BaseCharacter *character_ = nullptr;
    LevelTutorial *tutorial_ = nullptr, *help_ = nullptr;
    BoardRoundingSquare *ring_ = nullptr;
    Node *skipLayer_ = nullptr;
    std::vector<SpecialDropTileNotice *> dropNotices_;
    std::vector<Sprite *> gingerMarkers_;

    bool tutorialLoaded_ = false, playInCreated_ = false;
    Vec2 touchCell_ = NoCell, movedCell_ = NoCell, selectedCell_ = NoCell;
};
