/*
 * Creates a progress bar and fills it together with its text.
 */
#include "Progress/ShownProgress.h"

#include <algorithm>

ProgressBar *addProgressBar(Node *parent, std::string_view picture, Vec2 place) {
    ProgressBar *bar = ProgressBar::createBar(Sprite::create(picture));
    if (!bar) return nullptr;
    bar->setPosition(place);
    parent->addChild(bar);
    return bar;
}

void showProgress(ProgressBar *bar, Label *text, int done, int aim) {
    if (aim <= 0) done = aim = 0;
    // Seven of five fills the bar to 100 but still reads "7/5"; an aim of zero or less gives an
    // empty bar and "0/0".
    if (bar) bar->setPercentage(aim > 0 ? std::clamp(float(done) * 100 / float(aim), 0.f, 100.f) : 0);
    if (text) text->setString(std::to_string(done) + "/" + std::to_string(aim));
}
