#pragma once

#include "Board/BoardPieces.h"

#include <map>
#include <memory>
#include <vector>

class ConveyorBelt;
class ConveyorBeltData;

// The belts of a level. After each move every belt takes one step, as soon as all of its cells are quiet.
class ConveyerBand : public BandPiece {
public:
    static ConveyerBand *create(); // null when the level has no belts
    bool init();

    void checkConveyerBandMove() override;
    bool hasBandReadyToMove() const override { return !waiting_.empty(); }
    CellSet getMovingPoint() const override;
    static bool canConveyerBandMove(const ConveyorBeltData &belt);
    void conveyerBandMove(const ConveyorBeltData &belt);

private:
    void finish(int id, ConveyorBelt &step);
    void checkTimer();

    std::vector<int> waiting_; // ids of belts
    // Owned by the board's queue: whatever becomes of that, no belt stays on its way.
    std::map<int, std::weak_ptr<ConveyorBelt>> moving_;
};
