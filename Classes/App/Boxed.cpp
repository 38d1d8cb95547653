#include "App/Boxed.h"

namespace {

template <class T> T *pooled(T *object) {
    AutoreleasePool::add(object);
    return object;
}

} // namespace

Boolean *Boolean::create(bool value) {
    auto *object = pooled(new Boolean());
    object->value_ = value;
    return object;
}

Real *Real::create(double value) {
    auto *object = pooled(new Real());
    object->value_ = value;
    return object;
}

Null *Null::create() { return pooled(new Null()); }
