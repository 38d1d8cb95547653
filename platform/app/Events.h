#pragma once

#include "platform/base/Ref.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// The notification centre: synchronous, by name, with an optional object whose type the receiver
// tests. A post walks a snapshot: the removed are skipped, the new wait for the next one.
class Events {
public:
    using Handler = std::function<void(Ref *object)>;

    void observe(const void *observer, std::string name, Handler handler); // twice replaces
    void ignore(const void *observer, std::string_view name);
    void ignoreAll(const void *observer); // in the observer's destructor
    void post(std::string_view name, Ref *object = nullptr);
    void clear();

private:
    struct Entry {
        const void *observer;
        std::string name;
        Handler handler;
        bool dead = false;
    };
    std::vector<std::shared_ptr<Entry>> entries_;
};
