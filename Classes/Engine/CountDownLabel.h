#pragma once

#include "platform/scene/Label.h"

#include <optional>
#include <string>

// Counts down to a moment and shows what is left: by a format, or in words (styles 1 and 2).
class CountDownLabel : public Node {
public:
    // Shown parts choose what the format gets: h m s; days h m; h m; m s. Others leave the text alone.
    static CountDownLabel *create(int deadline, const FontConfig &font, const std::string &format, Color textColor,
                                  Color outlineColor, bool displayHour, bool displayMinute, bool displaySecond,
                                  bool displayDay, bool useServerTime);
    bool init(int deadline, const FontConfig &font, const std::string &format, Color textColor, Color outlineColor,
              bool displayHour, bool displayMinute, bool displaySecond, bool displayDay, bool useServerTime);

    void resetDeadlineTime(int deadline);
    void stop(const std::string &endText);
    void pauseCountdown() { unscheduleUpdate(); }
    void resumeCountdown();
    void update(float dt) override;

    // Names of notifications; an empty one posts nothing.
    void setEveryDtEvent(const std::string &name, int seconds);
    void setPerHourEvent(const std::string &name) { perHourEvent_ = name; }
    void setPerMinuteEvent(const std::string &name) { perMinuteEvent_ = name; }
    void setPerEndEvent(const std::string &name) { endEvent_ = name; }
    void setFormatString(const std::string &text) { change(formatString_, text); } // about the words; its %s is them
    void setLabAnchorPoint(Vec2 anchor);
    void setLabsetDimensions(int width, int height);

    Label *getLabel() const { return label_; }
    int getDeadlineTime() const { return deadline_; }
    const std::string &getEndEvent() const { return endEvent_; }
    void setEndEvent(const std::string &name) { endEvent_ = name; }
    const std::string &getEndText() const { return endText_; }
    void setEndText(const std::string &text) { endText_ = text; }
    bool getNeedSystemTime() const { return needSystemTime_; }
    void setNeedSystemTime(bool on) { needSystemTime_ = on; } // off: the deadline is the seconds left
    int getStyle() const { return style_; }
    void setStyle(int style) { change(style_, style); }
    bool getUseServerTime() const { return useServerTime_; }
    void setUseServerTime(bool on) { useServerTime_ = on; }
    const std::string &getDisplayTextFormat() const { return format_; }
    void setDisplayTextFormat(const std::string &format) { change(format_, format); }
    bool getDisplayDay() const { return day_; }
    void setDisplayDay(bool on) { change(day_, on); }
    bool getDisplayHour() const { return hour_; }
    void setDisplayHour(bool on) { change(hour_, on); }
    bool getDisplayMinute() const { return minute_; }
    void setDisplayMinute(bool on) { change(minute_, on); }
    bool getDisplaySecond() const { return second_; }
    void setDisplaySecond(bool on) { change(second_, on); }

private:
    int secondsLeft();
    void showParts(int hours, int minutes, int seconds);
    void showWords(int hours, int minutes, int seconds);
    void setText(const std::string &text);
    template <class T> void change(T &setting, const T &value) {
        setting = value;
        shownLeft_.reset();
    }

    Label *label_ = nullptr; // a child; null without the font
    int deadline_ = 0, style_ = 0, intervalSeconds_ = 0, lastLeft_ = 0;
    std::string endEvent_, endText_, format_, intervalEvent_, perMinuteEvent_, perHourEvent_, formatString_;
    bool needSystemTime_ = true, useServerTime_ = false;
    bool day_ = false, hour_ = false, minute_ = false, second_ = false;
    float secondSum_ = 0, intervalSum_ = 0;
    std::optional<int> shownLeft_; // the seconds that the text is about
};
