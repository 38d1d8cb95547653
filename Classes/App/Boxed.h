#pragma once

#include "platform/base/Containers.h"

// Values that code puts into dictionaries or notifications; what is read from files is always Text.

class Boolean : public Ref {
public:
    static Boolean *create(bool value);
    bool value() const { return value_; }

private:
    bool value_ = false;
};

class Real : public Ref {
public:
    static Real *create(double value);
    double value() const { return value_; }

private:
    double value_ = 0;
};

class Null : public Ref {
public:
    static Null *create();
};
