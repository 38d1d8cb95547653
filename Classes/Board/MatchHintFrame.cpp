/*
 * Draws a glowing border round a group of cells out of particle lines, one for each cell side
 * without a listed neighbour. create passes its arguments to init, which first rearranges the
 * cells as the swap will leave them, unless they are final, and then goes through the four sides
 * of each cell. The lines are children of the node.
 */
#include "Board/MatchHintFrame.h"

#include "Board/Board.h"
#include "Engine/ParticleManager.h"

#include <algorithm>

namespace {

// One glowing line along each side that no listed cell touches.
struct Side {
    Vec2 neighbour, place;
    float rotation;
};
constexpr Side Sides[] = {
    {Below, {55.5f, 0}, 0},
    {Above, {18.5f, 74}, 180},
    {ToLeft, {0, 18.5f}, 90},
    {ToRight, {74, 55.5f}, -90},
};

constexpr float GlowTime = 6.2f, DotsPerSide = 5; // a dot runs for a second
constexpr Vec2 ToSideEnd{18.5f, 0};               // dots start there and run along the whole side, on to the next one

} // namespace

MatchHintFrame *MatchHintFrame::create(const std::vector<Vec2> &cells, Vec2 source, Vec2 destination,
                                       bool cellsAreFinal) {
    return createRef<MatchHintFrame>(cells, source, destination, cellsAreFinal);
}

bool MatchHintFrame::init(std::vector<Vec2> cells, Vec2 source, Vec2 destination, bool cellsAreFinal) {
    if (!Board::instance()) return false;
    if (!cellsAreFinal) {
        cells.push_back(destination);
        // The list is init's own copy, so this edit does not reach the caller's.
        if (const auto moved = std::ranges::find(cells, source); moved != cells.end()) cells.erase(moved);
    }
    for (Vec2 cell : cells) {
        for (const Side &side : Sides) {
            // A listed neighbour means an inner side: two adjoining cells get 6 lines, not 8.
            if (std::ranges::find(cells, cell + side.neighbour) != cells.end()) continue;
            auto *line = ParticleManager::getInstance()->getParticleObject("Effect/prompt_effect.plist");
            // Without the effect the node still counts as made, only with fewer lines.
            if (!line) return true;
            line->setPositionType(CustomParticleSystem::Relative);
            line->setSourcePosition(ToSideEnd);
            line->setEmissionRate(DotsPerSide);
            line->setDuration(GlowTime);
            line->setPosition(cellCorner(cell) + side.place);
            line->setRotation(side.rotation);
            addChild(line);
        }
    }
    return true;
}
