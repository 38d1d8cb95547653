#pragma once

#include "Engine/CollectedItemData.h"
#include "platform/base/Geometry.h"

#include <vector>

class BaseItem;
class BaseTile;
class Node;
class Ref;

// What the board and its items ask of the level scene. The scene derives from this and enters while it
// runs; without one, these bodies answer, and the turn goes on by itself.
class LevelStage {
public:
    static constexpr int SameCode = -1;

    static LevelStage &instance();
    static void enter(LevelStage *stage);
    static void leave(LevelStage *stage); // does nothing when another stage has entered since

    LevelStage() = default;
    virtual ~LevelStage() { leave(this); }
    LevelStage(const LevelStage &) = delete;
    LevelStage &operator=(const LevelStage &) = delete;

    // The scene's node: effects are its children, and the end of a level is timed on it. May be null.
    virtual Node *getNode();
    static Vec2 inScene(const Node *node, Vec2 point); // a node's point, where effects rise above the board

    // Level start: the goals fly in, then play begins.
    virtual void displayTarget() { disposePreSelectedPower(); }
    virtual void disposePreSelectedPower(); // game start effects, then the first fall
    virtual bool isHasCreatedMapPowerDisposeBoard() const { return true; }
    virtual void addMapPowerDisposeBoard() {}

    // The mascot; a scene without one calls these bodies.
    virtual void onStepPost(); // enters StepEnd
    virtual void onStepEnd();  // enters CheckGameResult
    virtual void onSweetTime() {}
    virtual void onGameWin() {}
    virtual void onGameLose() {}

    // Tutorials.
    struct TutorialSwap {
        Vec2 from, to;
        std::vector<Vec2> matched;
    };
    virtual bool hasTutorial() const { return false; }
    virtual void onTutorialStable() {} // the board rests while a tutorial shows
    virtual bool isTutorialSwap() const { return false; }
    virtual TutorialSwap getTutorialSwap() const { return {}; }

    // The top bar.
    virtual bool hasStepBoard() const { return false; }
    virtual void updateStepBoard() {}
    virtual Vec2 getStepLabelWorldPosition() const { return {}; }
    // Moves that fly to the counter: they count already, and show as they arrive.
    virtual void addFlyingStep(int /*moves*/, float /*seconds*/) {}
    virtual void onFlyingStepArrived(int /*moves*/) {}
    virtual float getRestFlyingTime() const { return 0; } // until the last so far is there
    virtual void refreshTargetCountDisplay() {}
    // Flies what was cleared on a window cell to the goal of that index.
    virtual void runCollectAnimation(int goal, Vec2 /*cell*/, int /*type*/, int /*code*/, Vec2 /*offset*/ = {},
                                     float /*scale*/ = -1, ClearedGroup = {}) {
        (void)goal;
    }
    virtual Vec2 getGoalWorldPosition(int /*goal*/) const { return {}; }
    virtual Vec2 getGoalNeckWorldPosition() const { return {}; } // where things are poured into the goal board
    // Counts something cleared towards its goal and flies its picture there, or another code's. False when no goal
    // wants it.
    static bool collect(const BaseTile *from, int type, int code, int count, int shownCode = SameCode,
                        ClearedGroup group = {});
    static bool collect(const BaseItem &item, int code, int count, int shownCode = SameCode);
    // The same without a flight: the goal's number changes at once.
    static bool collectOnTheSpot(const BaseItem &item, int code, int count = 1);
    // How many pieces a match collected; colour -1 is the plain style.
    virtual void runItemNumAppearAnimation(int /*count*/, Vec2 /*cell*/, int /*color*/) {}
    virtual void collectJam(int /*goal*/, Vec2 /*world*/) {}
    // Counts at the goal at once, without a flight; a CollectedItemData.
    virtual void onItemCollected(int /*goal*/, Ref * /*record*/) {}

    // Windows and notices.
    virtual void openAddFiveStepWindow() {}
    virtual void openReshuffleFailWindow() {}
    virtual void openWinWindow() {}
    virtual void showSlogan(int /*kind*/) {}
    virtual void showSkipBonusTimeButton() {}
    virtual void hideSkipBonusTimeButton() {}
    virtual void hideSelectingPowerAnimation() {}
    virtual void tryGenerateADGiftBox(Vec2 /*world*/) {}
    virtual void updateSpecialDropTileNotice(bool /*scrolling*/) {}
    virtual void playSpecialDropNotice(int /*index*/) {}
    virtual void updateGingerCreamAndArrow() {}
    virtual void clearGingerCreamAndArrow() {}

    virtual void offerBonusAd() {}

    // The free cross bomb of a board without moves; false when there is none.
    virtual bool useFreeCrossPower(Vec2 /*cell*/) { return false; }
    virtual void clearBoostItemSeletedStatus(Vec2 /*cell*/) {}
    static bool canShowBloomStatus(const BaseItem *item);

    void resetFlags(); // a new level begins
    bool getSkipBonusTime() const { return skipBonusTime_; }
    void setSkipBonusTime(bool on) { skipBonusTime_ = on; }
    bool getPlayingWinAnimation() const { return playingWinAnimation_; }
    void setPlayingWinAnimation(bool on) { playingWinAnimation_ = on; }
    bool getCanSkipRabbitAnimation() const { return canSkipRabbitAnimation_; }
    void setCanSkipRabbitAnimation(bool on) { canSkipRabbitAnimation_ = on; }
    bool getAlreadyShowWinWindow() const { return alreadyShowWinWindow_; }
    void setAlreadyShowWinWindow(bool on) { alreadyShowWinWindow_ = on; }
    bool getAlreadyShowAddFiveWindow() const { return alreadyShowAddFiveWindow_; }
    void setAlreadyShowAddFiveWindow(bool on) { alreadyShowAddFiveWindow_ = on; }
    bool getStateTutorial() const { return stateTutorial_; } // the tutorial's swap was made
    void setStateTutorial(bool on) { stateTutorial_ = on; }

private:
    bool skipBonusTime_ = false, playingWinAnimation_ = false, canSkipRabbitAnimation_ = false;
    bool alreadyShowWinWindow_ = false, alreadyShowAddFiveWindow_ = false, stateTutorial_ = false;
};
