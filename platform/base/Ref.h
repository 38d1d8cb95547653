#pragma once

#include <atomic>
#include <cstddef>
#include <functional>
#include <new>
#include <utility>

// Base of everything that is shared by count. A new object has one reference, its creator's;
// autorelease() hands that one to the pool, which drops it at the end of the frame.
class Ref {
public:
    Ref() = default;
    Ref(const Ref &) {} // a copied record starts with a count of its own
    Ref &operator=(const Ref &) { return *this; }
    virtual ~Ref();

    void retain() const { ++count_; }
    void release() const;
    int refCount() const { return count_; }

    // Number of Refs alive in the process; tests use it to find leaks.
    static long alive();

    // Whether its timers may run now; nodes wait while they are outside the running scene.
    virtual bool isAwake() const { return true; }

    // Marks the object as known elsewhere: `farewell` is told when it dies.
    void watch() const { watched_ = true; }
    static void (*farewell)(const Ref *object);

private:
    friend class AutoreleasePool;
    struct Tally {
        Tally();
        Tally(const Tally &) : Tally() {}
        ~Tally();
    };
    mutable std::atomic<int> count_{1};
    mutable bool watched_ = false;
    Tally tally_;
};

// Objects handed over by `create` functions on the game thread. Drained by the director at the end of each frame.
class AutoreleasePool {
public:
    static void add(const Ref *object);
    static void drain();
};

// Owning pointer: the only way our code keeps a Ref beyond the current call.
template <class T> class RefPtr {
public:
    RefPtr() = default;
    RefPtr(std::nullptr_t) {}
    RefPtr(T *object) : object_(object) {
        if (object_) object_->retain();
    }
    RefPtr(const RefPtr &other) : RefPtr(other.object_) {}
    RefPtr(RefPtr &&other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
    template <class U> RefPtr(const RefPtr<U> &other) : RefPtr(static_cast<T *>(other.get())) {}
    ~RefPtr() { reset(); }

    RefPtr &operator=(RefPtr other) noexcept {
        std::swap(object_, other.object_);
        return *this;
    }
    void reset() {
        if (T *old = std::exchange(object_, nullptr)) old->release();
    }
    T *get() const { return object_; }
    T *operator->() const { return object_; }
    T &operator*() const { return *object_; }
    operator T *() const { return object_; }

private:
    T *object_ = nullptr;
};

template <class T> struct std::hash<RefPtr<T>> {
    std::size_t operator()(const RefPtr<T> &p) const noexcept { return std::hash<T *>()(p.get()); }
};

// What every static `create` does: allocate, init, hand to the pool; null when init refuses.
template <class T, class... Args> T *createRef(Args &&...args) {
    T *object = new (std::nothrow) T();
    if (!object) return nullptr;
    if (!object->init(std::forward<Args>(args)...)) {
        object->release();
        return nullptr;
    }
    AutoreleasePool::add(object);
    return object;
}
