/*
 * Holds what all kinds of floor share: the link to their tile, their picture and their scoring.
 * Tile and element refer to each other, so both the destructor and detachFromTile() first check
 * that the tile still lists this very element under its type; a newer one may have taken the slot
 * and must stay.
 */
#include "Tiles/BaseBottomElement.h"

#include "Board/LevelStage.h"
#include "Engine/Show.h"
#include "Level/BoardPlayModel.h"
#include "Level/ParseScore.h"
#include "Level/WinConditionManager.h"
#include "Tiles/BaseTile.h"

namespace {

constexpr int FirstVeil = 6, LastVeil = 8; // bottom types that set their own opacity

} // namespace

BaseBottomElement::BaseBottomElement() = default;

BaseBottomElement::~BaseBottomElement() {
    // Erased directly, as attachBottomElement() would also run the tile's updateContent() in the
    // middle of destruction.
    if (tile_ && tile_->getBottomElementByBottomType(type_) == this) tile_->bottomElements_.erase(type_);
}

bool BaseBottomElement::init(int type, int code, bool mainBoard) {
    type_ = type;
    code_ = code;
    mainBoard_ = mainBoard;
    return true;
}

void BaseBottomElement::addScoreForBottomElement(BaseBottomElement *element) {
    const ParseScore *score = BoardPlayModel::instance()->getScoreParser();
    if (element && score) score->handlerBottomElement(element->type_, element->code_);
}

void BaseBottomElement::addContentSprite(Sprite *sprite, float width) {
    contentSprite_ = sprite;
    if (!sprite) return;
    if (width > 0) fitWidth(sprite, width);
    sprite->setPosition(CellMiddle);
    addChild(sprite);
}

bool BaseBottomElement::countTowardGoal(int code) { return LevelStage::collect(tile_, TargetData::Floor, code, 1); }

void BaseBottomElement::detachFromTile() {
    if (tile_ && tile_->getBottomElementByBottomType(type_) == this) tile_->attachBottomElement(nullptr, type_);
}

void BaseBottomElement::displayBottomEffect() {
    // Types 6 to 8 are left as they are; 5 and 9 become opaque.
    if (contentSprite_ && (type_ < FirstVeil || type_ > LastVeil)) contentSprite_->setOpacity(255);
}
