/*
 * The common base of the pieces on the board: building and resetting them, their link to a tile,
 * their picture and the breaking of what lies beneath them. init() builds the children once and
 * resets on each call, so an item can be used again under another code. Item and tile point at
 * each other, and both sides have to be undone together. Methods that break something return how
 * long it takes, for the caller to wait.
 */
#include "Items/BaseItem.h"

#include "App/ItemCodes.h"
#include "App/Utility.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/BoardPieces.h"
#include "Engine/Show.h"
#include "Items/DemoBoard.h"
#include "Level/BoardPlayModel.h"
#include "Level/TreasureRule.h"
#include "Tiles/BaseBottomElement.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"
#include "platform/skeleton/Skeleton.h"

#include <algorithm>

namespace {

// Floor that is hit alone, before anything else on its cell.
constexpr int FirstHitFloors[] = {PlateFloor, MeltedChocolateFloor, CherryJamFloor, RailwayFloor};
constexpr int StormShake = 4; // the cause that a shaken item is told

} // namespace

BaseItem::BaseItem() = default;

BaseItem::~BaseItem() { forgetTile(); }

// The tile may hold another item by now, so its pointer is cleared just when it still means this
// one. The destructor calls this too, lest the tile keep a pointer to a freed item.
void BaseItem::forgetTile() {
    if (tile_ && tile_->item_ == this) tile_->item_ = nullptr;
    tile_ = nullptr;
}

bool BaseItem::init(int code) {
    if (!built_) build();
    built_ = true;
    return reset(code);
}

// Undoes what play may have left behind, from the tile to scale, opacity and running actions.
// Subclasses call this first and then set their own values, which it would otherwise overwrite.
// Items without a content sprite skip the last part.
bool BaseItem::reset(int code) {
    itemCode_ = code;
    forgetTile();
    savedLocalZOrder_ = -1;
    disposeAnimOrder_ = togetherDisposeNum_ = 0;
    shockedByStorm_ = disposeByWitch_ = false;
    boostLock_.reset();
    swap_.reset();
    breakBottom_ = canPlayStandAnimation_ = true;
    stopPrompt();
    stopSelectStatus();
    setVisible(true);
    setOpacity(255);
    setScale(1);
    setRotation(0);
    setLocalZOrder(0);
    setPosition(Vec2());
    if (contentSprite_) {
        contentSprite_->stopAllActions();
        fitToCell(contentSprite_);
        contentSprite_->setPosition({CellSize / 2, CellSize / 2});
        contentSprite_->setOpacity(255);
    }
    return true;
}

int BaseItem::getType() const { return itemCode2ItemType(itemCode_); }

std::string BaseItem::describe() const { return "Item " + std::to_string(itemCode_); }

void BaseItem::addScoreForSpecialItem(BaseItem *item) {
    const ParseScore *score = BoardPlayModel::instance()->getScoreParser();
    if (item && score) score->handlerSpecialItem(item);
}

void BaseItem::addContentSprite(int z) {
    contentSprite_ = Sprite::create();
    contentSprite_->setPosition({CellSize / 2, CellSize / 2});
    addChild(contentSprite_, z);
}

// Returns false and keeps the old picture when the frame or the content sprite is missing. Frames
// may differ in size, so the new one is fitted again.
bool BaseItem::showPicture(const std::string &name) {
    SpriteFrame *frame = contentSprite_ ? Utility::getSpriteFrameByName(name) : nullptr;
    if (!frame) return false;
    contentSprite_->setSpriteFrame(frame);
    fitToCell(contentSprite_);
    return true;
}

// A node twice as wide as a cell gives 0.5. One without width gives 1 instead of dividing by zero.
float BaseItem::cellScale(const Node *node) {
    const float width = node->getContentSize().width;
    return width > 0 ? CellSize / width : 1;
}

void BaseItem::fitToCell(Node *node) { fitWidth(node, CellSize); }

// Frees the cell at once, even if the item stays in view for some seconds. Letting go of the tile
// or the parent may drop the last reference, so alive holds the item until the method ends.
void BaseItem::leaveBoard(float seconds) {
    const RefPtr<BaseItem> alive = this;
    if (tile_ && tile_->getItem() == this) tile_->attachItem(nullptr);
    if (seconds > 0)
        runAction(act::sequence({act::wait(seconds), act::removeSelf()}));
    else
        removeFromParent();
}

// Gives this item's tile to the hidden one, placed on the cell beforehand. A null empties the
// tile; without a tile nothing happens and null comes back.
BaseItem *BaseItem::putBack(BaseItem *hidden) {
    if (!tile_) return nullptr;
    if (hidden) hidden->setPosition(cellCorner(tile_->getPoint()));
    tile_->attachItem(hidden);
    return hidden;
}

Skeleton *BaseItem::getGiftBelt() const { return dynamic_cast<Skeleton *>(getChildByName("TILE_GIFT_BELT_NAME")); }

void BaseItem::showOwnPicture(bool on) {
    if (contentSprite_) contentSprite_->setVisible(on);
    if (Skeleton *belt = getGiftBelt()) belt->setVisible(on);
}

void BaseItem::setStormShockItem() {
    if (!BoardPlayModel::instance()->getIsStormShock()) return;
    isStormShakeItem_ = true;
    shockedByStorm_ = false;
    scheduleUpdate();
}

void BaseItem::update(float) {
    if (!isStormShakeItem_ || !getShockedByStorm() || !isRunning()) return;
    // Cleared before the item is told, so that one shock counts once.
    setShockedByStorm(false);
    onSpecialDisposed(Integer::create(StormShake));
}

// Breaks in layers: elements on top first, then the floor. A flipped tile keeps its floor, and so
// does an item with breakBottom_ off, except on a demo board. The parts break at the same time, so
// the longest counts: 0.3, 0.5 and 0 give 0.5.
float BaseItem::trytoBreakBottomItem(DemoBoard *demo) {
    if (!tile_ || !canBreakBottomItem()) return 0;
    const float duration = trytoBreakUpBottomItem(demo);
    if ((!breakBottom_ && !demo) || tile_->getFlipY()) return duration;
    if (demo) return std::max(duration, trytoBreakBaseBottomElement(demo));

    // The first floor found takes the hit alone, sparing the other floors and the clay. If a cell
    // has two of these, the order of the list decides.
    for (int type : FirstHitFloors)
        if (const RefPtr<BaseBottomElement> floor = tile_->getBottomElementByBottomType(type))
            return std::max(duration, floor->onDisposed(nullptr));
    const float floorTime = trytoBreakBaseBottomElement(nullptr);
    const Board *board = Board::instance();
    const RefPtr<ClayPiece> clay = board && BoardPlayModel::instance()->getTreasureRule()
                                       ? board->getClayItem(tile_->getX(), tile_->getY())
                                       : nullptr;
    return std::max({duration, floorTime, clay ? clay->onDisposed() : 0});
}

float BaseItem::trytoBreakUpBottomItem(DemoBoard *demo) { return breakElements(true, demo); }

float BaseItem::trytoBreakBaseBottomElement(DemoBoard *demo) { return breakElements(false, demo); }

float BaseItem::breakElements(bool top, DemoBoard *demo) {
    if (!tile_ || !canBreakBottomItem()) return 0;
    // Collected before the first is hit: disposing of an element may change the tile's list during
    // the loop or free the element, and the RefPtrs keep each alive until the end.
    std::vector<RefPtr<BaseBottomElement>> elements;
    for (BaseBottomElement *element : tile_->getBottomElements(false))
        if (element->getIsTopElement() == top) elements.emplace_back(element);
    float duration = 0;
    for (const auto &element : elements)
        duration = std::max(duration, demo ? element->onDisposedForGuideBoard(demo) : element->onDisposed(nullptr));
    return duration;
}
