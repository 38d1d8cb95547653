#pragma once

#include "App/PropertyData.h"
#include "Engine/BaseMsgBox.h"

#include <vector>

// Hands out a day's goods: on the map they fly, elsewhere the player simply has them.
class RewardWindow : public BaseMsgBox {
public:
    static RewardWindow *create() { return createRef<RewardWindow>(YesNo); }

    // The seconds to wait for what is shown. Goods that the map isn't to show aren't credited there either.
    static float onClaimRewards(const std::vector<PropertyData> &rewards, bool credit, bool show);
};
