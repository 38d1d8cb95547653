#pragma once

#include "Tiles/Cells/BoostArrow.h"
#include "Tiles/Cells/BoostTile.h"

class DemoBoard;

// Clears its row, its column or both, out to the board's edges.
class LineBoostTile : public BoostTile {
public:
    bool init(int x, int y, int code) override;
    void updateContent() override;
    void onEnter() override;
    void onExit() override;

    BoostArrow *getBoostArrows() const override { return boostArrows_; }

    std::vector<Vec2> getAffectedPoints() const override;
    float splatterJamDecoration() override;
    float onBoostCreated() override;
    float onDisposed(Ref *cause) override;
    float onSpecialDisposed(Ref *cause) override;
    void onTraverse(Ref *cause) override;
    // Answered once in each use of the tile; 0 from then on.
    float getSpecialDisposedDuration() override;
    float getHitAnimationDuration(int) override { return getSpecialDisposedDuration(); }

    // Looks (LineBoostTileLooks.cpp). Angles: 0 right, 90 up, 180 left, 270 down. Each arm ends at its own cell, or
    // at the board's edge for (-1, -1). Colour 0 is starlight, 1 to 6 are the pieces'.
    static void runLineSkeletonAnimation(Vec2 cell, const std::vector<float> &angles, const std::vector<Vec2> &ends,
                                         int color);
    static void runLineSkeletonAnimationForGuaidBoard(Vec2 cell, DemoBoard *demo);
    static void runLinePlusOneAnimation(Vec2 cell, bool horizontal, bool vertical);

protected:
    virtual void playFiring() const = 0;

private:
    RefPtr<BoostArrow> boostArrows_;
    bool durationReported_ = false;
};

class RowBoostTile : public LineBoostTile {
public:
    static RowBoostTile *create(int x, int y);
    static std::vector<Vec2> getBoosterEndPoints(Vec2 cell);
    static void runDisposeAnimation(Vec2 cell);

protected:
    void playFiring() const override { runDisposeAnimation(getPoint()); }
};

class ColumnBoostTile : public LineBoostTile {
public:
    static ColumnBoostTile *create(int x, int y);
    static std::vector<Vec2> getBoosterEndPoints(Vec2 cell);
    static void runDisposeAnimation(Vec2 cell);
    // One arm of a line that leaves a belt's portal by side 1 to 4.
    static void runDisposeAnimation(Vec2 cell, Vec2 end, int side, int color);

protected:
    void playFiring() const override { runDisposeAnimation(getPoint()); }
};

class CrossBoostTile : public LineBoostTile {
public:
    enum DisposeAnimationDirection { AllArms, RowArms, ColumnArms }; // what shows; it clears both lines anyway

    static CrossBoostTile *create(int x, int y);
    bool init(int x, int y, int code) override;
    int getDirection() const { return direction_; }
    void setDirection(int direction) { direction_ = direction; }
    static std::vector<Vec2> getBoosterEndPoints(Vec2 cell, int direction);
    static void runDisposeAnimation(Vec2 cell, int direction, int color);
    static void runDisposeAnimationForGuideBoard(Vec2 cell, DemoBoard *demo);

protected:
    void playFiring() const override { runDisposeAnimation(getPoint(), direction_, 0); }

private:
    int direction_ = AllArms;
};
