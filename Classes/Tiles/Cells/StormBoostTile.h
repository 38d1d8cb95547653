#pragma once

#include "Tiles/Cells/BoostTile.h"

class MatchPattern;

// Clears every piece of one colour: that of the piece on it, unless a storm of that colour has set it off.
class StormBoostTile : public BoostTile {
public:
    static StormBoostTile *create(int x, int y);
    bool init(int x, int y, int code) override;
    void updateContent() override;

    int getActivatedColor() const { return activatedColor_; } // -1: not chosen yet, 0: there was none
    void setActivatedColor(int color) { activatedColor_ = color; }
    int getDiposedPatternColor() const { return disposedPatternColor_; } // of the match that made it; 0 for none
    void setDiposedPatternColor(int color) { disposedPatternColor_ = color; }
    int getDisposeColor() const;
    // No two storms of one clearing take the same colour.
    static void clearAffectedColors();

    std::vector<Vec2> getAffectedPoints() const override { return hitCells_; } // chosen by the last traversal
    static std::vector<Vec2> getAffectedPoints(int color, Vec2 own, const MatchPattern *match);
    void clearAffectedPoints(); // it will fire for nothing
    void onPreparation() override;
    void onTraverse(Ref *cause) override;

    float splatterJamDecoration() override { return 0; }
    float onDisposed(Ref *cause) override;
    float onSpecialDisposed(Ref *cause) override;
    // Both are answered once in each use of the tile; 0 from then on.
    float getHitAnimationDuration(int) override;
    float getSpecialDisposedDuration() override;

    float onBoostCreated() override;
    int getAddAccumulateColor(); // a colour that a goal wants, or -1
    void playBoostCreateAnimation() override;
    static Node *putInWindow(Sprite *rainbow); // which is seen only inside a cell's frame

protected:
    bool mayChainTo(BaseTile &tile) override;

private:
    bool startReport();
    float fire();
    float disposeItems();

    int activatedColor_ = -1, disposedPatternColor_ = 0;
    std::vector<Vec2> hitCells_;
    bool chained_ = false, durationReported_ = false;
    Sprite *rainbow_ = nullptr; // turns inside the cell
};
