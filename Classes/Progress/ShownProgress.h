#pragma once

#include "platform/scene/Label.h"
#include "platform/scene/ProgressBar.h"

#include <string_view>

// A picture that fills from the left, empty at first. Null without it.
ProgressBar *addProgressBar(Node *parent, std::string_view picture, Vec2 place);
// So many of so many, as a part of the bar and as text. Each may be missing; without an aim there is no progress.
void showProgress(ProgressBar *bar, Label *text, int done, int aim);
