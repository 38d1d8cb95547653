/*
 * Lets a cell of the board act as a boost: a match or a hit on it clears the cells that the
 * subclass names. Both ways of being disposed run the base tile's part first and then meet in
 * onDisposedOthers, which swaps this tile for a normal one before it hits anything else. The waits
 * are combined to the longest, so that the caller waits for the slowest effect. Preparation and
 * chain search spread over the same cells without clearing them.
 */
#include "Tiles/Cells/BoostTile.h"

#include "App/ItemCodes.h"
#include "App/Utility.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/TilePool.h"
#include "Engine/Show.h"
#include "Items/DisposeNearItem.h"
#include "Items/LargeItem.h"
#include "Items/NormalItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Match/DisposeChainModel.h"
#include "Match/MatchPattern.h"
#include "Tiles/GridEdge.h"
#include "platform/action/Actions.h"

#include <algorithm>

namespace {

constexpr int FlashZ = 14;
constexpr float LightStep = 0.05f;
constexpr const char *Pictures[] = {"boost_horizontal.png", "boost_upright.png", "boost_cross.png",
                                    "boost_rainbow_colour.png"}; // from the row's code on

} // namespace

bool BoostTile::init(int x, int y, int code) {
    // A tile may be set up more than once, so the sprite is made the first time and kept. It has
    // to exist before the base class is set up, which shows the picture on it.
    if (!contentSprite_) {
        contentSprite_ = Sprite::create();
        contentSprite_->setPosition(CellSize / 2, CellSize / 2);
        addChild(contentSprite_);
    }
    BaseTile::init(x, y, code); // shows the picture, too
    prepared_ = false;
    return true;
}

std::string BoostTile::getResourceName(int code) {
    // The pictures are found by their distance from RowTile, so the codes up to StormTile must
    // follow one another in the order of the array.
    return code >= RowTile && code <= StormTile ? Pictures[code - RowTile] : "";
}

void BoostTile::showPicture(const char *name) {
    SpriteFrame *frame = Utility::getSpriteFrameByName(name);
    if (!frame) return;
    contentSprite_->setSpriteFrame(frame);
    fitWidth(contentSprite_, CellSize);
}

bool BoostTile::needBlink() const {
    const Board *board = Board::instance();
    if (!board || WinConditionManager::instance()->isWin()) return false;
    return board->getClayItem(getX(), getY()) || board->getJamDecoration(getPoint()) ||
           !getBottomElements(true).empty() || getBottomElementByBottomType(CherryJamFloor);
}

Action *BoostTile::blink() {
    return act::repeatForever(act::sequence({act::wait(1), act::fadeOut(0.5f), act::wait(1), act::fadeIn(0.5f)}));
}

void BoostTile::updateContent() {
    // Stopped and made opaque first: a blink cut short would leave the picture half faded, and a
    // second one would run against it.
    contentSprite_->stopAllActions();
    contentSprite_->setOpacity(255);
    if (!needBlink()) return;
    contentSprite_->setCascadeOpacityEnabled(true);
    contentSprite_->runAction(blink());
}

float BoostTile::onBoostCreated() {
    // A StormTile leaves the pieces it reaches alone; the other kinds add 1 to each NormalItem
    // among their cells.
    if (getTileCode() == StormTile) return 0;
    const Board *board = Board::instance();
    for (Vec2 cell : getAffectedPoints())
        if (auto *piece = board ? dynamic_cast<NormalItem *>(board->getItem(cell)) : nullptr)
            piece->addAccumulate(Integer::create(1), true);
    updateContent();
    return 0;
}

void BoostTile::playBoostCreateAnimation() {
    contentSprite_->setOpacity(0);
    contentSprite_->runAction(act::sequence({act::wait(0.2f), act::fadeIn(0.1f)}));
    Action *film = Utility::getFrameAnimate("boost%03d.png", 1, 7, 0.05f, 1);
    if (!film || !getParent()) return;
    Sprite *flash = Sprite::create();
    flash->setPosition(getPosition() + Vec2(CellSize, CellSize) / 2);
    getParent()->addChild(flash, FlashZ);
    flash->runAction(act::sequence({film, act::removeSelf()}));
}

float BoostTile::onDisposed(Ref *cause) {
    // Disposing may put another tile in this place, and the reference keeps this one usable until
    // the end of the method.
    const RefPtr<BoostTile> alive = this;
    const float wait = std::max(0.f, BaseTile::onDisposed(cause));
    return std::max(wait, onDisposedOthers(cause)); // the match may still make a boost of its pieces
}

float BoostTile::onSpecialDisposed(Ref *cause) {
    const RefPtr<BoostTile> alive = this;
    const float wait = std::max(0.f, BaseTile::onSpecialDisposed(cause));
    // No match is passed on, so just the tile's own cell is left out of the clearing.
    return std::max(wait, onDisposedOthers(nullptr));
}

void BoostTile::becomeNormalTile() {
    // Does nothing when the board already holds another tile here, so a later change is not
    // overwritten.
    if (Board *board = Board::instance(); board && board->getTile(getPoint()) == this)
        board->changeTile(getX(), getY(), TilePool::instance()->createTile(getX(), getY(), 0));
}

float BoostTile::onDisposedOthers(Ref *cause) {
    const RefPtr<BoostTile> alive = this; // the pool would use it again
    Board *board = Board::instance();
    if (!board || board->getTile(getPoint()) != this) return 0; // gone off already
    splatterJamDecoration();
    const Vec2 own = getPoint();
    std::vector<Vec2> cells = getAffectedPoints();
    const auto *match = dynamic_cast<MatchPattern *>(cause);
    // With a match, its cells are left out, as the match clears them itself; otherwise just the
    // own cell.
    const PointGroup leftOut = match ? match->getPointGroup() : PointGroup({own});
    // Must come before the hits. If two such tiles reach each other, the second hits back at this
    // cell, finds a normal tile there, and the chain ends instead of going round for ever.
    becomeNormalTile();

    float wait = DisposeNearItem::tryToBreakNearItem(cells, NearDisposeType::Near);
    LargeItem::removeInvalidDisposePoints(cells, false, nullptr);
    const RefPtr<Integer> hitter = Integer::create(getTileCallerTypeFromCode(getTileCode()));
    for (Vec2 cell : cells) {
        const RefPtr<BaseTile> tile = board->getTile(cell);
        // Cells without a piece, or with one still falling, are not hit.
        if (!tile || leftOut.contain(cell) || !tile->getItem() || tile->getItem()->isFalling()) continue;
        wait = std::max(wait, tile->onSpecialDisposed(hitter));
    }
    if (getTileCode() == StormTile) return wait;

    // The edges are looked up in map coordinates, while the cells so far are those of the window.
    // The own cell is put first, since getAffectedPoints need not contain it.
    std::vector<Vec2> line{board->windowToMap(own)};
    for (Vec2 cell : cells) line.push_back(board->windowToMap(cell));
    for (GridEdge *edge : board->getGridEdgesBetweenTiles(line, false)) edge->onShocked(nullptr);
    return wait;
}

void BoostTile::onPreparation() {
    if (prepared_) return;
    // Set before the cells are visited, so that two tiles that reach each other do not prepare one
    // another without end. Setting the tile up again clears it.
    prepared_ = true;
    BaseTile::onPreparation();
    const Board *board = Board::instance();
    for (Vec2 cell : getAffectedPoints())
        if (BaseTile *tile = board ? board->getTile(cell) : nullptr) tile->onPreparation();
}

void BoostTile::onTraverse(Ref *cause) {
    DisposeChainModel *chain = DisposeChainModel::getInstance();
    chain->setAsVisited(getPoint());
    const Board *board = Board::instance();
    for (Vec2 cell : getAffectedPoints()) {
        // A link that the chain does not take is passed over, and the search does not follow it.
        if (!chain->addChain(getPoint(), cell)) continue;
        BaseTile *tile = board ? board->getTile(cell) : nullptr;
        if (!tile) return;
        if (mayChainTo(*tile)) tile->onTraverse(cause);
    }
}

void BoostTile::runTileLightenAnimation(int x, int y, int index) {
    const Board *board = Board::instance();
    const BaseTile *tile = board ? board->getTile(x, y) : nullptr;
    Sprite *light =
        tile && tile->getTileType() != HoleTileType ? Sprite::create("Effect/effectLightenTile.png") : nullptr;
    if (!light || !tile->getParent()) return;
    light->setScale(CellSize / light->getContentSize().width, CellSize / light->getContentSize().height);
    light->setPosition(tile->getPosition() + Vec2(CellSize, CellSize) / 2);
    light->setOpacity(0);
    tile->getParent()->addChild(light, tile->getLocalZOrder() + 1);
    // An index of 3 waits 0.15 seconds, so rising indexes along a line make the light run over it.
    light->runAction(act::sequence({act::wait(float(index) * LightStep), act::fadeTo(LightStep, 200),
                                    act::wait(LightStep), act::fadeOut(0.7f), act::removeSelf()}));
}
