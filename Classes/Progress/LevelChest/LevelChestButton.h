#pragma once

#include "Engine/SimpleButton.h"

class ProgressBar;

// Shows on the map how far the next chest is.
class LevelChestButton : public SimpleButton {
public:
    static LevelChestButton *create() { return createRef<LevelChestButton>(); }
    bool init();
    void updateContent();

private:
    ProgressBar *bar_ = nullptr; // both in the container
    Label *progress_ = nullptr;
};
