#pragma once

#include "App/BaseData.h"
#include "App/Matrix.h"

#include <vector>

// One move that the demonstration board plays.
class GuideStep : public BaseData {
public:
    static GuideStep *createWithJson(Dictionary *json);
    bool initWithJson(Dictionary *json) override;

    Vec2 getSwapSrcPoint() const { return source_; }
    Vec2 getSwapDestPoint() const { return destination_; }
    const std::vector<Vec2> &getSwapDisposePoints() const { return cleared_; }
    float getStepEndDelay() const { return endDelay_; } // seconds
    int getBoosterCode() const { return boosterCode_; }

private:
    Vec2 source_, destination_;
    std::vector<Vec2> cleared_;
    int boosterCode_ = 0;
    float endDelay_ = 0;
};

// What the demonstration board of a booster shows, and the moves that it plays.
class GuideBoardData : public Ref {
public:
    // False for a file that can't be used; what was read of it stays.
    bool updateContent(const std::string &file, int width, int height);
    bool updateContent(Dictionary *json, int width, int height);
    static Vec2 parsePoint(Dictionary *json);
    static bool parseMatrix(Array *json, Matrix<int> &matrix, int width, int height); // at least that large
    void clearBottomElementCodesMap() { floors_.clear(); }

    const Matrix<int> &getTileCodes() const { return tiles_; }
    const Matrix<int> &getItemCodes() const { return items_; }
    int getPowerID() const { return powerId_; }
    Vec2 getPowerTarget() const { return powerTarget_; }
    const Matrix<int> &getClayMatrix() const { return clay_; }
    const Matrix<int> &getJamMatrix() const { return jam_; }
    const Matrix<int> &getHorizontalGridEdges() const { return horizontalEdges_; }
    const Matrix<int> &getVerticalGridEdges() const { return verticalEdges_; }
    const Matrix<int> &getImprisonCodes() const { return imprison_; }
    int getGuideBoardWidth() const { return width_; }
    int getGuideBoardHeight() const { return height_; }
    const std::vector<GuideStep> &getGuideSteps() const { return steps_; }
    int getRocketBaseCode() const { return rocketBaseCode_; }

private:
    bool readSteps(Dictionary *json);

    Matrix<int> tiles_, items_, clay_, jam_, horizontalEdges_, verticalEdges_, imprison_;
    std::map<int, Matrix<int>> floors_; // by bottom-element type
    int powerId_ = 0, rocketBaseCode_ = 0, width_ = 0, height_ = 0;
    Vec2 powerTarget_;
    std::vector<GuideStep> steps_;
};
