/*
 * Shows and clears the two highlights an item can have, the selection and the move hint. The hint
 * is a glowing copy of the picture added as a child under PromptTag, and the presence of that
 * child is what marks a hint as running. showPrompt works out the size, displayPromptSpriteAction
 * adds the glow and playNewPromptAction animates it, with a push towards the partner if there is
 * one. stopPrompt undoes all of this, including the raised drawing order.
 */
#include "App/Utility.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Engine/ShaderSprites.h"
#include "Engine/ValueActions.h"
#include "Items/BaseItem.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostCodes.h"
#include "platform/action/Actions.h"

namespace {

constexpr int SnackType = 143;
constexpr int RaisedZ = 9;
constexpr float SelectionTime = 1.5f; // after which a selected boost lets go by itself
constexpr float Pause = 1.3f;

// Some pictures have more air around them than others.
float glowFactor(int type, int code) {
    if (type == BoostItemType) return code == ColumnBoost ? 1.2f : code == BombBoost ? 1.11f : 1.09f;
    if (type == SnackType) return 0.9f;
    return type == BubbleGumType ? 0.97f : 1;
}

float signOf(float value) { return value > 0 ? 1.f : value < 0 ? -1.f : 0.f; }

Action *pulse() { return act::sequence({BloomTo::create(0.3f, 0.2f), act::wait(0.6f), BloomTo::create(0.5f, 0)}); }

// A push towards where the piece should go.
Action *nudge(Vec2 way, float scale) {
    struct Step {
        float distance, swelling;
    };
    // The distances add up to 0 and the last swelling is 1, so each round ends where it began and
    // the endless repeat does not drift. The glow stands at 0.3, 0.15, 0.3 and 0 of the way.
    constexpr Step steps[] = {{0.3f, 1.2f}, {-0.15f, 1}, {0.15f, 1.2f}, {-0.3f, 1}};
    std::vector<Action *> actions;
    for (const Step &step : steps)
        actions.push_back(
            act::together({act::moveBy(0.3f, way * step.distance), act::scaleTo(0.3f, scale * step.swelling)}));
    return act::sequence(actions);
}

// The turns of 10, -15 and 5 degrees cancel out, so repeating it leaves no tilt. One wobble takes
// 0.6 s; two fit within the 1.4 s of a pulse.
Action *wobble(float scale) {
    return act::sequence({
        act::together({act::rotateBy(0.3f, 10), act::scaleTo(0.2f, scale * 1.06f)}),
        act::rotateBy(0.2f, -15),
        act::together({act::rotateBy(0.1f, 5), act::scaleTo(0.1f, scale)}),
    });
}

} // namespace

void BaseItem::showSelectStatusForHomeBoard() {
    Board *board = Board::instance();
    if (!tile_ || !board) return;
    const Vec2 cell = tile_->getPoint();
    board->showSelectedTile(cell);
    LevelStage &stage = LevelStage::instance();
    const BaseItem *item = tile_->getItem();
    if (!item || item->getType() != BoostItemType || !stage.getNode() || stage.hasTutorial()) return;
    // The timer runs on the stage's node and captures the cell's position, not the item, which may
    // be gone after 1.5 s. During a tutorial no timer is started.
    stage.getNode()->runAction(act::sequence(
        {act::wait(SelectionTime), act::call([cell] { LevelStage::instance().clearBoostItemSeletedStatus(cell); })}));
}

void BaseItem::stopSelectStatus() {
    if (!getChildByTag(SelectTag)) return;
    removeChildByTag(SelectTag);
    showOwnPicture(true);
    if (Node *glow = getChildByTag(PromptTag)) glow->setVisible(true);
}

bool BaseItem::showPrompt(BaseItem *partner) {
    if (!contentSprite_ || !LevelStage::instance().getNode() || !LevelStage::canShowBloomStatus(this)) return false;
    if (getChildByTag(PromptTag)) {
        // A hint is already running, so only the picture beneath the glow is hidden again; a
        // second glow would double the effect.
        contentSprite_->setVisible(false);
        return false;
    }
    const SpriteFrame *frame = Utility::getSpriteFrameByName(getResouceName(itemCode_));
    if (!frame || !frame->getTexture()) return false;
    // Scales the picture's original width to the cell, then corrects for its air. A column boost
    // picture twice as wide as a cell gets 0.5 * 1.2 = 0.6.
    const float scale = CellSize / frame->getOriginalSize().width * glowFactor(getType(), itemCode_);
    // The item's own picture is hidden only once the glow is there to replace it, otherwise the
    // item would disappear.
    if (displayPromptSpriteAction(scale, partner)) showOwnPicture(false);
    if (Node *selection = getChildByTag(SelectTag)) selection->setVisible(false);
    return true;
}

bool BaseItem::displayPromptSpriteAction(float scale, BaseItem *partner) {
    if (getChildByTag(PromptTag)) return false;
    BloomSprite *glow = ShaderSpriteCreator<BloomSprite>::createSprite(getResouceName(itemCode_));
    if (!glow) return false;
    glow->setPosition({CellSize / 2, CellSize / 2});
    glow->setScale(scale);
    addChild(glow, contentSprite_ ? contentSprite_->getLocalZOrder() : 0, PromptTag);
    playNewPromptAction(glow, partner);
    return true;
}

void BaseItem::playNewPromptAction(Sprite *glow, BaseItem *partner) {
    if (!glow) return;
    const float scale = glow->getScale();
    decoratePrompt(glow);
    if (!partner) {
        Action *cycles = act::sequence({wobble(scale), wobble(scale)});
        glow->runAction(act::repeatForever(act::sequence({act::together({pulse(), cycles}), act::wait(Pause)})));
        return;
    }
    const Vec2 way = partner->getPosition() - getPosition();
    // Only the direction counts, not the distance: a partner straight to the right gives (1, 0),
    // however far away it is.
    const Vec2 push = Vec2(signOf(way.x), signOf(way.y)) * (CellSize * scale);
    glow->runAction(
        act::repeatForever(act::sequence({act::together({pulse(), nudge(push, scale)}), act::wait(Pause)})));
    // The old order must be saved before the item is raised, as stopPrompt restores it from here.
    savedLocalZOrder_ = getLocalZOrder();
    setLocalZOrder(RaisedZ);
}

void BaseItem::stopPrompt() {
    if (getChildByTag(PromptTag)) {
        removeChildByTag(PromptTag);
        // The selection goes as well, since showPrompt may have left it hidden.
        removeChildByTag(SelectTag);
        showOwnPicture(true);
    }
    // Checked apart from the glow, so the order is restored even if the glow is already gone. A
    // value of -1 means nothing was saved, and an order other than RaisedZ has been changed
    // elsewhere since and is left alone.
    if (getLocalZOrder() != RaisedZ || savedLocalZOrder_ == -1) return;
    setLocalZOrder(savedLocalZOrder_);
    savedLocalZOrder_ = -1;
}
