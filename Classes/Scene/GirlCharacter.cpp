#include "Scene/GirlCharacter.h"

#include "Board/Board.h"
#include "Board/BoardStateMachine.h"
#include "Engine/AnimationManager.h"
#include "Level/BoardPlayModel.h"
#include "Scene/BoerCharacter.h"
#include "platform/scene/Sprite.h"

GirlCharacter *GirlCharacter::create() { return createRef<GirlCharacter>(); }

bool GirlCharacter::init() {
    ready_ = true;
    for (const char *picture : {"game/role_kuang_bg.png", "game/role.png", "game/role_kuang.png"})
        if (Sprite *part = Sprite::create(picture)) addChild(part);
    return true;
}

void GirlCharacter::onTargetItemCollected(Ref *) { AnimationManager::instance()->onItemCollected(); }

void GirlCharacter::onGameWin() {
    if (BoardPlayModel::instance()->getActivityIndex() == 0) BoerCharacter::boerWin();
}

void GirlCharacter::onStepPost() { Board::instance()->getStateMachine()->setState(StateStepEnd); }

void GirlCharacter::onStepEnd() { Board::instance()->getStateMachine()->setState(StateCheckGameResult); }
