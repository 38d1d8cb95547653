#pragma once

#include "App/EncryptedDict.h"
#include "App/Enrolment.h"
#include "Level/LevelListener.h"

// The player's energy: a point comes back every 180 seconds, also while the app is closed.
// Posts "EventUserPropertyChanged" (Integer, the key), "EventUserEnergyRestTimeUpdated" (Integer,
// seconds) and "EventInfiniteEnergyTime" (Boolean).
class EnergyModel : public Ref, public EnergyService, public LevelListener {
public:
    static EnergyModel *getInstance();
    void firstUse();
    ~EnergyModel() override;

    int getMaxEnergy() const override { return 25; }
    float getCurrentEnergy() const; // as of now, with the part of the point in progress
    bool subtractEnergy(int count) override;
    void addEnergy(int count) override;
    void onEnergyWon(int energy) override { addEnergy(energy); }
    void addInfiniteHours(int hours) override;
    // Hours that are won or bought are owed until their picture has arrived, or until the next login where it never
    // could: whenever the app dies, they begin once.
    void oweInfiniteHours(int hours) override;
    void startOwedHours();
    void restoreOneEnergy();
    void stopInfiniteEnergy();
    int getEnergyFullDuration() const;
    void setInfiniteEndTimeIfNecessary() override;
    bool inNewUserStage() const override { return false; }
    void setEnergyWhenComingBack() override;
    void energyTimer(float dt);
    void stopEnergyTimer() override;

    // Saved values.
    float getEnergy() const override;
    int getSystemTime() const { return number(KeySystemTime); }
    int getCpuTime() const { return number(KeyCpuTime); }
    int getServerTime() const { return number(KeyServerTime); }
    int getNextPointTime() const { return nextPointTime_; } // or the end of infinite energy
    int getInfiniteEndTime() const override { return infiniteEndTime_; }
    void setEnergy(float energy);
    void setSystemTime(int seconds) { store(KeySystemTime, seconds); }
    void setCpuTime(int seconds) { store(KeyCpuTime, seconds); }
    void setServerTime(int seconds) { store(KeyServerTime, seconds); }
    void setNextPointTime(int seconds) { store(KeyNextPointTime, seconds); }
    void setInfiniteEndTime(int seconds) { store(KeyInfiniteEndTime, seconds); }

private:
    enum Key {
        KeyEnergy = 6,
        KeySystemTime = 8,
        KeyCpuTime = 9,
        KeyServerTime = 10,
        KeyNextPointTime = 11,
        KeyInfiniteEndTime = 24,
        KeyOwedHours = 25
    };
    int number(int key) const;
    void store(int key, int value);
    void storeText(int key, const std::string &text);
    int secondsSinceStamp() const; // by the device's own time, if it can tell
    void stampTime();

    RefPtr<EncryptedDict> record_;
    int nextPointTime_ = 0, infiniteEndTime_ = 0; // the record's, deciphered: they are asked for every frame
};
