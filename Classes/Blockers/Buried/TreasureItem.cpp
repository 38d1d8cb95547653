/*
 * Handles clay of one or two layers and the treasures buried below it. A hit takes one layer off
 * the clay; when the last is gone, takeLayer looks up the treasure under that cell and tells it.
 * The treasure counts these reports, and on the last one it scores, clears what lies above it,
 * asks for its goal and leaves the board, one type with a flying copy. Clay on a guide board
 * shares the layer code but touches no score, treasure or goal.
 */
#include "Blockers/Buried/TreasureItem.h"

#include "App/SoundModel.h"
#include "App/Utility.h"
#include "App/Utils.h"
#include "Blockers/Buried/Uncover.h"
#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Engine/CollectedItemData.h"
#include "Engine/Show.h"
#include "Items/DemoBoard.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"

#include <algorithm>

namespace {

constexpr int GingerTreasure = 1, GoldTreasure = 2, GoalCodes[] = {190, 190, 193, 191, 192}; // by element type
constexpr int ClayGoal = 1, WitchMode = 4, FlightZ = 201, BurstZ = 200;
constexpr float FoundTime = 0.6f, ClayTime = 0.3f;
constexpr char Folder[] = "Item/Treasure/";

const char *treasurePicture(int type) {
    return type == GingerTreasure ? "gingerbreader.png" : type == GoldTreasure ? "gingerbreader_gold.png" : "";
}

} // namespace

bool TreasureItem::init(int id, int) {
    const TreasureRule *rule = BoardPlayModel::instance()->getTreasureRule();
    if (id == 0 || !rule) return false;
    const auto &all = rule->getTreasureData();
    const auto found = std::ranges::find(all, id, &TreasureRuleData::getTreasureID);
    if (found == all.end()) return false;
    data_ = *found;
    if (Sprite *picture = addPicture(this, std::string(Folder) + treasurePicture(getEleType()), {})) {
        picture->setScale(data_.getTreasureScaleX(), data_.getTreasureScaleY());
        picture->setRotation(data_.getTreasureRotateAngle());
    }
    const Matrix<int> &ids = rule->getTreasureMatrix(), &clay = rule->getClayMatrix();
    // A cell counts once whether its clay has one layer or two, as takeLayer reports it when the
    // last layer goes. With clay on three cells, the third report frees the treasure.
    for (int x = 0; x < ids.columns(); ++x)
        for (int y = 0; y < ids.rows(); ++y) clay_ += ids.at(x, y) == id && clay.at(x, y) != 0;
    return clay_ > 0;
}

int TreasureItem::getExtraScore(const ParseScore &score) const {
    return score.getTreasureItemAddedScore(getWidth(), getHeight());
}

float TreasureItem::updateContent() {
    if (--clay_ != 0) return 0;
    // The board may let go of the treasure in leave, while this method is still running.
    const RefPtr<TreasureItem> alive = this;
    const int type = getEleType();
    const float time = std::max(type == GingerTreasure ? FoundTime : 0, startClearTreasure()); // only those fly
    // A type outside the table falls back to its first entry.
    const int code = GoalCodes[type >= 0 && type < int(std::size(GoalCodes)) ? type : 0];
    // In this mode no goal is asked for, so the copy appears and then fades out instead of flying.
    const bool counts = BoardPlayModel::instance()->getPlayMode() != WitchMode;
    const int goal = counts ? WinConditionManager::instance()->matchTarget(TargetData::Item, code, 1) : -1;
    const RefPtr<CollectedItemData> record =
        CollectedItemData::create(1, 1, 0, 0, data_.getTreasurePngIndex(), CollectedItemData::GoalsOwn);
    LevelStage &stage = LevelStage::instance();
    Sprite *copy = getNewSprite();
    // Types without a flying copy end here: they leave at once and the goal is told without delay.
    if (!copy) {
        leave();
        if (goal >= 0) stage.onItemCollected(goal, record);
        return time;
    }
    copy->setVisible(false);
    // The treasure stays in view for 0.3 s, then leaves in the same step in which the copy
    // appears. The captured reference keeps it alive until then.
    std::vector<Action *> steps{act::wait(0.3f), act::call([alive] { alive->leave(); }), act::show(),
                                getNormalAppearAction()};
    if (goal < 0) {
        steps.push_back(act::fadeOut(0.2f));
    } else {
        // Jump, turn and shrinking all end after 0.7 s (0.5 s of waiting and 0.2 s of scaling for
        // the last). The goal is told 0.3 + 1.15 + 0.7 + 0.2 = 2.35 s after the treasure was
        // freed.
        const Vec2 end = copy->getParent()->convertToNodeSpace(stage.getGoalWorldPosition(goal));
        steps.insert(steps.end(), {act::together({act::jumpTo(0.7f, end, 60, 1), act::rotateTo(0.7f, -95),
                                                  act::sequence({act::wait(0.5f), act::scaleTo(0.2f, 0.3f)})}),
                                   act::scaleTo(0.2f, 0), act::call([goal, record] {
                                       LevelStage::instance().onItemCollected(goal, record);
                                   })});
    }
    steps.push_back(act::removeSelf());
    copy->runAction(act::sequence(steps));
    return time;
}

void TreasureItem::leave() {
    if (Board *board = Board::instance()) board->removeTreasureItems(this);
}

float TreasureItem::startClearTreasure() {
    if (const ParseScore *score = BoardPlayModel::instance()->getScoreParser()) score->handlerSpecialItem(this);
    SoundModel::instance()->playEffect("Music/Effect/found_elephant_1.mp3");
    // Unlike a ticket's, the second test accepts every tile, whatever stands on it.
    return clearAboveFind(
        getTreasureStartPoint(), getWidth(), getHeight(),
        [](const Board &board, int x, int y) { return board.getClayItem(x, y) != nullptr; },
        [](const BaseTile &) { return true; });
}

// Null for the other types, which updateContent takes as a sign to skip the flight.
Sprite *TreasureItem::getNewSprite() const {
    if (getEleType() != GingerTreasure) return nullptr;
    Sprite *copy = addPicture(LevelStage::instance().getNode(), std::string(Folder) + treasurePicture(GingerTreasure),
                              LevelStage::inScene(this, {}), FlightZ);
    if (!copy) return nullptr;
    copy->setScale(data_.getTreasureScaleX(), data_.getTreasureScaleY());
    copy->setRotation(data_.getTreasureRotateAngle());
    return copy;
}

Action *TreasureItem::getNormalAppearAction() const {
    // The first swing goes the way the treasure already leans, then the copy comes upright. The
    // turns take 1.15 s and the three pulses 0.4 + 0.3 + 0.3 = 1 s, so the whole lasts 1.15 s.
    // Each pulse returns to the treasure's own scale, which may differ between x and y.
    const float side = data_.getTreasureRotateAngle() < 0 ? -1.f : 1.f;
    const float x = data_.getTreasureScaleX(), y = data_.getTreasureScaleY();
    const auto pulse = [&](float time, float size) {
        return act::sequence({act::scaleTo(time, x * size, y * size), act::scaleTo(time, x, y)});
    };
    return act::together({act::sequence({act::rotateTo(0.3f, 20 * side), act::rotateTo(0.1f, 10 * side),
                                         act::rotateTo(0.15f, 0), act::rotateTo(0.4f, 5), act::rotateTo(0.2f, 0)}),
                          act::sequence({pulse(0.2f, 2), pulse(0.15f, 1.5f), pulse(0.15f, 1.2f)})});
}

ClayItem *ClayItem::create(int layers, int x, int y, bool mainBoard) {
    return createRef<ClayItem>(layers, x, y, mainBoard);
}

bool ClayItem::init(int layers, int x, int y, bool mainBoard) {
    // Clay on the main board needs the treasure rule, because takeLayer reads the treasure matrix
    // through it without asking again.
    if (layers < 1 || layers > 2 || (mainBoard && !BoardPlayModel::instance()->getTreasureRule())) return false;
    layers_ = layers;
    x_ = x;
    y_ = y;
    mainBoard_ = mainBoard;
    picture_ = Sprite::create();
    picture_->setPosition({CellSize / 2, CellSize / 2});
    addChild(picture_);
    showLayers(x, y);
    return true;
}

// Window coordinates find the tile on the board, while the map coordinates for the matrix come
// with each call. When the window moves, the first change and the second do not.
void ClayItem::changeTilePt(int windowX, int windowY) {
    x_ = windowX;
    y_ = windowY;
}

// The last layer shows that something lies below.
void ClayItem::showLayers(int mapX, int mapY) {
    // Two layers give "gingerbreader_layer2.png". A last layer over a treasure of type 1 gives
    // "gingerbreader_layer1_color.png", over another type the "_color_gold" one, and over none the
    // plain "gingerbreader_layer1.png". Clay on a guide board has the plain picture too.
    std::string name = Folder + ("gingerbreader_layer" + num2str(layers_));
    if (const TreasureRule *rule = mainBoard_ && layers_ == 1 ? BoardPlayModel::instance()->getTreasureRule() : nullptr)
        for (const TreasureRuleData &treasure : rule->getTreasureData())
            if (treasure.getTreasureID() == rule->getTreasureMatrix().at(mapX, mapY))
                name += treasure.getEleType() == GingerTreasure ? "_color" : "_color_gold";
    // If the frame is not found, the former picture stays.
    if (SpriteFrame *frame = Utility::getSpriteFrameByName(name + ".png")) picture_->setSpriteFrame(frame);
    fitWidth(picture_, CellSize);
}

float ClayItem::updateContent(int mapX, int mapY) {
    return takeLayer(mapX, mapY, LevelStage::instance().getNode(), LevelStage::inScene(this, {37, 37}));
}

float ClayItem::updateContentForGuideBoard(int x, int y, DemoBoard *board) {
    return board ? takeLayer(x, y, board->getContentLayer(), getPosition() + Vec2(37, 37)) : 0;
}

float ClayItem::takeLayer(int mapX, int mapY, Node *layer, Vec2 place) {
    Board *board = mainBoard_ ? Board::instance() : nullptr;
    // Clay with no layers left, or main board clay after the board is gone, does nothing and asks
    // for no wait.
    if (layers_ < 1 || (mainBoard_ && !board)) return 0;
    --layers_;
    // Played on the layer around the clay, so the burst goes on after the clay itself is removed.
    playOnce(layer, "Item/Treasure/animation/ice", layers_ ? "burst" : "burst2", {place, 0.35f, BurstZ}, 1);
    if (board) {
        if (const ParseScore *score = BoardPlayModel::instance()->getScoreParser()) score->handlerSpecialItem(this);
        SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/clayDispose.mp3", 100);
    }
    // Clay of two layers stops here on its first hit, with a new picture and no wait; the second
    // hit goes on to free the cell.
    if (layers_ > 0) {
        showLayers(mapX, mapY);
        return 0;
    }
    if (!board) {
        removeFromParent();
        return ClayTime;
    }
    const RefPtr<ClayItem> alive = this;
    // The treasure first: what stands on this cell was hit already, as its clay broke.
    const int id = BoardPlayModel::instance()->getTreasureRule()->getTreasureMatrix().at(mapX, mapY);
    // Null when nothing is buried under this cell; the wait is then just ClayTime. The reference
    // holds the treasure while its update may take it off the board.
    const RefPtr<TreasureItem> treasure = dynamic_cast<TreasureItem *>(board->getTreasureItem(id));
    const float time = std::max(ClayTime, treasure ? treasure->updateContent() : 0);
    // The tile is updated after removeClayItem, so that it sees its cell without the clay.
    BaseTile *tile = board->getTile(x_, y_);
    board->removeClayItem(mapX, mapY);
    if (tile) tile->updateContent();
    LevelStage::collect(tile, TargetData::Clay, ClayGoal, 1);
    return time;
}
