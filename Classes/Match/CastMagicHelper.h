#pragma once

#include "App/Matrix.h"
#include "Level/BoardElementGenerator.h"

#include <vector>

class MagicData;
class Node;

// Items that throw other items onto the board, and the cells that magic hits.
class CastMagicHelper {
public:
    enum ElementType { ItemElement = 1, BoostTileElement = 2, FloorElement = 5 };
    enum EmitterKind { CandyBag = 0, Suslik = 1 };

    // One target for each element, until one finds none. Here every emitter is of kind 1.
    static std::vector<Vec2> getEmitTargetPos(int emitterCode, const std::vector<BoardElementData> &elements,
                                              bool grassOnly, int emitterKind);
    // Flies the element there and puts it down; the seconds to wait, 0 for an element that can't fly.
    static float playEmitAnimation(Vec2 from, Vec2 to, int elementType, int elementCode, int emitterKind, float delay);
    static Node *getEmitNode(int elementType, int elementCode);
    // Ice and bubbles take the colour of the piece that they land on.
    static int getNewTargetCode(Vec2 cell, int elementType, int elementCode);
    static void changeItemAfterArrived(Vec2 cell, int elementType, int code);

    // n places around a centre, for n from 1 to 5.
    static std::vector<Vec2> getMagicPos(Vec2 center, int n);
    static std::vector<Vec2> getInspireComboPowerPos(Vec2 center, int n);

    // Casts of magic: scattered cells, a chain of touching cells, one cell for each magic.
    static std::vector<Vec2> getCrossCastPos(const MagicData &magic);
    static std::vector<Vec2> getChainCastPos(const MagicData &magic);
    static std::vector<Vec2> getNormalCastPos(const std::vector<MagicData> &magics);
    static std::vector<Vec2> randomSelectPoint(std::vector<Vec2> cells, int n);
    static Node *createBlockerBullet(int itemCode) { return getEmitNode(ItemElement, itemCode); }
    static void changeItem(Vec2 cell, int code) {
        changeItemAfterArrived(cell, ItemElement, getNewTargetCode(cell, ItemElement, code));
    }
};
