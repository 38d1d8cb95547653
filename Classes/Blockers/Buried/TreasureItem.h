#pragma once

#include "Board/BoardPieces.h"
#include "Level/ParseScore.h"
#include "Level/TreasureRule.h"
#include "platform/scene/Sprite.h"

// A picture over several cells, below their clay. It is found with the last of its clay; today no hit wears clay away.
class TreasureItem : public TreasurePiece, public ScoredObject {
public:
    static TreasureItem *create(int id, int boardIndex) { return createRef<TreasureItem>(id, boardIndex); }
    bool init(int id, int boardIndex); // false without such a treasure, or without clay on it

    int getTreasureID() const override { return data_.getTreasureID(); }
    Vec2 getTreasureTilePos() const override { return data_.getTreasureMidTilePos(); }
    Vec2 getTreasureStartPoint() const override { return data_.getTreasureStartPoint(); }
    int getWidth() const override { return data_.getTreasureWidth(); }
    int getHeight() const override { return data_.getTreasureHeigth(); }
    int getClayCoverNum() const { return clay_; }
    int getEleType() const { return data_.getEleType(); }
    int getExtraScore(const ParseScore &score) const override;

    float updateContent();      // the clay of one of its cells is gone
    float startClearTreasure(); // clears what lies on it; seconds

private:
    Sprite *getNewSprite() const;
    Action *getNormalAppearAction() const;
    void leave();

    TreasureRuleData data_;
    int clay_ = 0;
};

// One or two layers of clay on a cell.
class ClayItem : public ClayPiece, public ScoredObject {
public:
    static ClayItem *create(int layers, int x, int y, bool mainBoard = true);
    bool init(int layers, int x, int y, bool mainBoard);

    int getX() const override { return x_; }
    int getY() const override { return y_; }
    int getClayLevel() const override { return layers_; }
    void changeTilePt(int windowX, int windowY) override;
    int getExtraScore(const ParseScore &score) const override { return score.getClayItemAddedScore(layers_); }

    float updateContent(int mapX, int mapY); // takes a layer
    float updateContentForGuideBoard(int x, int y, DemoBoard *board);

private:
    float takeLayer(int mapX, int mapY, Node *layer, Vec2 place);
    void showLayers(int mapX, int mapY);

    int layers_ = 0, x_ = 0, y_ = 0;
    bool mainBoard_ = true;
    RefPtr<Sprite> picture_;
};
