#pragma once

#include "Board/BoardPieces.h"
#include "Level/ParseScore.h"
#include "platform/scene/Node.h"
#include "platform/scene/Sprite.h"

class Skeleton;

// A wall between two cells. Horizontal ones lie on the top side of their cell, vertical ones on its left.
class GridEdge : public Node, public ScoredObject, public ShownOutsideWindow {
public:
    enum GRID_EDGE_TYPE { Horizontal, Vertical };
    enum Code { Stone = 2, AnyCode = 3, ChocolateStick = 4 }; // every other code cracks, then breaks

    // Where the wall between a cell and its neighbour at one of the four near offsets is kept.
    struct Slot {
        Vec2 cell;
        int type;
    };
    static constexpr Slot slotBeside(Vec2 cell, Vec2 offset) {
        const bool isFarSide = offset.x > 0 || offset.y > 0;
        return {isFarSide ? cell + offset : cell, offset.x == 0 ? Horizontal : Vertical};
    }

    static GridEdge *create(int type, int code, int column);
    bool init(int type, int code, int column);
    static Vec2 mapGrid2OrdinaryPos(Vec2 grid, int type);
    static Vec2 ordinary2GridPos(Vec2 position, int type);

    int getGridEdgeType() const { return type_; }
    int getGridEdgeCode() const { return code_; }
    bool isSolid() const { return code_ == Stone || code_ == ChocolateStick; } // no match cracks it
    Vec2 getGridCoordinatePos() const { return gridPos_; }                     // on the level's map
    void setGridCoordinatePos(Vec2 grid) { gridPos_ = grid; }

    void onShocked(Ref *cause); // a match beside it
    void onSpecialDisposed();   // a boost's clearing
    void onShockedForGuideBoard(Ref *cause);
    int getExtraScore(const ParseScore &) const override { return ParseScore::EdgeScore; }
    std::string describe() const override;

private:
    void addStick();
    void addImage(int column);
    void addScore();
    void crack();
    void showMask(const char *picture);
    void leaveBoard(); // stops blocking

    int type_ = 0, code_ = 0, hitCount_ = 0;
    Vec2 gridPos_;
    RefPtr<Sprite> image_;
    RefPtr<Skeleton> skeleton_;
};
