#pragma once

#include "App/Matrix.h"
#include "Blockers/Buried/TreasureItem.h"
#include "Boosters/GuideBoardData.h"
#include "Items/DemoBoard.h"
#include "Tiles/BaseTile.h"
#include "platform/scene/Node.h"

class BaseGamePower;
class GameStepBoard;
class GridEdge;
struct PowerConfig;

// The small board of the booster help, on which a booster shows itself over and over. Cells and items are real ones,
// but nothing that happens here counts in the level.
class GuideBoard : public Node, public DemoBoard {
public:
    // Type 0 shows boosters; others have nothing to show yet.
    static GuideBoard *create(bool showFrame, int guideType, int width, int height, Color frame);
    bool init(bool showFrame, int guideType, int width, int height, Color frame);
    // False, and nothing to play, when there is no such slot or its sample can't be read.
    bool updateContent(int slot); // of the level's bar
    bool updateContent(const PowerConfig &config);
    void playGuideAnimation(bool repeat); // once ends with the play button
    void playBoardPowerGuideAnimation();  // round after round
    void createBoard();                   // the sample as it was
    void onPlayButtonPressed(Ref *sender);
    void showMask();
    void cleanActionsAndCallbacks(); // empties it

    BaseTile *getTile(int x, int y) const override { return tiles_.at(x, y); }
    BaseItem *getItem(Vec2 cell) const override;
    void changeItem(int x, int y, BaseItem *item) override;
    ClayItem *getClayItem(int x, int y) const { return clay_.at(x, y); }
    std::vector<GridEdge *> getGridEdgesBetweenTiles(const std::vector<Vec2> &) const { return {}; } // it has no walls
    GameStepBoard *getStepBoard() const { return moves_; }                                           // or null
    int getGuideType() const { return guideType_; }
    bool getRepeated() const { return repeated_; }
    void changeTile(int x, int y, BaseTile *tile);
    void swapItem(Vec2 a, Vec2 b);
    void swapItemLogically(BaseTile *a, BaseTile *b);
    void disposeClayItem(int x, int y) override;
    Node *getBoardNode() override { return this; }
    Node *getContentLayer() const override { return contentLayer_; }
    bool getUseDoublePlane() const override { return false; }
    int getGuideBoardWidth() const override { return width_; }
    int getGuideBoardHeight() const override { return height_; }
    int getPowerID() const override;
    bool isMarked(Vec2 cell) const override { return marks_.at(cell); }
    void mark(Vec2 cell) override { marks_.set(int(cell.x), int(cell.y), true); }
    const GuideBoardData &getBoardData() const { return data_; }

private:
    void addPlayOverlay(Size size);
    void clear();
    bool showMoveCounter(); // in place of cells, for more moves
    void createPower(int id);
    void addCell(int x, int y);
    BaseItem *makeItem(int x, int y) const;
    Vec2 cornerOf(int x, int y) const;

    int guideType_ = 0, width_ = 0, height_ = 0;
    bool repeated_ = false;
    GuideBoardData data_;
    BaseGamePower *power_ = nullptr;                        // a hidden child; null until there is a sample
    Node *contentLayer_ = nullptr, *playOverlay_ = nullptr; // children
    GameStepBoard *moves_ = nullptr;                        // in the content layer
    Matrix<RefPtr<BaseTile>> tiles_;
    Matrix<RefPtr<ClayItem>> clay_;
    Matrix<bool> marks_;
};
