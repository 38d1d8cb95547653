/*
 * Winds a whirlpool up hit by hit and, when it is full, throws pieces of its own colour onto
 * pieces of other colours. status_ drives everything: onShocked raises it, updateContent shows it,
 * and emitItems sets it back to 0 once there are targets. Without targets it stays at Ready, which
 * is what onBuilderItemsFire looks for later. Each throw is a picture from playFlight plus a
 * delayed land, which makes the real change to the board.
 */
#include "Blockers/Emitters/BuilderItem.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Blockers/Emitters/Throws.h"
#include "Blockers/Flight.h"
#include "Board/Board.h"
#include "Board/ItemPool.h"
#include "Board/LevelStage.h"
#include "Engine/Show.h"
#include "Items/NormalItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/WeightedPick.h"
#include "Level/WinConditionManager.h"
#include "Tiles/BaseTile.h"
#include "platform/scene/ParticleSystem.h"

#include <algorithm>

namespace {

constexpr int MostPieces = 4, FlightZ = 20, ShineZ = 200, SoundGap = 100;
constexpr float FlightTime = 1;
constexpr Vec2 Middle{CellSize / 2, CellSize / 2};
// Indexed by status_ from 0 to Ready, so it needs Ready + 1 entries; the last two stages look
// alike.
constexpr const char *StageLetters[] = {"s", "m", "l", "l"};

std::string pictureName(int color, const char *part) {
    return "whirl_" + (color == 8 ? "super" : colorCode2ColorName(color)) + "_" + part + ".png";
}

void playSound() { SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/JellyVortex.mp3", SoundGap); }

} // namespace

void BuilderItem::build() {
    BaseItem::build();
    FrameCache::loadSheet("Item/whirl.plist");
    if (Sprite *basin = addPicture(this, "whirl_board.png", Middle)) fitToCell(basin);
    addContentSprite();
    cover_ = Sprite::create();
    cover_->setPosition(Middle);
    addChild(cover_);
    if (Sprite *frame = addPicture(this, "whirl_frame.png", Middle)) {
        fitToCell(frame);
        frame->setVisible(false);
    }
}

// status_ has to be reset before updateContent, which uses it as an index for the picture.
bool BuilderItem::reset(int code) {
    if (!BaseItem::reset(code)) return false;
    status_ = 0;
    inTheAir_.reset();
    updateContent();
    setStormShockItem();
    return true;
}

// A missing frame leaves the former picture in place. The old spin is stopped first, or each
// refresh would add another rotation and the basin would turn faster and faster.
void BuilderItem::updateContent() {
    if (SpriteFrame *frame = FrameCache::find(pictureName(getColor(), StageLetters[status_]))) {
        contentSprite_->setSpriteFrame(frame);
        fitToCell(contentSprite_);
        contentSprite_->stopAllActions();
        contentSprite_->runAction(act::repeatForever(act::rotateBy(1, 360)));
    }
    if (SpriteFrame *frame = FrameCache::find(pictureName(getColor(), "cover"))) {
        cover_->setSpriteFrame(frame);
        fitToCell(cover_);
    }
}

// Takes 0 to 2 only. Ready is refused, so a vortex can become fully wound only through a hit.
void BuilderItem::restoreStatus(int status) {
    if (status < 0 || status >= Ready) return;
    status_ = status;
    updateContent();
}

// The hits go 0 to 1, 1 to 2, and 2 to Ready, which fires at once. If it finds no target, further
// hits just play the sound and the status stays at Ready. After a win, hits do nothing.
float BuilderItem::onShocked(Ref *) {
    if (WinConditionManager::instance()->isWin()) return 0;
    if (status_ == Ready - 1) {
        status_ = Ready;
        return emitItems();
    }
    if (status_ < Ready) restoreStatus(status_ + 1);
    playSound();
    return 0;
}

float BuilderItem::onSpecialDisposedForGuideBoard(DemoBoard *) {
    // Capped at Ready, because a higher status would run past the end of StageLetters.
    status_ = std::min(status_ + 1, Ready);
    updateContent();
    return 0;
}

// Pieces of the vortex's own colour are left out, as a throw onto them would change nothing. The
// level's weights choose first; if they decline, up to four cells are drawn at random.
std::vector<Vec2> BuilderItem::chooseTargets() const {
    std::vector<Vec2> candidates, chosen;
    for (Vec2 cell : WindowCells) {
        const auto *piece = dynamic_cast<const NormalItem *>(Board::instance()->getItem(cell));
        if (piece && piece->getColor() != getColor() && piece->canBeBuilderItemCover()) candidates.push_back(cell);
    }
    const EmitProbRule &weights = BoardPlayModel::instance()->getEmitProbRule();
    if (!weights.tryToSelectPoints(0, itemCode_, candidates, MostPieces, chosen))
        chosen = RANDOM_SELECT_N(candidates, MostPieces);
    return chosen;
}

// The early return leaves status_ as it was, which keeps the vortex ready for another try. Each
// landing holds a counted reference, so the vortex lives until its pieces are down.
float BuilderItem::emitItems() {
    if (!Board::instance()) return 0;
    const std::vector<Vec2> targets = chooseTargets();
    if (targets.empty()) return 0;
    for (Vec2 cell : targets) {
        playFlight(cell);
        sendToCell(cell, FlightTime, inTheAir_, [self = RefPtr(this), cell] { self->land(cell); });
    }
    // Only the number goes back here; the picture stays wound up until the first piece lands and
    // land refreshes it. Hits during the flight already count towards the next round.
    status_ = 0;
    return FlightTime;
}

// Levels without this type skip the scan of the board.
float BuilderItem::onBuilderItemsFire() {
    const Board *board = Board::instance();
    if (!board || !BoardPlayModel::instance()->hasItemType(BuilderType)) return 0;
    float longest = 0;
    for (Vec2 cell : WindowCells)
        if (auto *vortex = dynamic_cast<BuilderItem *>(board->getItem(cell)); vortex && vortex->status_ == Ready)
            longest = std::max(longest, vortex->emitItems());
    return longest;
}

// Drawn on the stage and not inside the vortex, so both ends are converted to points of the scene.
// The piece swells from half size to 1.3 times the cell fit in 0.6 s and settles in 0.4 s;
// together these must equal FlightTime.
void BuilderItem::playFlight(Vec2 cell) const {
    Node *stage = LevelStage::instance().getNode();
    const Vec2 from = LevelStage::inScene(this, Middle), to = LevelStage::inScene(Board::instance(), cellCentre(cell));
    Sprite *piece = addPicture(stage, getResouceName(getColor()), from, FlightZ);
    if (!piece) return;
    fitToCell(piece);
    const float fit = piece->getScaleX();
    piece->setScale(fit / 2);
    piece->runAction(
        act::sequence({act::together({act::bezierTo(FlightTime, vortexPath(from, to)), act::rotateBy(FlightTime, 360),
                                      act::sequence({act::scaleTo(0.6f, 1.3f * fit), act::scaleTo(0.4f, fit)})}),
                       act::removeSelf()}));
}

// Refreshes the vortex even when the throw comes to nothing. An empty cell is accepted, as is one
// whose plain piece has changed since the throw.
void BuilderItem::land(Vec2 cell) {
    updateContent();
    Board *board = Board::instance();
    const BaseItem *old = board ? board->getItem(cell) : nullptr;
    // A boost may have been made there meanwhile: nobody wants to lose it.
    if (!board || (old && !dynamic_cast<const NormalItem *>(old))) return;
    BaseItem *piece = ItemPool::instance()->createItem(getColor());
    if (!piece) return;
    board->changeItem(int(cell.x), int(cell.y), piece);
    if (auto *falling = dynamic_cast<DroppableItem *>(piece)) falling->onWrap();
    // Must follow changeItem, so that the match is sought with the new piece; a drop is needed
    // only if something was cleared.
    if (board->tryToMatchPatternByPosition(cell)) board->tryToDrop(0, cell);
    Node *stage = LevelStage::instance().getNode();
    ParticleSystem *shine =
        addParticles(stage, "Effect/vortexHitShine.plist", LevelStage::inScene(board, cellCentre(cell)), ShineZ);
    if (shine) shine->setBlendAdditive(true);
}
