#pragma once

#include "App/BaseData.h"
#include "App/Matrix.h"

#include <map>
#include <vector>

// One belt. Its cells carry consecutive codes from id * CodesPerBelt + 1 on.
class ConveyorBeltData : public Ref {
public:
    enum Type { Open = 0, Closed = 1 };
    static constexpr int CodesPerBelt = 100;

    static ConveyorBeltData *create(Dictionary *json, const Matrix<int> &codes);
    bool init(Dictionary *json, const Matrix<int> &codes);

    int getStepMoveNum() const { return stepMoveNum_; }
    int getConveyorBeltID() const { return id_; }
    int getStartCode() const { return startCode_; }
    int getEndCode() const { return endCode_; }
    int getConveyorBeltType() const { return type_; }

    bool checkValidation();
    Vec2 getTilePosByBeltCode(int code) const;     // in the window; (0, 0) for a foreign code
    Vec2 getInitTilePosByBeltCode(int code) const; // on the map; (0, 0) for a foreign code
    int getBeltCodeByTilePos(Vec2 cell) const;     // 0 when the belt isn't there
    Vec2 getBeltDirectByBeltCode(int code) const;  // y up
    CellSet getAllTilePos() const;
    int getNextBeltCode(int code) const { return code == endCode_ ? startCode_ : code + 1; }
    int getLastBeltCode(int code) const { return code == startCode_ ? endCode_ : code - 1; }

    bool isBeginPoint(Vec2 cell) const; // of a section of an open belt
    bool isEndPoint(Vec2 cell) const;
    bool isTurnPoint(Vec2 cell) const;
    bool isTwoSectionPoint(Vec2 cell) const; // of a section of two cells

    std::vector<Vec2> getItemStepMovePath(Vec2 cell, int code) const;
    std::vector<int> getItemStepMoveDirectChanges(int code) const; // 1 clockwise, 2 anticlockwise, 0 neither
    void adjustAfterScroll();

private:
    bool readCodes(const Matrix<int> &codes);
    bool followClosedBelt();
    bool followOpenBelt();
    bool liesOnCells() const;
    void findDirections();
    bool holds(int code) const { return code >= startCode_ && code <= endCode_; }

    int stepMoveNum_ = 0, id_ = 0, startCode_ = 0, endCode_ = 0, type_ = Open;
    std::map<int, Vec2> positions_, initialPositions_, directions_;
    std::map<int, Vec2> exits_; // where a piece leaves the belt or a section of it
};

class ConveyorBeltRule : public BaseData {
public:
    static ConveyorBeltRule *createWithJson(Dictionary *json);
    bool initWithJson(Dictionary *json) override;

    const Matrix<int> &getConveyorBeltCodes() const { return codes_; }
    int getLastMoveStep() const { return lastMoveStep_; }
    void setLastMoveStep(int step) { lastMoveStep_ = step; }
    std::vector<ConveyorBeltData> &getConveyorBelts() { return belts_; } // in file order

    bool isPointOnConveyorBelt(Vec2 cell) const { return codes_.at(cell) != 0; }
    ConveyorBeltData *getBeltDataByID(int id);
    bool isPointOnOpenBeltBeginPoint(Vec2 cell) const;
    bool isPointOnOpenBeltEndPoint(Vec2 cell) const;
    bool isPointReadyToPassBeltPortal(Vec2 cell) const;

private:
    const ConveyorBeltData *findOpenBelt(int code) const;
    Matrix<int> codes_;
    int lastMoveStep_ = 0;
    std::vector<ConveyorBeltData> belts_;
};
