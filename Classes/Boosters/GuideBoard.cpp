/*
 * Builds a small playable sample board and lets a booster act on it in rounds. updateContent reads
 * a sample into data_, createBoard turns it into tiles, items and clay in the content layer, and
 * createPower adds the hidden booster. Playing hides the overlay, then each round uses the
 * booster, waits, and builds the board anew from data_, so whatever a round destroyed is back for
 * the next. The matrices refer to the same nodes that the content layer shows, and the two must be
 * changed together.
 */
#include "Boosters/GuideBoard.h"

#include "App/ItemCodes.h"
#include "App/Utils.h"
#include "Blockers/Buried/TreasureItem.h"
#include "Board/BoardBackground.h"
#include "Board/ItemPool.h"
#include "Board/TilePool.h"
#include "Boosters/GuidePowers.h"
#include "Items/LargeItem.h"
#include "Items/NearBreak.h"
#include "Level/BoardPlayModel.h"
#include "Scene/BoosterBar.h"
#include "Scene/GameStepBoard.h"
#include "Scene/WindowParts.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"
#include "platform/base/Files.h"
#include "platform/scene/Layer.h"

#include <algorithm>

namespace {

constexpr int FrameZ = -10, ClayZ = -4, ContentZ = 1, PowerZ = 5, SwapZ = 8, OverlayZ = 1000;
constexpr float CycleTime = 2, StarsTime = 3.5f, SwapTime = 0.2f, FadeTime = 0.5f;
constexpr int OverlayOpacity = 180;

// Lollipops have none: they show what the level holds, or nothing.
std::string defaultFileOf(int boosterId) {
    switch (boosterId) {
    case BoosterBar::SpoonId: return SpoonGuidePower::getAnimationDefaultFile();
    case BoosterBar::CrossBombId: return CrossBombGuidePower::getAnimationDefaultFile();
    case BoosterBar::GloveId: return GloveGuidePower::getAnimationDefaultFile();
    default: return "";
    }
}

// Grows or shrinks the picture and brings it back within SwapTime, so it ends with the slide. A
// picture at scale 0.5 with factor 1.3 reaches 0.65 after 0.1 s and is at 0.5 again after 0.2 s.
void swell(const BaseItem &item, float factor) {
    Sprite *picture = item.getContentSprite();
    if (!picture) return;
    const float scale = picture->getScale();
    picture->runAction(act::sequence({act::easeSineOut(act::scaleTo(SwapTime / 2, scale * factor)),
                                      act::easeSineIn(act::scaleTo(SwapTime / 2, scale))}));
}

} // namespace

GuideBoard *GuideBoard::create(bool showFrame, int guideType, int width, int height, Color frame) {
    return createRef<GuideBoard>(showFrame, guideType, width, height, frame);
}

bool GuideBoard::init(bool showFrame, int guideType, int width, int height, Color frame) {
    guideType_ = guideType;
    width_ = width;
    height_ = height;
    const Size size{float(width) * CellSize + 2 * Margin, float(height) * CellSize + 2 * Margin};
    // The cells' area alone. The black ground and the overlay cover it and leave the margin as a
    // visible frame.
    const Size inner{size.width - 2 * Margin, size.height - 2 * Margin};
    setContentSize(size);
    if (showFrame) {
        addChild(ColorLayer::create(frame, size), FrameZ);
        Node *ground = ColorLayer::create(Color::Black, inner);
        ground->setPosition(Margin, Margin);
        addChild(ground, FrameZ);
    }
    contentLayer_ = Node::create();
    contentLayer_->setContentSize(size);
    addChild(contentLayer_, ContentZ);
    addPlayOverlay(inner);
    return true;
}

void GuideBoard::addPlayOverlay(Size size) {
    playOverlay_ = ColorLayer::create({0, 0, 0, 255}, size);
    playOverlay_->setPosition(Margin, Margin);
    playOverlay_->setOpacity(OverlayOpacity);
    addChild(playOverlay_, OverlayZ);
    if (SimpleButton *play = addButton(playOverlay_, "UI/help/help_play_button.png", size.half(),
                                       [this](Ref *sender) { onPlayButtonPressed(sender); }))
        play->setScale(1.5f);
}

// The overlay counts as visible from the start of the fade, so playGuideAnimation accepts a new
// start at once and stops the fade itself.
void GuideBoard::showMask() {
    playOverlay_->setVisible(true);
    playOverlay_->setOpacity(0);
    playOverlay_->runAction(act::fadeTo(FadeTime, OverlayOpacity));
}

void GuideBoard::cleanActionsAndCallbacks() {
    // The running cycle calls power_ through this board, so it is stopped before the booster goes.
    stopAllActions();
    contentLayer_->removeAllChildren();
    if (power_) power_->removeFromParent();
    power_ = nullptr;
    repeated_ = false;
    // The counter was a child of the content layer and left with its other children, so the
    // pointer must not outlive them.
    moves_ = nullptr;
    tiles_.clear();
    clay_.clear();
}

void GuideBoard::clear() {
    cleanActionsAndCallbacks();
    // A fade from showMask may still be running and would go on changing the opacity set below.
    playOverlay_->stopAllActions();
    playOverlay_->setOpacity(OverlayOpacity);
    playOverlay_->setVisible(true);
}

bool GuideBoard::updateContent(int slot) {
    const auto &slots = BoardPlayModel::instance()->getPowerConfigs();
    // The range is checked while slot is still signed; a negative number would turn into a huge
    // index.
    return slot >= 0 && slot < int(slots.size()) && updateContent(slots[std::size_t(slot)]);
}

bool GuideBoard::updateContent(const PowerConfig &config) {
    if (guideType_ != 0 || config.powerID == 0) return false;
    if (config.powerID == BoosterBar::FiveMovesId) return showMoveCounter();
    clear();
    // Tried in this order: the file in the writable folder, the one under Power/, then the
    // booster's default sample. The search stops at the first that can be read, and data_ then
    // holds that one. If none can, the board stays empty, as clear() left it.
    const std::string files[] = {Files::writableDir() + config.guideFile, "Power/" + config.guideFile,
                                 "Power/" + defaultFileOf(config.powerID)};
    if (std::ranges::none_of(files,
                             [this](const std::string &file) { return data_.updateContent(file, width_, height_); }))
        return false;
    createBoard();
    createPower(config.powerID);
    return true;
}

void GuideBoard::createPower(int id) {
    power_ = BaseGamePower::createGuidePower(id);
    if (!power_) return;
    // This booster is never seen, but its stars set out from its icon's position, so it needs a
    // place: half the cells' width along, and one cell below the board.
    if (id == PlusOneGamePower::Id) {
        power_->setScale(0.6f);
        power_->setPosition(float(width_) * CellSize / 2, -CellSize);
    }
    power_->setVisible(false);
    addChild(power_, PowerZ);
}

bool GuideBoard::showMoveCounter() {
    clear();
    if (Sprite *ground =
            addPicture(contentLayer_, BoardPlayModel::instance()->getGameBackground(), {Margin, Margin}, FrameZ)) {
        // With the anchor in the corner, the cut-out piece of the level's background fills exactly
        // the cells' area inside the margins.
        ground->setAnchorPoint({0, 0});
        ground->setTextureRect({281, 173, float(width_) * CellSize, float(height_) * CellSize});
    }
    moves_ = GameStepBoard::create();
    moves_->setStep(1, false);
    moves_->setPosition(getContentSize().half());
    contentLayer_->addChild(moves_);
    return true;
}

int GuideBoard::getPowerID() const { return power_ ? power_->getPowerID() : 0; }

void GuideBoard::playGuideAnimation(bool repeat) {
    // Kept even when the call stops at the next line. A cycle already running was built with the
    // old value and goes on as it was; the new one counts from the next start.
    repeated_ = repeat;
    if (!playOverlay_->isVisible()) return;
    playOverlay_->stopAllActions();
    playOverlay_->setVisible(false);
    playBoardPowerGuideAnimation();
}

void GuideBoard::playBoardPowerGuideAnimation() {
    if (!power_) return;
    const float time = power_->getPowerID() == PlusOneGamePower::Id ? StarsTime : CycleTime;
    // One round. With the glove, for example, the items swap at 0.7 s, have arrived by 0.9 s, and
    // the board is rebuilt at 2 s. An effect that lasts longer needs a longer wait here, as the
    // stars have.
    Action *cycle = act::sequence(
        {act::call([this] { power_->usePower(this); }), act::wait(time), act::call([this] { createBoard(); })});
    runAction(repeated_ ? act::repeatForever(cycle) : act::sequence({cycle, act::call([this] { showMask(); })}));
}

// Plays in the mode asked for last. After new content that is a single round, since cleaning up
// resets repeated_.
void GuideBoard::onPlayButtonPressed(Ref *) { playGuideAnimation(repeated_); }

Vec2 GuideBoard::cornerOf(int x, int y) const { return tile2OrdinaryPos(Vec2(float(x), float(y)), height_, Margin); }

void GuideBoard::createBoard() {
    contentLayer_->removeAllChildren();
    marks_.resize(width_, height_);
    tiles_.resize(width_, height_);
    clay_.resize(width_, height_);
    if (Node *floor = GuideBoardBackground::create(data_.getTileCodes())) contentLayer_->addChild(floor, FrameZ);
    for (int x = 0; x < width_; ++x)
        for (int y = 0; y < height_; ++y) addCell(x, y);
    // Left until the loops are done, so that every cell it may ask the board about is already
    // filled.
    LargeItem::initLargeItemContent(this);
}

void GuideBoard::addCell(int x, int y) {
    BaseTile *tile = TilePool::instance()->createTile(x, y, data_.getTileCodes().at(x, y));
    // Without a tile the cell stays quite empty: its item and clay are skipped too.
    if (!tile) return;
    tile->setPosition(cornerOf(x, y));
    contentLayer_->addChild(tile);
    // Must precede changeItem, which looks the tile up in tiles_ and does nothing if there is
    // none.
    tiles_.set(x, y, tile);
    if (tile->isFreeSpace()) changeItem(x, y, makeItem(x, y));
    const int layers = data_.getClayMatrix().at(x, y);
    ClayItem *clay = layers ? ClayItem::create(layers, x, y, false) : nullptr;
    if (!clay) return;
    clay->setPosition(cornerOf(x, y));
    contentLayer_->addChild(clay, ClayZ);
    clay_.set(x, y, clay);
}

BaseItem *GuideBoard::makeItem(int x, int y) const {
    int code = data_.getItemCodes().at(x, y);
    // A code that stands for a random item is replaced by the one after it, so the cell asks for
    // the same fixed code in each round.
    if (isRandomItemCodeSeed(code)) ++code;
    if (itemCode2ItemType(code) == MonsterType) return nullptr;
    BaseItem *item = ItemPool::instance()->createItem(code);
    const int prison = data_.getImprisonCodes().at(x, y);
    // The item made first is handed to the one that imprisons it, and the outer one takes its
    // place in the cell.
    if (prison) item = ItemPool::instance()->createItem(prison, nullptr, item);
    return item;
}

BaseItem *GuideBoard::getItem(Vec2 cell) const {
    const RefPtr<BaseTile> tile = tiles_.at(cell);
    return tile ? tile->getItem() : nullptr;
}

// Puts the item into both the tile and the content layer, in place of the old one. Null is
// ignored, so this can't be used to empty a cell.
void GuideBoard::changeItem(int x, int y, BaseItem *item) {
    BaseTile *tile = getTile(x, y);
    if (!tile || !item) return;
    if (const RefPtr<BaseItem> old = tile->getItem()) old->removeFromParent();
    tile->setItem(item);
    item->setPosition(cornerOf(x, y));
    contentLayer_->addChild(item);
    if (auto *near = dynamic_cast<NearBreakable *>(item)) near->setGuideBoard(this);
}

void GuideBoard::changeTile(int x, int y, BaseTile *tile) {
    const RefPtr<BaseTile> old = tiles_.at(x, y);
    if (!tile || !tiles_.contains(x, y)) return;
    // The item moves over to the new tile. It stays a child of the content layer throughout, so
    // only the tile's picture is exchanged. Unlike addCell, this sets no position for the tile.
    BaseItem *item = old ? old->getItem() : nullptr;
    if (old) {
        old->setItem(nullptr);
        old->removeFromParent();
    }
    contentLayer_->addChild(tile);
    tiles_.set(x, y, tile);
    tile->setItem(item);
}

// Changes only which tile owns which item; the pictures stay where they are. Both tiles must
// exist.
void GuideBoard::swapItemLogically(BaseTile *a, BaseTile *b) {
    BaseItem *const ofA = a->getItem();
    a->setItem(b->getItem());
    b->setItem(ofA);
}

void GuideBoard::swapItem(Vec2 a, Vec2 b) {
    const RefPtr<BaseItem> first = getItem(a), second = getItem(b);
    if (!first || !second || !first->canBeSwapped() || !second->canBeSwapped()) return;
    // The cells trade items at once, and the pictures follow during SwapTime. Whoever asks for an
    // item meanwhile gets the new order.
    swapItemLogically(tiles_.at(a), tiles_.at(b));
    // Rows count downwards but positions grow upwards, hence the reversed y. From (2, 1) to (2, 2)
    // the way is (0, -1) cells, which is down the screen.
    const Vec2 way = Vec2(b.x - a.x, a.y - b.y) * CellSize;
    const int z = first->getLocalZOrder();
    // Lifts the first item so that it passes over the other; its old order returns when the slide
    // ends.
    first->setLocalZOrder(SwapZ);
    swell(*first, 1.3f);
    swell(*second, 0.9f);
    first->runAction(act::sequence({act::easeSineIn(act::moveBy(SwapTime, way)),
                                    act::call([item = first.get(), z] { item->setLocalZOrder(z); })}));
    second->runAction(act::easeSineIn(act::moveBy(SwapTime, -way)));
}

void GuideBoard::disposeClayItem(int x, int y) {
    if (const RefPtr<ClayItem> clay = clay_.at(x, y)) clay->updateContentForGuideBoard(x, y, this);
}
