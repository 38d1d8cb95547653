#pragma once

#include <vector>

// What lives once for the whole process, made on first use. A class with a public firstUse() has it
// called when the object can already be reached, so that its notifications may ask for it.
class Singletons {
public:
    static void forgetAll() { // latest first; for tests and a fresh start of the driver
        while (!forgetters().empty()) {
            auto forget = forgetters().back();
            forgetters().pop_back();
            forget();
        }
        for (auto reset : resets()) reset();
    }
    static void resetToo(void (*reset)()) { resets().push_back(reset); } // state outside of them; stays known

protected:
    static std::vector<void (*)()> &forgetters() {
        static auto *list = new std::vector<void (*)()>();
        return *list;
    }

private:
    static std::vector<void (*)()> &resets() {
        static auto *list = new std::vector<void (*)()>();
        return *list;
    }
};

template <class T> class SingletonTemplate : public Singletons {
public:
    static T *getInstance() {
        if (!object_) {
            object_ = new T();
            forgetters().push_back([] {
                T *old = object_;
                object_ = nullptr;
                delete old;
            });
            if constexpr (requires(T & t) { t.firstUse(); }) object_->firstUse();
        }
        return object_;
    }

private:
    inline static T *object_ = nullptr;
};
