/*
 * Reads a level's star thresholds and works out the points for clearing pieces, special items and
 * floors. The scoring handlers look up a value and pass it to WinConditionManager through add, but
 * do nothing for star type 0. So parseData or setStarType has to choose the type before any
 * clearing is counted.
 */
#include "Level/ParseScore.h"

#include "App/BaseData.h"
#include "App/ItemCodes.h"
#include "App/Utils.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"

namespace {

// Stand in for each threshold that the level does not give as text.
constexpr int DefaultStarScores[] = {100, 115, 130};

constexpr int PatternPoints[] = {0, 10, 20, 20, 30, 40}; // by the pattern's kind; doubled for a goal piece
constexpr int NormalPoints = 20;                         // of a piece that an effect cleared; doubled too
constexpr int HighestCombo = 100;

struct CodePoints {
    int first, last, points; // the first row that holds the code counts
};
// Order matters where ranges overlap: 12211 meets its own row and earns 200 before the range 12210
// to 12235 would give it 100. Keep narrow rows above the wide ones.
constexpr CodePoints ItemPoints[] = {
    {11, 16, 500},                // monster
    {17, 17, 100},                // piggy bank
    {21, 21, 1000},               // stone
    {22, 23, 100},                // cracked stone
    {40, 48, 200},                // ice
    {51, 56, 100},                // small piece
    {91, 96, 200},                // small piece
    {101, 101, 100},              // chocolate
    {141, 141, 3000},             // ginger
    {200, 206, 500},              // bubble gum
    {210, 216, 200},              // iced bubble gum
    {220, 228, 200},              // piece in a bubble
    {251, 251, 200},              // cherry
    {252, 252, 100},              // cherry
    {261, 261, 200},              // dark clouds
    {262, 262, 100},              // dark clouds
    {310, 311, 500},              // fish
    {318, 329, 1000},             // candy bag
    {330, 333, 150},              // tree
    {PearCode, PearCode, 50},     // fruit
    {430, 430, 0},                // large flower
    {431, 431, 2000},             // large flower
    {432, 437, 100},              // large flower
    {440, 440, 0},                // large flower
    {441, 441, 2000},             // large flower
    {442, 447, 100},              // large flower
    {531, 538, 150},              // nut cream
    {7001, 7999, 1000},           // pumpkin
    {10104, 10105, 100},          // chain
    {10111, 10114, 100},          // row, column, bomb, plane
    {10115, 10115, 300},          // rainbow
    {10116, 10122, 200},          // two boosts together
    {10123, 10125, 400},          // rainbow with another boost
    {10126, 10126, 600},          // two rainbows
    {10130, 10136, 100},          // cherry covers
    {10140, 10146, 100},          // spreading cherry covers
    {10150, 10150, 500},          // paper box
    {10151, 10156, 100},          // paper box
    {10157, 10158, 100},          // soap bubble
    {10170, 10170, 200},          // hard cookie
    {10171, 10173, 100},          // hard cookie
    {11110, 11110, 100},          // lemon
    {11111, 11113, 50},           // lemon
    {MirrorCode, MirrorCode, 20}, // mirror
    {12211, 12211, 200},          // smoothie
    {12210, 12235, 100},          // smoothie
    {12410, 12410, 500},          // magic stone
    {12411, 12413, 100},          // magic stone
    {12431, 12435, 200},          // more moves
};

struct SizePoints {
    int cells, points;
};
// Looked up by area, so 2 x 4 and 1 x 8 both earn 1000; an area without a row, such as 3, earns 0.
constexpr SizePoints TreasurePoints[] = {{1, 100}, {2, 500}, {4, 400}, {8, 1000}, {9, 900}, {18, 1500}, {32, 2000}};

// The code matters only for melted chocolate, where code 1 earns 100 and any other 300. Types
// without a case earn nothing.
int floorPoints(int type, int code) {
    switch (type) {
    case 0: return 250;
    case MeltedChocolateFloor: return code == 1 ? 100 : 300;
    case CloudChildFloor: return 200;
    case RailwayFloor: return 100;
    case 18: return 200; // fog
    default: return 0;
    }
}

// An index of -1 means that the item is not among the level's targets; any other index doubles the
// points of a piece.
bool isGoalPiece(int itemCode) {
    return WinConditionManager::instance()->getTargetIndex(TargetData::Item, itemCode, false) != -1;
}

void add(int points) { WinConditionManager::instance()->addScore(static_cast<float>(points)); }

} // namespace

ParseScore *ParseScore::create() { return createRef<ParseScore>(); }

bool ParseScore::init() {
    starScores_.assign(std::begin(DefaultStarScores), std::end(DefaultStarScores));
    starType_ = restStepScore_ = 0;
    return true;
}

void ParseScore::parseData(Dictionary *json) {
    Array *points = BaseData::getArray(json, "starScoresNew");
    // The presence of "starScoresNew" alone selects type 1. The rest step score is then taken from
    // the matching key, so old and new values are not mixed.
    starType_ = points ? 1 : 0;
    restStepScore_ = BaseData::getIntValue(json, points ? "restStepScoreNew" : "restStepScore");
    parseStartScores(points ? points : BaseData::getArray(json, "starScores"));
}

void ParseScore::parseStartScores(Array *json) {
    // Starts from the defaults so that a null, short or partly unreadable list still leaves three
    // thresholds: "200" and "300" alone give 200, 300, 130. Entries beyond the third are ignored.
    starScores_.assign(std::begin(DefaultStarScores), std::end(DefaultStarScores));
    for (int i = 0; json && i < json->size() && i < static_cast<int>(starScores_.size()); ++i)
        if (dynamic_cast<Text *>(json->at(i))) starScores_[static_cast<std::size_t>(i)] = str2num(json->text(i));
}

// For star type 1 a step left over is worth the stored points. Otherwise the stored value is a
// percentage of the winning star score: 50 with a score of 200 gives 100. Outside play mode 0 that
// bonus is 0.
float ParseScore::getOneRestStepScore() const {
    const auto value = static_cast<float>(restStepScore_);
    if (starType_ == 1) return value;
    if (BoardPlayModel::instance()->getPlayMode() != 0) return 0;
    return WinConditionManager::instance()->getWinStarScore() * 0.01f * value;
}

void ParseScore::handlerMatchPattternDisposed(const ScoredObject *item, int patternKind, int combo) const {
    if (!item || starType_ == 0) return;
    // A kind outside the table earns 0 instead of reading past the array.
    const bool known = patternKind >= 0 && patternKind < static_cast<int>(std::size(PatternPoints));
    const int points = (known ? PatternPoints[patternKind] : 0) * (isGoalPiece(item->getItemCode()) ? 2 : 1);
    // Combo 0 multiplies by 1 and combo 100 by 101; outside that range the factor falls back to 1.
    // A goal piece in a pattern of kind 4 at combo 2 earns 30 * 2 * 3 = 180.
    add(points * (combo >= 0 && combo <= HighestCombo ? combo + 1 : 1));
}

void ParseScore::handlerNormalItemSpecialDisposed(const ScoredObject *item) const {
    // Only ordinary pieces score here; items of another type are left out.
    if (!item || starType_ == 0 || itemCode2ItemType(item->getItemCode()) != PieceType) return;
    add(isGoalPiece(item->getItemCode()) ? 2 * NormalPoints : NormalPoints);
}

void ParseScore::handlerSpecialItem(const ScoredObject *object) const {
    if (!object || starType_ == 0) return;
    // Passes itself along so that the object can call back for points that depend on more than its
    // code, such as a treasure's size.
    add(getBaseItemAddedScore(object) + object->getExtraScore(*this));
}

void ParseScore::handlerBottomElement(int bottomElementType, int bottomElementCode) const {
    if (starType_ != 0) add(floorPoints(bottomElementType, bottomElementCode));
}

int ParseScore::getBaseItemAddedScore(const ScoredObject *item) const {
    // Null counts as code -1.
    const int itemCode = item ? item->getItemCode() : -1;
    const int type = itemCode2ItemType(itemCode);
    // A treasure gets 0 by its code, since its points follow from its size and would otherwise
    // risk being counted twice.
    if (starType_ == 0 || type == -1 || type == TreasureType) return 0; // codes that no item has
    // The first row that holds the code ends the search; a code in no row earns 0.
    for (const CodePoints &row : ItemPoints)
        if (itemCode >= row.first && itemCode <= row.last) return row.points;
    return 0;
}

int ParseScore::getTreasureItemAddedScore(int width, int height) const {
    if (starType_ == 0) return 0;
    for (const SizePoints &row : TreasurePoints)
        if (row.cells == width * height) return row.points;
    return 0;
}

int ParseScore::getClayItemAddedScore(int clayLevel) const {
    // Level 0 earns 100 and level 1 earns 200; levels outside these two earn 0.
    return starType_ == 0 || clayLevel < 0 || clayLevel > 1 ? 0 : 100 * (clayLevel + 1);
}

// The flag makes no difference: 1 point either way.
int ParseScore::getChangingColorFlowerItemAddedScore(bool) const { return starType_ == 0 ? 0 : 1; }

int ParseScore::getFruitBasketItemAddedScore(int remainingCount) const {
    // Emptying the basket, with 0 or fewer remaining, earns 1000; each step before that earns 100.
    return starType_ == 0 ? 0 : remainingCount <= 0 ? 1000 : 100;
}
