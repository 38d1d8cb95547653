/*
 * Asks a text source again and again on the owner's schedule, writing to the label only when the
 * text differs.
 */
#include "Progress/TimeLeftLabel.h"

namespace {
constexpr float Unknown = 0.1f;
}

void TimeLeftLabel::follow(Node *owner, Label *label, Source source) {
    owner_ = owner;
    label_ = label;
    source_ = std::move(source);
    interval_ = next();
    schedule();
}

void TimeLeftLabel::update() {
    const float interval = next();
    // A move from 60 to 1 schedules anew, a move from 1 to 60 does not.
    if (interval >= interval_) return;
    interval_ = interval;
    schedule();
}

float TimeLeftLabel::next() {
    float interval = Unknown;
    const std::string text = source_(interval);
    if (label_ && label_->getString() != text) label_->setString(text);
    return interval;
}

void TimeLeftLabel::schedule() {
    owner_->schedule(
        "time left", [this](float) { update(); }, interval_);
}
