#pragma once

#include "platform/scene/Label.h"

#include <functional>
#include <string>

// Keeps a label on a countdown whose text says itself when it changes next, as `timeLeftText` does. A member of the
// node that shows it.
class TimeLeftLabel {
public:
    using Source = std::function<std::string(float &interval)>; // leaves the interval when the time is over
    // Puts the text on the label, if there is one, and keeps it up to date while `owner` is on the screen.
    void follow(Node *owner, Label *label, Source source);
    void update(); // at once

private:
    float next();
    void schedule();

    Node *owner_ = nullptr;
    Label *label_ = nullptr; // below the owner
    Source source_;
    float interval_ = 0; // only ever shrinks
};
