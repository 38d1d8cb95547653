#pragma once

#include "platform/skeleton/Armature.h"

#include <string>
#include <vector>

// The mascot in the top bar. It hears of the level's events and carries each move from state to state.
class BaseCharacter : public Node {
public:
    static BaseCharacter *create(int type); // only type 0 has one

    virtual void onGameStarted() { ready_ = true; }
    virtual void onTargetItemDisposed() {}
    virtual void onTargetItemCollected(Ref *) {}
    virtual void onGameWin() {}
    virtual void onGameLose() {}
    virtual void onStepPost() {}
    virtual void onStepEnd() {}
    virtual void onResurrection() {}
    virtual void onSweetTime() {}
    virtual void stepEndScheduler(float elapsed);
    void stepPostScheduler(float elapsed);

    Size getContentSize() const override;
    void setAnchorPoint(Vec2 anchor) override; // the armature's, if there is one
    int getState() const { return state_; }

    // For animated mascots.
    void initWithArmature(const std::string &name);
    void initWithSpine(const std::string &skeleton, const std::string &atlas, float scale);
    void playWithEndless(std::vector<std::string> movements); // in a row; the last one goes on
    Armature *getAnimation() const { return armature_; }
    void clearSpine();
    static float getCharacterScale(float tall, float square); // by the window's shape
    static std::string getLoseAnimationPath() { return "Character/lose/xiaoboer"; }
    static std::string getLoseImage(int type);
    static void setIsMale(bool male);
    static bool getIsMale();

protected:
    bool ready_ = false;

private:
    void playNextMovement();
    void passOn(const char *timer, int state);
    Skeleton *skeleton_ = nullptr; // children
    Armature *armature_ = nullptr;
    std::vector<std::string> movements_; // still to play
    int state_ = 0;
};
