/*
 * Plays music and effects according to three saved switches and limits how often effects and
 * vibration may repeat. One music track is remembered by name, so that it can start again when
 * music is switched on. Effects pass through playEffect, which checks the switch, adapts the file
 * ending and skips missing files. The limiting variants keep start times for each file and call it
 * only when enough time has gone by.
 */
#include "App/SoundModel.h"

#include "App/MobileDevice.h"
#include "App/SingletonTemplate.h"
#include "App/Utils.h"
#include "platform/audio/Audio.h"
#include "platform/base/Clock.h"
#include "platform/base/Files.h"
#include "platform/base/UserDefaults.h"

#include <algorithm>

namespace {

constexpr int VibrateGapMs = 20;
constexpr int LastCombo = 6;

void saveSwitch(const char *key, bool on) {
    UserDefaults::setBool(key, on);
    UserDefaults::flush();
}

// Special colors come first and ignore the combo. Otherwise 0 gives "Match", 3 gives "Combo3" and
// 9 is held at "Combo6".
std::string disposeEffect(int combo, int color) {
    if (color >= 11 && color <= 16) return "LesserJelly";
    if (color == 21) return "cake_comb_muc";
    if (color == 22 || color == 23) return "cake_comb_muc1";
    return combo < 1 ? "Match" : "Combo" + num2str(std::min(combo, LastCombo));
}

} // namespace

SoundModel *SoundModel::instance() { return SingletonTemplate<SoundModel>::getInstance(); }

void SoundModel::init() {
    // Going through the setters also writes the value back, so a default becomes a stored choice.
    setMusicOn(UserDefaults::getBool("MusicKey", true));
    setSoundEffectOn(UserDefaults::getBool("SoundEffectKey", true));
    setVibrateOn(UserDefaults::getBool("VibrateKey", true));
}

void SoundModel::setMusicOn(bool on) {
    saveSwitch("MusicKey", on);
    switchMusic(on);
}

// Changes the music for now without saving, unlike setMusicOn.
void SoundModel::switchMusic(bool on) {
    musicOn_ = on;
    if (on) {
        if (!currentMusic_.empty()) playBackgroundMusic(currentMusic_, true);
    } else if (currentMusicId_ >= 0) {
        Audio::stop(currentMusicId_);
        currentMusicId_ = -1;
    }
}

void SoundModel::setSoundEffectOn(bool on) {
    soundEffectOn_ = on;
    saveSwitch("SoundEffectKey", on);
}

void SoundModel::setVibrateOn(bool on) {
    vibrateOn_ = on;
    saveSwitch("VibrateKey", on);
}

// Swaps the last four characters, so the name must end in a dot and three letters. Doing it twice
// does no harm.
void SoundModel::replaceOgg(std::string &file) const {
    if (isBuildFor(AndroidStore) && file.size() >= 4) file.replace(file.size() - 4, 4, ".ogg");
}

void SoundModel::playBackgroundMusic(const std::string &file, bool loop) {
    // Noted even while music is off, so that switching it on starts the track asked for last.
    currentMusic_ = file;
    if (!musicOn_ || currentMusic_.empty()) return;
    replaceOgg(currentMusic_);
    // The old track has to stop before its id is overwritten, or nothing could stop it later.
    if (currentMusicId_ >= 0) Audio::stop(currentMusicId_);
    currentMusicId_ = Audio::play(currentMusic_, loop);
}

void SoundModel::stopCurrentBackgroundMusic() {
    if (!musicOn_) return;
    currentMusic_.clear();
    if (currentMusicId_ >= 0) Audio::stop(currentMusicId_);
}

// Gives -1 when effects are off and 0 when the file is missing; otherwise the id from Audio, which
// stopEffect takes.
int SoundModel::playEffect(const std::string &file, bool remember) {
    if (!soundEffectOn_) return -1;
    std::string stored = file;
    replaceOgg(stored);
    if (!Files::exists(stored)) return 0;
    const int id = Audio::play(stored);
    if (remember) playingEffects_.push_back(id);
    return id;
}

void SoundModel::playEffectWithNumLimit(const std::string &file, int maxCount, int windowMs) {
    auto &starts = effectPlayTimes_[file];
    // Starts are in time order, so old ones leave from the front. With at most 2 in 100 ms and
    // starts at 0 and 50, a call at 90 is refused; at 120 the first has expired and the effect
    // plays.
    const auto now = Clock::monotonicMillis();
    while (!starts.empty() && now - starts.front() > windowMs) starts.pop_front();
    if (static_cast<int>(starts.size()) >= maxCount) return;
    playEffect(file);
    starts.push_back(now);
}

void SoundModel::playEffectWithMinDurationLimit(const std::string &file, int minGapMs) {
    const auto now = Clock::monotonicMillis();
    const auto last = effectLastPlayTime_.find(file);
    // A refused call doesn't move the mark. With a gap of 50 after a start at 1000, 1050 is still
    // refused and 1051 plays.
    if (last != effectLastPlayTime_.end() && now - last->second <= minGapMs) return;
    playEffect(file);
    effectLastPlayTime_[file] = now;
}

void SoundModel::playDisposeEffect(int combo, int color) {
    playEffect("Music/Effect/" + disposeEffect(combo, color) + ".mp3");
}

void SoundModel::playStarEffect(int star) {
    if (star >= 1 && star <= 3) playEffect("Music/Effect/WinStar" + num2str(star) + ".mp3");
}

void SoundModel::stopEffect(int id) {
    if (!soundEffectOn_) return;
    Audio::stop(id);
    std::erase(playingEffects_, id);
}

void SoundModel::stopAllEffects() {
    // Walks a copy, because stopEffect erases from the list itself.
    for (int id : std::vector<int>(playingEffects_)) stopEffect(id);
}

void SoundModel::preloadEffect(const std::string &file) {
    std::string stored = file;
    replaceOgg(stored);
    Audio::preload(stored);
}

void SoundModel::preloadMusic(const std::string &file) { preloadEffect(file); }

void SoundModel::pauseAll() { Audio::pauseAll(); }

void SoundModel::resumeAll() { Audio::resumeAll(); }

void SoundModel::vibrate() {
    const auto now = Clock::monotonicMillis();
    // The first call has no earlier time to compare with and passes. The time is noted only after
    // a vibration, so refused calls don't lengthen the wait.
    if (!vibrateOn_ || (lastVibrateTime_ && now - *lastVibrateTime_ <= VibrateGapMs)) return;
    MobileDevice::vibrate();
    lastVibrateTime_ = now;
}
