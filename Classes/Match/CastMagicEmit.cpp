/*
 * Lets an emitter throw elements onto the board. getEmitTargetPos chooses the target cells and
 * marks them as visited; playEmitAnimation fixes the code to put down, queues the change in
 * ItemDisposeHelper for the moment of landing and starts a picture that flies there. The board
 * changes in changeItemAfterArrived, called from that queue, so the picture and the change are
 * tied together by FlightTime and the delay alone. The last two functions stand apart and lay out
 * up to five places around a centre.
 */
#include "Match/CastMagicHelper.h"

#include "App/ItemCodes.h"
#include "App/Utility.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/BoardEnrolment.h"
#include "Board/ItemPool.h"
#include "Board/LevelStage.h"
#include "Board/TilePool.h"
#include "Engine/MotionActions.h"
#include "Engine/ParticleManager.h"
#include "Engine/Show.h"
#include "Items/ImprisonBaseItem.h"
#include "Items/NormalItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/RandomGenerator.h"
#include "Match/DropLockItemManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Match/VisitedFlagManager.h"
#include "Tiles/BaseBottomElement.h"
#include "Tiles/BaseTile.h"
#include "Tiles/Cells/StormBoostTile.h"
#include "platform/action/Actions.h"
#include "platform/skeleton/Armature.h"

namespace {

// WaitTime is 0.1 longer than FlightTime, so whoever waits for it goes on after the change of an
// undelayed throw is due.
constexpr float FlightTime = 0.8f, WaitTime = 0.9f, EaseRate = 1.5f;
constexpr int FlightZ = 50;
constexpr int IceCode = 40, CloudChildCode = 7;
constexpr int SnackType = 90, CloudKind = 5, CloudEmitter = 6;

// An emitter of these kinds may hit any cell.
bool isFreeEmitter(int code, int kind) {
    const int type = itemCode2ItemType(code);
    return (kind == 1 && (type == PopcornType || type == SnackType)) || (kind == CloudKind && code == CloudEmitter);
}

bool canEmitOn(const Board &board, Vec2 cell, const BoardElementData &element, bool freeEmitter) {
    const BaseTile *tile = board.getTile(cell);
    if (!tile || board.isContainedInMatchPatterns(int(cell.x), int(cell.y))) return false;
    const BaseItem *item = tile->getItem();
    if (item && item->isFalling()) return false;
    const bool isItem = element.getType() == CastMagicHelper::ItemElement;
    // A free emitter skips the tests for an ordinary piece, for earlier visits and for an equal
    // code, so an empty cell will do. The tests above, on the tile, running matches and falling
    // items, hold for both kinds.
    if (!freeEmitter) {
        if (!item || item->getType() != PieceType || VisitedFlagManager::getInstance()->checkVistedPoint(cell))
            return false;
        if (isItem && item->getItemCode() == element.getCode()) return false;
    }
    if (!isItem || !hasTrait(itemCode2ItemType(element.getCode()), AvoidsEntrances)) return true;
    return !BoardPlayModel::instance()->isSpawnTile(int(cell.x), int(cell.y)) && !tile->getDropPortalInTile(true);
}

void markVisited(Vec2 cell, int emitterCode, int kind) {
    VisitedFlagManager *flags = VisitedFlagManager::getInstance();
    const int type = itemCode2ItemType(emitterCode);
    if (kind == 1 && type == PopcornType) flags->addVistedPopcornPoint(cell);
    if (kind == 1 && type == SnackType) flags->addVistedSnackPoint(cell);
    if (kind == CloudKind && emitterCode == CloudEmitter) flags->addVistedCloudPoint(cell);
    // The general mark is set whatever the emitter, so a cell taken by a free emitter is closed to
    // ordinary ones, although canEmitOn doesn't look at that mark for the free emitter itself.
    flags->addVistedPoint(cell);
}

bool canFly(int elementType, int code) {
    // An element refused here gets neither a flight nor a queued change, as playEmitAnimation
    // returns 0 before it does anything.
    switch (elementType) {
    case CastMagicHelper::ItemElement: return !hasTrait(itemCode2ItemType(code), NeverThrown);
    case CastMagicHelper::BoostTileElement: return code >= RowTile && code <= StormTile;
    case CastMagicHelper::FloorElement: return code == CloudChildCode;
    }
    return false;
}

Node *monsterPicture(int code) {
    const std::string name = "monster_" + colorCode2ColorName(code % 10) + "_1";
    Armature::addFile("Item/Monster/" + name + ".ExportJson");
    return Armature::create(name);
}

Node *itemPicture(int code) {
    const int type = itemCode2ItemType(code);
    if (type == MonsterType) return monsterPicture(code);
    const auto &pictures = boardEnrolment().thrownPictures;
    if (const auto own = pictures.find(type); own != pictures.end()) return own->second(code);
    if (code == PearCode) FrameCache::loadSheet("Item/lemonTree/LemonTreeItems.plist");
    if (code == BubbleCode) FrameCache::loadSheet("Item/bubbleRes.plist");
    return Sprite::create(type == PumpkinType ? "Item/Pumpkin/PumpkinPotEmpty.png" : BaseItem::getResouceName(code));
}

// The rainbow turns inside its frame.
Node *stormPicture() {
    Sprite *rainbow = Sprite::create(BoostTile::getResourceName(StormTile));
    Sprite *frame = Sprite::create("boost_rainbow_frame.png");
    if (!rainbow || !frame) return nullptr;
    Node *node = Node::create();
    // fly divides by the width of the content and drops a node without one, so the empty node gets
    // the size of a cell.
    node->setContentSize({CellSize, CellSize});
    fitWidth(frame, CellSize);
    node->addChild(frame);
    rainbow->runAction(act::repeatForever(act::rotateBy(1, -360)));
    Node *window = StormBoostTile::putInWindow(rainbow);
    window->setPosition(window->getPosition() - Vec2(CellSize, CellSize) / 2);
    node->addChild(window, -1);
    return node;
}

BezierPath flightPath(Vec2 from, Vec2 to, bool bendRight) {
    const Vec2 way = to - from;
    const float angle = std::atan2(way.y, way.x), side = bendRight ? 1.f : -1.f;
    // The curve leaves the straight way sideways. For a flight from (0, 0) to (100, 0) with
    // bendRight the control points are 50 away at 90 degrees, which is (0, 50), and 65 away at 60
    // degrees, about (32.5, 56.3); without it they are mirrored to negative y.
    const auto control = [&](float share, float degrees) {
        const float turned = angle + side * degrees * float(M_PI) / 180;
        return from + Vec2(std::cos(turned), std::sin(turned)) * (way.length() * share);
    };
    return {to, control(0.5f, 90), control(0.65f, 60)};
}

Action *swell(int emitterKind, float fit) {
    // fly hides a suslik's picture, so show must come first here, after the delay. The picture
    // swells to 1.3 times its final size in the first half of the flight and shrinks back in the
    // second while turning once.
    if (emitterKind != CastMagicHelper::Suslik) return act::scaleTo(FlightTime, fit);
    return act::together(
        {act::sequence({act::show(), act::scaleTo(FlightTime / 2, 1.3f * fit), act::scaleTo(FlightTime / 2, fit)}),
         act::rotateBy(FlightTime, 360)});
}

void fly(Node *node, Vec2 from, Vec2 to, int emitterKind, float delay) {
    Node *stage = LevelStage::instance().getNode();
    // Leaving early costs just the picture, as the change is already queued. The width test also
    // keeps the next line from dividing by 0.
    if (!stage || !node || node->getContentSize().width <= 0) return;
    const float fit = CellSize / node->getContentSize().width;
    const Vec2 start = cellCentreInWorld(from), end = cellCentreInWorld(to);
    const BezierPath path = flightPath(start, end, start.x > end.x || from.x == WindowSize - 1);
    node->setPosition(start);
    node->setScale(emitterKind == CastMagicHelper::CandyBag ? 0 : 0.8f * fit);
    node->setVisible(emitterKind != CastMagicHelper::Suslik);
    node->runAction(
        act::sequence({act::wait(delay),
                       act::together({act::easeIn(act::bezierTo(FlightTime, path), EaseRate), swell(emitterKind, fit)}),
                       act::removeSelf()}));
    stage->addChild(node, FlightZ);

    CustomParticleSystem *trail = ParticleManager::getInstance()->getParticleObject("Item/CandyBag/starEffect.plist");
    if (!trail) return;
    trail->setAutoRemoveOnFinish(true);
    trail->setScale(0);
    trail->setPosition(start);
    // The trail uses the same path, time and easing as the picture, so the two stay together; a
    // change to one flight has to be made in the other as well.
    IntervalAction *follow = act::easeIn(ParticleLineBezierTo::create(FlightTime, path), EaseRate);
    trail->runAction(act::sequence({act::wait(delay), act::together({follow, act::scaleTo(FlightTime, fit)})}));
    stage->addChild(trail, FlightZ);
}

void putCloudChild(Board &board, Vec2 cell) {
    BaseTile *tile = board.getTile(cell);
    // The cell is looked at again on landing, as it may have changed during the flight: the tile
    // must be free space or hold an item of type 99.
    if (!tile || (!tile->isFreeSpace() && !(tile->getItem() && tile->getItem()->getType() == 99))) return;
    if (auto *element = ItemPool::instance()->createBottomElement(CloudChildFloor, 1, true, cell))
        board.addBottomElement(cellCorner(cell), tile, element);
}

// A blocker keeps what it covers.
void putOver(Board &board, Vec2 cell, int code) {
    // putItem comes here with an item in the cell, which the code below relies on when it reads
    // the drawing order of covered. The blocker receives that item on creation and is drawn one
    // layer above it.
    BaseItem *covered = board.getItem(cell);
    BaseItem *blocker = ItemPool::instance()->createItem(code, nullptr, covered);
    if (!blocker) return;
    board.getTile(cell)->attachItem(blocker);
    blocker->setPosition(cellCorner(cell));
    board.addChild(blocker, covered->getLocalZOrder() + 1);
}

void putItem(Board &board, Vec2 cell, int code) {
    const int type = itemCode2ItemType(code);
    BaseItem *old = board.getItem(cell);
    if (type == FruitType && old && old->getItemCode() == PearCode) {
        if (auto *pear = dynamic_cast<BaseAccumulateItem *>(old)) pear->addAccumulate(Integer::create(1), true);
        return;
    }
    // On an empty cell a blocker has nothing to cover and is put down like an ordinary item.
    if (old && ImprisonBaseItem::isImprisonItem(code)) return putOver(board, cell, code);
    if (BaseItem *item = ItemPool::instance()->createItem(code)) board.changeItem(int(cell.x), int(cell.y), item);
}

std::vector<Vec2> around(Vec2 center, std::vector<Vec2> offsets) {
    for (Vec2 &place : offsets) place += center;
    return offsets;
}

} // namespace

std::vector<Vec2> CastMagicHelper::getEmitTargetPos(int emitterCode, const std::vector<BoardElementData> &elements,
                                                    bool grassOnly, int emitterKind) {
    const Board *board = Board::instance();
    std::vector<Vec2> targets;
    if (!board) return targets;
    for (const BoardElementData &element : elements) {
        if (itemCode2ItemType(element.getCode()) == 74) continue;
        std::vector<Vec2> candidates;
        for (Vec2 cell : WindowCells) {
            if (grassOnly && !board->getBottomElementByBottomType(int(cell.x), int(cell.y), GrassFloor)) continue;
            if (canEmitOn(*board, cell, element, isFreeEmitter(emitterCode, emitterKind))) candidates.push_back(cell);
        }
        // The first element that finds no cell ends the loop, so the elements after it get none.
        // Elements of type 74 are skipped without a place in the result, so its indexes needn't
        // match those of elements.
        if (candidates.empty()) break;
        const int index =
            BoardPlayModel::instance()->getEmitProbRule().selectOne(emitterKind == 1 ? 0 : 2, emitterCode, candidates);
        if (index < 0) break;
        targets.push_back(candidates[std::size_t(index)]);
        markVisited(targets.back(), emitterCode, emitterKind);
    }
    return targets;
}

// The flight is only for show: the queue puts the element down, with or without a picture.
float CastMagicHelper::playEmitAnimation(Vec2 from, Vec2 to, int elementType, int elementCode, int emitterKind,
                                         float delay) {
    const Board *board = Board::instance();
    if (!board || !canFly(elementType, elementCode)) return 0;
    // The reference keeps the item alive until the queued function has run. The lock on a suslik's
    // target is set now and lifted right before the cell changes.
    const RefPtr<BaseItem> locked = emitterKind == Suslik ? board->getItem(to) : nullptr;
    DropLockItemManager::getInstance()->addLockItem(locked);
    const int code = getNewTargetCode(to, elementType, elementCode);
    ItemDisposeHelper::getInstance()->insert(delay + FlightTime, [=] {
        DropLockItemManager::getInstance()->removeLockItem(locked);
        changeItemAfterArrived(to, elementType, code);
    });
    fly(getEmitNode(elementType, elementCode), from, to, emitterKind, delay);
    return WaitTime;
}

Node *CastMagicHelper::getEmitNode(int elementType, int elementCode) {
    if (!canFly(elementType, elementCode)) return nullptr;
    if (elementType == ItemElement) return itemPicture(elementCode);
    if (elementType == FloorElement) {
        FrameCache::loadSheet("Item/Cloud/cloudItem.plist");
        return Sprite::create("child_1.png");
    }
    return elementCode == StormTile ? stormPicture() : Sprite::create(BoostTile::getResourceName(elementCode));
}

int CastMagicHelper::getNewTargetCode(Vec2 cell, int elementType, int elementCode) {
    if (elementType != ItemElement || (elementCode != IceCode && elementCode != BubbleCode)) return elementCode;
    const Board *board = Board::instance();
    const auto *piece = board ? dynamic_cast<const NormalItem *>(board->getItem(cell)) : nullptr;
    if (!piece) return elementCode;
    // The code carries the colour of the piece that gets enclosed: ice, 40, over a piece of colour
    // 3 gives 43. playEmitAnimation asks for it at take-off, so the colour is the one the piece
    // has then.
    return (elementCode == IceCode ? IceCode : InBubble) + piece->getColor();
}

void CastMagicHelper::changeItemAfterArrived(Vec2 cell, int elementType, int code) {
    Board *board = Board::instance();
    if (!board) return;
    if (elementType == FloorElement) {
        if (code == CloudChildCode) putCloudChild(*board, cell);
    } else if (elementType == BoostTileElement) {
        board->changeTile(int(cell.x), int(cell.y), TilePool::instance()->createTile(int(cell.x), int(cell.y), code));
    } else {
        putItem(*board, cell, code);
    }
}

std::vector<Vec2> CastMagicHelper::getMagicPos(Vec2 center, int n) {
    static const std::vector<Vec2> Places[] = {
        {{0, 0}},
        {{-90, 0}, {90, 0}},
        {{-155, 0}, {0, 0}, {155, 0}},
        {{-195, -40}, {-65, 0}, {65, 0}, {195, -40}},
        {{-260, -40}, {-130, 0}, {0, 0}, {130, 0}, {260, -40}},
    };
    // With centre (300, 500) and n = 2 the places are (210, 500) and (390, 500). around takes its
    // offsets by value, so the static table stays unchanged; an n outside 1 to 5 gives an empty
    // result.
    return n < 1 || n > int(std::size(Places)) ? std::vector<Vec2>() : around(center, Places[n - 1]);
}

std::vector<Vec2> CastMagicHelper::getInspireComboPowerPos(Vec2 center, int n) {
    static const std::vector<Vec2> Places[] = {
        {{-50, 0}},
        {{-50, 0}, {50, 0}},
        {{-150, 0}, {-50, 0}, {50, 0}},
        {{-50, 50}, {50, 50}, {-50, -50}, {50, -50}},
        {{-150, 50}, {-50, 50}, {50, 50}, {-50, -50}, {50, -50}},
    };
    // Up to three places lie in one row at the height of the centre; four form two rows of two,
    // and five put three at +50 and two at -50.
    return n < 1 || n > int(std::size(Places)) ? std::vector<Vec2>() : around(center, Places[n - 1]);
}
