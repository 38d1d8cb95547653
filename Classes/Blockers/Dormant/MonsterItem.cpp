/*
 * Runs a monster that eats pieces of its own colour through a set of states. findItemTarget()
 * chooses and marks a piece; GoesToTarget takes the monster off its cell, and Eats puts it on the
 * target's cell while the piece shrinks away, so target_ has to last from the choice to the meal.
 * A shock makes it dizzy, and another while it is dizzy knocks it out and counts it for the goal.
 * onStepEnd() leads a dizzy or fed monster back to Stable.
 */
#include "Blockers/Dormant/MonsterItem.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Items/NormalItem.h"
#include "Level/RandomGenerator.h"
#include "Level/TargetData.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"
#include "platform/skeleton/Armature.h"

namespace {

constexpr float LeaveTime = 0.5f;

void playSound(const char *file) { SoundModel::instance()->playEffectWithMinDurationLimit(file, 100); }

} // namespace

bool MonsterItem::reset(int code) {
    if (itemCode2ItemType(code) != MonsterType || !DroppableItem::reset(code)) return false;
    setLocalZOrder(4);
    target_ = nullptr;
    const std::string name = "monster_" + colorCode2ColorName(getColor());
    const auto dress = [&](RefPtr<Armature> &armature, const std::string &look, Vec2 place) {
        // On a repeated reset the old look goes first, or both would be drawn.
        if (armature) armature->removeFromParent();
        Armature::addFile("Item/Monster/" + look + ".ExportJson");
        armature = Armature::create(look);
        if (!armature) return;
        fitToCell(armature);
        armature->setPosition(place);
        addChild(armature);
    };
    dress(normalArmature_, name + "_1", {37, 37});
    dress(eatArmature_, name + "_2", {-31, 37});
    setStormShockItem();
    setState(Stable);
    return true;
}

void MonsterItem::show(const char *movement, bool eating) {
    if (normalArmature_) normalArmature_->setVisible(!eating);
    if (eatArmature_) eatArmature_->setVisible(eating);
    if (Armature *shown = eating ? eatArmature_ : normalArmature_) shown->play(movement);
}

void MonsterItem::setState(int state) {
    state_ = state;
    switch (state) {
    case Stable: show("stay"); break;
    case Dizzy: playSound("Music/Effect/GobblerStun.mp3"); [[fallthrough]];
    case StillDizzy: show("dizzy"); break;
    case GoesToTarget: goToTarget(); break;
    case Eats: eatTarget(); break;
    default: break;
    }
}

void MonsterItem::goToTarget() {
    // Without a target the monster keeps its cell: eatTarget() returns at once and onStepEnd()
    // makes it Stable.
    if (!target_) return setState(Eats);
    if (!tile_) return;
    tile_->attachItem(nullptr);
    show("go");
    playSound("Music/Effect/GobblerFade.mp3");
}

void MonsterItem::eatTarget() {
    if (!target_ || !target_->getTile()) return;
    // target_ is cleared so the piece can't be eaten twice, and eaten keeps it alive once the
    // monster has its cell.
    const RefPtr<BaseItem> eaten = std::exchange(target_, nullptr);
    eaten->getTile()->attachItem(this);
    setPosition(eaten->getPosition());
    show("eat", true);
    playSound("Music/Effect/GobblerEat.mp3");
    if (auto *piece = dynamic_cast<NormalItem *>(eaten.get())) piece->onWrapAnimationFinished();
    eaten->setIsBearEat(false);
    const int z = getLocalZOrder();
    // Raised for the meal; the actions below put the old order back after 0.8 seconds.
    setLocalZOrder(9);
    eaten->runAction(act::sequence(
        {act::wait(0.3f), act::together({act::scaleTo(LeaveTime, 0), act::moveBy(LeaveTime, {37, 37})}),
         act::call([self = RefPtr<MonsterItem>(this), z] { self->setLocalZOrder(z); }), act::removeSelf()}));
}

float MonsterItem::onShocked(Ref *) {
    if (!tile_) return 0;
    // A shock on the way to a target, or once lost, changes nothing.
    if (state_ == Stable || state_ == Eats)
        setState(Dizzy);
    else if (state_ == Dizzy || state_ == StillDizzy)
        knockOut();
    return 0;
}

void MonsterItem::knockOut() {
    addScoreForSpecialItem(this);
    const bool wanted = LevelStage::collect(*this, itemCode_, 1);
    state_ = Lost;
    show("lost");
    if (normalArmature_) {
        normalArmature_->setVisible(!wanted);
        normalArmature_->setTimeScale(2);
    }
    playSound("Music/Effect/GobblerEliminate.mp3");
    leaveBoard(LeaveTime);
    if (Board *board = Board::instance()) board->tryToDrop(0, tile_->getPoint());
}

float MonsterItem::onStepEnd() {
    // The stun lasts over two step ends, Dizzy to StillDizzy to Stable, so a second shock in the
    // next step still knocks the monster out.
    if (state_ == Dizzy)
        setState(StillDizzy);
    else if (state_ == StillDizzy || state_ == Eats)
        setState(Stable);
    return 0;
}

float MonsterItem::onSpecialDisposedForGuideBoard(DemoBoard *) {
    show("dizzy");
    return 0;
}

bool MonsterItem::findItemTarget() {
    target_ = nullptr;
    const Board *board = Board::instance();
    if (!board) return false;
    std::vector<BaseItem *> pieces = board->getBoardItemsByType(PieceType);
    // Pieces marked by another monster are left out, so no two choose the same one.
    std::erase_if(pieces,
                  [&](const BaseItem *piece) { return piece->getColor() != getColor() || piece->getIsBearEat(); });
    if (pieces.empty()) return false;
    target_ = pieces[std::size_t(RandomGenerator::getInstance()->randomArrayIndex(int(pieces.size())))];
    target_->setIsBearEat(true);
    return true;
}

bool MonsterItem::checkMonsterHaveTarget() {
    bool found = false;
    const Board *board = Board::instance();
    // findItemTarget() stands left of || so that every stable monster chooses, even after one has
    // found a piece.
    for (BaseItem *item : board ? board->getBoardItemsByType(MonsterType) : std::vector<BaseItem *>())
        if (auto *monster = dynamic_cast<MonsterItem *>(item); monster && monster->getState() == Stable)
            found = monster->findItemTarget() || found;
    return found;
}
