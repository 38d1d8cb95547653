#pragma once

#include "platform/base/Ref.h"

#include <cstdint>
#include <deque>
#include <map>
#include <optional>
#include <string>
#include <vector>

// Music, effects and vibration with the player's three switches. File names end in .mp3 here.
class SoundModel : public Ref {
public:
    static SoundModel *instance();
    void init(); // reads the switches; until then all are off

    bool getMusicOn() const { return musicOn_; }
    bool getSoundEffectOn() const { return soundEffectOn_; }
    bool getVibrateOn() const { return vibrateOn_; }
    void setMusicOn(bool on);
    void switchMusic(bool on); // for a while: the next launch finds the player's own choice
    void setSoundEffectOn(bool on);
    void setVibrateOn(bool on);

    void playBackgroundMusic(const std::string &file, bool loop); // remembered while music is off
    void stopCurrentBackgroundMusic();

    // The audio id; 0 when there is no such file, -1 when effects are off.
    int playEffect(const std::string &file, bool remember = false);
    void playEffectWithNumLimit(const std::string &file, int maxCount, int windowMs);
    void playEffectWithMinDurationLimit(const std::string &file, int minGapMs);
    void playDisposeEffect(int combo, int color);
    void playStarEffect(int star); // 1 to 3
    void stopEffect(int id);
    void stopAllEffects(); // the remembered ones

    void preloadEffect(const std::string &file);
    void preloadMusic(const std::string &file);
    void pauseAll();
    void resumeAll();
    void vibrate();
    void replaceOgg(std::string &file) const; // to the name that is stored

private:
    bool musicOn_ = false, soundEffectOn_ = false, vibrateOn_ = false;
    std::string currentMusic_;
    int currentMusicId_ = -1;
    std::vector<int> playingEffects_;
    std::map<std::string, std::deque<std::int64_t>> effectPlayTimes_;
    std::map<std::string, std::int64_t> effectLastPlayTime_;
    std::optional<std::int64_t> lastVibrateTime_;
};
