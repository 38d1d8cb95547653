/*
 * Builds the popup that shows the rewards of the next chest in a centred row, joined by plus
 * signs, and tells how much is still missing for it. Everything is laid out once in init from what
 * LevelChestModel holds at that moment. Each reward is drawn by LevelChestRewardWindow::addReward,
 * so both chest windows show goods alike.
 */
#include "Progress/LevelChest/LevelChestWindow.h"

#include "App/GameTextModel.h"
#include "Progress/LevelChest/LevelChestModel.h"
#include "Progress/LevelChest/LevelChestRewardWindow.h"
#include "Scene/WindowParts.h"

#include <algorithm>

namespace {

constexpr Vec2 TitlePlace{0, 325}, ClosePlace{255, 295}, RewardsPlace{0, 90}, ContinuePlace{0, -310};
constexpr float FrameWidth = 110, Gap = 40, IconWidth = 90;
constexpr Size DescriptionBox{560, 100};
constexpr Vec2 DescriptionPlace{0, -90};

constexpr TextStyle TitleText{55, styles::Cream, {182, 72, 39, 255}, 3, 0, 300};
constexpr TextStyle AmountText{40, styles::Cream, {158, 54, 25, 255}, 2, 0, 80, true};
constexpr TextStyle DescriptionText{35, {191, 107, 71, 255}, Color::White};
constexpr TextStyle ContinueText{50, styles::Cream, styles::GreenLine, 3, -2, 220};

} // namespace

bool LevelChestWindow::init() {
    BasePopupWindow::init(Zoom);
    const LevelChestModel *model = LevelChestModel::getInstance();
    Node *centre = addWindowBoard(this, "window/onlinereward/window_board.png");
    addCloseButton(this, centre, ClosePlace);
    addText(centre, gameText("level_chest_window_title"), TitlePlace, TitleText);

    addPicture(centre, "window/onlinereward/dikuang.png", RewardsPlace); // behind all of them
    const std::vector<PropertyData> rewards = model->getCurLevelChestRewardItems();
    // The row is centred on RewardsPlace with 150 between neighbours: three rewards stand at -150,
    // 0 and 150. The size becomes a float before 1 is taken off, as an unsigned 0 would wrap
    // round.
    float x = (float(rewards.size()) - 1) * -(FrameWidth + Gap) / 2;
    for (std::size_t i = 0; i < rewards.size(); ++i, x += FrameWidth + Gap) {
        // Halfway back to the reward before: for the one at 0 the plus stands at -75.
        if (i > 0) addText(centre, "+", RewardsPlace + Vec2{x - (FrameWidth + Gap) / 2, 0}, AmountText);
        LevelChestRewardWindow::addReward(centre, rewards[i], RewardsPlace + Vec2{x, 0}, IconWidth, AmountText);
    }

    // An achievement beyond the aim, say 12 of 10, gives 0 missing and not -2.
    const int missing = std::max(0, model->getLevelChestAim() - model->getLevelChestAchieve());
    const std::string text = GameTextModel::instance()->getTextWithParameter("level_chest_window_desc", missing);
    addParagraph(centre, text, DescriptionPlace, DescriptionText, DescriptionBox);
    addCaption(addButton(centre, "window/common/btn_green.png", ContinuePlace,
                         [this](Ref *sender) { onContinueButtonPressed(sender); }),
               gameText("continue_btn"), ContinueText);
    return true;
}
