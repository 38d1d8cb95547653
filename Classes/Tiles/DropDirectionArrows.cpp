/*
 * Finds the lines along which items fall through the window and plays an arrow over their cells,
 * from the first cell downstream. manageTilesDropDirection has to run first: it fills `lines` and
 * `branches`, which showTilesDropDirectionAnimation then reads to give each cell its delay. Both
 * lists are shared state of the file and hold cells, not tiles, so the tiles are looked up on the
 * board again when the arrows play.
 */
#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "Board/Board.h"
#include "Items/BaseItem.h"
#include "Level/BoardPlayModel.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace {

constexpr float StepTime = 0.04f;
constexpr int ArrowZ = 10;

// Window cells from the first one downstream.
using Line = std::vector<Vec2>;

// A line that flows out of another one: how many cells of the whole lie before it, and after it.
struct Branch {
    Line line;
    int before, after;
};

std::vector<Line> lines;
std::vector<Branch> branches;

bool isOpen(const BaseTile *tile) { return tile && tile->getTileType() != HoleTileType; }

// Follows the bottom links until a hole, a tile that the board does not have at that point, or a
// cell already in the line. The head goes in even when it has no tile, so a line is never empty
// and line[0] can be read.
Line lineFrom(const Board &board, Vec2 head) {
    Line line{head};
    for (const BaseTile *tile = board.getTile(head); tile;) {
        tile = tile->getBottomTile();
        if (!isOpen(tile) || board.getTile(tile->getPoint()) != tile) break;
        if (std::ranges::find(line, tile->getPoint()) != line.end()) break; // a ring
        line.push_back(tile->getPoint());
    }
    return line;
}

// Erasing a cell from `fed` claims it for the first line that passes it, so no branch is listed
// twice and the recursion ends. If a branch of 3 cells leaves the fourth cell (i = 3) of a line of
// 9, start is 4 and after is 9 - 3 - 1 - 3 = 2. It then counts as 9 cells too and keeps pace with
// its parent.
void addBranches(const Board &board, const Line &line, int before, CellSet &fed) {
    for (std::size_t i = 0; i < line.size(); ++i) {
        const BaseTile *tile = board.getTile(line[i]);
        if (!tile) continue;
        for (const BaseTile *side : {tile->getLeftBottomTile(), tile->getRightBottomTile()}) {
            if (!side || !fed.erase(side->getPoint())) continue;
            const Line branch = lineFrom(board, side->getPoint());
            const int start = before + int(i) + 1;
            const int after = std::max(0, int(line.size()) - int(i) - 1 - int(branch.size()));
            branches.push_back({branch, start, after});
            addBranches(board, branch, start, fed);
        }
    }
}

int groupOf(const Board &board, const Line &line) {
    return BoardPlayModel::instance()->getDropPromptOrders().at(board.windowToMap(line[0]));
}

// Where the arrow and the piece go, by the way from the cell to where its items come from.
struct Flow {
    float rotation;
    Vec2 position, nudge;
    float angle;
};
// Cell rows grow downwards but positions grow upwards: a source at (0, -1) lies above, and its
// nudge of -14.8 goes down. A source off both axes gives zeros, so nothing is turned or nudged.
Flow flowOf(Vec2 toTop) {
    if (toTop.x == 0 && toTop.y < 0) return {0, {37, 74}, {0, -14.8f}, 10};
    if (toTop.x == 0) return {180, {37, 0}, {0, 14.8f}, -10};
    if (toTop.y == 0 && toTop.x < 0) return {-90, {0, 37}, {14.8f, 0}, 10};
    if (toTop.y == 0) return {90, {74, 37}, {-14.8f, 0}, -10};
    return {};
}

} // namespace

void BaseTile::manageTilesDropDirection() {
    // Cleared before the early return, so that a level without direction codes leaves nothing to
    // show.
    lines.clear();
    branches.clear();
    const Board *board = Board::instance();
    if (!board || BoardPlayModel::instance()->getDropDirectionCodes().empty()) return;
    CellSet heads, fed;
    for (Vec2 cell : WindowCells) {
        const BaseTile *tile = board->getTile(cell);
        if (!isOpen(tile) || isOpen(tile->getTopTile())) continue;
        const BaseTile *left = tile->getLeftTopTile(), *right = tile->getRightTopTile();
        const bool isFed =
            (left && left->getRightBottomTile() == tile) || (right && right->getLeftBottomTile() == tile);
        (isFed ? fed : heads).insert(cell);
    }
    for (Vec2 head : heads) {
        lines.push_back(lineFrom(*board, head));
        addBranches(*board, Line(lines.back()), 0, fed);
    }
}

float BaseTile::showTilesDropDirectionAnimation() {
    const Board *board = Board::instance();
    if (lines.empty() || !board) return 0;
    std::map<int, int> longest; // by group; one plays after the other
    for (const Line &line : lines) {
        int &length = longest[groupOf(*board, line)];
        length = std::max(length, int(line.size()));
    }
    // Groups play in rising order of their key. With longest lines of 9 and 5 cells, the second
    // group starts after 9 * 0.04 = 0.36 s and the total is 0.56 s.
    const auto timeUntil = [&](auto end) {
        float time = 0;
        for (auto group = longest.begin(); group != end; ++group) time += float(group->second) * StepTime;
        return time;
    };

    // Every line of a group takes the same time, with what lies before and after a branch.
    const auto run = [&](const Line &line, int before, int after) {
        // A branch can have a group that no main line has. lower_bound then gives the next higher
        // group, and all cells of the branch start when that one does.
        const auto group = longest.lower_bound(groupOf(*board, line));
        const bool isMain = group != longest.end() && group->first == groupOf(*board, line); // else all at once
        // In a group whose longest line has 9 cells, a line of 6 takes steps of 0.36 / 6 = 0.06 s.
        const float step = isMain ? float(group->second) * StepTime / float(int(line.size()) + before + after) : 0;
        float delay = timeUntil(group) + step * float(before);
        for (Vec2 cell : line) {
            BaseTile *tile = board->getTile(cell);
            if (!tile) return;
            tile->runDropDirectionAnimation(delay);
            delay += step;
        }
    };
    for (const Line &line : lines) run(line, 0, 0);
    for (const Branch &branch : branches) run(branch.line, branch.before, branch.after);
    const float total = timeUntil(longest.end());
    SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/dye_bucket_plane_fly.mp3", int(total));
    return total;
}

void BaseTile::runDropDirectionAnimation(float delay) {
    Board *board = Board::instance();
    Sprite *arrow = top_ && board ? Sprite::create("Board/drop_direction_arrow.png") : nullptr;
    if (!arrow) return;
    const Flow flow = flowOf(top_->getPoint() - getPoint());
    arrow->setAnchorPoint({0.5f, 1});
    arrow->setRotation(flow.rotation);
    arrow->setPosition(getPosition() + flow.position);
    arrow->setOpacity(0);
    board->addChild(arrow, ArrowZ);
    arrow->runAction(act::sequence(
        {act::wait(delay), act::fadeTo(0.108f, 200), act::wait(0.072f), act::fadeOut(0.18f), act::removeSelf()}));
    // Runs beside the fade, whose parts also add up to 0.36 s, so the arrow grows until it is
    // gone.
    arrow->runAction(act::sequence({act::wait(delay), act::scaleTo(0.36f, 1.5f, 2.8f)}));

    if (!item_ || item_->isFalling() || !item_->isVisible() || !(item_->canBeSwapped() || item_->canDrop())) return;
    Sprite *picture = item_->getContentSprite();
    if (!picture || item_->getType() == SmoothieType) return;
    picture->stopAllActions();
    // The move and the turn both last 0.36 s and undo themselves, so the picture ends where it
    // began.
    picture->runAction(act::sequence({
        act::wait(delay),
        act::together({
            act::sequence({act::moveBy(0.108f, flow.nudge), act::wait(0.144f), act::moveBy(0.108f, -flow.nudge)}),
            act::sequence(
                {act::rotateTo(0.09f, flow.angle), act::rotateTo(0.18f, -flow.angle), act::rotateTo(0.09f, 0)}),
        }),
    }));
}
