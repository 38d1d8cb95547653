#pragma once

#include "Board/LevelStage.h"
#include "platform/scene/Layer.h"

#include <string>
#include <vector>

// A tutorial that shows over the level, as the level scene sees it.
class LevelTutorial : public Layer {
public:
    enum Gesture { NoGesture, SwapGesture, TapGesture, WordsGesture, PointGesture };
    static constexpr int BoosterArea = 2; // an open area's type

    // The step that shows.
    virtual int getGestureType() const = 0;
    virtual std::vector<int> getOpenAreaTypes() const = 0;
    virtual std::vector<Rect> getTouchableArea() const = 0; // on the screen
    virtual LevelStage::TutorialSwap getSwap() const = 0;
    virtual bool hasEnoughTouch() const = 0;

    virtual void nextStepHandler(Ref *sender) = 0;
    virtual void onActionDone() = 0; // the player did what the step asks, and the board rests
    virtual void onBoardStable() = 0;
};

// Where tutorials come from.
class TutorialSource {
public:
    virtual ~TutorialSource() = default;
    virtual bool loadConfig(const std::string &file, const std::string &key) = 0;
    // Of the configuration that is loaded.
    virtual int getStartMove() const = 0;
    virtual int getRetryCount() const = 0; // 0: any
    virtual LevelTutorial *createTutorial() = 0;

    virtual bool showTutorial(int level) const = 0; // not seen yet
    virtual void setTutorialPass(int level) = 0;
};
