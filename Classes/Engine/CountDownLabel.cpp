/*
 * Shows the time left until a deadline and posts named events on the way. Each update adds up the
 * time passed, asks secondsLeft for the rest, posts what is due and redraws the text only if the
 * number has changed. At the end it pauses itself; resumeCountdown or resetDeadlineTime sets it
 * going again. The label may be missing, in which case the events still run.
 */
#include "Engine/CountDownLabel.h"

#include "App/GameModel.h"
#include "App/GameTextModel.h"
#include "App/Utility.h"
#include "platform/app/Director.h"
#include "platform/base/Clock.h"

namespace {

constexpr const char *PhrasePrefix[] = {"", "olympic", "dragon"}; // by style

void post(const std::string &event) {
    if (!event.empty()) Director::instance().events().post(event);
}

} // namespace

CountDownLabel *CountDownLabel::create(int deadline, const FontConfig &font, const std::string &format, Color textColor,
                                       Color outlineColor, bool displayHour, bool displayMinute, bool displaySecond,
                                       bool displayDay, bool useServerTime) {
    return createRef<CountDownLabel>(deadline, font, format, textColor, outlineColor, displayHour, displayMinute,
                                     displaySecond, displayDay, useServerTime);
}

bool CountDownLabel::init(int deadline, const FontConfig &font, const std::string &format, Color textColor,
                          Color outlineColor, bool displayHour, bool displayMinute, bool displaySecond, bool displayDay,
                          bool useServerTime) {
    deadline_ = deadline;
    useServerTime_ = useServerTime;
    format_ = format;
    hour_ = displayHour;
    minute_ = displayMinute;
    second_ = displaySecond;
    day_ = displayDay;
    label_ = Utility::createLabel(font, format, textColor, outlineColor);
    if (label_) addChild(label_);
    setCascadeOpacityEnabled(true);
    // Puts the right text there before the first frame. It has to precede scheduleUpdate, because
    // update pauses the countdown when the time is over.
    update(0);
    scheduleUpdate(); // even when it is over: the event of the end may be named by then
    return true;
}

void CountDownLabel::resumeCountdown() {
    shownLeft_.reset(); // another text may stand there
    scheduleUpdate();
}

void CountDownLabel::resetDeadlineTime(int deadline) {
    deadline_ = deadline;
    resumeCountdown();
}

void CountDownLabel::stop(const std::string &endText) {
    pauseCountdown();
    if (!endText.empty()) setText(endText);
}

void CountDownLabel::setEveryDtEvent(const std::string &name, int seconds) {
    intervalEvent_ = name;
    intervalSeconds_ = seconds;
}

void CountDownLabel::setLabAnchorPoint(Vec2 anchor) {
    if (label_) label_->setAnchorPoint(anchor);
}

void CountDownLabel::setLabsetDimensions(int width, int height) {
    if (!label_) return;
    label_->setDimensions(float(width), float(height));
    label_->setAlignment(HAlign::Left, VAlign::Centre);
}

void CountDownLabel::setText(const std::string &text) {
    if (label_ && label_->getString() != text) label_->setString(text);
}

int CountDownLabel::secondsLeft() {
    std::int64_t now = useServerTime_ ? GameModel::instance()->getServerTimeIngoreNetwork() : -1;
    // A server time of -1 counts as none, and the device's clock steps in.
    if (now == -1) now = Clock::wallSeconds();
    // With needSystemTime_ the deadline is a moment in seconds: 1000 at time 940 leaves 60.
    // Without it deadline_ is itself the seconds left, which update counts down.
    const int left = needSystemTime_ ? static_cast<int>(deadline_ - now) : deadline_;
    // A rest of exactly -1 gives way to the value before it; any other is remembered.
    return left == -1 ? lastLeft_ : lastLeft_ = left;
}

void CountDownLabel::update(float dt) {
    const RefPtr<CountDownLabel> self = this; // those who hear the events may take it away
    secondSum_ += dt;
    if (!intervalEvent_.empty()) {
        intervalSum_ += dt;
        if (intervalSum_ > float(intervalSeconds_)) {
            // Taking the interval off instead of zeroing the sum carries the surplus over: 5.02
            // with an interval of 5 leaves 0.02.
            intervalSum_ -= float(intervalSeconds_);
            post(intervalEvent_);
        }
    }

    const int left = secondsLeft();
    const bool over = left < 1;
    if (over) {
        pauseCountdown();
        // With needSystemTime_ a deadline of 0 ends without the event.
        if (deadline_ != 0 || !needSystemTime_) post(endEvent_);
    }
    // 90061 s gives 25 hours, 1 minute and 1 second; a negative rest becomes zeros.
    const int hours = over ? 0 : left / 3600, minutes = over ? 0 : left % 3600 / 60, seconds = over ? 0 : left % 60;
    // seconds stays 0 for many frames, and the test of secondSum_ thins them out to about one a
    // second. With 3600 s left the hour event goes out if it has a name, with 120 s the minute
    // event.
    if (style_ == 0 && seconds == 0 && secondSum_ >= 1)
        post(minutes == 0 && !perHourEvent_.empty() ? perHourEvent_ : perMinuteEvent_);
    if (shownLeft_ != left) {
        shownLeft_ = left;
        if (style_ == 0)
            showParts(hours, minutes, seconds);
        else
            showWords(hours, minutes, seconds);
    }
    if (over && !endText_.empty()) setText(endText_);
    if (secondSum_ > 1) {
        // Takes off one second per call at most; after a frame of 3 s the next frames catch up.
        secondSum_ -= 1;
        if (!needSystemTime_) --deadline_;
    }
}

// 25 hours become 1 day and 1 hour when hour_, minute_ and day_ are set without second_. format_
// must take its numbers in the order given here, and a mix of flags with no branch leaves the text
// alone.
void CountDownLabel::showParts(int hours, int minutes, int seconds) {
    if (hour_ && minute_ && second_)
        setText(formatText(format_, hours, minutes, seconds));
    else if (hour_ && minute_ && day_)
        setText(formatText(format_, hours / 24, hours % 24, minutes));
    else if (hour_ && minute_)
        setText(formatText(format_, hours, minutes));
    else if (!hour_ && minute_ && second_)
        setText(formatText(format_, minutes, seconds));
}

void CountDownLabel::showWords(int hours, int minutes, int seconds) {
    // Also keeps the index into PhrasePrefix within its bounds.
    if (style_ != 1 && style_ != 2) return;
    const GameTextModel &texts = *GameTextModel::instance();
    const std::string prefix = PhrasePrefix[style_];
    // Exactly 24 hours still reads as hours and minutes; 25 reads as 1 day and 1 hour.
    const std::string words = hours > 24  ? texts.getTextWithParameter(prefix + "_day_hour", hours / 24, hours % 24)
                              : hours > 0 ? texts.getTextWithParameter(prefix + "_hour_min", hours, minutes)
                                          : texts.getTextWithParameter(prefix + "_min_sec", minutes, seconds);
    setText(formatString_.empty() ? words : formatText(formatString_, words));
}
