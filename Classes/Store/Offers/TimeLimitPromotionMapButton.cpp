/*
 * A map button that counts down to the end of the first offer and opens the offer window. endTime_
 * drives the caption: it comes from the ruler's list or from updateTime, and showTime turns it
 * into text. The timer redraws it every second and, once the time has run out, looks for the next
 * offer.
 */
#include "Store/Offers/TimeLimitPromotionMapButton.h"

#include "Engine/Show.h"
#include "Store/Offers/TimeLimitPromotionWindow.h"
#include "Store/Purchases/TimeLimitPromotionRuler.h"
#include "WorldMap/MapButtonLayer.h"
#include "platform/app/Director.h"
#include "platform/base/Clock.h"
#include "platform/base/Format.h"
#include "platform/render/PictureGroups.h"

#include <algorithm>

namespace {
constexpr char Countdown[] = "offer's countdown";
} // namespace

bool TimeLimitPromotionMapButton::init() {
    if (!FeatureButton::init("map/icon/icon_salepack.png", "", [this](Ref *sender) { onButtonPressed(sender); }))
        return false;
    PictureGroups::readAhead("window/promotion/");
    // Called directly once, so the caption is right before the first tick or event.
    onButtonUpdated(nullptr);
    schedule(
        Countdown, [this](float dt) { timer(dt); }, 1);
    Director::instance().events().observe(this, "EventTimeLimitPromotionButtonUpdated",
                                          [this](Ref *sender) { onButtonUpdated(sender); });
    return true;
}

void TimeLimitPromotionMapButton::onButtonUpdated(Ref *) {
    const auto offers = TimeLimitPromotionRuler::instance()->getTimeLimitPromotions();
    // Zero stands for no offer and makes secondsLeft far below zero, which sends timer on its
    // search.
    endTime_ = offers.empty() ? 0 : offers.front().getEndTime();
    showTime();
    arrangeMapButtons();
}

void TimeLimitPromotionMapButton::updateTime(std::int64_t endTime) {
    // An end time of zero or less is ignored and the old one stays.
    if (endTime < 1) return;
    endTime_ = endTime;
    showTime();
}

std::int64_t TimeLimitPromotionMapButton::secondsLeft() const { return endTime_ - std::int64_t(Clock::wallSeconds()); }

// Without an offer it still looks out for the next one.
void TimeLimitPromotionMapButton::timer(float) {
    // The last second still shows 00:00:00, and the search begins at -1.
    if (secondsLeft() >= 0) return showTime();
    const bool isOn = !TimeLimitPromotionRuler::instance()->getTimeLimitPromotions().empty();
    // A visible button with no offer needs the update to be arranged anew. A hidden one with no
    // offer is left alone, so the map is not arranged every second.
    if (isOn || isVisible()) onButtonUpdated(nullptr);
}

void TimeLimitPromotionMapButton::showTime() {
    // An end time in the past shows as zero instead of a negative time.
    const int seconds = int(std::max<std::int64_t>(secondsLeft(), 0));
    // 3725 seconds read 01:02:05. Hours are not cut at a day, so 90000 seconds read 25:00:00.
    setCaption(formatText("%02d:%02d:%02d", seconds / 3600, seconds / 60 % 60, seconds % 60));
}

void TimeLimitPromotionMapButton::onButtonPressed(Ref *) {
    if (!isVisible()) return;
    // The offer may have run out since the last tick. The map is then arranged anew and no window
    // opens.
    if (TimeLimitPromotionRuler::instance()->getTimeLimitPromotions().empty()) return arrangeMapButtons();
    showOnScene(TimeLimitPromotionWindow::create());
}
