#include "Tiles/BaseBottomElement.h"

#include "Board/LevelStage.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Tiles/BaseTile.h"

namespace {

constexpr int FirstVeil = 6, LastVeil = 8; // bottom types that set their own opacity

} // namespace

BaseBottomElement::BaseBottomElement() = default;

BaseBottomElement::~BaseBottomElement() {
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

void BaseBottomElement::countTowardGoal() { LevelStage::collect(tile_, TargetData::Floor, code_, 1); }

void BaseBottomElement::displayBottomEffect() {
    if (contentSprite_ && (type_ < FirstVeil || type_ > LastVeil)) contentSprite_->setOpacity(255);
}
