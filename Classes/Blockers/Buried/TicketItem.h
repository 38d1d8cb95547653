#pragma once

#include "Board/BoardPieces.h"
#include "Level/ParseScore.h"
#include "Level/TicketRule.h"

// A ticket of several cells below wafers. The last wafer frees it: what lies on it is cleared, and it flies to its
// goal.
class TicketItem : public TicketPiece, public ScoredObject {
public:
    static TicketItem *create(int id, int boardIndex) { return createRef<TicketItem>(id, boardIndex); }
    bool init(int id, int boardIndex); // false without such a ticket, or without a wafer on it

    int getTicketID() const override { return data_.getTicketID(); }
    Vec2 getTicketTilePos() const override { return data_.getTicketMidTilePos(); }
    Vec2 getBoardPos() const override { return data_.getTicketStartPoint(); }
    int getWidth() const { return data_.getTicketWidth(); }
    int getHeight() const { return data_.getTicketHeigth(); }
    int getWaferCoverNum() const { return wafers_; }
    int getItemCode() const override;
    float updateContent() override;
    float startClearTicket(); // clears what lies on it; seconds

private:
    Node *getNewSprite() const;
    void fly(int goal);

    TicketRuleData data_;
    int wafers_ = 0;
};
