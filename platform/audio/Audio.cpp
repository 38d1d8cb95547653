/*
 * Plays sounds by name through SDL_mixer. Small files are decoded whole and share the mixer's
 * channels; large ones are streamed as music, one at a time. What has been read stays on the shelf
 * until close, whether play asked for it or preload gave it to a background reader. play returns
 * an id, which stop traces back to a channel as long as that sound still has it.
 */
#include "platform/audio/Audio.h"

#include "platform/base/Files.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <array>
#include <deque>
#include <future>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <utility>

namespace {
constexpr int Channels = 32;
// A number of this code's own, just past the mixer's channels, for the slot in playing that
// belongs to the music.
constexpr int Stream = Channels;           // one more, for a long file
constexpr std::size_t StreamFrom = 100000; // bytes; to decode so much at once would hold a frame up

struct Sound { // a missing file has neither
    Mix_Chunk *chunk = nullptr;
    Mix_Music *music = nullptr;
    // The mixer reads from here while it plays, so the bytes must outlive the music.
    std::unique_ptr<std::string> bytes = nullptr; // what the music is read from
};

bool isOpen = false;
int lastId = 0;
std::array<int, Channels + 1> playing{}; // the id that each channel last played

// Never destroyed: the process may end while sounds are read.
struct Shelf {
    // Where both locks are needed, this one is taken first; waiting for it while holding access
    // could deadlock with load.
    std::mutex reads;  // the library reads one file at a time
    std::mutex access; // to all below
    std::map<std::string, Sound, std::less<>> sounds;
    std::deque<std::string> wanted;
    bool reading = false;
    std::future<void> reader;
};
Shelf &shelf() {
    static Shelf &all = *new Shelf;
    return all;
}

Sound read(const std::string &file) {
    Sound sound;
    auto bytes = Files::read(file);
    if (!bytes) return sound;
    // The chunk holds its own decoded samples, so here the bytes may go when the function returns.
    if (bytes->size() < StreamFrom) {
        sound.chunk = Mix_LoadWAV_RW(SDL_RWFromConstMem(bytes->data(), static_cast<int>(bytes->size())), 1);
        return sound;
    }
    sound.bytes = std::make_unique<std::string>(std::move(*bytes));
    sound.music = Mix_LoadMUS_RW(SDL_RWFromConstMem(sound.bytes->data(), static_cast<int>(sound.bytes->size())), 1);
    return sound;
}

const Sound &load(std::string_view name) {
    std::string file(name);
    // Both spellings share one entry: "a.mp3" is looked up and read as "a.ogg".
    if (file.ends_with(".mp3")) file.replace(file.size() - 4, 4, ".ogg");
    const auto known = [&]() -> const Sound * {
        const std::lock_guard lock(shelf().access);
        const auto found = shelf().sounds.find(file);
        return found == shelf().sounds.end() ? nullptr : &found->second;
    };
    if (const Sound *sound = known()) return *sound;
    const std::lock_guard alone(shelf().reads);
    // Asked a second time, since another thread may have read the file while this one waited for
    // its turn.
    if (const Sound *sound = known()) return *sound;
    Sound sound = read(file);
    const std::lock_guard lock(shelf().access);
    // Missing files are stored too, as empty sounds, and aren't sought again. A map doesn't move
    // its elements, so the reference holds until close.
    return shelf().sounds[file] = std::move(sound);
}

void readWanted() {
    while (true) {
        std::string name;
        {
            const std::lock_guard lock(shelf().access);
            // Cleared under the same lock that finds the queue empty. A preload thus either gets
            // its name in before this test or sees false and starts a new reader; no name is left
            // lying.
            shelf().reading = !shelf().wanted.empty();
            if (!shelf().reading) return;
            name = std::move(shelf().wanted.front());
            shelf().wanted.pop_front();
        }
        load(name);
    }
}

int start(const Sound &sound, bool loop) {
    // The two calls count differently: for music 1 means play once, for a chunk 0 means no
    // repeats. Mix_PlayMusic returns 0 on success.
    if (sound.music) return Mix_PlayMusic(sound.music, loop ? -1 : 1) ? -1 : Stream;
    return sound.chunk ? Mix_PlayChannel(-1, sound.chunk, loop ? -1 : 0) : -1;
}

// An id is found until its channel plays something else. An unknown one gives the end of the
// array, 33, which is neither the stream nor below 32 and so yields -1.
int channelOf(int id) {
    if (!isOpen || id <= 0) return -1;
    const int channel = static_cast<int>(std::find(playing.begin(), playing.end(), id) - playing.begin());
    if (channel == Stream) return Mix_PlayingMusic() ? Stream : -1;
    return channel < Channels && Mix_Playing(channel) ? channel : -1;
}

void setLoudness(int channel, float volume) {
    // A volume of 0.5 becomes 64 of 128.
    const int loudness = static_cast<int>(std::clamp(volume, 0.0f, 1.0f) * MIX_MAX_VOLUME);
    if (channel == Stream)
        Mix_VolumeMusic(loudness);
    else
        Mix_Volume(channel, loudness);
}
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
    Mix_HaltMusic();
    {
        const std::lock_guard lock(shelf().access);
        // With the names gone the reader stops after the file it is on, which keeps the wait below
        // short.
        shelf().wanted.clear();
    }
    // The reader must be done before the sounds are freed, as it may still be adding one. Nothing
    // is valid here if preload was never used.
    if (shelf().reader.valid()) shelf().reader.wait();
    for (const auto &[name, sound] : shelf().sounds) {
        Mix_FreeChunk(sound.chunk);
        Mix_FreeMusic(sound.music);
    }
    shelf().sounds.clear();
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    isOpen = false;
}

int Audio::play(std::string_view name, bool loop, float volume) {
    const int channel = isOpen ? start(load(name), loop) : -1;
    if (channel < 0) return -1;
    // Set at each start, because a channel keeps the loudness of the sound before.
    setLoudness(channel, volume);
    // Ids count up from 1, so -1 stays free to mean that nothing plays.
    return playing[channel] = ++lastId;
}

void Audio::stop(int id) {
    const int channel = channelOf(id);
    if (channel == Stream)
        Mix_HaltMusic();
    else if (channel >= 0)
        Mix_HaltChannel(channel);
}

void Audio::preload(std::string_view name) {
    if (!isOpen) return;
    const std::lock_guard lock(shelf().access);
    shelf().wanted.emplace_back(name);
    // One reader serves all names. Replacing the future waits for the former reader, which has
    // already let go of the lock held here and is about to return.
    if (!std::exchange(shelf().reading, true)) shelf().reader = std::async(std::launch::async, readWanted);
}

void Audio::pauseAll() {
    if (!isOpen) return;
    Mix_Pause(-1);
    Mix_PauseMusic();
}

void Audio::resumeAll() {
    if (!isOpen) return;
    Mix_Resume(-1);
    Mix_ResumeMusic();
}
