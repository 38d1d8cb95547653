#pragma once

#include "Engine/BasePopupWindow.h"
#include "Scene/VideoRequest.h"

#include <vector>

class BoosterCell;
class SimpleButton;

// The window before a level: its goals, the boosters to take along, and the start. Making one loads the level.
class MapLevelWindow : public BasePopupWindow {
public:
    static MapLevelWindow *create(int level); // of one that can't be loaded, too: its start says so
    MapLevelWindow();
    bool init(int level);
    ~MapLevelWindow() override;
    // The window of the level that the player has reached, unless all are won.
    static void openCurrent();

    void onConfirmButtonPressed(Ref *sender);
    void onVideoAdFreeButtonInLevelEndPressed(Ref *sender);
    void onCloseButtonPressed(Ref *sender) override;
    void startGame();
    void recreateConfirmButton();
    void updateSelectedMapPower(); // pays for what is ticked, and hands it to the level
    static void playEnergyAnimation();
    void powerTimer(); // a tray may breathe
    const std::vector<BoosterCell *> &getBoosterCells() const { return cells_; }

    static bool loadLevel(int level); // into the play model
    static std::vector<int> randomSelectPower(std::vector<int> ids, int count);

private:
    bool addBoosters();
    void addOffer();
    void addCrown();
    void onVideoEnded(bool watched);
    void loadAgain();
    bool payStart();
    static void goToLevel();

    Node *centre_ = nullptr;                                      // in the content layer
    SimpleButton *playButton_ = nullptr, *videoButton_ = nullptr; // in the centre
    std::vector<BoosterCell *> cells_;
    std::vector<int> offered_; // boosters for watching a video
    int level_ = 0;
    bool loaded_ = false, started_ = false;
    VideoRequest video_;
};
