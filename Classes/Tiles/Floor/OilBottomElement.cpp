/*
 * Keeps a patch of honey from its making to its clearing and lets it grow into a neighbouring
 * cell. Each patch reports itself to the level's OilHelper when made and is struck off when
 * cleared. Spreading makes a new element through the pool, puts it on the target tile and plays
 * its growth from the side of the source.
 */
#include "Tiles/Floor/OilBottomElement.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "Board/Board.h"
#include "Board/ItemPool.h"
#include "Engine/Show.h"
#include "Level/BoardPlayModel.h"
#include "Match/OilHelper.h"
#include "platform/action/Actions.h"

namespace {

constexpr float OutTime = 0.43333f, SpreadTime = 0.1f;
constexpr Pose Seat{{-1, -36}, 0.49f};

// Rows grow downwards, so a negative y is up: from (3, 5) to (3, 4) the way is (0, -1), which
// gives honey_in_up.
const char *growthTowards(Vec2 way) {
    if (way.x != 0) return way.x < 0 ? "honey_in_left" : "honey_in_right";
    return way.y < 0 ? "honey_in_up" : "honey_in_down";
}

} // namespace

OilBottomElement *OilBottomElement::create(int type, int code, bool mainBoard) {
    return createRef<OilBottomElement>(type, code, mainBoard);
}

bool OilBottomElement::init(int type, int code, bool mainBoard) {
    if (type != OilFloor || code != OilCode) return false;
    BaseBottomElement::init(type, code, mainBoard);
    addContentSprite(Sprite::create());
    skeleton_ = addSkeleton(contentSprite_, "Item/OilBottomElement/honey", Seat);
    updateContent();
    if (OilHelper *oil = BoardPlayModel::instance()->getOilHelper()) oil->markCreateOilBottomElement(this);
    return true;
}

void OilBottomElement::updateContent() {
    if (skeleton_) skeleton_->play(0, "honey", true);
    displayBottomEffect();
}

float OilBottomElement::onDisposed(Ref *) {
    if (OilHelper *oil = BoardPlayModel::instance()->getOilHelper()) {
        // A clearing that takes honey away also switches off the spreading, before this patch is
        // struck off.
        oil->setCanSpreadOil(false);
        oil->removeCreateOilMark(this);
    }
    addScoreForBottomElement(this);
    if (skeleton_) skeleton_->play(0, "honey_out", false);
    // The count is made in the condition itself; the sound depends on its answer.
    if (countTowardGoal(OilCode))
        SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/honey_spill.mp3", 100);
    detachFromTile();
    // The node outlives its place on the tile by the length of the honey_out film, the same time
    // that the caller gets.
    runAction(act::sequence({act::wait(OutTime), act::removeSelf()}));
    return OutTime;
}

float OilBottomElement::spreadOilInNormalZone(const OilSpreadZone &zone) {
    Board *board = Board::instance();
    BaseTile *target = board ? board->getTile(zone.target) : nullptr;
    auto *honey = target ? dynamic_cast<OilBottomElement *>(
                               ItemPool::instance()->createBottomElement(OilFloor, OilCode, true, NoCell))
                         : nullptr;
    // Covers a missing board, a missing tile and a failed creation alike; nothing is added and no
    // time is taken.
    if (!honey) return 0;
    board->addBottomElement(cellCorner(zone.target), target, honey);
    honey->playSpreadAnimation(growthTowards(zone.target - zone.source));
    return SpreadTime;
}

void OilBottomElement::playSpreadAnimation(const std::string &name) {
    if (skeleton_) {
        // init has already started the idle loop, so it is cleared for the growth film and queued
        // again behind it.
        skeleton_->clearTracks();
        skeleton_->play(0, name, false);
        skeleton_->queue(0, "honey", true);
    }
    SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/honey_jar_break.mp3", 100);
}
