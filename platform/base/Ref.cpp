#include "platform/base/Ref.h"

#include <vector>

namespace {

std::atomic<long> living{0};

// Far above any real count: an object that is held and let go again by its own destructor dies once.
constexpr int Dying = 1 << 30;

std::vector<const Ref *> &pool() {
    static auto *objects = new std::vector<const Ref *>; // outlives every static that still creates
    return *objects;
}

} // namespace

void (*Ref::farewell)(const Ref *object) = nullptr;

Ref::Tally::Tally() { ++living; }
Ref::Tally::~Tally() { --living; }

Ref::~Ref() {
    if (watched_ && farewell) farewell(this);
}

void Ref::release() const {
    if (--count_ != 0) return;
    count_ = Dying;
    delete this;
}

long Ref::alive() { return living; }

void AutoreleasePool::add(const Ref *object) {
    if (object) pool().push_back(object);
}

void AutoreleasePool::drain() {
    static auto *batch = new std::vector<const Ref *>;
    if (!batch->empty()) return; // a destructor asked: the drain that runs will see to it
    while (!pool().empty()) {
        batch->swap(pool());
        for (const Ref *object : *batch) object->release();
        batch->clear();
    }
}
