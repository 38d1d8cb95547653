/*
 * Draws the light of a firing line, the stars around a new one and the same light on a guide
 * board. The dispose animations turn a tile's kind into matching lists of angles and ends, and
 * runLineSkeletonAnimation() makes one skeleton for each arm that has a length. The lights hang on
 * a holder that removes itself after LineTime, so callers have nothing to clean up. Without a
 * board, or a demo board for the guide, nothing is shown.
 */
#include "Tiles/Cells/LineBoostTile.h"

#include "App/ItemCodes.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/FlyingStar.h"
#include "Engine/MotionActions.h"
#include "Engine/SpineDataManager.h"
#include "Items/DemoBoard.h"
#include "Tiles/BoostLooks.h"
#include "platform/action/Actions.h"

#include <cmath>

namespace {

constexpr int LineZ = 12, StreakZ = 10;
// Longest arm in cells, and also the last index of Steps in lookOf().
constexpr int WholeLine = 8;
constexpr float LineTime = 1, StarSpeed = 2000; // seconds, units a second
constexpr StarLook LineStar{"Effect/streakContent1.png", "Effect/streakTail1.png", "Effect/streakTail4.png", 0.2f, 20};

struct Arm {
    float angle;
    Vec2 step;
};
// Angles are matched by exact comparison, so callers must pass just these four values.
constexpr Arm Arms[] = {{0, ToRight}, {90, Above}, {180, ToLeft}, {270, Below}};

struct LineLook {
    const char *file, *animation;
    float scale;
};
// Needs a length from 1 to 8. Colour 3 with length 5 gives effect_nopoint with animation5, and
// with length 8 effect_juice; colour 0 takes animation8 of effect_star for a whole line.
LineLook lookOf(int color, int length) {
    static constexpr const char *Steps[] = {"",           "animation1", "animation2", "animation3", "animation4",
                                            "animation5", "animation6", "animation7", "animation8"};
    if (color != 0)
        return length == WholeLine ? LineLook{"Effect/effect_juice", "juice", 0.7f}
                                   : LineLook{"Effect/effect_nopoint", Steps[length], 0.7f};
    return {length == WholeLine ? "Effect/effect_star" : "Effect/effect", Steps[length], 0.65f};
}

// Over the board, for as long as the light runs.
Node *addHolder(Node *board, Vec2 place) {
    Node *holder = Node::create();
    holder->setPosition(place);
    holder->runAction(act::sequence({act::wait(LineTime), act::removeSelf()}));
    board->addChild(holder, LineZ);
    return holder;
}

// False means that the skeleton couldn't be had; the callers then give up the remaining arms. Only
// coloured light needs a skin.
bool addLight(Node *holder, const LineLook &look, float rotation, int color) {
    const std::string file = look.file;
    Skeleton *light = SpineDataManager::getInstance()->getSkeletonAnimationObject(file + ".json", file + ".atlas");
    if (!light) return false;
    if (color != 0) light->setSkin(colorCode2ColorName(color));
    light->play(0, look.animation, false);
    light->setScale(look.scale);
    light->setRotation(rotation);
    holder->addChild(light);
    return true;
}

// NoCell as an end stands for the board's edge, so only the number of arms matters here.
std::vector<Vec2> toTheEdges(int arms) { return std::vector<Vec2>(std::size_t(arms), NoCell); }

} // namespace

void LineBoostTile::runLineSkeletonAnimation(Vec2 cell, const std::vector<float> &angles, const std::vector<Vec2> &ends,
                                             int color) {
    Board *board = Board::instance();
    if (!board) return;
    Node *holder = addHolder(board, cellCentre(cell));
    runTileLightenAnimation(int(cell.x), int(cell.y), 0);
    // Stops at the shorter list, so an angle without an end is not drawn.
    for (std::size_t i = 0; i < angles.size() && i < ends.size(); ++i) {
        int length = WholeLine;
        for (const Arm &arm : Arms) {
            if (arm.angle != angles[i]) continue;
            // From (2, 4) to the right with the end (7, 4) the way is 5 along x, so columns 3 to 7
            // light up and the skeleton for 5 cells is used.
            const Vec2 way = (ends[i] == NoCell ? BoostLooks::lastCellOnWay(cell, arm.step) : ends[i]) - cell;
            length = std::min(WholeLine, int(std::abs(arm.step.x != 0 ? way.x : way.y)));
            for (int step = 1; step <= length; ++step) {
                const Vec2 lit = cell + arm.step * float(step);
                runTileLightenAnimation(int(lit.x), int(lit.y), step);
            }
        }
        // An arm of length 0, from a tile at the edge, is passed over while the others go on.
        // Angle 0 becomes rotation 180, and 90 stays 90.
        if (length > 0 && !addLight(holder, lookOf(color, length), 180 - angles[i], color)) return;
    }
}

void LineBoostTile::runLineSkeletonAnimationForGuaidBoard(Vec2 cell, DemoBoard *demo) {
    if (!demo || !demo->getContentLayer()) return;
    const Vec2 corner = tile2OrdinaryPos(cell, demo->getGuideBoardHeight(), DemoBoard::Margin);
    Node *holder = addHolder(demo->getContentLayer(), corner + Vec2(CellSize, CellSize) / 2);
    // The angle needn't be turned as on the real board: with all four arms, both ways give the
    // same set of directions.
    for (const Arm &arm : Arms)
        if (!addLight(holder, lookOf(0, WholeLine), arm.angle, 0)) return;
}

// Stars shoot out of a new tile as far as the frame.
void LineBoostTile::runLinePlusOneAnimation(Vec2 cell, bool horizontal, bool vertical) {
    Board *board = Board::instance();
    if (!board) return;
    for (Vec2 step : {ToRight, ToLeft, Above, Below}) {
        if (!(step.x != 0 ? horizontal : vertical)) continue;
        StreakSprite *star = createStar(LineStar);
        if (!star) return;
        board->addChild(star, StreakZ);
        const Vec2 start = cellCentre(cell),
                   end = cellCentre(BoostLooks::lastCellOnWay(cell, step) + step * BoostLooks::FrameAfter);
        star->setPosition(start);
        // The time follows from the distance, so all stars are equally fast: 500 units take 0.25
        // seconds.
        star->flyAndGo(StreakMoveTo::create(start.distance(end) / StarSpeed, end));
    }
}

std::vector<Vec2> RowBoostTile::getBoosterEndPoints(Vec2) { return toTheEdges(2); }

void RowBoostTile::runDisposeAnimation(Vec2 cell) {
    runLineSkeletonAnimation(cell, {0, 180}, getBoosterEndPoints(cell), 0);
}

std::vector<Vec2> ColumnBoostTile::getBoosterEndPoints(Vec2) { return toTheEdges(2); }

void ColumnBoostTile::runDisposeAnimation(Vec2 cell) {
    runLineSkeletonAnimation(cell, {90, 270}, getBoosterEndPoints(cell), 0);
}

void ColumnBoostTile::runDisposeAnimation(Vec2 cell, Vec2 end, int side, int color) {
    // Sides count from up, by way of left and down, to right: side 3 gives 270. Any other side
    // shows nothing.
    static constexpr float angles[] = {90, 180, 270, 0};
    if (side >= 1 && side <= 4) runLineSkeletonAnimation(cell, {angles[side - 1]}, {end}, color);
}

// Must return as many ends as runDisposeAnimation() has angles for the same direction, or arms
// would be missing. A direction that is neither RowArms nor ColumnArms counts as all four.
std::vector<Vec2> CrossBoostTile::getBoosterEndPoints(Vec2, int direction) {
    return toTheEdges(direction == RowArms || direction == ColumnArms ? 2 : 4);
}

void CrossBoostTile::runDisposeAnimation(Vec2 cell, int direction, int color) {
    const std::vector<float> angles = direction == RowArms      ? std::vector<float>{0, 180}
                                      : direction == ColumnArms ? std::vector<float>{90, 270}
                                                                : std::vector<float>{0, 90, 180, 270};
    runLineSkeletonAnimation(cell, angles, getBoosterEndPoints(cell, direction), color);
}

void CrossBoostTile::runDisposeAnimationForGuideBoard(Vec2 cell, DemoBoard *demo) {
    runLineSkeletonAnimationForGuaidBoard(cell, demo);
}
