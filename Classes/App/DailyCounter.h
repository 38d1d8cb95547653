#pragma once

#include <string>

// Counts what happens on one day, in two user defaults: the day, and the count on it. A day begins at midnight UTC.
class DailyCounter {
public:
    DailyCounter(std::string dayKey, std::string countKey)
        : dayKey_(std::move(dayKey)), countKey_(std::move(countKey)) {}

    static int today(); // days since 1970
    int get() const;    // 0 on a new day
    void add() const;   // saved at once

private:
    std::string dayKey_, countKey_;
};
