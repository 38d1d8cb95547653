#pragma once

#include "App/Matrix.h"
#include "App/SingletonTemplate.h"

// Cells that emitters have chosen since the board last settled, so that no two pick the same one.
class VisitedFlagManager {
public:
    static VisitedFlagManager *getInstance() { return SingletonTemplate<VisitedFlagManager>::getInstance(); }
    void addVistedPoint(Vec2 cell) { mark(general_, cell); }
    void addVistedPopcornPoint(Vec2 cell) { mark(popcorn_, cell); }
    void addVistedSnackPoint(Vec2 cell) { mark(snack_, cell); }
    void addVistedCloudPoint(Vec2 cell) { mark(cloud_, cell); }
    bool checkVistedPoint(Vec2 cell) const { return general_.at(cell) != 0; } // the general flags only
    void clearVistedPoint();

private:
    static void mark(Matrix<int> &flags, Vec2 cell);
    Matrix<int> general_, popcorn_, snack_, cloud_;
};
