#pragma once

#include "App/Matrix.h"
#include "Board/BoardQueries.h"
#include "Board/Cells.h"
#include "Level/BoardView.h"
#include "platform/scene/ScrollView.h"

#include <set>
#include <vector>

class BandPiece;
class BaseBottomElement;
class BaseItem;
class BaseTile;
class BoardBackground;
class BoardStateMachine;
class ClayPiece;
class ConveyorBelt;
class GridEdge;
class JamDecoration;
class MatchHintFrame;
class MatchPattern;
class PortalPiece;
class Sprite;
class TargetData;
class TicketPiece;
class TreasurePiece;

// Of what lies on a window cell.
struct CellMove {
    Vec2 from, to;
};

// The level's board: cells, items, walls, floor, and the operations by which states, items and boosts
// change them. The view is the 9 x 9 window, its container holds the whole level map.
// Positions are window cells; where a name says map, they are cells of the level map.
class Board : public ScrollView, public BoardView, public BoardQueries {
public:
    Board();
    static Board *create();
    static Board *instance(); // the running level's, or null
    void retire();            // is the running level's no longer; its states stand still from now on
    bool init();
    ~Board() override;

    // Cells (Board.cpp).
    BaseTile *getTile(int x, int y) const { return tiles_.at(x, y); }
    BaseTile *getTile(Vec2 cell) const { return tiles_.at(cell); }
    BaseItem *getItem(int x, int y) const;
    BaseItem *getItem(Vec2 cell) const;
    BaseTile *getMapTile(int mapX, int mapY) const { return mapTiles_.at(mapX, mapY); }
    BaseTile *getMapTile(Vec2 mapCell) const { return mapTiles_.at(mapCell); }
    Vec2 windowToMap(Vec2 cell) const { return {cell.x + float(tileOffsetH_), cell.y + float(tileOffsetV_)}; }
    Vec2 mapToWindow(Vec2 cell) const { return {cell.x - float(tileOffsetH_), cell.y - float(tileOffsetV_)}; }
    void changeTile(int x, int y, BaseTile *tile);
    void setTile(int x, int y, BaseTile *tile, bool relink);
    // All at once: cells with their items and floor, clay and jam. What is moved to must be what is moved from.
    void carryCells(const std::vector<CellMove> &moves);
    void changeItem(int x, int y, BaseItem *item);
    void swapItemLogically(BaseTile *a, BaseTile *b);
    void updateAdjacentTileLink();
    void updateAdjacentTileLinkForHomeBoard() { updateAdjacentTileLink(); }
    static bool compareItemColor(int color, BaseTile *a, BaseTile *b);
    static bool compareSquareColor(int color, BaseTile *a, BaseTile *b, BaseTile *c);

    // Floor, clay, treasures, tickets and wafers (BoardFloor.cpp).
    BaseBottomElement *getBottomElementByBottomType(int x, int y, int type) const;
    BaseBottomElement *getMapBottomElementByBottomType(int mapX, int mapY, int type) const;
    std::vector<BaseBottomElement *> getBottomElements(int x, int y, bool withoutTopElements) const;
    std::vector<BaseBottomElement *> getBottomElementsByBottomType(int type) const;
    void changedBottomElement(int x, int y, BaseBottomElement *element);
    void addBottomElement(Vec2 position, BaseTile *tile, BaseBottomElement *element); // attached, below the items
    ClayPiece *getClayItem(int x, int y) const;
    ClayPiece *getMapClayItem(int mapX, int mapY) const { return clayItems_.at(mapX, mapY); }
    void setClayItem(int mapX, int mapY, ClayPiece *clay);
    void removeClayItem(int mapX, int mapY);
    TreasurePiece *getTreasureItem(int id) const;
    TreasurePiece *getTreasureItem(Vec2 mapPoint) const;
    void removeTreasureItems(TreasurePiece *treasure);
    TicketPiece *getTicketItem(int id) const;
    void removeTicketItems(TicketPiece *ticket);
    BaseBottomElement *getWaferItem(int x, int y) const;
    void setWaferItem(int mapX, int mapY, BaseBottomElement *wafer);
    void removeWaferItem(int mapX, int mapY);

    // Level build and the scrolls (BoardBuild.cpp, BoardScroll.cpp).
    bool updateContent();
    int getInitItemCode(int mapX, int mapY, int seedCode); // -1 when the draw would make a match
    void createItemAndAddBoard(int code, int mapX, int mapY, BaseTile *tile);
    bool createClayAndTreasureFun();
    bool createTicketFunc();
    bool createBoardBottomElements();
    float previewScrollAnimation();
    void onScrollMapFinished();
    void updateBoardElement();
    void checkSpecialItem();
    void updateBoardOpacityForScrollMap(bool finished);
    void showTilesDropDirectionAnimation(float elapsed);
    Vec2 getAdjustTileForHomeBoard(); // the scroll to make, or zero
    bool getOnePointRefItemCountForHomeBoard(const std::vector<TargetData> &goals, int mapX, int mapY) const;
    float disposeScrollBlockItems();
    void adjustTileForHomeBoard(Vec2 &scroll);

    // Swaps, matches and hints (BoardSwap.cpp, BoardHint.cpp).
    Vec2 getTouchedTilePos(const Touch &touch) const;
    void showSelectedTile(Vec2 cell);
    void hideSelectedTile();
    bool checkValidSwamp(Vec2 source, Vec2 destination);
    void swapItem(Vec2 source, Vec2 destination, bool = false); // the flag (a swap back) changes nothing
    Matrix<int> getItemColorMap() const;
    bool checkPatterns();
    bool isContainedInMatchPatterns(int x, int y) const;
    void clearPatterns();
    bool tryToMatchPatternByPosition(Vec2 cell);
    float tryToMatchPattern(MatchPattern *pattern); // clears it, and counts the combo; the seconds to wait
    MatchPattern *checkNextDisposedPattern() const;
    RefPtr<MatchPattern> getNextDisposedPattern();
    void showPrompt();
    void stopPrompt();
    void showTutorialPrompt();
    void stopWrapAnimation();
    void setUsedPower(bool used);
    float usePowerEnd();
    float onStepEnd();
    float onGameStart();

    // Falling and refill (BoardDrop.cpp, BoardSpawn.cpp).
    void startDrop();
    void tryStartStormDispose(float elapsed);
    void dropTimer(float elapsed) { dropTimerForhomeBoard(elapsed); }
    void dropTimerForhomeBoard(float elapsed);
    void tryToDrop(float delay, Vec2 cell);
    int getNewDroppableItem(int mapX, int mapY, int &innerCode);
    int getAvailableGeneratedItemCode(int mapX, int mapY, const std::string &ruleName);
    bool checkItemAvailable(int mapX, int mapY, int code) const;
    void clearComboData();
    // A cell fired down this column: the level's drop rules leave it out until the next move.
    void markBoostColumn(int mapColumn);
    void forgetBoostColumns();
    void findMaxAndMinNormalItem();
    CellSet getMovingPoint() const; // window cells that conveyor bands are about to move

    // Walls (BoardEdges.cpp).
    GridEdge *getGridEdge(int x, int y, int edgeType, int edgeCode) const;
    GridEdge *getGridEdge(Vec2 slot, int edgeType, int edgeCode) const;
    GridEdge *getMapGridEdge(int mapX, int mapY, int edgeType, int edgeCode) const;
    void setGridEdge(Vec2 slot, int edgeType, GridEdge *edge);
    void removeGridEdge(int x, int y, int edgeType); // with its node
    void removeGridEdge(Vec2 slot, int edgeType);    // the edge removes its own node
    std::vector<GridEdge *> getGridEdgesBetweenTiles(const std::vector<Vec2> &mapCells, bool around) const;
    // The edge between a cell and its neighbour at one of the four near offsets.
    GridEdge *getEdgeBeside(Vec2 cell, Vec2 offset) const;
    GridEdge *getEdgeBeside(Vec2 cell, Vec2 offset, int edgeCode) const;
    GridEdge *getMapEdgeBeside(Vec2 mapCell, Vec2 offset) const;
    // The same question for two neighbouring window cells.
    bool hasEdgeBetween(Vec2 a, Vec2 b) const;

    // Jam (BoardJam.cpp).
    JamDecoration *getJamDecoration(int x, int y) const;
    JamDecoration *getJamDecoration(Vec2 cell) const;
    JamDecoration *getMapJamDecoration(int mapX, int mapY) const;
    JamDecoration *getMapJamDecoration(Vec2 mapCell) const;
    bool getDelayJamDecoration(Vec2 cell) const { return delayJamFlags_.at(cell); }
    void setJamDecoration(int x, int y, JamDecoration *jam);
    float addJamDecoration(int x, int y, int burstKind);
    void addJamDecorationWithDelay(Vec2 cell, float delay);
    bool isValidJamSourcePos(Vec2 cell) const;
    bool isIgnorePosForJamDecoration(Vec2 cell) const;

    // After a win, and the big storm (BoardBonus.cpp, BoardStorm.cpp).
    float handleRestSteps();
    void onBonusArriveToTarget(Ref *tile);
    void playScreenStormAnimation(Vec2 point, float delay);

    // BoardQueries.cpp, with those of the base.
    bool hasTypeInBoard(int type) const; // also 1001 clay, 1002 edges, 1003 jam
    void updateFlipYStatusForHomeBoard();
    void updateFlipYStatus() { updateFlipYStatusForHomeBoard(); }

    // For the level's rules.
    bool isBeforeFirstState() const override;
    std::optional<Below> getBelow(Vec2 mapCell) const override;
    Holds whatIsAt(Vec2 cell) const override;

    // Fields.
    BoardBackground *getBoardBackground() const { return boardBackground_; }
    ConveyorBelt *getConveyorBelt() const { return nullptr; } // a level's belts are parts of its band
    BandPiece *getConveyerBand() const { return conveyerBand_; }
    bool getIsDropping() const { return isDropping_; }
    int getLeftEdge() const { return leftEdge_; }
    int getRightEdge() const { return rightEdge_; }
    int getTopEdge() const { return topEdge_; }
    int getBottomEdge() const { return bottomEdge_; }
    bool getInBonusStage() const { return inBonusStage_; }
    BoardStateMachine *getStateMachine() const { return stateMachine_; }
    bool getContentedLoaded() const { return contentedLoaded_; }
    int getTileOffsetV() const override { return tileOffsetV_; }
    int getTileOffsetH() const override { return tileOffsetH_; }
    bool getUsedPower() const { return usedPower_; }
    const std::vector<RefPtr<MatchPattern>> &getToBeDisposedPatterns() const { return toBeDisposedPatterns_; }
    int getXoffset() const { return xoffset_; }
    int getYoffset() const { return yoffset_; }
    int getMaxNormalItem() const { return maxNormalItem_; }
    int getMinNormalItem() const { return minNormalItem_; }
    const std::vector<PortalPiece *> &getPortals() const { return portals_; }
    Vec2 getLastMoveSrcPoint() const { return lastMoveSrcPoint_; }
    void setLastMoveSrcPoint(Vec2 cell) { lastMoveSrcPoint_ = cell; }
    Vec2 getLastMoveDestPoint() const { return lastMoveDestPoint_; }
    void setLastMoveDestPoint(Vec2 cell) { lastMoveDestPoint_ = cell; }
    bool getGameInit() const { return gameInit_; }
    void setGameInit(bool on) { gameInit_ = on; }
    MatchPattern *getCurrentDisposedPattern() const { return currentDisposedPattern_; }
    void setCurrentDisposedPattern(MatchPattern *pattern);
    bool getIsDroppingStarted() const { return isDroppingStarted_; }
    void setIsDroppingStarted(bool on) { isDroppingStarted_ = on; }
    bool getIsIncreasedComboProbabilityEffective() const { return isIncreasedComboProbabilityEffective_; }
    void setIsIncreasedComboProbabilityEffective(bool on) { isIncreasedComboProbabilityEffective_ = on; }
    float getIncreasedComboProbability() const { return increasedComboProbability_; }
    void setIncreasedComboProbability(float value) { increasedComboProbability_ = value; }
    bool getisManualDispose() const { return isManualDispose_; }
    void setisManualDispose(bool on) { isManualDispose_ = on; }
    bool getJustScrollFinished() const { return justScrollFinished_; }
    void setJustScrollFinished(bool on) { justScrollFinished_ = on; }
    bool getCanDynamicChangeWeight() const { return canDynamicChangeWeight_; }
    void setCanDynamicChangeWeight(bool on) { canDynamicChangeWeight_ = on; }
    bool getBagsEmitted() const { return bagsEmitted_; } // and their fall hasn't ended yet
    void setBagsEmitted(bool on) { bagsEmitted_ = on; }
    bool getIsScrollingMap() const { return isScrollingMap_; }
    const std::vector<Vec2> &getUnstableDyeBucketsPos() const { return unstableDyeBucketsPos_; }
    void setUnstableDyeBucketsPos(std::vector<Vec2> cells) { unstableDyeBucketsPos_ = std::move(cells); }
    int getTotalTreasureNum() const { return totalTreasureNum_; } // made so far
    void setTotalTreasureNum(int count) { totalTreasureNum_ = count; }
    int getTotalTicketNum() const { return totalTicketNum_; }
    void setTotalTicketNum(int count) { totalTicketNum_ = count; }
    const CellSet &getIgnoredBoostCreationPoints() const { return ignoredBoostCreationPoints_; }
    void setIgnoredBoostCreationPoints(CellSet cells) { ignoredBoostCreationPoints_ = std::move(cells); }

private:
    bool createBand();
    bool createPortals();
    void createTiles();
    void centreNarrowBoard();
    void createJam();
    void createFixedItems();
    void createRandomItems();
    bool createGridEdges(int edgeType);
    void fitChildrenToWindow(Vec2 shift);
    void moveIntoHole(BaseItem *item, BaseTile *from, BaseTile *to, Vec2 way);
    void showHint(const std::vector<Vec2> &matched, Vec2 moving, Vec2 target, bool isBoostHint);
    void removeHintFrame();
    void countSpawnTurn();
    int getCodeOfSpawnDefinition(int mapX, int mapY);
    float flyBonus(BaseTile *tile, float delay); // seconds of its flight

    // Owned by the scene tree.
    BoardStateMachine *stateMachine_ = nullptr;
    BoardBackground *boardBackground_ = nullptr;
    BandPiece *conveyerBand_ = nullptr;
    MatchHintFrame *hintFrame_ = nullptr;
    Sprite *selectedTileSprite_ = nullptr;
    std::vector<PortalPiece *> portals_;
    Matrix<BaseTile *> tiles_, mapTiles_;
    Matrix<ClayPiece *> clayItems_;
    Matrix<BaseBottomElement *> waferItems_;
    std::vector<TreasurePiece *> treasureItems_;
    std::vector<TicketPiece *> ticketItems_;
    Matrix<GridEdge *> horizontalGridEdges_, verticalGridEdges_, mapHorizontalGridEdges_, mapVerticalGridEdges_;
    Matrix<JamDecoration *> jamDecorations_, mapJamDecorations_;
    std::vector<RefPtr<Node>> bonusStreaks_;

    Matrix<bool> delayJamFlags_;
    int leftEdge_ = -1, rightEdge_ = -1, topEdge_ = -1, bottomEdge_ = -1;
    int tileOffsetV_ = 0, tileOffsetH_ = 0, xoffset_ = 0, yoffset_ = 0;
    int maxNormalItem_ = 0, minNormalItem_ = 0;
    int totalTreasureNum_ = 0, totalTicketNum_ = 0;
    bool isDropping_ = false, inBonusStage_ = false, contentedLoaded_ = false, usedPower_ = false;
    bool gameInit_ = true, isManualDispose_ = false, justScrollFinished_ = false, canDynamicChangeWeight_ = false;
    bool isScrollingMap_ = false, bagsEmitted_ = false;

    // The move.
    Vec2 lastMoveSrcPoint_ = NoCell, lastMoveDestPoint_ = NoCell;
    std::vector<RefPtr<MatchPattern>> toBeDisposedPatterns_; // cleared from the back
    RefPtr<MatchPattern> currentDisposedPattern_;
    CellSet ignoredBoostCreationPoints_;
    std::vector<Vec2> unstableDyeBucketsPos_;
    std::set<int> boostTileColumns_; // of the map, in this move

    // Refill.
    bool isDroppingStarted_ = false, isIncreasedComboProbabilityEffective_ = false, powerSpawnCounted_ = false;
    float increasedComboProbability_ = 0;
    int lastSpawnStep_ = 0, spawnTurnCount_ = 0;
    CellMap<int> spawnCountByCell_, lastSpawnCodeByCell_;
};
