#pragma once

#include "App/Matrix.h"

#include <vector>

class Action;
class BaseItem;
class BoardElementData;
class MagicData;
class Node;

// Items that throw other items onto the board, and the cells that magic hits.
class CastMagicHelper {
public:
    // One target for each element, until one finds none.
    static std::vector<Vec2> getEmitTargetPos(int emitterCode, const std::vector<BoardElementData *> &elements,
                                              bool grassOnly, int emitterKind);
    // Flies the element there and puts it down; seconds, 0 when nothing could be shown.
    static float playEmitAnimation(Vec2 from, Vec2 to, int elementType, int elementCode, int emitterKind, float delay);
    static Node *getEmitNode(int elementType, int elementCode);
    static int getNewTargetCode(Vec2 cell, int elementType, int elementCode);
    static void changeItemAfterArrived(Vec2 cell, int elementType, int code, int emitterKind, BaseItem *locked);
    // n places around a centre, for n from 1 to 5.
    static std::vector<Vec2> getMagicPos(Vec2 center, int n);
    static std::vector<Vec2> getInspireComboPowerPos(Vec2 center, int n);

    std::vector<Vec2> getCrossCastPos(MagicData *magic);
    std::vector<Vec2> getChainCastPos(MagicData *magic);
    std::vector<Vec2> getNormalCastPos(const std::vector<MagicData *> &magics);
    static std::vector<Vec2> randomSelectPoint(std::vector<Vec2> cells, int n);
    static Node *createBlockerBullet(int itemCode);
    static void changeItem(int x, int y, int code);

private:
    Matrix<int> taken_;
};
