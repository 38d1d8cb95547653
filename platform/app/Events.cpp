/*
 * Delivers named events to their observers at once, in order of registration. Handlers may add,
 * replace, remove or post again while a post walks the list, so each entry lives on the heap,
 * removal merely blanks its observer, and sweep erases the blanks once the outermost post is done.
 */
#include "platform/app/Events.h"

#include <algorithm>

void Events::add(const void *observer, const Ref *held, std::string name, Handler handler) {
    auto shared = std::make_shared<const Handler>(std::move(handler));
    // A blanked entry has no observer and doesn't match, so one who leaves and comes back during a
    // post gets a new entry at the end.
    for (const auto &entry : entries_)
        if (entry->observer == observer && entry->name == name) return entry->handler.swap(shared);
    entries_.emplace_back(new Entry{observer, held, std::move(name), std::move(shared)});
}

void Events::observe(const void *observer, std::string name, Handler handler) {
    if (observer && handler) add(observer, nullptr, std::move(name), std::move(handler));
}

void Events::observe(const Ref *observer, std::string name, Handler handler) {
    if (!observer || !handler) return;
    observer->watch();
    add(observer, observer, std::move(name), std::move(handler));
}

template <class Test> void Events::drop(Test test) {
    for (const auto &entry : entries_) {
        if (!entry->observer || !test(*entry)) continue;
        entry->observer = nullptr;
        dirty_ = true;
    }
    sweep();
}

void Events::ignore(const void *observer, std::string_view name) {
    drop([&](const Entry &entry) { return entry.observer == observer && entry.name == name; });
}
void Events::ignoreAll(const void *observer) {
    drop([&](const Entry &entry) { return entry.observer == observer; });
}
void Events::clear() {
    drop([](const Entry &) { return true; });
}

void Events::post(std::string_view name, Ref *object) {
    const RefPtr<Ref> payload = object;
    ++posting_;
    // Walked by index up to the old size, because a handler may append and make the vector move
    // its pointers; the entries themselves stay put.
    for (std::size_t i = 0, count = entries_.size(); i < count; ++i) {
        const Entry &entry = *entries_[i];
        if (!entry.observer || entry.name != name) continue;
        // Both copies outlast the call: the handler may drop the last other reference to its
        // observer, or replace itself. For an observer that isn't a Ref, held is null.
        const RefPtr<const Ref> held = entry.held;
        const auto handler = entry.handler;
        (*handler)(object);
    }
    --posting_;
    sweep();
}

// Handlers that run stay where they are until the last post has returned.
void Events::sweep() {
    // The order of the tests matters: inside a nested post dirty_ must stay set for the outer one
    // to see.
    if (posting_ > 0 || !std::exchange(dirty_, false)) return;
    std::vector<std::unique_ptr<Entry>> dead; // may hold the last reference to another observer
    const auto gone = std::stable_partition(entries_.begin(), entries_.end(),
                                            [](const auto &entry) { return entry->observer != nullptr; });
    std::move(gone, entries_.end(), std::back_inserter(dead));
    entries_.erase(gone, entries_.end());
}
