#pragma once

#include "platform/base/Ref.h"

#include <new>
#include <utility>

// The `createWithJson` of every record and rule: pooled, or null when the data is refused.
template <class T, class... Args> T *createRecord(Args &&...args) {
    T *record = new (std::nothrow) T();
    if (!record) return nullptr;
    if (!record->initWithJson(std::forward<Args>(args)...)) {
        record->release();
        return nullptr;
    }
    AutoreleasePool::add(record);
    return record;
}
