#pragma once

#include "App/PropertyData.h"
#include "Engine/BasePopupWindow.h"

#include <vector>

struct TextStyle;

// A full chest: the first touch anywhere takes what is in it. The back key leaves it for later.
class LevelChestRewardWindow : public BasePopupWindow {
public:
    static LevelChestRewardWindow *create(const std::vector<PropertyData> &rewards) {
        return createRef<LevelChestRewardWindow>(rewards);
    }
    bool init(const std::vector<PropertyData> &rewards);
    bool onTouchBegan(const Touch &touch) override;
    void onClaimRewardButtonPressed(Ref *);

    // Its picture and, below it, how many there are.
    static void addReward(Node *parent, const PropertyData &reward, Vec2 place, float width, const TextStyle &style);

private:
    std::vector<PropertyData> rewards_;
    bool claimed_ = false; // it still hears touches while it fades
};
