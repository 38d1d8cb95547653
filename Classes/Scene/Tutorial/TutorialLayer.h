#pragma once

#include "Scene/LevelTutorial.h"
#include "Scene/Tutorial/TutorialConfig.h"

class RenderTexture;
class SimpleButton;
class TutorialHand;
class TutorialPopupWindow;

// Plays the tutorial that TutorialModel holds: each step darkens the screen but for what it is about, speaks, points
// with a hand, and lets only its own touches through. One button ends it all.
class TutorialLayer : public LevelTutorial {
public:
    static TutorialLayer *create(); // null when a picture or the font is missing: nobody is held up blindly
    bool init();
    ~TutorialLayer() override;

    int getGestureType() const override { return step_.gesture.type; }
    std::vector<int> getOpenAreaTypes() const override;
    std::vector<Rect> getTouchableArea() const override { return touchable_; }
    LevelStage::TutorialSwap getSwap() const override;
    bool hasEnoughTouch() const override { return touches_ >= step_.touchCount; }
    void onActionDone() override;
    void onBoardStable() override;

    TutorialStep getCurrentStep() const { return step_; }
    int getCurTutorialStep() const { return shownSteps_; }
    int getRemoveCode() const { return removeCode_; } // told to who takes the layer away
    void setRemoveCode(int code) { removeCode_ = code; }

    std::vector<Vec2> getMatchedPoints() const; // the places of its open areas
    Vec2 getSwapPoint() const { return getSwap().from; }
    Vec2 getToSwapPoint() const { return getSwap().to; }
    bool getCancelDelay() const { return skipsDelay_; } // the next step needn't wait for the board
    void setCancelDelay(bool on) { skipsDelay_ = on; }

    // A step's way: the old one fades, the new one is fetched, its darkness comes, then its bubble and hand.
    void nextStepHandler(Ref *sender) override;
    void nextStepPreHandler(Ref *sender);
    void onShowMask(Ref *sender);
    void nextStepPostHandler(Ref *sender);
    void nextStepLastHandler(Ref *sender);
    void onNextStepCalledByTouchButton(Ref *sender);
    void onNextStepButtonPressed(Ref *sender); // the bubble's
    void onSkipButtonPressed(Ref *sender);
    void onRemoveTutorial(Ref *sender);
    void createArrow(const TutorialArrowConfig &row); // for this step
    void clearArrows();
    void cancelPopWindowDelay(); // the step that shows needn't wait for the board

    void setOpacity(int opacity) override;
    bool onTouchBegan(const Touch &touch) override;
    void onTouchMoved(const Touch &touch) override;
    void onTouchEnded(const Touch &touch) override;

private:
    bool addBubble();
    bool addSkipButton();
    void showBubble();
    void addTouchableAreas();
    void addBooster(Vec2 slot);
    void addMascot();
    bool hasHand() const;
    void showHand();
    void addArrows();
    bool endsByArea(Vec2 point) const;
    bool isInArea(Vec2 point) const;

    TutorialStep step_;
    std::vector<Rect> touchable_;
    std::vector<Node *> arrows_; // children

    // Children.
    RenderTexture *mask_ = nullptr;
    Node *cover_ = nullptr; // in place of the mask while some steps fade
    TutorialPopupWindow *bubble_ = nullptr;
    SimpleButton *skipButton_ = nullptr;
    TutorialHand *hand_ = nullptr;

    int shownSteps_ = 0, removeCode_ = 0, touches_ = 0;
    bool hasBegun_ = false, isEnding_ = false, isShown_ = false; // the step: its bubble and hand came
    bool skipsDelay_ = false;
    bool areaAdvances_ = false, beganInArea_ = false, beganBeside_ = false, isTap_ = false;
    Vec2 touchStart_, handPlace_; // where it points at the top bar
};
