/*
 * Moves one arrow along its belt in rounds of one pace, driven from outside. beginMove starts a
 * tagged movement and the fades that belong to the current place; updateByActionEnd then ends it,
 * advances code_ and slot_ and puts the arrow exactly on its new place. The two must alternate, a
 * pace apart. A corner spans two rounds, so both calls leave an arrow alone that is halfway round
 * one.
 */
#include "Tiles/Belts/BandArrow.h"

#include "App/Utils.h"
#include "Tiles/Belts/ConveyerBandView.h"
#include "platform/action/Actions.h"
#include "platform/scene/Sprite.h"

namespace {

constexpr int ArrowZ = 10, MoveTag = 30;
constexpr float Half = CellSize / 2, Pace = 3; // half a cell in so many seconds
constexpr int Shown = 255, Faint = 127;        // opacity

} // namespace

BandArrow *BandArrow::create(Belt belt, int code, int slot) { return createRef<BandArrow>(belt, code, slot); }

bool BandArrow::init(Belt belt, int code, int slot) {
    Sprite *sprite = Sprite::create("Item/ConveyerBand/arrow.png");
    if (!sprite) return false;
    belt_ = std::move(belt);
    code_ = code;
    slot_ = slot;
    initOpacity();
    setScale(0.5f);
    setLocalZOrder(ArrowZ);
    setRotation(ConveyerBandView::getRotation(directionOf(code)));
    setPosition(getArrowPosition(code, slot));
    // The opacity is set on this node, but the picture is a child and fades only if the opacity is
    // passed down.
    setCascadeOpacityEnabled(true);
    addChild(sprite);
    return true;
}

Vec2 BandArrow::getArrowPosition(int code, int slot) const {
    return ConveyerBandView::mapCentre(cellOf(code)) + directionOf(code) * (slot == 0 ? -Half / 2 : Half / 2);
}

// Arrows fade in where a section begins and out where it ends.
void BandArrow::initOpacity() {
    const Vec2 cell = cellOf(code_);
    const bool begins = belt_->isBeginPoint(cell), ends = belt_->isEndPoint(cell);
    const bool isShort = belt_->isTwoSectionPoint(cell);
    setOpacity(Shown);
    if (begins && (slot_ == 0 || ends)) return setOpacity(0);
    if (isShort || (!begins && !ends)) return;
    // These places lie in the middle of a fade that lasts two paces, so the arrow starts at half
    // opacity with one pace left.
    setOpacity(Faint);
    runAction(begins ? act::fadeTo(Pace, Shown) : act::fadeOut(Pace));
}

// A corner takes it over two paces, from the second place of one cell to the second of the next.
bool BandArrow::turnsNext() const { return slot_ == 1 && belt_->isTurnPoint(cellOf(belt_->getNextBeltCode(code_))); }

Action *BandArrow::getNextMoveAction() const {
    const Vec2 direction = directionOf(code_);
    if (!turnsNext()) return act::moveBy(Pace, direction * Half);
    const Vec2 next = directionOf(belt_->getNextBeltCode(code_));
    // In units of Half, the corner cell's centre is 1.5 away: 9/8 straight, then 3/8 while
    // rotating. Another 1/2 in the new direction reaches the second place, 2 in all, which keeps
    // the usual speed over two paces.
    const float straight = Half * 9 / 8, turn = Half * 3 / 8;
    return act::sequence({act::moveBy(Pace * 9 / 8, direction * straight),
                          act::together({act::moveBy(Pace * 3 / 8, direction * turn),
                                         act::rotateTo(Pace * 3 / 8, ConveyerBandView::getRotation(next))}),
                          act::moveBy(Pace / 2, next * (Half / 2))});
}

void BandArrow::beginMove() {
    // The tag is still taken in the second round of a corner; a second movement would add to the
    // first.
    if (getActionByTag(MoveTag)) return;
    runAction(getNextMoveAction(), MoveTag);
    const Vec2 cell = cellOf(code_);
    const bool ends = belt_->isEndPoint(cell), isShort = belt_->isTwoSectionPoint(cell);
    if (slot_ == 0 && belt_->isBeginPoint(cell)) {
        // The first place of a section is entered unseen. If the section is a single cell, the
        // arrow must appear and vanish again within one pace.
        if (ends)
            runAction(act::sequence({act::fadeTo(Pace / 2, Faint), act::fadeOut(Pace / 2)}));
        else
            runAction(act::fadeTo(isShort ? Pace : Pace * 2, Shown));
    } else if (isShort && ends) {
        runAction(act::fadeOut(Pace));
    } else if (!isShort && belt_->isEndPoint(cellOf(belt_->getNextBeltCode(code_)))) {
        runAction(act::fadeOut(Pace * 2));
    }
}

void BandArrow::updateByActionEnd() {
    const int next = belt_->getNextBeltCode(code_);
    // After the first of two paces round a corner the arrow is still about 0.7 of Half from its
    // goal. That distance has to stay above 10 for the turn to go on.
    if (turnsNext() && getPosition().distance(getArrowPosition(next, 1)) > 10) return;
    stopActionByTag(MoveTag);
    if (slot_ == 1) {
        // turnsNext reads code_, so it must be asked before code_ moves on. A corner cell's first
        // place is skipped.
        slot_ = turnsNext() ? 1 : 0;
        code_ = next;
    } else if (belt_->isEndPoint(cellOf(code_))) {
        // The jump to the next section happens at opacity 0, and slot_ stays 0 for its first cell.
        code_ = next;
        setOpacity(0);
    } else {
        slot_ = 1;
    }
    setPosition(getArrowPosition(code_, slot_));
    setRotation(ConveyerBandView::getRotation(directionOf(code_)));
}
