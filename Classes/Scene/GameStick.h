#pragma once

#include "Engine/ValueActions.h"
#include "platform/scene/ProgressBar.h"

#include <array>

class Label;
class Sprite;

// A bar that fills from the left.
class StarProgressBar : public Node {
public:
    static StarProgressBar *create(); // null without its picture
    bool init();
    void setPercentage(float percent);
    float getPercentage() const { return percentage_; }

private:
    float percentage_ = 0;
    ProgressBar *bar_ = nullptr; // a child
};

// The top bar. It follows the score and says where the mascot, the move counter and the goal board stand;
// those places don't depend on its pictures.
class GameStick : public Node, public StarProgress {
public:
    static GameStick *create();
    bool init();
    ~GameStick() override;

    float getPercentage() const override { return percentage_; } // in stars
    void setPercentage(float stars) override;
    void updateStarProgress(Ref *);
    void setPercentageWithAnimation(float stars);
    Label *getScoreLabel() const { return scoreLabel_; }

    Vec2 getCharacterWorldPosition() const;
    Vec2 getStepBoardWorldPosition() const;
    Vec2 getTargetBoardWorldPosition() const;
    Vec2 getAdGiftBoxWorldPosition() const;
    Vec2 getStartWolrdPosition(int star) const; // 1 to 3, else (0, 0)

private:
    // Children of the top board.
    Sprite *topBoard_ = nullptr, *progressBackground_ = nullptr;
    Label *scoreLabel_ = nullptr, *levelLabel_ = nullptr;
    StarProgressBar *progressBar_ = nullptr;
    std::array<Sprite *, 3> starBackgrounds_{}, stars_{};
    float percentage_ = 0;
};
