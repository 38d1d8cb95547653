/*
 * Handles a wafer floor of several layers, one of which goes with each clearing. doDisposed lowers
 * the count, changes the picture and plays the break; with the last layer it also uncovers a
 * ticket, counts toward the goal and queues leaveBoard. On the main board it works with score,
 * sound and tickets, while a demo board gets only the pictures.
 */
#include "Tiles/Floor/WaferItem.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/BoardPieces.h"
#include "Board/LevelStage.h"
#include "Engine/Show.h"
#include "Items/DemoBoard.h"
#include "Level/BoardPlayModel.h"
#include "Level/TicketRule.h"
#include "Level/WinConditionManager.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"

#include <algorithm>

namespace {

constexpr float Width = 81; // a little over its cell, so that neighbours join
constexpr float GoneAfter = 0.1f, BreakTime = 0.3f, BreakShown = 1;

// What flies off, and what is left for a moment.
struct BreakPart {
    const char *file, *suffix;
    Pose pose;
};
constexpr BreakPart BreakParts[] = {
    {"Item/HomeClay/animation/floor_sui", "suikuai", {{33.3f, -24.42f}, 0.35f, 200}},
    {"Item/HomeClay/animation/floor_stay", "benti", {{30.34f, -34.78f}, 0.42f, 200}},
};

} // namespace

WaferItem *WaferItem::create(int mapX, int mapY, int type, int code, bool mainBoard) {
    return createRef<WaferItem>(mapX, mapY, type, code, mainBoard);
}

bool WaferItem::init(int mapX, int mapY, int type, int code, bool mainBoard) {
    BaseBottomElement::init(type, code, mainBoard);
    // The code carries the thickness: WaferCode + 3 is a wafer of 3 layers.
    layers_ = code - WaferCode;
    const Board *board = Board::instance();
    // The level gives a map cell, and the window may be scrolled: map column 12 with an offset of
    // 9 is window column 3.
    changeTilePt(mapX - (board ? board->getTileOffsetH() : 0), mapY - (board ? board->getTileOffsetV() : 0));
    const TicketRule *tickets = mainBoard ? BoardPlayModel::instance()->getTicketRule() : nullptr;
    ticketId_ = tickets ? tickets->getTicketMatrix().at(mapX, mapY) : 0;
    addContentSprite(Sprite::create());
    updateContent(false);
    return true;
}

void WaferItem::changeTilePt(int x, int y) {
    x_ = x;
    y_ = y;
}

void WaferItem::updateContent(bool) {
    if (contentSprite_->setSpriteFrame(getResourceName(false))) fitWidth(contentSprite_, Width);
}

std::string WaferItem::getResourceName(bool) const {
    // A single layer has its own picture when no ticket lies under it. With a ticket it is
    // clay1.png, and two layers are clay2.png either way.
    return layers_ == 1 && ticketId_ == 0 ? "Item/HomeClay/clay1_2.png" : getTargetResourceName(layers_);
}

std::string WaferItem::getTargetResourceName(int layers) { return "Item/HomeClay/clay" + num2str(layers) + ".png"; }

float WaferItem::doDisposed(DemoBoard *demo) {
    // Also stops a second clearing in the 0.1 s between the last layer and leaveBoard.
    if (layers_ <= 0) return 0;
    --layers_;
    const Board *board = mainBoard_ ? Board::instance() : nullptr;
    const BoardPlayModel *level = BoardPlayModel::instance();
    if (mainBoard_) {
        SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/clayDispose.mp3", 100);
        if (const ParseScore *score = level->getScoreParser()) score->handlerSpecialItem(this);
    }

    float wait = 0;
    if (layers_ == 0) {
        setVisible(false);
        if (const RefPtr<TicketPiece> ticket = board ? board->getTicketItem(ticketId_) : nullptr)
            wait = std::max(wait, ticket->updateContent());
        if (mainBoard_) countTowardGoal(WaferCode);
        runAction(act::sequence({act::wait(GoneAfter), act::call([this] { leaveBoard(); })}));
    }
    updateContent(false);
    // Its flight to the goal shows that the last layer is gone.
    if (layers_ == 0 && WinConditionManager::instance()->getTargetIndex(TargetData::Floor, WaferCode, false) >= 0)
        return wait;

    // The stage lies outside the board's own node, so the place is turned into world coordinates
    // first; the demo layer takes the position as it is.
    if (board && getParent())
        playNormalTypePieceAnimation(getParent()->convertToWorldSpace(getPosition()), LevelStage::instance().getNode());
    else if (demo)
        playNormalTypePieceAnimation(getPosition(), demo->getContentLayer());
    // The longer of the two counts: a ticket that needs 0.5 s outlasts the break of 0.3 s.
    return std::max(wait, BreakTime);
}

void WaferItem::leaveBoard() {
    // The steps below may let go of the last references to the wafer and its tile, so both are
    // held until the end.
    const RefPtr<WaferItem> alive = this;
    const RefPtr<BaseTile> tile = getTile();
    if (Board *board = mainBoard_ && tile ? Board::instance() : nullptr) {
        board->removeWaferItem(tile->getMapX(), tile->getMapY());
        tile->attachBottomElement(nullptr, getBottomElementType());
    }
    removeFromParent();
}

float WaferItem::playNormalTypePieceAnimation(Vec2 position, Node *layer) const {
    // The layer has been taken off already, so this is what remains: breaking a wafer of 2 leaves
    // 1 and shows the white pieces, while 3 to 2 or 1 to 0 shows green ones.
    const std::string layerName = layers_ == 1     ? "floor_white_2break_"
                                  : ticketId_ != 0 ? "floor_green_ticket_2break_"
                                                   : "floor_green_normal_2break_";
    for (const auto &[file, suffix, pose] : BreakParts)
        playOnce(layer, file, layerName + suffix, {position + pose.at, pose.scale, pose.z}, BreakShown);
    return BreakTime;
}
