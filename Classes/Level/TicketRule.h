/*
 * Describes tickets hidden under wafer and the two matrices that track them. A TicketRuleData is
 * one rectangle with its derived positions; TicketRule owns these by value, with a matrix of
 * ticket ids and one of wafer layers of the same size. Collecting changes only the matrices.
 */
#pragma once

#include "App/Matrix.h"
#include "platform/base/Containers.h"

#include <vector>

// A ticket of several cells that lies under wafer.
class TicketRuleData : public Ref {
public:
    static TicketRuleData *create(int code, int x, int y, int id, int boardIndex);
    bool init(int code, int x, int y, int id, int boardIndex);

    int getTicketID() const { return id_; }
    int getTicketWidth() const { return width_; }
    int getTicketHeigth() const { return height_; }
    // Only a ticket taller than wide is turned; a square one stays at 0.
    float getTicketRotateAngle() const { return width_ < height_ ? 90.f : 0.f; }
    int getTicketCoverNum() const { return width_ * height_; }
    Vec2 getTicketStartPoint() const { return start_; }
    Vec2 getTicketStartOrdPos() const { return {}; }
    Vec2 getTicketEndPoint() const { return end_; }
    Vec2 getTicketMidOrdPos() const { return midOrdinary_; }
    Vec2 getTicketMidTilePos() const { return midTile_; }
    int getBoardIndex() const { return boardIndex_; }
    // Works from the start and end cells, so init sets those first.
    void calOrdinaryMidPos();

private:
    int id_ = 0, width_ = 0, height_ = 0, boardIndex_ = 0;
    Vec2 start_, end_, midOrdinary_, midTile_;
};

class TicketRule : public Ref {
public:
    static TicketRule *create(Array *ticket, Array *wafer);
    bool initWithJson(Array *ticket, Array *wafer);

    const std::vector<TicketRuleData> &getTicketData() const { return pieces_; }
    const Matrix<int> &getTicketMatrix() const { return tickets_; } // ids, 0 for none
    const Matrix<int> &getWaferMatrix() const { return wafer_; }
    void collectTicket(int id);
    // Clears all layers of the cell at once.
    void collectWafer(int x, int y) { wafer_.set(x, y, 0); }
    bool checkIfHasFound(int x, int y) const;

private:
    void layOut(Array *json);
    std::vector<TicketRuleData> pieces_;
    Matrix<int> tickets_, wafer_;
};
