/*
 * Items that shoot along one of eight directions. playAirItemFireAnimation() collects those that
 * haven't fired and calls onFire() on each, which finds the range, hits the items in it, pulses
 * the picture and sends off a missile. Subclasses choose the direction, the pictures and what a
 * hit does. alreadyFire_ holds an item back until onStepEnd() clears it.
 */
#include "Items/BaseAirItem.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Engine/ParticleManager.h"
#include "Level/BoardPlayModel.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"

namespace {

struct Direction {
    Vec2 step;      // in cells, rows grow downward
    float rotation; // of the picture
    Vec2 anchor, position;
};
constexpr Vec2 Middle{0.5f, 0.5f};
// Indexed by direction_. Straight directions anchor the picture at the cell's edge behind the
// shot, so that a stretch grows toward the target; diagonal ones stretch about the middle.
constexpr Direction Directions[] = {
    {{0, 0}, 0, Middle, {37, 37}}, // unknown
    {{0, -1}, 0, {0.5f, 0}, {37, 0}}, {{0, 1}, 180, {0.5f, 0}, {37, 74}}, {{-1, 0}, 270, {0.5f, 0}, {74, 37}},
    {{1, 0}, 90, {0.5f, 0}, {0, 37}}, {{-1, -1}, 315, Middle, {37, 37}},  {{1, -1}, 45, Middle, {37, 37}},
    {{-1, 1}, 225, Middle, {37, 37}}, {{1, 1}, 135, Middle, {37, 37}},
};

constexpr int HitTypes[] = {PieceType, 9, 26, 45};
constexpr int ShelteredTile = 7;
constexpr float FireTime = 0.6f, SecondsPerPixel = 0.00096f;

// Anything outside 1 to 8 gets row 0, whose zero step leaves the range empty and sends no missile.
const Direction &wayOf(int direction) { return Directions[direction >= 1 && direction <= 8 ? direction : 0]; }

} // namespace

std::vector<BaseAirItem *> BaseAirItem::getFireAirItem() {
    std::vector<BaseAirItem *> items;
    if (const Board *board = Board::instance())
        for (Vec2 cell : WindowCells)
            if (auto *item = dynamic_cast<BaseAirItem *>(board->getItem(cell)); item && !item->alreadyFire_)
                items.push_back(item);
    return items;
}

bool BaseAirItem::isOnLevel() { return BoardPlayModel::instance()->hasItemType(AirItemType); }

// Gives the time to wait for the shots, or 0 when none was fired. The pulse takes 0.48 seconds in
// all and so fits into it.
float BaseAirItem::playAirItemFireAnimation() {
    if (!isOnLevel()) return 0;
    const std::vector<BaseAirItem *> items = getFireAirItem();
    for (BaseAirItem *item : items) item->onFire(false);
    return items.empty() ? 0 : FireTime;
}

bool BaseAirItem::reset(int code) {
    if (!BaseItem::reset(code)) return false;
    alreadyFire_ = false;
    // The subclass sets direction_ here, so this comes before the lookups below. It all has to
    // follow BaseItem::reset(), which centres the picture and puts the z order back to 0.
    setLevelAndDirection(code);
    contentSprite_->setAnchorPoint(wayOf(direction_).anchor);
    contentSprite_->setPosition(wayOf(direction_).position);
    setLocalZOrder(8);
    updateContent();
    return true;
}

void BaseAirItem::updateContent() {
    if (showPicture(frameName_)) contentSprite_->setRotation(wayOf(direction_).rotation);
}

float BaseAirItem::onStepEnd() {
    alreadyFire_ = false;
    return 0;
}

Vec2 BaseAirItem::getDirectionOffsetPoint() const { return direction_ >= 5 ? wayOf(direction_).step : Vec2(); }

// Walks from the item's own cell, which isn't part of the range, to the end of the window. An edge
// between two cells stops a straight shot unless weed grows on either of them; diagonal shots
// pass.
BaseAirItem::Range BaseAirItem::findRange() const {
    Range range;
    const Board *board = Board::instance();
    const Vec2 step = wayOf(direction_).step;
    if (!tile_ || !board || step == Vec2()) return range;
    const auto overgrown = [&](Vec2 cell) {
        return board->getBottomElementByBottomType(int(cell.x), int(cell.y), WeedFloor);
    };
    Vec2 cell = tile_->getPoint();
    for (Vec2 next = cell + step; inWindow(next); next = cell + step) {
        if (direction_ <= 4 && board->hasEdgeBetween(cell, next) && !overgrown(cell) && !overgrown(next)) {
            range.blocked = true;
            break;
        }
        range.cells.push_back(next);
        cell = next;
    }
    // A diagonal missile flies one step past its last cell. From (2, 2) up-right to (4, 0) the way
    // is (2, -2) + (1, -1) = (3, -3), and with y turned upward the flight is (3, 3).
    const Vec2 way = cell - tile_->getPoint() + (direction_ >= 5 ? step : Vec2());
    range.flight = {way.x, -way.y};
    return range;
}

// All cells in range are hit at once, without waiting for the missile, and an item in the way
// doesn't shield those behind it. With again set, alreadyFire_ stays as it was.
void BaseAirItem::onFire(bool again) {
    const Board *board = Board::instance();
    if (!board) return;
    const Range range = findRange();
    for (Vec2 cell : range.cells) {
        const BaseTile *tile = board->getTile(cell);
        BaseItem *item = tile ? tile->getItem() : nullptr;
        if (item && isOneOf(HitTypes, item->getType()) && tile->getTileType() != ShelteredTile)
            fireBoardItem(item, int(cell.x), int(cell.y));
    }
    if (!again) alreadyFire_ = true;
    SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/SweetMissle.mp3", 100);
    if (!contentSprite_) return;

    struct Stretch {
        float time, length;
    };
    constexpr Stretch pulse[] = {{0.1f, 1.2f}, {0.1f, 1}, {0.08f, 0.9f}, {0.08f, 1}, {0.06f, 1.05f}, {0.06f, 1}};
    // Read from x, which the pulse leaves alone, so a shot fired during an earlier pulse still
    // starts from the resting scale.
    const float scale = contentSprite_->getScaleX();
    std::vector<Action *> steps;
    for (const Stretch &part : pulse) {
        IntervalAction *stretch = act::scaleTo(part.time, scale, scale * part.length);
        steps.push_back(part.length == 1 ? act::easeIn(stretch, 2.5f) : act::easeOut(stretch, 2.5f));
    }
    contentSprite_->runAction(act::sequence(steps));
    emitParticle(range);
}

// The missile belongs to the item's parent, so its start is the item's position plus half a cell.
// Time grows with distance, for an even speed: 500 pixels take 0.48 seconds. A shot blocked at its
// first edge has no flight and shows none.
void BaseAirItem::emitParticle(const Range &range) {
    if (range.flight == Vec2() || !getParent()) return;
    ParticleSystem *missile = ParticleManager::getInstance()->getParticleObject(particleName_);
    if (!missile) return;
    const Vec2 way = range.flight * CellSize;
    missile->setPosition(getPosition() + Vec2(CellSize / 2, CellSize / 2));
    missile->setRotation(wayOf(direction_).rotation);
    getParent()->addChild(missile, getLocalZOrder() + 1);
    missile->runAction(act::sequence({act::moveBy(way.length() * SecondsPerPixel, way), act::removeSelf()}));
}
