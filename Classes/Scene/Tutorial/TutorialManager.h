#pragma once

#include "App/SingletonTemplate.h"
#include "Scene/LevelTutorial.h"

// Makes the overlay that plays the loaded tutorial, and takes it away when that is over.
class TutorialManager : public TutorialSource {
public:
    static TutorialManager *getInstance() { return SingletonTemplate<TutorialManager>::getInstance(); }

    bool loadConfig(const std::string &file, const std::string &key) override;
    int getStartMove() const override;
    int getRetryCount() const override;
    bool showTutorial(int level) const override;
    void setTutorialPass(int level) override;

    LevelTutorial *createTutorial() override; // the caller's to show; null without steps
    LevelTutorial *createTutorial(const std::string &file, const std::string &key);
    LevelTutorial *getCurTutorial() const { return current_; } // null when none plays
    void removeTutorial(int code);
    void forget(const LevelTutorial *gone) { // it dies with its scene
        if (current_ == gone) current_ = nullptr;
    }

private:
    LevelTutorial *current_ = nullptr; // the scene's
};
