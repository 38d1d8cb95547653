#include "platform/audio/Audio.h"

#include "platform/base/Files.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <array>
#include <map>
#include <string>

namespace {
constexpr int Channels = 32;

bool isOpen = false;
int lastId = 0;
std::array<int, Channels> playing{}; // the id that each channel last played

std::map<std::string, Mix_Chunk *, std::less<>> &chunks() {
    static std::map<std::string, Mix_Chunk *, std::less<>> all; // null for a missing file
    return all;
}

Mix_Chunk *load(std::string_view name) {
    if (!isOpen) return nullptr;
    if (const auto known = chunks().find(name); known != chunks().end()) return known->second;
    std::string file(name);
    if (file.ends_with(".mp3")) file.replace(file.size() - 4, 4, ".ogg");
    const auto bytes = Files::read(file);
    Mix_Chunk *chunk =
        bytes ? Mix_LoadWAV_RW(SDL_RWFromConstMem(bytes->data(), static_cast<int>(bytes->size())), 1) : nullptr;
    chunks().emplace(name, chunk);
    return chunk;
}

int channelOf(int id) {
    const auto found = id > 0 ? std::find(playing.begin(), playing.end(), id) : playing.end();
    const int channel = static_cast<int>(found - playing.begin());
    return isOpen && found != playing.end() && Mix_Playing(channel) ? channel : -1;
}

int loudness(float volume) { return static_cast<int>(std::clamp(volume, 0.0f, 1.0f) * MIX_MAX_VOLUME); }
} // namespace

bool Audio::open() {
    if (isOpen) return true;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO)) return false;
    if (Mix_OpenAudio(44100, MIX_DEFAULT_FORMAT, 2, 1024)) {
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        return false;
    }
    Mix_AllocateChannels(Channels);
    return isOpen = true;
}

void Audio::close() {
    if (!isOpen) return;
    Mix_HaltChannel(-1);
    for (const auto &[name, chunk] : chunks()) Mix_FreeChunk(chunk);
    chunks().clear();
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    isOpen = false;
}

int Audio::play(std::string_view name, bool loop, float volume) {
    Mix_Chunk *chunk = load(name);
    const int channel = chunk ? Mix_PlayChannel(-1, chunk, loop ? -1 : 0) : -1;
    if (channel < 0) return -1;
    Mix_Volume(channel, loudness(volume));
    return playing[channel] = ++lastId;
}

void Audio::stop(int id) {
    if (const int channel = channelOf(id); channel >= 0) Mix_HaltChannel(channel);
}

void Audio::stopAll() {
    if (isOpen) Mix_HaltChannel(-1);
}

void Audio::setVolume(int id, float volume) {
    if (const int channel = channelOf(id); channel >= 0) Mix_Volume(channel, loudness(volume));
}

void Audio::preload(std::string_view name) { load(name); }

void Audio::pauseAll() {
    if (isOpen) Mix_Pause(-1);
}

void Audio::resumeAll() {
    if (isOpen) Mix_Resume(-1);
}
