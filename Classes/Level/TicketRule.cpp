/*
 * Lays tickets of several cells under a matrix of wafer. The wafer is read first because it sets
 * the size of the ticket matrix; each ticket found is then marked there by its id and kept in a
 * list. The matrix changes as tickets are collected, while the list keeps the full layout.
 */
#include "Level/TicketRule.h"

#include "App/Utils.h"
#include "Level/BuriedPieces.h"
#include "Level/LevelRecord.h"
#include "Level/MapParser.h"

#include <algorithm>

TicketRuleData *TicketRuleData::create(int code, int x, int y, int id, int boardIndex) {
    return createRef<TicketRuleData>(code, x, y, id, boardIndex);
}

bool TicketRuleData::init(int code, int x, int y, int id, int boardIndex) {
    id_ = id;
    // The tens give the width and the units the height: code 23 at (1, 4) is 2 by 3 and ends at
    // (2, 6).
    width_ = code / 10;
    height_ = code % 10;
    boardIndex_ = boardIndex;
    start_ = {static_cast<float>(x), static_cast<float>(y)};
    end_ = start_ + Vec2(static_cast<float>(width_ - 1), static_cast<float>(height_ - 1));
    calOrdinaryMidPos();
    return true;
}

void TicketRuleData::calOrdinaryMidPos() {
    const Vec2 middle = (start_ + end_) / 2;
    const float margin = getTileEdgePixel();
    // Rows count downwards and pixels upwards, hence 8 minus the row. For cells (1, 4) to (2, 6)
    // the middle is (1.5, 5), so the height is 3 cells plus the margin.
    midOrdinary_ = {middle.x * CellSize + margin, (8 - middle.y) * CellSize + margin};
    midTile_ = middle + Vec2(0.5f, -0.5f);
}

TicketRule *TicketRule::create(Array *ticket, Array *wafer) { return createRecord<TicketRule>(ticket, wafer); }

bool TicketRule::initWithJson(Array *ticket, Array *wafer) {
    if (!MapParser::parseMatrix(wafer, wafer_)) return false;
    if (std::ranges::any_of(wafer_, [](int layer) { return layer < 0; })) return false;
    tickets_.resize(wafer_.columns(), wafer_.rows());
    pieces_.clear();
    if (ticket) layOut(ticket);
    return true;
}

// A code inside a ticket that was already made is no ticket of its own.
void TicketRule::layOut(Array *json) {
    // Going by column and then downwards meets a ticket's top left cell before its others, so that
    // cell's code sets the size.
    for (int x = 0; x < tickets_.columns(); ++x)
        for (int y = 0; y < tickets_.rows(); ++y) {
            Array *row = json->array(y);
            const int code = row ? str2num(row->text(x)) : 0;
            if (code == 0 || tickets_.at(x, y) != 0) continue;
            TicketRuleData piece;
            // Ids start at 1 because 0 in the matrix means no ticket.
            piece.init(code, x, y, static_cast<int>(pieces_.size()) + 1, 0);
            markPiece(tickets_, piece.getTicketStartPoint(), piece.getTicketEndPoint(), piece.getTicketID(),
                      Overlap::TakesLast);
            pieces_.push_back(piece);
        }
}

void TicketRule::collectTicket(int id) { clearPiece(tickets_, id); }

// Asks the list and not the matrix, so a cell of a collected ticket still answers true.
bool TicketRule::checkIfHasFound(int x, int y) const {
    return std::ranges::any_of(pieces_, [x, y](const TicketRuleData &piece) {
        const Vec2 first = piece.getTicketStartPoint(), last = piece.getTicketEndPoint();
        return x >= int(first.x) && y >= int(first.y) && x <= int(last.x) && y <= int(last.y);
    });
}
