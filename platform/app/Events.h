#pragma once

#include "platform/base/Ref.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// The notification centre: synchronous, by name, with an optional object whose type the receiver
// tests. A post walks a snapshot: the removed are skipped, the new wait for the next one. An observer
// that is a Ref is held while its handler runs, and forgotten when it dies.
class Events {
public:
    using Handler = std::function<void(Ref *object)>;

    void observe(const void *observer, std::string name, Handler handler); // twice replaces
    void observe(const Ref *observer, std::string name, Handler handler);
    void ignore(const void *observer, std::string_view name);
    void ignore(const Ref *observer, std::string_view name) { ignore(static_cast<const void *>(observer), name); }
    void ignoreAll(const void *observer); // in the observer's destructor
    void ignoreAll(const Ref *observer) { ignoreAll(static_cast<const void *>(observer)); }
    void post(std::string_view name, Ref *object = nullptr);
    void clear();

private:
    struct Entry {
        const void *observer; // null once removed
        const Ref *held;      // the same one, where it is a Ref
        std::string name;
        std::shared_ptr<const Handler> handler; // shared with a call that runs, which may replace it
    };
    template <class Test> void drop(Test test);
    void add(const void *observer, const Ref *held, std::string name, Handler handler);
    void sweep();
    std::vector<std::unique_ptr<Entry>> entries_;
    int posting_ = 0; // posts may nest
    bool dirty_ = false;
};
