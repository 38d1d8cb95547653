/*
 * Builds the yes/no window for a board that could not be reshuffled. init takes the texts and
 * captions from the text model and hands a handler to the No button alone; that handler logs the
 * end of the game and leads to the map.
 */
#include "Scene/ReshuffleFailWindow.h"

#include "App/GameTextModel.h"
#include "App/LocalizationModel.h"
#include "Engine/SimpleButton.h"
#include "Level/BoardPlayModel.h"
#include "Scene/GameLayer.h"

namespace {

void setCaption(SimpleButton *button, const char *key, Color outline) {
    if (!button) return;
    const FontConfig font{LocalizationModel::instance()->getFontName(), 35, 3};
    button->setLabel(GameTextModel::instance()->getText(key), font, Color::White, outline, {0.5f, 0.5f});
    if (Label *label = button->getContentLable()) label->setAdditionalKerning(-2);
}

} // namespace

ReshuffleFailWindow *ReshuffleFailWindow::create() { return createRef<ReshuffleFailWindow>(); }

bool ReshuffleFailWindow::init() {
    if (!BaseMsgBox::init(YesNo)) return false;
    const GameTextModel *texts = GameTextModel::instance();
    setMessageContent(texts->getText("reshuffle_fail_title"), texts->getText("reshuffle_fail_message"));
    setCaption(getYesButton(), "go_on_key", {12, 140, 27, 255});
    setCaption(getNoButton(), "pause_exit", {7, 178, 142, 255});
    setYesNoEvent(nullptr, onRestartGame);
    return true;
}

// Leaves the level, whatever the name says. The end is logged before the level is left, and
// without a GameLayer nothing more happens.
void ReshuffleFailWindow::onRestartGame(Ref *) {
    BoardPlayModel::instance()->logGameEnd();
    if (GameLayer *level = GameLayer::instance()) level->goToMapLayer();
}
