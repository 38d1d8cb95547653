/*
 * Builds a star's streak from one of two looks, chosen by the play model's storm flag at the call.
 */
#include "Board/FlyingStar.h"

#include "Level/BoardPlayModel.h"

StreakSprite *createStar(const StarLook &look) {
    const bool isNew = BoardPlayModel::instance()->getIsNewStorm();
    return StreakSprite::create(isNew ? "" : look.head, isNew ? look.newTail : look.tail, StreakSprite::HeadAnchor,
                                look.fadeTime, StreakSprite::Star, look.stroke);
}
