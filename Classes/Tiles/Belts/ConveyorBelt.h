#pragma once

#include "Board/Board.h"
#include "Level/ConveyorBeltRule.h"
#include "Match/DropLockItemManager.h"

#include <list>

// One step of one belt, in three passes: what lies on its cells is read, then everything glides on together, and
// when all have arrived the board notes their new cells. Holds the cells still for as long as it lives.
class ConveyorBelt {
public:
    // Of all belts of the level.
    static bool canConveyorBeltMove(); // they still owe the last move their step
    static void adjustAfterScroll();

    explicit ConveyorBelt(const ConveyorBeltData &belt);
    float start(); // seconds until all have arrived
    void arrive();

    const ConveyorBeltData &getBelt() const { return belt_; }

private:
    struct Leg { // of a way, from one cell to the next
        Vec2 way;
        bool jumps; // out of the end of a section and into the next one
        Vec2 exit, entry;
    };
    struct Rider {
        RefPtr<Node> node;
        float scaleX, scaleY;
        int opacity;
        bool cascades;
    };
    float moveItemToTargetPoint(Vec2 cell, int code);
    std::vector<Leg> findLegs(Vec2 cell, const std::vector<Vec2> &path) const;
    void carry(Node *node, const std::vector<Leg> &legs);
    Action *createMoveOneStepAction(const Node &node, const Leg &leg, Vec2 place, Vec2 destination) const;

    ConveyorBeltData belt_; // as it lies at the start
    float stepTime_;
    std::vector<CellMove> moves_;
    std::vector<Rider> riders_;
    std::list<DropLock> locks_;
};
