#pragma once

#include "Scene/Tutorial/TutorialConfig.h"
#include "platform/base/Ref.h"

// The tutorial that is loaded, handed out step by step, and which levels have shown theirs.
class TutorialModel : public Ref {
public:
    static TutorialModel *instance();

    bool loadConfig(const std::string &file, const std::string &key);
    bool popTutorialStep(TutorialStep &step); // false, and unchanged, when none is left
    const TutorialConfig &getTutorialConfig() const { return config_; }
    void changeConfig(TutorialConfig config) { config_ = std::move(config); }

    bool showTutorial(int level) const { return IsShowTutorial(keyOf(level)); } // not seen yet
    void setTutorialPass(int level) { setShowTutorial(keyOf(level)); }
    bool IsShowTutorial(const std::string &key) const;
    void setShowTutorial(const std::string &key);
    bool canShowSuperItemTutorial(bool) const { return false; }

    bool getIsInTutorial() const { return isInTutorial_; }
    void setIsInTutorial(bool on) { isInTutorial_ = on; }
    int getNeedGrade() const { return needGrade_; }
    void setNeedGrade(int grade) { needGrade_ = grade; }
    const std::vector<Vec2> &getVecPosTutorial() const { return positions_; } // on the screen, lit up as well
    void setVecPosTutorial(std::vector<Vec2> positions) { positions_ = std::move(positions); }

    // The stage of a first tutorial across levels, which the game doesn't have.
    int getUserTutorialStage() const { return stage_; }
    void setUserTutorialStage(int stage) { stage_ = stage; }
    void initialize() { stage_ = FinishedStage; }
    void startTutorial() { stage_ = 0; }
    void updateTutorialStage() { ++stage_; }
    void recordTutorialStage() {}

private:
    static constexpr int FinishedStage = 101;
    static std::string keyOf(int level);

    TutorialConfig config_;
    int stage_ = FinishedStage, needGrade_ = 0;
    bool isInTutorial_ = false;
    std::vector<Vec2> positions_;
};
