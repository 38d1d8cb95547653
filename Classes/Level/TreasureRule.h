/*
 * Holds the pieces that lie under a level's clay, next to two integer grids, one of piece ids and
 * one of the clay. A TreasureRule is built from two arrays, and its list and grids are read
 * through const references, so what a reader gets lives only as long as the rule.
 */
#pragma once

#include "App/Matrix.h"
#include "platform/base/Containers.h"

#include <vector>

// A piece of several cells that lies under clay.
class TreasureRuleData : public Ref {
public:
    static TreasureRuleData *create(int range, int x, int y, int pngIndex, int id, int eleType, int boardIndex);
    bool init(int range, int x, int y, int pngIndex, int id, int eleType, int boardIndex);

    int getTreasureID() const { return id_; }
    int getTreasureWidth() const { return width_; }
    int getTreasureHeigth() const { return height_; }
    float getTreasureScaleX() const { return scaleX_; }
    float getTreasureScaleY() const { return scaleY_; }
    float getTreasureRotateAngle() const { return rotation_; }
    int getTreasurePngIndex() const { return pngIndex_; }
    // Cells of the whole rectangle: a piece of 2 by 3 covers 6.
    int getTreasureCoverNum() const { return width_ * height_; }
    Vec2 getTreasureStartPoint() const { return start_; }
    Vec2 getTreasureEndPoint() const { return end_; }
    Vec2 getTreasureMidOrdPos() const { return midOrdinary_; }
    Vec2 getTreasureMidTilePos() const { return midTile_; }
    int getBoardIndex() const { return boardIndex_; }
    int getEleType() const { return eleType_; }
    void calOrdinaryMidPos();

private:
    void chooseLook();
    int id_ = 0, width_ = 0, height_ = 0, pngIndex_ = 0, boardIndex_ = 0, eleType_ = 1;
    float scaleX_ = 1, scaleY_ = 1, rotation_ = 0;
    Vec2 start_, end_, midOrdinary_, midTile_;
};

class TreasureRule : public Ref {
public:
    static TreasureRule *create(Array *treasure, Array *clay);
    bool initWithJson(Array *treasure, Array *clay);

    const std::vector<TreasureRuleData> &getTreasureData() const { return pieces_; }
    // As 0 marks a free cell, a piece needs another id to show up here.
    const Matrix<int> &getTreasureMatrix() const { return treasures_; } // ids, 0 for none
    const Matrix<int> &getClayMatrix() const { return clay_; }
    void moveClay(Vec2, Vec2) {} // the layers say how the level began
    void collectTreasure(int id);
    static bool useFlowerClay();

private:
    void layOut(Array *layouts);
    // Held by value although the type is a Ref: a pointer to an element dies with the vector or
    // when it reallocates, whatever its reference count says.
    std::vector<TreasureRuleData> pieces_;
    Matrix<int> treasures_, clay_;
};
