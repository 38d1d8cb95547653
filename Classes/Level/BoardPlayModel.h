/*
 * Holds the level in play and answers the game's questions about it. loadMap() empties the data,
 * seeds the random table and then reads header, layers, targets, spawning, rules, powers and
 * scroll settings; the getters hand out what that left, many by reference or pointer. At check
 * points checkDynamicRules() picks an adjustment, and dynamicAdjustLevelInfo() lays its values
 * over those from the level. onMovePointSucceed() advances the scroll lists, so the scroll getters
 * answer for the current step. A load replaces the shared LevelData, so references and pointers
 * taken earlier must not be kept across it.
 */
#pragma once

#include "Level/LevelData.h"

class OilHelper;
class ParseImprison;
class RiverBeltRule;
class SeaWaterRule;
class SoapBubbleHelper;

// The level that is being played. One for the process; each load fills it anew.
class BoardPlayModel : public Ref {
public:
    static BoardPlayModel *instance();

    // False for a file that is no valid level; what was read of it stays, and must not be played.
    bool loadMap(const std::string &path, bool = false);
    // Also makes a new score parser and the spread helpers; loadMap() calls it first.
    void resetDataStatus(); // no level at all
    // Every later load fills the random table from this seed instead of the clock.
    static void fixSeed(int seed);
    // Later loads take the seed from the clock again; the level in play keeps its numbers.
    static void freeSeed();

    // At "gs", "sd" and "se". True when an adjustment became active; "gs" then wants dynamicAdjustLevelInfo().
    bool checkDynamicRules(const std::string &checkPoint);
    void dynamicAdjustLevelInfo();

    // Layers: column, row of the map
    const Matrix<int> &getTileCodes() const { return data_.tile; }
    const Matrix<int> &getItemCodes() const { return data_.items; }
    const Matrix<int> &getHorizontalGridEdges() const { return data_.horizontalEdges; }
    const Matrix<int> &getVerticalGridEdges() const { return data_.verticalEdges; }
    // Filled from the file's jam list or, failing that, its snow list; getJamType() tells which.
    const Matrix<int> &getJamCodes() const { return data_.jam; }
    const Matrix<int> &getDropDirectionCodes() const { return data_.dropDirection; }
    const Matrix<int> &getDropPromptOrders() const { return data_.dropPromptOrders; }
    const Matrix<int> &getBigGiftBoxCodes() const { return data_.bigGiftBox; }
    const Matrix<int> &getBigTntBoxCodes() const { return data_.bigTntBox; }
    // Empty when the level gives none, unlike the edge layers, which then get the size they need.
    const Matrix<int> &getChainMatrix() const { return data_.chain; }
    const Matrix<int> &getCherryCoverMatrix() const { return data_.cherryCover; }
    const Matrix<int> &getExplosiveMatrix() const { return data_.explosive; }
    // One bit for each of the four neighbours in the same explosive group, worked out from
    // getExplosiveMatrix().
    const Matrix<std::uint8_t> &getFuseMatrix() const { return data_.fuse; }
    const Matrix<int> &getRopeMatrix() const { return data_.rope; }
    const Matrix<std::uint8_t> &getRopeFuseMatrix() const { return data_.ropeFuse; }
    // By floor type; a type that the level doesn't give has no entry, so look it up with find().
    const std::map<int, Matrix<int>> &getBottomElements() const { return data_.bottomElements; }

    int getPlayMode() const { return data_.playMode; }
    // Clamped at load to -9999 to 9999, so it may be negative.
    int getStepLimit() const { return data_.stepLimit; }
    int getRoleIndex() const { return data_.roleIndex; }
    // Set to 1 by a level that gives snow and no jam list.
    int getJamType() const { return data_.jamType; }
    // Counted by isContainSpecialItem(): the cells with item codes 170 to 172.
    int getGiftboxCnt() const { return data_.giftboxCnt; }
    int getCurrentBoardIndex() const { return 0; }
    const std::vector<TargetData> &getTargets() const { return data_.targets; }
    // One entry for each of the four slots, in slot order, once a level is loaded.
    const std::vector<PowerConfig> &getPowerConfigs() const { return data_.powers; }

    bool getIsStormOverDispose() const { return data_.isStormOverDispose; }
    bool getIsNewStorm() const { return data_.isNewStorm; }
    bool getIsStormShock() const { return data_.isStormShock; }
    bool getUseIExplodeableItem() const { return data_.useIExplodeableItem; }
    bool getHasSweetTimeRule() const { return data_.hasSweetTimeRule; }
    bool getIsCloseLimitPowerUser() const { return data_.isCloseLimitPowerUser; }
    bool getUseTestBoard() const { return data_.useTestBoard; }
    bool getFlipY() const { return data_.flipY; }
    int getFlipYMiddle() const { return flipYMiddle_; } // keeps the value of the last flipped level
    bool getBoardAdjustment() const { return data_.boardAdjustment; }
    bool getSkipWinRabbit() const { return data_.skipWinRabbit; }

    // Rules and helpers; null when the level has none
    TreasureRule *getTreasureRule() const { return data_.treasureRule; }
    TicketRule *getTicketRule() const { return data_.ticketRule; }
    GingerRule *getGingerRule() const { return data_.gingerRule; }
    BubbleNormalRule *getBubbleNormalRule() const { return data_.bubbleNormalRule; }
    BubbleGumRule *getBubbleGumRule() const { return data_.bubbleGumRule; }
    CrystalRule *getCrystalRule() const { return data_.crystalRule; }
    BagRule *getBagRule() const { return data_.bagRule; }
    PiggyBankRule *getPiggyBankRule() const { return data_.piggyBankRule; }
    ConveyorBeltRule *getConveyorBeltRule() const { return data_.conveyorBeltRule; }
    LargeFlowerRule *getLargeFlowerRule() const { return data_.largeFlowerRule; }
    CandyGeneratorRule *getCandyGeneratorRule() const { return data_.candyGeneratorRule; }
    PreferDisposeRule *getPreferDisposeRule() const { return data_.preferDisposeRule; }
    PopRocksRule *getPopRocksRule() const { return data_.popRocksRule; }
    SusliksRule *getSusliksRule() const { return data_.susliksRule; }
    SpecialItemDropRule *getSpecialItemDropRule() const { return data_.specialItemDropRule; }
    PortalRule *getPortalRule() const { return data_.portalRule; }
    SeaWaterRule *getSeaWaterRule() const { return nullptr; }
    RiverBeltRule *getRiverBeltRule() const { return nullptr; }
    BalloonBasketRule *getBalloonBasketRule() const { return data_.balloonBasketRule; }
    MonsterRule *getNewMonsterRule() const { return data_.monsterRule; }
    const EmitProbRule &getEmitProbRule() const { return data_.emitProbRule; }
    // Made by resetDataStatus(), so a level without score data has one too.
    ParseScore *getScoreParser() const { return data_.scoreParser; }
    AdjustManager *getAdjustManager() const { return data_.adjustManager; }
    // Null until a check point makes one active, and again when a later one finds no rule.
    AdjustAction *getActiveAdjustAction() const { return data_.activeAdjustAction; }
    // Templates only so that the caller's include, not this one, knows the classes of Match.
    template <class T = SoapBubbleHelper> T *getSoapBubbleHelper() const {
        // The cast isn't checked at run time: T has to be the class that createSoapBubbleHelper in
        // the enrolment makes.
        return static_cast<T *>(data_.soapBubbleHelper.get());
    }
    template <class T = OilHelper> T *getOilHelper() const { return static_cast<T *>(data_.oilHelper.get()); }
    template <class T = ParseImprison> T *getImprisonParser() const {
        return static_cast<T *>(data_.imprisonParser.get());
    }
    const LevelData &getData() const { return data_; }

    // Scrolling boards
    int getAdjustRow() const { return data_.adjustRow; }
    int getReferenceRow() const { return data_.referenceRow; }
    // Steps of the window, the current one first; each has one positive part and one of zero.
    const std::vector<Vec2> &getMovePointData() const { return data_.movePoints; }
    const std::vector<TargetData> &getReferenceItem() const { return data_.referenceItems; }
    const std::vector<ReferenceTargetData> &getScrollTargetConditions() const { return data_.scrollTargets; }
    const std::vector<int> &getScrollDisposeItems() const { return data_.scrollDisposeItems; }
    const std::vector<Vec2> &getScrollOrder() const { return data_.scrollOrder; }
    // Pairs of opposite corners, the one with the smaller column and row first.
    const std::vector<PointPair> &getReferencePos() const { return data_.referencePos; }
    int getMoveRow() const;
    bool isMoveHorizontal() const;
    void onMovePointSucceed(); // on to the next step
    void loadScrollableBoardSettings(Dictionary *level);

    // Set by those who start and play the level. The first two survive a load.
    int getCurLevel() const { return curLevel_; }
    void setCurLevel(int level) { curLevel_ = level; }
    int getActivityIndex() const { return activityIndex_; } // 0 for an ordinary level
    void setActivityIndex(int index) { activityIndex_ = index; }
    const std::string &getCuMap() const { return data_.file; }
    void setCuMap(const std::string &file) { data_.file = file; }
    int getRetryLevel() const { return data_.retryLevel; }
    // Goes back to its default with each load, as do the values below, so set them after
    // loadMap().
    void setRetryLevel(int level) { data_.retryLevel = level; }
    int getFlyAwayBubbleNum() const { return data_.flyAwayBubbleNum; }
    void setFlyAwayBubbleNum(int count) { data_.flyAwayBubbleNum = count; }
    bool getInReplayMode() const { return data_.inReplayMode; }
    void setInReplayMode(bool on) { data_.inReplayMode = on; }
    bool getHasUsedDisposePower() const { return data_.hasUsedDisposePower; }
    void setHasUsedDisposePower(bool used) { data_.hasUsedDisposePower = used; }
    bool getUseDoublePlane() const { return data_.useDoublePlane; }
    void setUseDoublePlane(bool on) { data_.useDoublePlane = on; }
    const std::vector<int> &getWatchVideoPowers() const { return data_.watchVideoPowers; }
    void setWatchVideoPowers(const std::vector<int> &ids) { data_.watchVideoPowers = ids; }
    const std::vector<int> &getSelectedPowers() const { return data_.selectedPowers; }
    void setSelectedPowers(const std::vector<int> &ids) { data_.selectedPowers = ids; }
    // What they cost the player: owed until they come onto the board.
    const std::vector<PropertyData> &getTakenAlong() const { return data_.takenAlong; }
    void setTakenAlong(const std::vector<PropertyData> &goods) { data_.takenAlong = goods; }

    // Queries
    const std::vector<SpawnTileData> &getCurrentSpawnTileDefinitions() const;
    bool isSpawnTile(int x, int y) const;                        // a cell of the window
    bool isSpawnTileInHomeBoard(int x, int y) const;             // a cell of the map
    ItemSpawnRule *getCurrentSpawnRule(const std::string &name); // the rule itself: a cycle goes on where it was
    int getRandomItemForInitialization(int seedCode, int row);   // 9 for no item
    int getRandomInitialzationNormalItemCode() const;            // -1 when there is none
    // Knows the types of the item layer, of the spawn rules and of what susliks release; complete
    // once loadMap() has succeeded.
    bool hasItemType(int type) const { return data_.itemTypes.contains(type); }
    bool isForbidReshufflePoint(Vec2 cell) const { return data_.noReshufflePoints.contains(cell); }
    bool checkCanAddBoostItem(int x, int y) const;
    bool getWhetherDisableEffect(const std::string &name) const; // "four", "five", "cross", "sweet"
    int getCharacterType() const { return data_.playMode == 1 ? 1 : 0; }
    std::string getGameBackground() const { return "game/bg1.png"; }
    std::string getGameTopBackground() const { return "game/bg_up.png"; }
    std::string getGameBottomBackground() const { return "game/bg_down.png"; }
    int getOneRestStepScore() const;
    bool isSameRandomItemCode(int) const { return false; }
    // Checks that the map isn't empty and that the item and edge layers fit it.
    bool validateData() const;

    void loadItemsTexture() const;
    void logGameEnd() const;
    void getPowerGuideDefaultFile(); // fills in the empty guide files
    void parseTreasure(Dictionary *level);
    void parseTicket(Dictionary *level);
    // Starts the set of types afresh, so it has to come before the spawn rules add theirs.
    void isContainSpecialItem(const Matrix<int> &items); // collects what the layer shows
    // Has to run again whenever the explosive layer changes, as the bits aren't kept up to date by
    // themselves.
    void updateExplosiveFuseMatrix();
    void updateRopeFuseMatrix();

private:
    // The steps of loadMap() in their order, up to checkSusliks(): later ones use the sizes, item
    // types and rules that earlier ones stored. False ends the load.
    void readHeader(Dictionary *level);
    bool readLayers(Dictionary *level);
    bool readBottomElements(Dictionary *level);
    bool readJam(Dictionary *level);
    void readTargets(Dictionary *level);
    void readSpawning(Dictionary *level);
    void readRules(Dictionary *level);
    void readPowers(Dictionary *level);
    // Not a mere check: on the way it adds the types of the items that susliks release.
    bool checkSusliks();
    void addSpawnedItem(int code);
    int drawInitialCode();

    // What belongs to one level; assigning an empty value here is how a load forgets the last one.
    LevelData data_;
    // Outside data_, so that they outlive a load.
    int flipYMiddle_ = 9, curLevel_ = 0, activityIndex_ = 0;
    // True during a draw in drawInitialCode(), which keeps the draw from calling itself.
    bool drawingInitialCode_ = false;
};
