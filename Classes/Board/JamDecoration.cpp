/*
 * Draws the jam on a cell, decides where jam may lie or spread, and plays its spreading. The rules
 * are static and read the current board and the traits of item types, so they can be asked before
 * a decoration exists. The level's jam type selects between two pictures and turns the burst off
 * for snow.
 */
#include "Board/JamDecoration.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "Board/Board.h"
#include "Items/BaseItem.h"
#include "Level/BoardPlayModel.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"
#include "platform/base/Clock.h"
#include "platform/scene/Sprite.h"
#include "platform/skeleton/Skeleton.h"

#include <algorithm>

namespace {

constexpr int SnowJam = 1;
// The splash is one step above resting jam in the same layer, and both are below nodes at order 0.
constexpr int JamZ = -12, SpreadZ = -11;

constexpr int Chain = 10104, IceCover = 11101; // item codes

struct Spread {
    const char *animation;
    Vec2 from;
};
// Indexed by direction. The offset points back to where the jam comes from: direction 1, up,
// places the splash 74 below the cell, and 3, right, 74 to its left.
constexpr Spread Spreads[] = {{"heng", {}}, {"shang", {0, -74}}, {"xia", {0, 74}}, {"you", {-74, 0}}, {"zuo", {74, 0}}};

} // namespace

JamDecoration *JamDecoration::create() { return createRef<JamDecoration>(); }

bool JamDecoration::init() {
    const bool snow = BoardPlayModel::instance()->getJamType() == SnowJam;
    setLocalZOrder(JamZ);
    setAnchorPoint({0.5f, 0.5f});
    setCascadeColorEnabled(true);
    setCascadeOpacityEnabled(true);
    jam_ = Sprite::create(snow ? "Item/SnowMonster/xuedi.png" : "Item/Jam/blueberryjam_tile.png");
    if (!jam_) return true; // jam counts unseen too
    setContentSize(jam_->getContentSize());
    // Centred in a node sized to the unscaled picture, so halving the scale shrinks it around the
    // node's middle.
    jam_->setPosition(jam_->getContentSize().half());
    jam_->setScale(snow ? 1 : 0.5f);
    addChild(jam_);
    return true;
}

bool JamDecoration::canSpreadJamDecorationWithItemTypeOnTop(int itemType) { return hasTrait(itemType, JamSpreads); }

bool JamDecoration::canAddJamDecorationUnderItemType(int itemType) {
    return hasTrait(itemType, JamSpreads) || hasTrait(itemType, JamFits);
}

bool JamDecoration::canSpreadJamOnPosition(Vec2 cell) {
    const Board *board = Board::instance();
    if (!board) return false;
    const BaseItem *item = board->getItem(cell);
    if (!item || item->has(JamLands)) return true;
    // Under these two covers the item inside decides; a cover with nothing inside refuses jam.
    if (item->getItemCode() != Chain && item->getItemCode() != IceCover) return false;
    const BaseItem *inside = item->getBottomItem();
    return inside && inside->has(JamLandsInside);
}

bool JamDecoration::canAddJamDecoration(int x, int y) {
    const Board *board = Board::instance();
    const BaseTile *tile = board ? board->getTile(x, y) : nullptr;
    // A cell takes one jam at most, and holes take none.
    if (!tile || tile->getTileType() == HoleTileType || board->getJamDecoration(x, y)) return false;
    const BaseItem *item = tile->getItem();
    // A falling item does not block the cell, whatever its type.
    return !item || item->isFalling() || canAddJamDecorationUnderItemType(item->getType());
}

void JamDecoration::playJamBurstAnimation(Node *layer, int direction) {
    if (BoardPlayModel::instance()->getJamType() != SnowJam) playJamSpreadAnimation(layer, direction);
}

void JamDecoration::playJamSpreadAnimation(Node *layer, int direction) {
    SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/jam_spread_muc.mp3", 100);
    Skeleton *spread = Skeleton::create("Item/Jam/blueberryjam.json", "Item/Jam/blueberryjam.atlas");
    // Also guards the table below, which has entries for 0 to 4.
    if (!spread || direction < 0 || direction > 4) return;

    const Spread &kind = Spreads[direction];
    spread->setPosition(kind.from);
    spread->setScale(0.5f);
    // Without a direction, one of two animations is picked at even odds.
    spread->play(0, direction == 0 && Dice::next01() <= 0.5f ? "shu" : kind.animation, false);
    // The holder stands at the jam's own position, so the offset counts from there. The layer must
    // therefore share the coordinates of the jam's parent.
    Node *holder = Node::create();
    holder->setPosition(getPosition());
    holder->addChild(spread);
    layer->addChild(holder, SpreadZ);

    // The resting jam is hidden for the first 0.4 s of the splash, and the holder goes after 1 s.
    // The captured reference keeps the jam alive if it leaves the board meanwhile.
    setVisible(false);
    holder->runAction(
        act::sequence({act::wait(0.4f), act::call([jam = RefPtr<JamDecoration>(this)] { jam->setVisible(true); }),
                       act::wait(0.6f), act::removeSelf()}));
}
