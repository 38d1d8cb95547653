#pragma once

#include <vector>

// Who hears of moves, goals and wins: the level scene, missions, streak, chests, energy, the map.
// Enrolled while it lives.
class LevelListener {
public:
    LevelListener();
    LevelListener(const LevelListener &) = delete;
    LevelListener &operator=(const LevelListener &) = delete;
    virtual ~LevelListener();

    virtual void onLevelInit() {}
    virtual void onLevelFailed() {}                                            // or was given up
    virtual void onResultShown(bool /*won*/) {}                                // may open a window of its own
    virtual void addUnlockLevels(std::vector<int> &) {}                        // levels at which a feature opens
    virtual void onCollected(int /*goalType*/, int /*code*/, int /*count*/) {} // also without such a goal
    virtual void onMoveTaken() {}
    virtual void onScoreChanged(int /*shownScore*/) {}

    // A win, in this order.
    virtual void onStarsJudged(bool /*moreThanBefore*/) {} // streak and missions
    virtual void onNextLevelOpened(int /*wonLevel*/) {}    // map, gift boxes, chests
    virtual void onEnergyWon(int /*energy*/) {}
    virtual void onWinRecorded() {} // missions may now be complete

    // Calls every listener; they may come and go meanwhile.
    template <class Call> static void tellAll(Call call) {
        for (LevelListener *listener : snapshot())
            if (isEnrolled(listener)) call(*listener);
    }

private:
    static std::vector<LevelListener *> snapshot();
    static bool isEnrolled(const LevelListener *listener);
};

// What a win leaves for the win window and the map to show. The map sets it back to zeros.
struct WorldRewards {
    int level = 0, energy = 0, softCurrency = 0, hardCurrency = 0, star = 0;
    int hardCurrencyByBoostItem = 0; // counted by the bonus phase: moves left and boosts on the board
    static WorldRewards &current();
};
