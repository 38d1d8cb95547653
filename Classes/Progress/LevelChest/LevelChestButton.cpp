/*
 * A map button that opens the chest window and shows the levels counted so far against the number
 * needed. It holds no count of its own: updateContent() reads both numbers from the model, at
 * creation and after each claimed chest. The model's init() has to run before that, since the aim
 * is 0 until then.
 */
#include "Progress/LevelChest/LevelChestButton.h"

#include "Progress/LevelChest/LevelChestModel.h"
#include "Progress/LevelChest/LevelChestWindow.h"
#include "Progress/ShownProgress.h"
#include "Scene/WindowParts.h"
#include "platform/app/Director.h"

namespace {

constexpr Vec2 TitlePlace{-48, 20}, IconPlace{75, 4}, BarPlace{-48, -14}; // from the middle
constexpr TextStyle TitleText{36, styles::Cream, {175, 47, 0, 255}, 2, 0, 130};
constexpr TextStyle ProgressText{24, styles::Cream, styles::GreenLine, 2, 0, 0, true};

} // namespace

bool LevelChestButton::init() {
    const auto open = [](Ref *) { showOnScene(LevelChestWindow::create()); };
    // The size used for the places below is read only after this has succeeded.
    if (!initialize("map/level_chest_btn.png", open, Swallow)) return false;
    const Vec2 middle = getContentSize().half();
    addText(getContainer(), gameText("level_chest_btn_title"), middle + TitlePlace, TitleText);
    addPicture(getContainer(), "map/level_chest_icon.png", middle + IconPlace);
    addPicture(getContainer(), "map/level_chest_progress_bg.png", middle + BarPlace);
    bar_ = addProgressBar(getContainer(), "map/level_chest_progress_bar.png", middle + BarPlace);
    // Starts empty; updateContent() fills in the text together with the bar.
    progress_ = addText(getContainer(), "", middle + BarPlace, ProgressText);
    updateContent();
    // A claim sets the count back to 0 and moves on to the next chest, so the bar must be drawn
    // anew.
    Director::instance().events().observe(this, "LevelChestClaimRewardFinished", [this](Ref *) { updateContent(); });
    return true;
}

void LevelChestButton::updateContent() {
    const LevelChestModel *model = LevelChestModel::getInstance();
    showProgress(bar_, progress_, model->getLevelChestAchieve(), model->getLevelChestAim());
}
