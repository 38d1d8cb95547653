/*
 * Reads the pictures of whole folders on other threads and brings them to the renderer in step
 * with the scenes. Asking for a folder marks its group with the current scene's number and queues
 * what isn't held yet. beforeDrawing then finishes awaited groups, takes up some of what was read
 * ahead, and lets go of groups that a newly shown scene hasn't asked for. The group state has no
 * lock, so its users must share one thread; the mutex in Readers guards the queue and the handing
 * over of readings.
 */
#include "platform/render/PictureGroups.h"

#include "platform/app/Director.h"
#include "platform/base/Files.h"
#include "platform/render/Renderer.h"
#include "platform/render/Texture.h"

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <map>
#include <memory>
#include <mutex>
#include <thread>

// Passes between threads: a reader fills in size and levels, and others may look at them once they
// have seen done under the mutex. ahead stays as first set, even if the group is awaited later.
struct PictureReading {
    std::string name, path;
    bool ahead = false; // of its need
    bool done = false;
    int width = 0, height = 0; // 0: it is no picture
    PictureLevels levels = {};
};

namespace {

using Reading = PictureReading;
constexpr unsigned MostThreads = 6;
constexpr int PixelsAFrame = 512 * 512; // what a frame takes up of pictures that were read ahead

using Readings = std::vector<std::shared_ptr<Reading>>;

void read(Reading &reading) {
    const auto bytes = Files::read(reading.path);
    auto picture = bytes ? decodeImage(*bytes) : std::nullopt;
    if (!picture) return;
    reading.width = picture->width;
    reading.height = picture->height;
    reading.levels = makeLevels(std::move(*picture));
}

// Other threads that read and unpack files.
class Readers {
public:
    Readers() {
        // One fewer than the machine's threads, from 1 to 6: 4 gives 3, 16 gives 6, and 0, for
        // unknown, gives 1.
        const unsigned count = std::clamp(std::thread::hardware_concurrency(), 2u, MostThreads + 1) - 1;
        while (threads_.size() < count) threads_.emplace_back([this] { work(); });
    }
    ~Readers() {
        {
            const std::lock_guard lock(mutex_);
            // Set under the lock, so that a worker can't miss it between its test and its wait.
            // What is still queued is left unread.
            ends_ = true;
        }
        added_.notify_all();
        for (std::thread &thread : threads_) thread.join();
    }
    void add(const Readings &readings) {
        const std::lock_guard lock(mutex_);
        queue_.insert(queue_.end(), readings.begin(), readings.end());
        added_.notify_all();
    }
    // Reads along until they are done, these before others.
    void finish(const Readings &readings) {
        std::unique_lock lock(mutex_);
        for (const auto &reading : readings) {
            const auto waiting = std::ranges::find(queue_, reading);
            if (waiting == queue_.end()) continue;
            queue_.erase(waiting);
            queue_.push_front(reading);
        }
        // The caller reads too, and sleeps only when the queue is empty. While others finish its
        // readings it may read one that it didn't ask for.
        while (!std::ranges::all_of(readings, [](const auto &reading) { return reading->done; }))
            if (!readNext(lock)) done_.wait(lock);
    }
    bool isDone(const Reading &reading) {
        const std::lock_guard lock(mutex_);
        return reading.done;
    }

private:
    void work() {
        std::unique_lock lock(mutex_);
        while (!ends_)
            if (!readNext(lock)) added_.wait(lock);
    }
    // Called and left with the lock held, but lets go of it while reading. The pointer taken here
    // keeps the reading alive if its group drops it meanwhile.
    bool readNext(std::unique_lock<std::mutex> &lock) {
        if (queue_.empty()) return false;
        const std::shared_ptr<Reading> next = queue_.front();
        queue_.pop_front();
        lock.unlock();
        read(*next);
        lock.lock();
        next->done = true;
        done_.notify_all();
        return true;
    }

    std::mutex mutex_;
    std::condition_variable added_, done_;
    std::deque<std::shared_ptr<Reading>> queue_;
    bool ends_ = false;
    // Declared last, so that the mutex, the conditions and the queue exist before a thread uses
    // them.
    std::vector<std::thread> threads_;
};

Readers &readers() {
    static Readers all;
    return all;
}

} // namespace

struct PictureGroup {
    std::string folder;
    bool deep = false; // with the folders below
    int scene = 0;     // the last one that used it
    bool awaited = false;
    Readings readings;
};

namespace {

struct Groups {
    // Groups are never erased and a map doesn't move its entries, so textures can keep pointers to
    // them.
    std::map<std::string, PictureGroup, std::less<>> all;
    // Starts above a new group's 0, so that its first ask counts as new. The two numbers differ
    // from beginScene until the new scene's first frame.
    int scene = 1, shownNumber = 1;
    const Scene *shown = nullptr;
    bool firstFrame = false;
    unsigned context = 0;
    std::vector<std::string> late;
};

Groups &groups() {
    static Groups &state = *new Groups;
    return state;
}

PictureGroup &groupOf(std::string_view file) {
    // At most two folders make a group: a/b/c/d.png belongs to a/b/ with all below it, a/d.png to
    // a/ alone, and d.png to the top folder. A folder's name must end in a slash, or its last part
    // is taken for a file.
    const auto first = file.find('/'), second = first == file.npos ? first : file.find('/', first + 1);
    const bool deep = second != file.npos;
    const std::string_view folder = file.substr(0, deep ? second + 1 : first == file.npos ? 0 : first + 1);
    const auto known = groups().all.find(folder);
    if (known != groups().all.end()) return known->second;
    return groups()
        .all.emplace(folder, PictureGroup{.folder = std::string(folder), .deep = deep, .readings = {}})
        .first->second;
}

} // namespace

void PictureGroups::beginScene() { ++groups().scene; }

void PictureGroups::ask(PictureGroup &group, bool awaited) {
    Groups &state = groups();
    // Within a scene a second ask matters only if it turns reading ahead into awaiting while
    // readings are left.
    if (group.scene == state.scene && (!awaited || group.awaited || group.readings.empty())) return;
    const bool isNew = group.scene != state.scene;
    group.scene = state.scene;
    group.awaited = awaited;
    const Renderer *renderer = Director::instance().renderer();
    // Without a context the group is only marked; beforeDrawing asks again when one comes.
    if (!isNew || !renderer || !renderer->context()) return;
    Readings added;
    for (std::string &name : Files::list(group.folder, ".png", group.deep)) {
        const Texture *texture = TextureCache::get(name);
        if (texture && isHeld(*texture, renderer->context())) continue;
        if (std::ranges::any_of(group.readings, [&](const auto &reading) { return reading->name == name; })) continue;
        std::string path = Files::fullPath(name);
        added.push_back(
            std::make_shared<Reading>(Reading{.name = std::move(name), .path = std::move(path), .ahead = !awaited}));
    }
    group.readings.insert(group.readings.end(), added.begin(), added.end());
    readers().add(added);
}

bool PictureGroups::isHeld(const Texture &texture, unsigned context) {
    return (texture.isShared() ? texture.shared_ : texture.own_).renderer == context;
}

void PictureGroups::use(std::string_view folder) { ask(groupOf(folder), true); }
void PictureGroups::readAhead(std::string_view folder) { ask(groupOf(folder), false); }

void PictureGroups::use(Texture &texture) {
    if (texture.source_.empty() || texture.source_.front() == '/') return;
    if (!texture.group_) texture.group_ = &groupOf(texture.source_);
    ask(*texture.group_, true);
}

// What was read comes onto its page.
void PictureGroups::takeUp(Renderer &renderer, PictureReading &reading) {
    if (reading.width == 0) return;
    Texture *texture = TextureCache::get(reading.name);
    if (!texture) texture = TextureCache::addFile(reading.name, reading.width, reading.height);
    // It may have been loaded some other way since it was queued; then the reading is dropped.
    if (isHeld(*texture, renderer.context())) return;
    texture->group_ = &groupOf(reading.name);
    texture->levels_ = std::move(reading.levels);
    renderer.hold(*texture);
}

void PictureGroups::letGoOfOthers(Renderer &renderer) {
    const int scene = groups().scene;
    for (auto &[folder, group] : groups().all)
        if (group.scene != scene) group.readings.clear();
    TextureCache::letGo(renderer,
                        [=](const Texture &texture) { return texture.group_ && texture.group_->scene != scene; });
}

// Of what was only read ahead a frame takes as much as holds nobody up.
void PictureGroups::takeUpSome(Renderer &renderer) {
    int room = PixelsAFrame;
    for (auto &[folder, group] : groups().all)
        if (!group.awaited)
            std::erase_if(group.readings, [&](const auto &reading) {
                // Room is tested before it is spent, so a picture of any size gets its turn: after
                // one of 500 by 500, 12144 pixels are left and one more still goes.
                if (room <= 0 || !readers().isDone(*reading)) return false;
                room -= reading->width * reading->height;
                takeUp(renderer, *reading);
                return true;
            });
}

void PictureGroups::takeUpAwaited(Renderer &renderer) {
    Readings awaited;
    for (auto &[folder, group] : groups().all)
        if (group.awaited) {
            awaited.insert(awaited.end(), group.readings.begin(), group.readings.end());
            group.readings.clear();
        }
    if (awaited.empty()) return;
    if (!groups().firstFrame)
        for (const auto &reading : awaited)
            if (!reading->ahead) groups().late.push_back(reading->name);
    // Heights are known only after this, so the sorting has to follow it.
    readers().finish(awaited);
    // The highest first: they lie closest so.
    std::ranges::stable_sort(awaited, std::greater(), [](const auto &reading) { return reading->height; });
    for (const auto &reading : awaited) takeUp(renderer, *reading);
}

void PictureGroups::beforeDrawing(Renderer &renderer, const Scene *scene) {
    Groups &state = groups();
    if (!renderer.context()) return;
    state.firstFrame = std::exchange(state.shown, scene) != scene;
    if (std::exchange(state.context, renderer.context()) != renderer.context())
        for (auto &[folder, group] : state.all) // a new context has lost them all
            if (group.scene == state.scene) {
                // 0 makes the group look new, so that ask lists its folder again and queues what
                // the context lacks.
                group.scene = 0;
                ask(group, group.awaited);
            }
    // beginScene may raise the number to 2 while scene 1 is still drawn: nothing is let go or
    // waited for until the shown scene changes. Then 2 becomes the shown number, old groups go,
    // and awaited pictures are finished within this frame.
    if (state.firstFrame && std::exchange(state.shownNumber, state.scene) != state.scene) letGoOfOthers(renderer);
    const bool nextIsMade = state.scene != state.shownNumber; // its pictures have time until it is shown
    if (!nextIsMade) takeUpAwaited(renderer);
    takeUpSome(renderer);
}

void PictureGroups::onReadLate(Texture &texture) {
    if (texture.source_.empty()) return;
    if (!groups().firstFrame) groups().late.push_back(texture.source_);
    use(texture);
}

std::vector<std::string> PictureGroups::takeLate() { return std::exchange(groups().late, {}); }

void PictureGroups::clear() {
    // With a higher number each group counts as new at its next ask. Readings still queued are
    // read all the same, but nobody takes them up.
    beginScene();
    for (auto &[folder, group] : groups().all) group.readings.clear();
}
